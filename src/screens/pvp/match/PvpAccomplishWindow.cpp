/*
 * Shows how a match ended, works out its tokens and grants them, and prepares the step on the
 * ladder. ShowOutcome and RefreshJiesuan both dereference the current match, so DoShowAnimation
 * calls them only after it has found one. RefreshJiesuan leaves its result in ladder_, which the
 * next button hands to PVPupPanel.
 */
#include "screens/pvp/match/PvpAccomplishWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "data/rows/Pvp.h"
#include "gameplay/pvp/PvpMatchCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/pvp/match/PvpLableItem.h"

FIELDS(PvpAccomplishWindow, gloader_bg, faces, text_title, text_blue, text_red, text_reward_num,
       text_headshot_num, text_rankreward_num, text_vip_num, text_equip_num, text_plus, list_info, btn_next,
       btn_info, c1, mode, result)

namespace {

constexpr int TokensOfHead = 10;
constexpr float VipShare = 0.4f;

std::string Plus(int amount) { return "+" + std::to_string(amount); }

} // namespace

void PvpAccomplishWindow::OnAddEvent() {
    OnClick(btn_next, &PvpAccomplishWindow::BtnNextClick);
    // Swaps page 0 and page 1: 1 - 0 = 1, 1 - 1 = 0.
    OnClick(btn_info, [this] { c1->Turn(1 - c1->Page()); });
}

void PvpAccomplishWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // Counted before the match is looked up, so the task advances even when there is nothing to
    // show.
    TaskMgr::Instance()->RegisterTask(TaskType::Pvp, 1);
    const PvpMatchCtrl* match = PvpMatchCtrl::Current();
    if (!match)
        return;
    ShowOutcome(match->IsWin(PvpCamp::Allied));
    RefreshJiesuan();
}

void PvpAccomplishWindow::ShowOutcome(bool won) {
    const PvpMatchCtrl& match = *PvpMatchCtrl::Current();
    // The window may have been left on the other page by the showing before.
    c1->Turn(0);
    mode->Turn(match.Mode() == PvpMode::Solo ? "duel" : "teams");
    // A duel has one fighter a side, so the first record of each is enough. Both lists must hold
    // one, as front() on an empty vector is undefined.
    if (match.Mode() == PvpMode::Solo)
        faces.Show(*match.GetRecords(PvpCamp::Allied).front().player,
                   *match.GetRecords(PvpCamp::Enemy).front().player);
    result->Turn(won ? "won" : "lost");
    gloader_bg->SetIcon(FairyUIManager::GetPanelBGPhotoPath(won ? "PvpWin" : "PvpFail"));
    text_title->SetTextId(won ? "pvp_successTitle" : "pvp_failTitle");
    text_blue->SetText(match.GetKills(PvpCamp::Allied));
    text_red->SetText(match.GetKills(PvpCamp::Enemy));
    // False because the match is over: the lines then show the score changes and mark the first of
    // the winners.
    ShowBothTeams(*list_info, false);
    AudioManager::Instance()->PlaySound(won ? UISound::Win : UISound::Fail);
}

/// By the rank before the match. Fractions are dropped twice: from the bonus, and from the sum.
void PvpAccomplishWindow::RefreshJiesuan() {
    const PvpMatchCtrl& match = *PvpMatchCtrl::Current();
    const PvpRankEntity* rank = PvpMgr::GetPvpRankEntity(match.Mode());
    const int change = match.GetSelfScore(), score = PvpMgr::GetScore(match.Mode());
    // Filled before the rank is tested, so the next button has its payload even when no tokens are
    // paid. The new score stops at zero while addScore keeps the full change: 5 with a change of
    // -8 gives newScore 0 and addScore -8.
    ladder_ = {.isPvpOver = true,
               .PvpMode = match.Mode(),
               .oldScore = score,
               .newScore = std::max(0, score + change),
               .addScore = change,
               .win = change > 0,
               .pvpRankEntity = rank};
    if (!rank)
        return;
    const int basic = match.Mode() == PvpMode::Solo ? rank->soloBasicReward : rank->multiBasicReward;
    const int heads = TokensOfHead * match.headShootNum, place = match.GetPlaceReward(*rank);
    const int sum = basic + heads + place;
    // With basic 48, three heads for 30 and place 5, the sum is 83 and the bonus 33.2 becomes 33.
    // A suit bonus of 0.1 then makes 1.1 * 116 = 127.6, paid as 127.
    const int vip = static_cast<int>(static_cast<float>(sum) * VipShare);
    const float suit = 1 + EquipmentManager::Instance()->EquipmentSuitTokenGetAdd();
    const int total = static_cast<int>(suit * static_cast<float>(sum + vip));
    text_reward_num->SetText(basic);
    text_headshot_num->SetText(heads);
    text_rankreward_num->SetText(place);
    text_vip_num->SetText(Plus(vip));
    // Taken as the remainder, so that the parts shown add up to the total: 127 - 83 - 33 = 11.
    text_equip_num->SetText(Plus(total - sum - vip));
    text_plus->SetText(total);
    ItemManager::Instance()->AddItem(ItemType::Token, total);
}

void PvpAccomplishWindow::BtnNextClick() {
    FairyUIManager::Instance()->ShowPanelNew(PanelName::PVPupPanel, ladder_);
}
