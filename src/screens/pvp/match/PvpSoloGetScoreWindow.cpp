/*
 * Shows both scores from the payload in two digits each, and hides itself when its transition
 * ends, so no button is needed.
 */
#include "screens/pvp/match/PvpSoloGetScoreWindow.h"

#include "app/ui/TimeLeft.h"

FIELDS(PvpSoloGetScoreWindow, text_player, text_npc, show)

void PvpSoloGetScoreWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto points = PayloadOrDefault<PvpSoloGetScoreWindowItem>();
    text_player->SetText(TwoDigits(points.own));
    text_npc->SetText(TwoDigits(points.others));
    show->Play({this, &PvpSoloGetScoreWindow::HideCurPanel});
}
