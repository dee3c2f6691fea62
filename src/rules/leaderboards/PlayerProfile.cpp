/*
 * Writes the player's profile text, reads it back field by field, and turns a leaderboard row into
 * a Player. GetUserInfo joins the fields in the order of ProfileField, and the readers in
 * PlayerProfile pick them by that position through Read, which supplies a default for what is
 * missing. ParsePlayer uses a fresh profile for the player himself and the row's own text for
 * everybody else.
 */
#include "rules/leaderboards/PlayerProfile.h"

#include "app/GameManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "host/UPlayerUtils.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"

namespace {

// Each value is the position in the text, from Country at 0 to RacingCar at 13. The order must
// match GetUserInfo; a field put in the middle would shift the meaning of profiles that are
// already uploaded.
enum ProfileField {
    Country,
    Equips,
    FightPower,
    AgentMaxScore,
    AgentMaxRound,
    Weapon,
    RepeatWin,
    EnterSolo,
    WinSolo,
    EnterMulti,
    WinMulti,
    WeeklyCard,
    RacingBestDis,
    RacingCar
};

std::string Read(std::string_view info, ProfileField field, const char* reader, const char* fallback) {
    // An empty profile takes the default silently; only one that is too short is logged. `reader`
    // serves as the name in that log line.
    if (info.empty())
        return fallback;
    const std::vector<std::string> fields = GameUtil::ToListString(info, '_');
    // A profile of 12 fields ends with WeeklyCard at 11: 12 > 11 reads it, while RacingBestDis at
    // 12 fails the test and gets its default.
    if (fields.size() > field)
        return fields[field];
    DebugUtil::LogTrace(std::string(reader) + " info error");
    return fallback;
}

int ReadInt(std::string_view info, ProfileField field, const char* reader) {
    return GameUtil::ToInt(Read(info, field, reader, "0"));
}

// Returns the id of the row that was found, so an id that no table holds cannot get through.
std::string OrElse(const char* fallback, const auto* row) { return row ? row->id : fallback; }

constexpr std::string_view USER_NICK_NAME = "UserNickName_";

/// Who has no name gets one, and keeps it on this device.
std::string NameFor(const std::string& uid) {
    // The uid is part of the key, so each nameless player keeps a name of his own.
    const std::string key = std::string(USER_NICK_NAME) + uid;
    std::string name = UPlayerUtils::GetString(key);
    if (name.empty())
        UPlayerUtils::Save(key, name = PvpMgr::GetNameRandom());
    return name;
}

/// "0" for one that no table holds.
std::string KnownCountry(const std::string& id) {
    return OrElse("0", ConfigManager::Instance()->GetCountryEntity(id));
}

std::string CountryOf(const CommonRankItem& row, bool isSelf) {
    if (isSelf)
        return KnownCountry(std::to_string(GameManager::Instance()->CountryId()));
    // With exactly one "*" in the nickname the country is taken from there; with none or several,
    // the first field of the profile decides.
    return std::ranges::count(row.nickname, '*') == 1 ? KnownCountry(GameUtil::ToCountryID(row.nickname))
                                                      : PlayerProfile::GetCountry(row.info);
}

} // namespace

namespace PlayerProfile {

std::string GetCountry(Text info) { return KnownCountry(Read(info, Country, "GetCountry", "0")); }
std::string GetEquips(Text info) { return Read(info, Equips, "GetEquips", "1*101*201*301"); }
int GetFightPower(Text info) { return ReadInt(info, FightPower, "GetFightPower"); }
int GetAgentMaxScore(Text info) { return ReadInt(info, AgentMaxScore, "GetAgentMaxScore"); }
int GetAgentMaxRound(Text info) { return ReadInt(info, AgentMaxRound, "GetAgentMaxRound"); }
std::string GetWeapon(Text info) { return Read(info, Weapon, "GetWeapon", "101"); }
int GetPvpRepeatWin(Text info) { return ReadInt(info, RepeatWin, "GetPvpRepeatWin"); }

int GetPvpEnterPeriod(PvpMode mode, Text info) {
    // Without a mode there is no field to read, so the answer is 0 even for a full profile.
    if (mode == PvpMode::None)
        return 0;
    return mode == PvpMode::Solo ? ReadInt(info, EnterSolo, "GetPvpEnterPeriod_Solo")
                                 : ReadInt(info, EnterMulti, "GetPvpEnterPeriod_Multi");
}
int GetPvpWinPeriod(PvpMode mode, Text info) {
    if (mode == PvpMode::None)
        return 0;
    return mode == PvpMode::Solo ? ReadInt(info, WinSolo, "GetPvpWinPeriod_Solo")
                                 : ReadInt(info, WinMulti, "GetPvpWinPeriod_Multi");
}

// Anything but "1" counts as no card; GetUserInfo writes true as "1".
bool GetWeeklyCard(Text info) { return Read(info, WeeklyCard, "GetWeekly", "0") == "1"; }
float GetRacingBestDis(Text info) {
    return GameUtil::ToFloat(Read(info, RacingBestDis, "GetRacingBestDis", "0"));
}
std::string GetRacingCarID(Text info) {
    // "101" comes in twice: Read gives it for a missing field, and OrElse for a car that the table
    // lacks.
    return OrElse(
        "101", ConfigManager::Instance()->GetRacingCarEntity(Read(info, RacingCar, "GetRacingCarID", "101")));
}

} // namespace PlayerProfile

