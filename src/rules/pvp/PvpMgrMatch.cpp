/*
 * Brings a PvP match together and sends its score change to the board. StartGame hands the
 * matching window a request that runs GetFightList and then SetUpMatch, which picks an arena, arms
 * the others and calls onReady. The opponents come from the board, topped up with invented
 * players, and wait in pvpPlayerList until ArmOthers gives them level, score, weapon and clothes.
 * The counter request_ ties an answer to the wait that asked for it, so one that comes after
 * EndWait starts nothing. UploadScore changes the stored score after the board has confirmed it.
 */
#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/bundles/BundlesManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/ScenesOf.h"
#include "host/UPlayerUtils.h"
#include "host/USDKUtils.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/EntryFee.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/pvp/PvpMgr.h"

FIELDS(PvpMgr, offLine, self, evolution)
FIELDS(AIEvolution, alliedOdds, enemyOdds, attributeList)
FIELDS(AIEvolution::Attribute, seekDurationMin, seekDurationMax, reSeekDurationMin, reSeekDurationMax,
       atkInterval, strikeBackOdds, strikeBackInterval)

namespace {

constexpr std::string_view PVP_USER_NICK_NAME = "PvpNickName_";
constexpr std::string_view nameArray = "abcdefghijklmnopqrstuvwxyz012345689ABCDEFGHIJKLMNOPQRSTUVWXYZ";
constexpr int HighestEasyLevel = 15; ///< up to this rank beginners and the unlucky meet the easiest
constexpr int HighestRegion = 10;

// In Solo these are the enemies; otherwise two teams of equal size without the player himself, so
// teams of 3 would need 5 others.
std::size_t OthersIn(PvpMode mode) {
    return mode == PvpMode::Solo ? PvpMgr::PvpSoloEnemyNum : 2 * PvpMgr::PvpMultiEnemyNum - 1;
}

// The size is passed as the upper bound, so GetRandom has to leave that bound out. An empty list
// makes at() throw, so callers need at least one element.
template <class Element> const Element& OneOf(const std::vector<Element>& list) {
    return list.at(static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(list.size()))));
}

/// What a rank says of its opponents: "1,60|2,30" are 60 of level 1 for 30 of level 2.
struct LevelsByWeight {
    std::vector<int> levels, weights;

    // The first part of an entry is the level and the last its weight, at the same index in both
    // lists. Draw relies on that: Odds picks an index by weight, which then reads the level.
    explicit LevelsByWeight(std::string_view text) {
        for (const std::string& entry : GameUtil::ToListString(text, '|')) {
            const std::vector<std::string> parts = GameUtil::ToListString(entry);
            levels.push_back(GameUtil::ToInt(parts.front()));
            weights.push_back(GameUtil::ToInt(parts.back()));
        }
    }
    int Draw() const { return levels.at(static_cast<std::size_t>(GameUtil::Odds(weights))); }
};

// Without a country to draw, the id is "0", so the result is not blank by way of a missing row.
std::string RandomCountry() {
    const CountryEntity* country = FairyUIManager::Instance()->GetRandomCountry();
    return country ? country->id : "0";
}

// Compares pointers, so a piece counts when it is the very table row that the player wears.
// Exactly two matches among head and top pieces are needed; a shared hat alone does not count.
bool HasPlayersHatAndCoat(const std::vector<const EquipmentEntity*>& outfit) {
    const EquipmentManager::Rows own = EquipmentManager::Instance()->GetCurEquipmentEntityList();
    return std::ranges::count_if(outfit, [&](const EquipmentEntity* piece) {
               const EquimentType kind = EquipmentManager::GetEquimentType(piece->id);
               return (kind == EquimentType::Head || kind == EquimentType::Top) &&
                      std::ranges::count(own, piece) > 0;
           }) == 2;
}

} // namespace

// --- The wait

bool PvpMgr::CheckPvpTimeEnd(PvpMode mode) {
    constexpr double locked = 600; // seconds
    // The settle time minus now, so the last ten minutes count as ended, and so does a settle time
    // already past, where the difference is negative.
    return RankMgr::GetPvpSettleTime(mode).SecondsSince(TimeMgr::Instance()->NowTime()) <= locked;
}

void PvpMgr::StartGame(PvpMode mode, const PanelAction& onReady) {
    curPvpMode = mode;
    // Nothing is fetched yet: the window receives the request as a callback. WhileAlive guards it
    // because it captures this and may run later.
    const auto ask = WhileAlive(
        [this, mode, onReady] { GetFightList([this, mode, onReady] { SetUpMatch(mode, onReady); }, mode); });
    FairyUIManager::Instance()->ShowPanelNew(PanelName::PvpMatchingWindow, PvpMatchingWindowItem{ask});
}

