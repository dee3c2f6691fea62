/*
 * Fills one row of a match board from a Player, looking up the flag and the rank icon in the
 * config tables.
 */
#include "screens/pvp/PvpRankListItem.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "data/rows/Pvp.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "rules/pvp/Player.h"

FIELDS(PvpRankListItem, Gloader_numbg, Gloader_icon, Gloader_country, text_num, text_name, text_score)

/// The name comes from outside: this text reads no markup.
void PvpRankListItem::Init(const Player& player, int index) {
    const ConfigManager& tables = *ConfigManager::Instance();
    // Only a row with a place on the board takes the country from GameManager; at index -1 even
    // the player's own row uses player.country.
    const bool isSelf = index >= 0 && player.uid == GameManager::UID();
    const CountryEntity* country = tables.GetCountryEntity(
        isSelf ? std::to_string(GameManager::Instance()->CountryId()) : player.country);
    const PvpRankEntity* rank = tables.GetPvpRankEntityByLevel(player.level);
    Gloader_numbg->SetIcon(GetNumbgUrl(index));
    // An unknown level empties the icon, so nothing is left from an earlier Init.
    Gloader_icon->SetIcon(rank ? rank->iconUrl : "");
    Gloader_country->SetIcon(country ? FairyUIManager::GetFlagPhotoPath(country->photoF) : "");
    text_num->SetText(player.rank);
    text_name->SetText(player.nickname);
    text_score->SetText(player.score);
}

std::string PvpRankListItem::GetNumbgUrl(int index) {
    // Places count from 0; -1 and everything from 3 up get the common ground.
    switch (index) {
    case 0: return "ui://Common/cell-legendary";
    case 1: return "ui://Common/cell-epic";
    case 2: return "ui://Common/cell-rare";
    default: return "ui://Common/cell-common";
    }
}
