#pragma once

#include "engine/base/Ease.h"
#include "engine/ui/files/Setting.h"

#include <span>
#include <string_view>
#include <vector>

namespace ui {

class Kit;

/// A component as its file tells it; `files/README.md` shows a whole one. A wrong word is reported with file
/// and line and left out, so that the rest still opens.
class ComponentFile {
public:
    using Settings = std::vector<Setting>;

    struct Child {
        std::string name;
        std::string kind;      ///< `text`, `list` ..; `inner` changes what stands inside a component
        std::string component; ///< when it is one: `Common/Button`
        Settings settings;
        std::vector<Child> children;
    };
    struct Change {
        std::size_t page;
        std::string child;
        Settings settings;
    };
    struct Controller {
        std::string name;
        std::vector<std::string> pages;
        std::vector<Change> changes;
    };
    /// What a transition moves. `Shown` switches at its beginning, all others run.
    enum class Property : char { X, Y, Scale, ScaleX, ScaleY, Turn, Flip, Alpha, Share, Shown, Moment };
    struct Track {
        std::string child, label;
        Property property = Property::Moment;
        float from = 0, to = 0, start = 0, seconds = 0;
        Ease ease = Ease::CubicOut;
    };
    struct Transition {
        std::string name;
        std::vector<Track> tracks;
        bool isEndless = false, isInRealTime = false, opens = false;
    };

    ComponentFile(Kit& kit, const std::string& name, std::string_view text);

    std::string name; ///< `UI/BuyTipPanel`
    std::string kind; ///< `group`, `button` ..
    Settings own;     ///< of the component itself
    std::vector<Child> children;
    std::vector<Controller> controllers;
    std::vector<Transition> transitions;

private:
    using Words = std::vector<std::string_view>;

    void ReadLine(std::string_view line);
    void ReadChild(std::size_t depth, const Words& words);
    void ReadKind(Child& child, std::string_view kind);
    std::string FindComponent(std::string_view word) const; ///< empty when there is none
    void ReadChange(const Words& words);
    void BeginTransition(const Words& words);
    void ReadTracks(const Words& words);
    Settings ReadSettings(std::string_view child, std::span<const std::string_view> words);
    Setting ReadSetting(std::string_view word);
    Setting ReadValue(std::string_view word, std::size_t equals);
    void Report(std::string_view child, const std::string& problem);

    Kit& kit_;
    int line_ = 0;
    enum class Section { Children, Controller, Transition } section_ = Section::Children;
    std::vector<std::size_t> depths_; ///< of the children that the next line may stand in
};

} // namespace ui
