/*
 * Turns ids stored with a player into pictures and names by looking up their rows in the config
 * tables. A lookup may find nothing; the answer is then an empty string, so callers can pass it
 * straight to an icon or a text.
 */
#include "screens/leaderboards/ShownPlayer.h"

#include "app/ui/FairyUIManager.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"

std::string ShownPlayer::Flag(const std::string& country) {
    const CountryEntity* row = ConfigManager::Instance()->GetCountryEntity(country);
    return row ? FairyUIManager::GetFlagPhotoPath(row->photoF) : "";
}

std::string ShownPlayer::Badge(int level) {
    const PvpRankEntity* row = ConfigManager::Instance()->GetPvpRankEntityByLevel(level);
    return row ? row->iconUrl : "";
}

std::string ShownPlayer::CarName(const std::string& car) {
    const RacingCarEntity* row = ConfigManager::Instance()->GetRacingCarEntity(car);
    return row ? Texts::Say(row->nameKey) : "";
}
