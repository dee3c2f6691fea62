#pragma once

#include "engine/ui/Ui.h"

/// The level of the pass and the way to the next one: UI/PassLevelBar. Its words say what it shows.
class PassLevelBar : public ui::ProgressBar {
public:
    ui::Signal<> settled; ///< a gain has been shown

    /// Both end what is under way.
    void ShowPoints(int points);
    void ShowGain(int oldPoints, int added);

    Ref<ui::Text> text_level;
    const FieldList& Fields() const override;

private:
    void ShowValue() override;
    void LevelUp(int points);
    void TurnLevel();
    void Rest(int points);
    void FillTo(int value, float seconds, ui::Action<> then);

    Ref<ui::Text> title;
    Ref<ui::Transition> up;
    Ref<ui::Tween> filling_;
    std::optional<int> levelDue_; ///< gained, and not yet shown
    bool isAtMost_ = false;
};
