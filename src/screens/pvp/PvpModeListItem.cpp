/*
 * Shows the player's score and rank for one mode and asks for that mode's board. Init draws what
 * PvpMgr knows at once, then sends the request; the answer goes through RankMgr::TakeOver, and if
 * that succeeds the standing is drawn again. state shows which stage the request is in, and
 * btn_unlink sends it anew.
 */
#include "screens/pvp/PvpModeListItem.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/DebugUtil.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "data/rows/Pvp.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/pvp/PvpMgr.h"

FIELDS(PvpModeListItem, picture, text_rank, text_name, Gloader_Rank, btn_info, btn_unlink, state)

void PvpModeListItem::Init(PvpMode mode) {
    myIndex_ = mode;
    picture->SetIcon(mode == PvpMode::Solo ? "model://pair/pvp/Duel" : "model://team/pvp/Teams");
    btn_info->clicked.Set({this, &PvpModeListItem::ShowPvpRankInfo});
    btn_unlink->clicked.Set([self = Ref(this)] {
        if (self)
            self->RequestRank(self->myIndex_);
    });
    ShowStanding();
    if (!requestComplete_)
        RequestRank(mode);
}

void PvpModeListItem::FollowScore() {
    // The lobby calls this every frame, so it redraws only when the score differs from the one
    // shown.
    if (shownScore_ != PvpMgr::GetScore(myIndex_))
        ShowStanding();
}

void PvpModeListItem::ShowStanding() {
    shownScore_ = PvpMgr::GetScore(myIndex_);
    text_rank->SetText(shownScore_);
    text_name->SetTextId("pvp_rankName" + std::to_string(PvpMgr::GetLevel(myIndex_)));
    if (const PvpRankEntity* rank = PvpMgr::GetPvpRankEntity(myIndex_))
        Gloader_Rank->SetIcon(rank->iconUrl);
}

void PvpModeListItem::RequestRank(PvpMode mode) {
    requestComplete_ = false;
    state->Turn(Linking);
    const auto answered = [self = Ref(this)](const CommonRankData& board, RankMode asked) {
        // Taken over even if the item is gone by now; self is tested only before the item's own
        // fields are touched.
        const bool isOnBoard = RankMgr::TakeOver(board, asked);
        if (!isOnBoard)
            DebugUtil::LogTrace("PvpModeListItem init fail______" + std::string(NameOf(asked)));
        if (!self)
            return;
        // A failed answer leaves this false, so the next Init asks again.
        self->requestComplete_ = isOnBoard;
        self->state->Turn(isOnBoard ? Rank : Unlink);
        if (isOnBoard)
            self->ShowStanding();
    };
    RankMgr::GetRanks(RankMgr::GetRankMode(mode), answered);
}

void PvpModeListItem::ShowPvpRankInfo() const {
    AudioManager::Instance()->PlaySound(UISound::Click);
    const int score = PvpMgr::GetScore(myIndex_);
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::PVPupPanel, PVPupPanelItem{.PvpMode = myIndex_, .oldScore = score, .newScore = score});
}
