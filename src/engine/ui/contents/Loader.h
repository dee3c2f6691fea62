#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// A place for whatever `SetIcon` names: a component or picture of a package (`ui://UI/coin`, or one of the
/// fixed short ids), a picture by its name, a picture of a template (`ModelPictures`), or anything that the
/// loading hook knows. It keeps its ratio inside the loader, unless its line says `fit=0` or `cover`.
class Loader : public Group {
public:
    std::string GetIcon() const override { return address_; }
    bool IsLoaded() const { return !Children().empty(); }
    /// The component that was loaded; never fails, like `Get`.
    Group& Content();
    /// Loads a figure and plays one of its transitions: `Animate("ui://UISpine/Car", "run", true)`.
    Transition& Animate(const std::string& address, std::string_view animation, bool isEndless);

    bool Apply(const Setting& setting) override;

protected:
    void Leave() override;

private:
    void Load(const std::string& address);
    void ShowPicture(const std::string& name);
    void Unload();

    std::string address_, hooked_; ///< `hooked_` came from the hook and goes back to it
    Colour colour_;
    float fit_ = 1;
};

/// What serves loaders with addresses that are no items of a package. `load` answers with the name of a
/// picture or component, or with nothing when there is none; `free` hears of each loaded address once it is
/// let go.
struct LoadingHook {
    std::function<std::string(const std::string& address)> load;
    std::function<void(const std::string& address)> free;
};
inline LoadingHook loadingHook;

} // namespace ui
