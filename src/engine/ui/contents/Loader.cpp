#include "engine/ui/contents/Loader.h"

#include "engine/ui/contents/ModelPictures.h"
#include "engine/ui/files/Kit.h"
#include "engine/ui/objects/Build.h"

namespace ui {

bool Loader::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Picture: Load(setting.text); return true;
    case Key::Fit: fit_ = setting.number; return true;
    case Key::Colour:
        colour_ = setting.colour;
        if (IsLoaded())
            Children().front()->Apply(setting);
        return true;
    default: return Group::Apply(setting);
    }
}

void Loader::Load(const std::string& address) {
    if (address == address_)
        return;
    Unload();
    address_ = address;
    if (address.empty())
        return;
    if (ModelPictures::Is(address))
        return ShowPicture(address);
    const Kit& kit = Kit::Current();
    const bool isItem = address.starts_with("ui://") || !loadingHook.load;
    const std::string name = isItem ? kit.Resolve(address) : loadingHook.load(address);
    hooked_ = isItem || name.empty() ? "" : address;
    if (kit.HasComponent(name)) {
        Group& content = Add(Build(name));
        content.isInline_ = true; // its children are found through this
        content.Apply({Key::Zoom, 1});
        content.Apply({Key::Fit, fit_});
        content.Fill();
    } else if (kit.pieces.Find(name) || ModelPictures::Is(name)) {
        ShowPicture(name);
    } else {
        kit.report(Describe() + ": there is nothing to load at '" + address + "'");
    }
}

void Loader::ShowPicture(const std::string& name) {
    Object& picture = Add(MakeKind("picture"));
    picture.Apply({Key::Picture, 0, {}, name});
    picture.Apply({Key::Colour, 0, colour_});
    picture.Apply({Key::Fit, fit_});
    picture.Fill();
}

void Loader::Unload() {
    Clear();
    if (!hooked_.empty() && loadingHook.free)
        loadingHook.free(hooked_);
    hooked_.clear();
}

void Loader::Leave() {
    if (!isFreed_ && !hooked_.empty() && loadingHook.free)
        loadingHook.free(std::exchange(hooked_, {}));
    Group::Leave();
}

Group& Loader::Content() {
    auto* content = IsLoaded() ? dynamic_cast<Group*>(Children().front().get()) : nullptr;
    return content ? *content : Get<Group>("content of '" + address_ + "'");
}

Transition& Loader::Animate(const std::string& address, std::string_view animation, bool isEndless) {
    SetIcon(address);
    auto& transition = Content().Get<Transition>(animation);
    transition.PlayAgain(isEndless ? -1 : 1);
    return transition;
}

} // namespace ui
