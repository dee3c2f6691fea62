#pragma once

#include "core/TSingleton.h"
#include "engine/ui/Ui.h"

struct Newsreel : ui::View {
    static constexpr auto File = "Common/Newsreel";
    Ref<ui::Controller> reel; ///< a page for each
    Ref<ui::ProgressBar> bar_time;
    Ref<ui::Text> text_left;
    Ref<ui::Button> btn_close;
    Ref<ui::Transition> show;
    const FieldList& Fields() const;
};

/// Draws the film that the host plays, the newsreels one after the other. It is none of the game's windows:
/// it lies above them all and outlasts any change of scene, as a phone's video would.
class NewsreelScreen : public TSingleton<NewsreelScreen> {
public:
    const Newsreel& Shown() const { return shown_; } ///< its `self` is empty between films

    void OnFrame() override;

private:
    void Open(int number);

    Newsreel shown_;
    int number_ = 0; ///< of the film that is shown
};
