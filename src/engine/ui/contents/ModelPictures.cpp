#include "engine/ui/contents/ModelPictures.h"

#include "engine/picture/Studio.h"
#include "engine/ui/files/Kit.h"
#include "engine/world/World.h"

#include <chrono>

namespace ui {

namespace {

constexpr std::string_view ModelScheme = "model://";
constexpr std::chrono::milliseconds DrawingTime{4}; ///< of a frame, after which no further picture is begun

std::vector<Atlas::Key> wantedModels;

/// What an address names.
struct Sitting {
    const picture::StudioView& view;
    const SceneObject& original;

    /// Throws when one of them is missing or broken.
    static Sitting At(std::string_view address) {
        address.remove_prefix(ModelScheme.size());
        const std::size_t slash = address.find('/');
        if (slash == std::string_view::npos)
            throw std::invalid_argument("expected model://VIEW/TEMPLATE");
        const std::string name(address.substr(0, slash));
        const picture::StudioView* view = picture::StudioView::Find(name);
        if (!view)
            throw std::invalid_argument("ui/views.json has no view \"" + name + "\"");
        return {*view, World::Current().templates.Get(address.substr(slash + 1))};
    }
};

std::string Undrawable(std::string_view address, const std::exception& fault) {
    return "'" + std::string(address) + "' cannot be drawn: " + fault.what();
}

/// What fails stays invisible, and is not tried again.
std::vector<std::uint32_t> DrawSitting(const Atlas::Key& key) {
    try {
        const Sitting sitting = Sitting::At(key.name);
        return picture::DrawInStudio(World::Current(), sitting.original, sitting.view,
                                     {key.width, key.height});
    } catch (const std::exception& fault) {
        Kit::Current().report(Undrawable(key.name, fault));
        return std::vector<std::uint32_t>(static_cast<std::size_t>(key.width * key.height));
    }
}

} // namespace

bool ModelPictures::Is(std::string_view address) { return address.starts_with(ModelScheme); }

std::string ModelPictures::FaultOf(std::string_view address) {
    try {
        Sitting::At(address);
        return "";
    } catch (const std::exception& fault) {
        return Undrawable(address, fault);
    }
}

glm::vec2 ModelPictures::SizeOf(std::string_view address) { return Sitting::At(address).view.size; }

Region ModelPictures::Show(const std::string& address, glm::ivec2 pixels) {
    const Atlas::Key key = Atlas::KeyOf(address, pixels.x, pixels.y);
    if (const Region* drawn = Kit::Current().atlas.Kept(key))
        return *drawn;
    if (key.width > 0 && key.height > 0 && std::ranges::find(wantedModels, key) == wantedModels.end()) {
        Kit::Current().atlas.Reserve(key);
        wantedModels.push_back(key);
    }
    return {};
}

bool ModelPictures::DrawWanted() {
    Atlas& atlas = Kit::Current().atlas;
    const auto end = std::chrono::steady_clock::now() + DrawingTime;
    const std::vector<Atlas::Key> keys = std::exchange(wantedModels, {});
    for (const Atlas::Key& key : keys) {
        atlas.Keep(key, DrawSitting(key));
        if (atlas.WorksAhead() && std::chrono::steady_clock::now() > end)
            break;
    }
    return !keys.empty();
}

void ModelPictures::ForgetWanted() { wantedModels.clear(); }

} // namespace ui
