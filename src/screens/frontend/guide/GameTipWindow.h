#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Messages.h"
#include "screens/frontend/guide/TipCard.h"

#include <deque>

/// A tip that any tap ends, also while the game stands still. Those that come meanwhile wait for their turn;
/// one that is asked for again shows once, and keeps the later action.
class GameTipWindow : public FairyUIBase {
public:
    static GameTipWindow* Instance(); ///< null while no tip is on the screen

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void Queue(const GameTipWindowItem& item);

    Ref<ui::Group> sheet;
    TipCard card;
    std::deque<GameTipWindowItem> tips_; ///< the first one shows
};
