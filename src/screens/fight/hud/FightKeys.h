#pragma once

#include "core/Types.h"
#include "engine/ui/Ui.h"

/// Mouse and keys of a fight, for whatever window it is fought in. In its OnInit:
///     auto& keys = Object().Add<FightKeys>();
///     keys.Bind("fire", btn_shoot);
/// Keys press the window's own controls, so what is hidden there does not answer. Escape and another window
/// pause, where the mode can. Holds the mouse while the fight runs, but leaves it and the
/// keys to any window above that has a button for Enter or Escape.
///
/// A double click on what leads into the fight is no shot: the trigger rests for half a second. Where the
/// fight begins without a press on "Start", the next press may be meant for that, and it rests for longer.
class FightKeys : public Component {
public:
    static inline bool beginsByItself = false; ///< the next fight; its briefing says so

    /// An action of content/input.txt presses this button; its child `key`, if any, shows the key.
    void Bind(std::string_view action, const Ref<ui::Button>& button);
    void
    BindZoom(const Ref<ui::Slider>& slider); ///< a `Fight/ZoomSlider`: the wheel turns it, a key opens it
    bool fitsView = false; ///< until the wheel is turned, the scope opens to fit what the player looks at
    /// Only shows the key: for the pause, which works also while its button is hidden.
    static void ShowKey(std::string_view action, const ui::Group& control, std::string_view cap = "key");

    /// While it is on, only the zoom answers here, and another window pauses only afterwards.
    void Suspend(bool suspend);

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override { Hold(false); }
    void OnPaused(bool paused) override;

private:
    void Hold(bool hold);
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void FightBegins();
    void RestTrigger(double seconds);
    void ReadZoom();
    float ZoomToOpen() const;
    void Turn(float zoom);

    std::vector<std::pair<std::string, Ref<ui::Button>>> buttons_;
    Ref<ui::Slider> slider_;
    bool holds_ = false; ///< mouse and keys are the fight's
    bool isSuspended_ = false, isPauseDue_ = false;
    double firesFrom_ = 0; ///< real time of the world
    float chosen_ = 0;     ///< by the wheel: zoom to which the scope opens again
};
