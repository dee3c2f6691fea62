/*
 * Lists what each rank pays, either on reaching it or at the end of a season. OnAddEvent builds
 * the sorted rank list and the renderer. The two buttons go through RefreshPanel, which switches
 * the reward type and redraws both the list and the player's own row.
 */
#include "screens/pvp/PvpRankAwardWindow.h"

#include "data/tables/ConfigManager.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(PvpRankAwardWindow, btn_close, btn_award, btn_season, list_rank, com_my)

void PvpRankAwardWindow::OnAddEvent() {
    // Pointers into the table, so its rows must stay where they are while the window lives.
    for (const PvpRankEntity& rank : ConfigManager::Instance()->lstPvpRankEntity)
        lstPvpRankEntity_.push_back(&rank);
    std::ranges::sort(lstPvpRankEntity_, std::greater(), &PvpRankEntity::level);
    OnClick(btn_close, &PvpRankAwardWindow::HideCurPanel, UISound::Cancel);
    OnClick(
        btn_award, [this] { RefreshPanel(PvpRankRewardType::UpdradeReward); }, UISound::Set);
    OnClick(
        btn_season, [this] { RefreshPanel(PvpRankRewardType::SeasonReward); }, UISound::Set);
    list_rank->SetRenderer({this, [this](int index, ui::Group& cell) {
                                dynamic_cast<PvpRankRewardListItem&>(cell).Init(
                                    *lstPvpRankEntity_.at(static_cast<std::size_t>(index)),
                                    pvpRankRewardType_);
                            }});
}

void PvpRankAwardWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    RefreshPanel(PvpRankRewardType::UpdradeReward);
    GuidManager::Instance()->TellOnce("tip023");
}

void PvpRankAwardWindow::RefreshPanel(PvpRankRewardType type) {
    // Set before SetCount, because the renderer reads it for each cell.
    pvpRankRewardType_ = type;
    btn_award->SetChosen(type == PvpRankRewardType::UpdradeReward);
    btn_season->SetChosen(type == PvpRankRewardType::SeasonReward);
    list_rank->SetCount(static_cast<int>(lstPvpRankEntity_.size()));
    // With level 4 in Solo and 6 in Multi, com_my shows 6.
    const int level = std::max(PvpMgr::GetLevel(PvpMode::Solo), PvpMgr::GetLevel(PvpMode::Multi));
    if (const PvpRankEntity* own = ConfigManager::Instance()->GetPvpRankEntityByLevel(level))
        com_my->Init(*own, type);
}