void PvpMgr::EndWait() {
    // An answer still on its way now carries an old number, and GetFightList drops it. Without
    // this a cancelled wait could still lead to SetUpMatch after the fee was given back.
    ++request_;
    FairyUIManager::Instance()->HidePanelNew(PanelName::PvpMatchingWindow);
    EntryFee::GiveBack();
}

void PvpMgr::EndWaitInVain() {
    EndWait();
    FairyUIManager::Instance()->ShowTipWindow("server_connect_fail");
}

void PvpMgr::GetFightList(const PanelAction& onList, PvpMode mode) {
    pvpPlayerList.clear();
    // Each request takes a new number, which also makes the answers to earlier ones stale.
    const int request = ++request_;
    if (offLine) {
        // Without the board the whole list is invented, and onList runs before this call returns.
        TakeOthers({}, mode);
        return onList();
    }
    const auto answered = [=, this](const CommonRankData& board, RankMode asked) {
        // TakeOver comes first in the condition, so RankMgr gets the board even when the answer is
        // too late for this wait. A refused board leaves the list empty and onList uncalled.
        if (!RankMgr::TakeOver(board, asked) || request != request_)
            return;
        // Uses the number up, so a second answer to the same request does not set up the match
        // twice.
        ++request_;
        Players players;
        for (auto row = board.ranks.rbegin(); row != board.ranks.rend(); ++row)
            if (row->uid != GameManager::UID())
                players.push_back(std::make_shared<Player>(RankMgr::ParsePlayer(*row, asked, false)));
        TakeOthers(std::move(players), mode);
        onList();
    };
    RankMgr::GetRanks(RankMgr::GetRankMode(mode), WhileAlive(answered));
}

/// As many as the match needs, whatever the board had.
void PvpMgr::TakeOthers(Players players, PvpMode mode) {
    const std::size_t needed = OthersIn(mode);
    // Real players stay and the gap is filled: with 5 needed and 2 from the board, 3 are invented.
    if (players.size() < needed)
        std::ranges::copy(InitVirtualPlayers(static_cast<int>(needed - players.size()), 1),
                          std::back_inserter(players));
    // Shuffling before the cut gives every row of the board a chance, not just those at one end,
    // and mixes the invented players among the real ones.
    pvpPlayerList = GameUtil::Shuffle(players);
    pvpPlayerList.resize(needed);
}

void PvpMgr::SetUpMatch(PvpMode mode, const PanelAction& onReady) {
    DebugUtil::LogTrace("匹配成功");
    const PvpEntity* arena =
        GetPvpEntityRandomByMaxRegion(MissionsManager::Instance()->GetPassMaxChapter(), mode);
    // Leaves before the arena is set and the counters are raised, so a match without an arena
    // gives the fee back and does not count as entered.
    if (!arena)
        return EndWaitInVain();
    GameController::Instance()->SetCurPvpEntity(arena);
    FairyUIManager::Instance()->HidePanelNew(PanelName::PvpMatchingWindow);
    // Has to come before the counters below: InitOthersLevel treats a PvpEnterCount of 0 as a
    // beginner's match, which would be lost if the count rose first.
    ArmOthers(mode);
    onReady();
    SetPvpEnterCount(PvpEnterCount() + 1);
    SetPvpEnterCountPeriod(mode, GetPvpEnterCountPeriod(mode) + 1);
}

void PvpMgr::EnsureOthers(PvpMode mode) {
    curPvpMode = mode;
    // A list of the right size is kept as it is, with the levels and outfits it already has. Any
    // other size is replaced by invented players, without asking the board.
    if (pvpPlayerList.size() == OthersIn(mode))
        return;
    TakeOthers({}, mode);
    ArmOthers(mode);
}

void PvpMgr::ArmOthers(PvpMode mode) const {
    // One level for each of the others that the mode needs. The list must not be longer than that,
    // or at() below throws.
    const std::vector<int> levels = InitOthersLevel(mode);
    for (std::size_t i = 0; i < pvpPlayerList.size(); ++i) {
        // Real players are changed too: name, uid and country stay, while level, score and gear
        // are set to suit this match. The list holds shared pointers, which is why a const method
        // can do this.
        Player& player = *pvpPlayerList[i];
        player.level = levels.at(i);
        // A floor from 0 to 50 in steps of 5, so that opponents of a low player do not all end up
        // on the same score. With a score of 20 and a draw of -50, the sum is -30 and the floor,
        // say 15, is taken; with 300 the result lies between 250 and 350.
        const int least = 5 * GameUtil::GetRandom(0, 11);
        player.score = std::max(least, GetScore(mode) + 5 * GameUtil::GetRandom(-10, 11));
        player.weapon = GetVirtualPlayerWeapon(mode, PvpCamp::Enemy, player.level);
        player.equipEntityList = DressOther(mode, player.level);
    }
}

