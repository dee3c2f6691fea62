/*
 * Fills one leaderboard row from a shared Player. Init writes place, name, flag, power and score,
 * hands the feats and rewards to helpers, and sets the tap that opens the detail window with the
 * same player and mode. InitSelf runs Init first and then writes over what differs for the
 * player's own row, so that order must stay.
 */
#include "screens/leaderboards/lab_rankpart.h"

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/racing/RacingMgr.h"
#include "screens/leaderboards/ShownPlayer.h"
#include "screens/leaderboards/UserDetailWindow.h"

FIELDS(lab_rankpart, gloader_rankbgn, gloader_rankbgs, gloader_flag, gloader_divisionicon,
       gloader_rankpointicion, text_ranknum, text_name, text_powernum, text_rankpoint, text_level, text_miles,
       text_carname, list_reward, state, own)
FIELDS(lab_rankpart::Award, gloader_awardbg, gloader_awardicon, text_awardnumber)

namespace {

constexpr int Medals = 3;

bool IsMatch(RankMode mode) { return mode == RankMode::PVP_Solo || mode == RankMode::PVP_Multi; }

} // namespace

void lab_rankpart::Init(RankMode mode, const Person& player) {
    // Marks the player's own entry when it turns up among the others.
    own->Turn(player->uid == GameManager::UID() ? "yes" : "no");
    ShowPlace(player->rank);
    text_name->SetText(player->nickname);
    gloader_flag->SetIcon(ShownPlayer::Flag(player->country));
    text_powernum->SetText(player->fightPower);
    text_rankpoint->SetText(player->score);
    ShowFeats(*player, mode);
    SetRankReward(player->rank, mode);
    // The handler holds a share of the player, so the entry lives on for the tap even if the list
    // it came from is replaced.
    clicked.Set([mode, player] {
        AudioManager::Instance()->PlaySound(UISound::Click);
        FairyUIManager::Instance()->ShowPanelNew(PanelName::UserDetailWindow,
                                                 UseDescWindowItem{player, mode});
    });
}

void lab_rankpart::InitSelf(RankMode mode, const Person& player) {
    Init(mode, player);
    // Set without comparing ids, as this row is the player's own by definition. The power is
    // likewise read from the gear worn now and not from the entry, which may be older.
    own->Turn("yes");
    text_powernum->SetText(EquipmentManager::Instance()->GetAllFightPower());
    // Rank 0 means no place. ShowPlace has just written "0" into this text and left it visible, so
    // the words have to come after it.
    if (player->rank == 0)
        text_ranknum->SetTextId("text_norank");
}

std::string lab_rankpart::GetRankUrl(int place) {
    return 0 < place && place <= Medals ? "ui://Common/place_" + std::to_string(place) : "";
}

void lab_rankpart::ShowPlace(int place) {
    const std::string medal = GetRankUrl(place);
    const bool hasMedal = !medal.empty();
    // Medal and number exclude each other. Both sides are set each time, so a row filled again for
    // another place keeps nothing of the former one.
    gloader_rankbgs->SetVisible(hasMedal);
    gloader_rankbgs->SetIcon(medal);
    gloader_rankbgn->SetVisible(!hasMedal);
    text_ranknum->SetVisible(!hasMedal);
    text_ranknum->SetText(place);
}

void lab_rankpart::ShowFeats(const Player& player, RankMode mode) {
    // The mode picks only the state and the icon of the points. Badge, level, miles and car are
    // filled in for all modes.
    state->Turn(IsMatch(mode) ? "pvp" : mode == RankMode::Racing_Loop ? "racing" : "agent");
    gloader_rankpointicion->SetIcon(IsMatch(mode) ? "ui://Common/trophy" : "ui://Common/star");
    gloader_divisionicon->SetIcon(ShownPlayer::Badge(player.level));
    text_level->SetText(Texts::Say("event_levelnum", {std::to_string(player.agentMaxRound)}));
    text_miles->SetText(RacingMgr::Miles(player.racingBestDis) + " MI");
    text_carname->SetText(ShownPlayer::CarName(player.racingCarID));
}

/// Pieces that cannot be read are left out.
void lab_rankpart::SetRankReward(int place, RankMode mode) {
    std::vector<std::vector<std::string>> pieces;
    // A piece needs at least three fields between underscores. "1_205_50" splits into 1, 205 and
    // 50, and the whole piece is then added at the end: 205 finds the icon, 50 is the number
    // shown, and back() gives the full text for the background. Adding it before the size check
    // would let a piece of two fields through.
    for (const std::string& piece : GameUtil::ToListString(RankMgr::GetRewardByRanking(place, mode)))
        if (auto fields = GameUtil::ToListString(piece, '_'); fields.size() > 2) {
            fields.push_back(piece);
            pieces.push_back(std::move(fields));
        }
    list_reward.Fill(pieces, [](const Award& award, const std::vector<std::string>& fields, int) {
        award.gloader_awardbg->SetIcon(ItemManager::GetRankIcon(fields.back()));
        award.gloader_awardicon->SetIcon(ItemManager::GetItemacAniIconURL(fields[1]));
        award.text_awardnumber->SetText(fields[2]);
    });
}
