/*
 * Shows the ladder in two ways, depending on isPvpOver. Opened to look, it collects rewards before
 * the rungs are drawn. After a match, Climb moves the marker over one or two rungs, collects on
 * the way and reveals btn_next only when the last count ends. The renderer reads panelItem_, so
 * the payload has to be stored before SetCount.
 */
#include "screens/pvp/PVPupPanel.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "rules/pvp/RankLadder.h"

FIELDS(PVPupPanel, btn_return, btn_next, list_info)

void PVPupPanel::OnAddEvent() {
    OnClick(btn_return, &PVPupPanel::HideCurPanel, UISound::Cancel);
    OnDecision(btn_next, [this] {
        LoadingSceneManager::LoadUI(PanelName::PVPPanel);
        AfterFrames(1, &PVPupPanel::HideCurPanel);
    });
    list_info->SetRenderer({this, [this](int index, ui::Group& rung) {
                                dynamic_cast<LabPvpScoreItem&>(rung).Init(index, panelItem_.PvpMode,
                                                                          panelItem_.newScore);
                            }});
}

void PVPupPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    panelItem_ = PayloadOrDefault<PVPupPanelItem>();
    btn_return->SetVisible(!panelItem_.isPvpOver);
    btn_next->SetVisible(false);
    if (!panelItem_.isPvpOver)
        RankLadder::Collect(panelItem_);
    list_info->SetCount(RankLadder::Rungs());
    ScrollTo(panelItem_.oldScore);
    if (panelItem_.isPvpOver) {
        FairyUIManager::Instance()->RemoveFightPackage();
        Climb();
    }
}

LabPvpScoreItem& PVPupPanel::Rung(int index) const {
    return dynamic_cast<LabPvpScoreItem&>(*list_info->Cell(index));
}

/// The player's rung is the third in sight.
void PVPupPanel::ScrollTo(int score) const {
    // Starting from the last rung makes the second scroll come from the same end, whatever was in
    // sight before.
    list_info->ScrollToCell(RankLadder::Rungs() - 1);
    // With 10 rungs, a score on rung 6 scrolls to cell 4; rung 1 would give -1 and is held at 0.
    list_info->ScrollToCell(std::max(0, std::min(RankLadder::RungOf(score) - 2, RankLadder::Rungs() - 3)));
}

void PVPupPanel::Climb() {
    const auto [first, second] = RankLadder::Climb::Of(panelItem_.oldScore, panelItem_.newScore);
    const PvpMode mode = panelItem_.PvpMode;
    // The renderer is given the new score, so this rung is set back to where the climb starts
    // before its marker moves.
    Rung(first.rung).Init(first.rung, mode, first.from);
    // addScore is split where the first leg ends: if that leg runs from 90 to 100 and addScore is
    // 30, the change counts 0 to 10 here and 10 to 30 on the second.
    const int all = panelItem_.addScore, before = second ? first.to - first.from : all;
    ui::Tween& count = Rung(first.rung).Count({first.from, first.to}, {0, before}, first.seconds);
    if (!second) {
        Collect();
        count.OnEnd({this, &PVPupPanel::Arrive});
        return;
    }
    Rung(second->rung).Init(second->rung, mode, first.from);
    count.OnEnd({this, [this, first, second = *second, before, all] {
                     Rung(first.rung).Init(first.rung, panelItem_.PvpMode, panelItem_.newScore);
                     Collect();
                     Rung(second.rung)
                         .Count({second.from, second.to}, {before, all}, second.seconds)
                         .OnEnd({this, &PVPupPanel::Arrive});
                 }});
}

void PVPupPanel::Collect() {
    RankLadder::Collect(panelItem_);
    for (int rung = 0; rung < RankLadder::Rungs(); ++rung)
        Rung(rung).ShowClaimed(panelItem_.PvpMode);
}
