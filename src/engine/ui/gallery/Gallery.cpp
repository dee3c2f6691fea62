#include "engine/ui/gallery/Gallery.h"

#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "engine/window/Window.h"
#include "engine/world/World.h"

#include <cstdio>
#include <filesystem>
#include <thread>

namespace ui {

namespace {

constexpr std::array<glm::ivec2, 4> Sizes{{{1280, 720}, {1600, 720}, {1280, 960}, {2560, 1440}}};

class Gallery {
public:
    Gallery(const std::string& content, TextSource texts, glm::ivec2 size)
        : input_(world_, input::Actions(content + "/ui/gallery.txt")), window_("Gallery", size),
          kit_(content), renderer_(world_, {}, [this] { return window_.Pixels(); }), root_(world_, input_) {
        picture::SetScreenSize(size);
        root_.BeginDrawing();
        kit_.SetTextSource(std::move(texts));
        DefinePictures();
    }

    void Show(const std::string& component) {
        if (!kit_.HasComponent(component))
            throw std::invalid_argument("there is no component '" + component + "'");
        root_.Clear();
        auto& backdrop = root_.Add<Picture>("backdrop");
        backdrop.SetIcon("world/rooftop");
        backdrop.Apply({Key::Fit, 2});
        backdrop.Fill();
        Group& shown = root_.Add(Build(component));
        if (std::isnan(shown.Place().x.far)) // a part of windows: in the middle of the screen
            shown.SetPosition(glm::round((root_.Size() - shown.Size()) / 2.f));
        if (auto* figure = dynamic_cast<Holder*>(shown.Find("figure")))
            figure->Hold(Figure());
        if (Transition* open = shown.FindTransition("open"))
            open->Play();
        name_ = component;
    }

    void Save(const std::string& file) {
        for (int i = 0; i < 60; ++i)
            world_.Step(0.05); // things have arrived
        const std::vector<std::uint8_t> png = picture::ReadScreen().Png();
        WriteFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
    }

    void SaveAll(const std::string& folder) {
        std::filesystem::create_directories(folder);
        for (const std::string& component : kit_.Components()) {
            Show(component);
            std::string file = component;
            std::ranges::replace(file, '/', '-');
            Save(folder + '/' + file + ".png");
        }
    }

    void Browse(const std::string& first) {
        const std::vector<std::string> all = kit_.Components();
        Show(first.empty() ? all.front() : first);
        auto index = static_cast<std::size_t>(std::ranges::find(all, name_) - all.begin());
        std::size_t language = 0;
        for (window_.Listen(input_); window_.IsOpen(); window_.Listen(input_)) {
            world_.Step(1.0 / 60);
            const auto step = [&](const char* key, std::size_t& value, std::size_t count, std::size_t way) {
                if (!input_.IsPressed(key))
                    return false;
                value = (value + way) % count;
                return true;
            };
            if (step("next", index, all.size(), 1) || step("previous", index, all.size(), all.size() - 1))
                Show(all[index]);
            const std::size_t languages = kit_.Languages().size();
            if (step("language", language, languages, 1) ||
                step("languageBack", language, languages, languages - 1))
                kit_.SetLanguage(kit_.Languages()[language]);
            for (std::size_t i = 0; i < Sizes.size(); ++i)
                if (input_.IsPressed("size" + std::to_string(i + 1)))
                    window_.SetSize(Sizes[i]);
            window_.Show();
            std::printf("\r%-40s %s  ", name_.c_str(), kit_.Language().c_str());
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
    }

    Kit& GetKit() { return kit_; }

private:
    /// A page of all small pictures with their names.
    void DefinePictures() {
        constexpr int columns = 14;
        std::string page = "this fill\nground flat fill night opaque\nall scroll l16 r16 t16 b16\n";
        int index = 0;
        for (const std::string& name : kit_.pieces.Names()) {
            if (name.find('/') != std::string::npos)
                continue;
            const std::string place = " l" + std::to_string(index % columns * 88) + " t";
            const int top = index++ / columns * 84;
            page += "  p" + std::to_string(index) + " picture" + place + std::to_string(top) +
                    " w80 h56 fit picture=" + name + "\n  t" + std::to_string(index) + " text" + place +
                    std::to_string(top + 58) + " w84 h20 12 mist centre \"" + name + "\"\n";
        }
        kit_.Define("Common/Pictures", page);
    }

    /// Somebody to show in samples of holders.
    SceneObject& Figure() {
        if (!figure_) {
            figure_ = &world_.Create("Figure");
            figure_->Add<picture::ModelRenderer>().SetModel("people/courier");
            figure_->place.SetLocal({.position = {0, -0.95f, 0}});
            figure_->place.SetAngles({0, 160, 0});
        }
        return *figure_;
    }

    Ref<SceneObject> figure_;
    World world_;
    input::Input input_;
    window::Window window_;
    Kit kit_;
    picture::Renderer renderer_;
    Root root_;
    std::string name_;
};

} // namespace

void RunGallery(const std::string& content, TextSource texts, std::span<const std::string> words) {
    glm::ivec2 size = Sizes[0];
    if (words.size() > 3 && std::sscanf(words[3].c_str(), "%dx%d", &size.x, &size.y) != 2)
        throw std::invalid_argument("'" + words[3] + "' is no size like 2560x1440");
    Gallery gallery(content, std::move(texts), size);
    if (words.size() > 2)
        gallery.GetKit().SetLanguage(words[2]);
    if (words.size() < 2) {
        gallery.Browse(words.empty() ? "" : words[0]);
    } else if (words[0] == "all") {
        gallery.SaveAll(words[1]);
    } else {
        gallery.Show(words[0]);
        gallery.Save(words[1]);
    }
}

} // namespace ui