std::string RankMgr::GetUserInfo() {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    const auto text = [](int number) { return std::to_string(number); };
    // The country stands alone and each of the 13 others brings its "_" along, which makes 14
    // fields with none empty at the start. No value may contain "_" itself, or all fields after it
    // would move.
    std::string info = text(GameManager::Instance()->CountryId());
    for (const std::string& field :
         {gear.GetCurEquipments(), text(gear.GetAllFightPower()), text(AgentMgr::MaxScoreLoop()),
          text(AgentMgr::MaxRoundLoop()), std::string(WeaponManager::Instance()->GetCurWeaponID()),
          text(PvpMgr::PvpRepeatWinCount()), text(PvpMgr::GetPvpEnterCountPeriod(PvpMode::Solo)),
          text(PvpMgr::GetPvpWinCountPeriod(PvpMode::Solo)),
          text(PvpMgr::GetPvpEnterCountPeriod(PvpMode::Multi)),
          text(PvpMgr::GetPvpWinCountPeriod(PvpMode::Multi)), text(ShopManager::IsVip),
          text(RacingMgr::Instance()->bestDis), RacingCarMgr::Instance()->curCarID})
        info += '_' + field;
    return info;
}

Player RankMgr::ParsePlayer(const CommonRankItem& row, RankMode mode, bool isSelf) {
    using namespace PlayerProfile;
    const std::string info = isSelf ? GetUserInfo() : row.info; // the board has that of the last upload
    Player player;
    player.uid = row.uid.empty() ? "123456789" : row.uid;
    // NameFor stores the name under player.uid, so the uid has to be filled in first.
    player.nickname = row.nickname.empty() ? NameFor(player.uid) : GameUtil::ToNickName(row.nickname);
    player.country = CountryOf(row, isSelf);
    player.rankMode = mode;
    // The same for every player; the weapon from the profile goes into realWeapon.
    player.weapon = "109";
    // These two are drawn, not read from the board, and differ from one call to the next. The
    // upper bound keeps the wins from exceeding the games.
    player.playnum = GameUtil::GetRandom(100, 300);
    player.winnum = GameUtil::GetRandom(0, player.playnum);
    player.score = row.WholeScore();
    player.level = ConfigManager::Instance()->GetPvpRankLevel(player.score);
    // The row counts from 0, the player from 1: the first row becomes rank 1.
    player.rank = row.rankNum + 1;
    player.info = info;
    player.equips = GetEquips(info);
    player.fightPower = GetFightPower(info);
    player.agentMaxScore = GetAgentMaxScore(info);
    player.agentMaxRound = GetAgentMaxRound(info);
    player.realWeapon = GetWeapon(info);
    player.pvpRepeatWin = GetPvpRepeatWin(info);
    // Only a duel or team board matches one of the modes. On the endless and racing boards the two
    // season counts keep their initial values.
    for (const PvpMode match : {PvpMode::Solo, PvpMode::Multi})
        if (GetRankMode(match) == mode) {
            player.pvpEnterPeriod = GetPvpEnterPeriod(match, info);
            player.pvpWinPeriod = GetPvpWinPeriod(match, info);
        }
    player.weeklyCard = GetWeeklyCard(info);
    player.racingBestDis = GetRacingBestDis(info);
    player.racingCarID = GetRacingCarID(info);
    return player;
}