/// Who would look like the player draws again. His own clothes may be all that there is.
std::vector<const EquipmentEntity*> PvpMgr::DressOther(PvpMode mode, int level) {
    // Bounds the redraws: one outfit and at most eight more, the last of which is kept even if it
    // still matches. Without a bound, a level whose suits are all like the player's would loop
    // forever.
    constexpr int most = 8;
    auto outfit = GetVirtualPlayerEquip(mode, PvpCamp::Enemy, level);
    for (int again = 0; again < most && HasPlayersHatAndCoat(outfit); ++again)
        outfit = GetVirtualPlayerEquip(mode, PvpCamp::Enemy, level);
    return outfit;
}

// --- The others

PvpMgr::Players PvpMgr::InitVirtualPlayers(int count, int level) {
    Players players;
    for (; count > 0; --count) {
        // Every invented player has the same uid, so it cannot tell them apart. Score, level and
        // weapon are starting values that ArmOthers replaces; name and country remain.
        Player player{.uid = "123456789", .nickname = GetNameRandom(), .weapon = "109"};
        player.score = ConfigManager::Instance()->GetPvpScoreRandom(level);
        player.level = level;
        player.country = RandomCountry();
        players.push_back(std::make_shared<Player>(player));
    }
    return players;
}

std::string PvpMgr::GetNameRandom() {
    std::string name = "Player_";
    // Draws 4 to 7 characters after the prefix. Names are not checked against each other.
    for (int left = GameUtil::GetRandom(4, 8); left > 0; --left)
        name += nameArray[static_cast<std::size_t>(GameUtil::GetRandom(0, nameArray.size()))];
    return name;
}

std::vector<int> PvpMgr::InitOthersLevel(PvpMode mode) {
    const PvpRankEntity* rank = GetPvpRankEntity(mode);
    // Without a rank row everyone stays on level 1.
    std::vector<int> chosen(OthersIn(mode), 1);
    if (!rank)
        return chosen;
    const LevelsByWeight entries(mode == PvpMode::Solo ? std::string_view(rank->aiSolo)
                                                       : std::string_view(rank->aiMulti));
    // Both must hold: a low rank, and either no match entered yet or a PvpRepeatFailCount of at
    // least 2. Everyone then gets the level listed first, so the order of the entries matters and
    // their weights do not.
    const bool isEasy = rank->level <= HighestEasyLevel && (PvpEnterCount() == 0 || PvpRepeatFailCount() > 1);
    for (int& level : chosen)
        level = isEasy ? entries.levels.front() : entries.Draw();
    return chosen;
}

std::string PvpMgr::GetVirtualPlayerWeapon(PvpMode mode, PvpCamp side, int level) {
    return GetVirtualPlayerWeapon(ConfigManager::Instance()->GetPvpAIEntity(mode, side, level), false);
}

std::string PvpMgr::GetVirtualPlayerWeapon(const PvpAIEntity* row, bool isEvolved) {
    if (!row)
        return "101";
    const std::vector<std::string> weapons = GameUtil::ToListString(row->weapons);
    // An evolved opponent gets the last weapon of the list, others a random one, so the order in
    // the table carries meaning.
    return isEvolved ? weapons.back() : OneOf(weapons);
}

std::vector<const EquipmentEntity*> PvpMgr::GetVirtualPlayerEquip(PvpMode mode, PvpCamp side, int level) {
    const PvpAIEntity* row = ConfigManager::Instance()->GetPvpAIEntity(mode, side, level);
    return row ? EquipmentManager::GetRandomSuit(row->equip) : std::vector<const EquipmentEntity*>{};
}

bool PvpMgr::CheckEvolute(PvpCamp side) const {
    // The draw runs from 0 to 99, so odds of 30 hit 30 times in 100, 0 never and 100 always.
    return GameUtil::GetRandom(0, 100) <
           (side == PvpCamp::Allied ? evolution.alliedOdds : evolution.enemyOdds);
}

PvpAIEntity PvpMgr::EvoluteAI(const PvpAIEntity& row) const {
    // One whole set of values is drawn rather than each value by itself, so they fit together. The
    // list must not be empty.
    const AIEvolution::Attribute& better = OneOf(evolution.attributeList);
    // Works on a copy, as the table row is shared by other opponents. Whatever is not assigned
    // below, such as weapons and equip, stays that of the row.
    PvpAIEntity evolved = row;
    evolved.seekDurationMin = better.seekDurationMin;
    evolved.seekDurationMax = better.seekDurationMax;
    evolved.reSeekDurationMin = better.reSeekDurationMin;
    evolved.reSeekDurationMax = better.reSeekDurationMax;
    evolved.atkInterval = better.atkInterval;
    evolved.strikeBackOdds = better.strikeBackOdds;
    evolved.strikeBackInterval = better.strikeBackInterval;
    return evolved;
}

