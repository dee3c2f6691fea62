/*
 * Fills the scoreboard of a match from the top down: ShowBothTeams makes two team cells, each asks
 * the current match for its side's records, and each record fills one player line. The same code
 * serves the board during the fight and the final result, told apart by isTab.
 */
#include "screens/pvp/match/PvpLableItem.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/pvp/PvpMatchCtrl.h"
#include "screens/pvp/match/FighterWeapon.h"

FIELDS(PvpEndPlayerInfo, title, text_name, text_kill, text_score, text_change, Gloader_country,
       Gloader_weapon, gloader_first, who, result)
FIELDS(PvpLableItem, list_info, team)

/// Nicknames come from outside: this text reads no markup.
void PvpEndPlayerInfo::Init(const PvpMatchCtrl& match, const PlayerRecord& record, int index, bool isTab) {
    const Player& player = *record.player;
    const bool isOwnTeam = record.camp == PvpCamp::Allied, won = match.IsWin(record.camp);
    // The player's own line is tested first, or it would read as a team mate's.
    who->Turn(player.uid == GameManager::UID() ? "self" : isOwnTeam ? "mate" : "rival");
    title->SetText(index + 1);
    text_name->SetText(player.nickname);
    text_kill->SetText(std::to_string(record.killNum) + "/" + std::to_string(record.dieNum));
    text_score->SetText(player.score);
    const CountryEntity* country = ConfigManager::Instance()->GetCountryEntity(player.country);
    Gloader_country->SetIcon(country ? FairyUIManager::GetFlagPhotoPath(country->photoF) : "");
    Gloader_weapon->SetIcon(WeaponPictureOf(player));
    // Marks the first line of the winning side, and only once the match is over.
    gloader_first->SetVisible(!isTab && won && index == 0);
    text_change->SetVisible(!isTab);
    if (isTab)
        return;
    // Places count from 1 while index counts from 0, so the first line asks for place 1.
    const int change = match.GetScore(record.camp, index + 1);
    // Only the winners get a plus sign here; a negative number brings its own minus. A winner's 12
    // reads (+12), a loser's -7 reads (-7).
    text_change->SetText((won ? "(+" : "(") + std::to_string(change) + ")");
    result->Turn(won ? "won" : "lost");
}

void PvpLableItem::Init(int side, bool isTab) {
    const PvpMatchCtrl* match = PvpMatchCtrl::Current();
    if (!match)
        return;
    team->Turn(side);
    // Held in a local vector, so the references passed to the lines stay valid through the loop.
    const std::vector<PlayerRecord> records = match->GetRecords(side == 0 ? PvpCamp::Allied : PvpCamp::Enemy);
    // The count is set before the cells are fetched, as the loop needs one for each record.
    list_info->SetCount(static_cast<int>(records.size()));
    for (int i = 0; i < std::ssize(records); ++i)
        dynamic_cast<PvpEndPlayerInfo&>(*list_info->Cell(i))
            .Init(*match, records[static_cast<std::size_t>(i)], i, isTab);
}

void ShowBothTeams(ui::List& list, bool isTab) {
    // Cell 0 is the player's own side and cell 1 the other, as PvpLableItem::Init reads them.
    list.SetCount(2);
    for (int side = 0; side < 2; ++side)
        dynamic_cast<PvpLableItem&>(*list.Cell(side)).Init(side, isTab);
}
