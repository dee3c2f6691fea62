#pragma once

#include "app/ui/payloads/Messages.h"
#include "core/TSingleton.h"
#include "engine/ui/objects/Object.h"

class FairyUIBase;

/// Shows a player what is new: a tip says it, a hand points at it. Whether it is still new the caller asks
/// and counts, with `VariousTimesManager`, or `TellOnce` does.
class GuidManager : public TSingleton<GuidManager> {
public:
    /// Lifts the target above a mask, in place of the one before: nothing else can be pressed, and Enter
    /// presses it. It stays the child that it is, so lists, rows and names go on working. `shown` runs once
    /// it is lifted. A target that is hidden or cannot be pressed gets no guide, and loses the one it has.
    void ShowGuidPanel_New(const Ref<ui::Object>& target, const PanelAction& shown = {}, bool finger = true);
    /// For what is only worth knowing: the hand points, and everything in this window can be pressed. Answers
    /// whether it came.
    bool Suggest(FairyUIBase& window, const Ref<ui::Object>& target);
    /// For the handler of the target. Does nothing without a guide.
    void HideGuidPanel_New();
    ui::Object* Target() const; ///< that has to be pressed; null without a guide

    /// A row of the table of tips, after those that are open or wait. `close` runs when it has gone, and at
    /// once when there is no such row.
    void ShowGameTipWindow(std::string_view id, PanelAction close = {});
    /// False, and nothing happens, when the player was told before.
    bool TellOnce(std::string_view id, PanelAction close = {});

private:
    Routine ShowOnArrival(GameTipWindowItem tip);
};