// --- The arena

const PvpEntity* PvpMgr::GetPvpEntityRandomByMaxRegion(int maxRegion, PvpMode mode) {
    // The region is capped twice: a player at chapter 3 gets regions up to 3, one at chapter 14 up
    // to 10. Arenas whose scene is not ready are left out, so the result can be null even when the
    // table has rows for the mode.
    const auto arenas = ConfigManager::Instance()->lstPvpEntity.Where([=](const PvpEntity& row) {
        return row.region <= std::min(HighestRegion, maxRegion) && row.mode == static_cast<int>(mode) &&
               CheckPvpAssetsReady(row);
    });
    return arenas.empty() ? nullptr : OneOf(arenas);
}

bool PvpMgr::CheckPvpAssetsReady(const PvpEntity& row) {
    return BundlesManager::Instance()->CheckSceneReady(row.scene);
}

std::vector<std::string> PvpMgr::GetScenesName() { return ScenesOf(ConfigManager::Instance()->lstPvpEntity); }

// --- The board

void PvpMgr::UploadScore(int change, PvpMode mode, const PanelAction& onStored) {
    // Offline the change is not stored at all, and onStored is not called.
    if (!USDKUtils::UCommon::IsHaveInternet())
        return;
    const RankMode board = RankMgr::GetRankMode(mode);
    // A settled board is fetched and taken over first. SendScore reads the score only after that,
    // so the change is added to what then stands.
    if (RankMgr::IsSettled(board))
        return RankMgr::GetRanks(board, [=](const CommonRankData& ranks, RankMode) {
            RankMgr::TakeOver(ranks, board);
            SendScore(change, mode, onStored);
        });
    SendScore(change, mode, onStored);
}

void PvpMgr::SendScore(int change, PvpMode mode, const PanelAction& onStored) {
    // A loss cannot push the score below zero: 10 with a change of -25 gives 0.
    const int score = std::max(0, change + GetScore(mode));
    const std::string profile = RankMgr::GetUserInfo();
    const auto answered = [=](float confirmed, float, const std::string&, RankMode) {
        // A negative answer means that the board did not take the score, so the local one stays as
        // it was and onStored is not called.
        if (confirmed < 0)
            return;
        SetScore(score, mode);
        if (onStored)
            onStored();
        DebugUtil::LogTrace("PvpUploadScoreComplete_______模式:" + std::string(NameOf(mode)) +
                            " 分数:" + std::to_string(score) + " 信息:" + profile);
    };
    RankMgr::SetRanks(RankMgr::GetRankMode(mode), static_cast<float>(score), 0, profile, "", answered);
}

bool PvpMgr::CheckPlayerNameAblePrase(std::string_view name) { return std::ranges::count(name, '*') == 1; }

std::string PvpMgr::GetNameReal(const Player& player) {
    // Cuts at the first star: "Ann*12" becomes "Ann". Without a star find gives npos, and substr
    // returns the whole name. An empty name gets a new random one on each call.
    return player.nickname.empty() ? GetNameRandom() : player.nickname.substr(0, player.nickname.find('*'));
}

std::string PvpMgr::GetPlayerCountry(const Player& player) {
    // Exactly one star marks a nickname that carries its country; any other is given one by uid.
    return CheckPlayerNameAblePrase(player.nickname) ? GameUtil::ToCountryID(player.nickname)
                                                     : GetCountryId(player.uid);
}

std::string PvpMgr::GetCountryId(const std::string& uid) {
    // The lookup inserts an empty entry for a new uid, which is then filled. Later calls find it,
    // so a player does not change country from one view to the next.
    std::string& country = playerCountryIdDic_[uid];
    if (country.empty())
        country = RandomCountry();
    return country;
}

/// Who has no name gets one, and keeps it on this device.
Player PvpMgr::ParseRealPlayer(const CommonRankItem& row, PvpMode mode, bool isSelf) {
    CommonRankItem named = row;
    if (named.nickname.empty()) {
        // Rows without a uid share one key, and therefore one name.
        const std::string key = std::string(PVP_USER_NICK_NAME) + (row.uid.empty() ? "123456789" : row.uid);
        named.nickname = UPlayerUtils::GetString(key);
        if (named.nickname.empty())
            UPlayerUtils::Save(key, named.nickname = GetNameRandom());
    }
    return RankMgr::ParsePlayer(named, RankMgr::GetRankMode(mode), isSelf);
}
