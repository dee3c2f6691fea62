#pragma once

#include "app/ui/PanelAction.h"
#include "core/TSingleton.h"
#include "rules/pvp/AIEvolution.h"
#include "rules/pvp/Player.h"

#include <memory>

struct CommonRankItem;
struct PvpEntity;
struct PvpRankEntity;

/// The wait for others. `timeAction` comes when it has lasted long enough.
struct PvpMatchingWindowItem {
    PanelAction timeAction{};
};

/// Who meets whom, before the fight. `hideAction` begins it, whatever ends the window.
struct PvpMissionBiefingItem {
    std::vector<std::shared_ptr<Player>> left{}, right{}; ///< the player's side, and the other one
    PanelAction hideAction{};
};

/// Duels (Solo) and team matches (Multi): where the player stands, and who meets him next. The others bear
/// the names of people from the leaderboards and are played by the game.
///
/// Of the standing nothing is kept here: every question reads the stored value, which is 0 at first, and
/// every change is stored at once.
class PvpMgr : public TSingleton<PvpMgr> {
public:
    using Players = std::vector<std::shared_ptr<Player>>;

    // --- The next match
    static constexpr int PvpSoloEnemyNum = 1, PvpMultiEnemyNum = 4;

    // Authored.
    bool offLine = false; ///< for developers: no board is asked, and no season locks the lobby
    Player self;          ///< an empty record; its rank is what leaving a match costs
    AIEvolution evolution;

    PvpMode curPvpMode = PvpMode::None; ///< set up or played last
    /// All others of the match: one, or four enemies and then three team-mates.
    Players pvpPlayerList;

    /// Waits for others in a window, after the ticket is paid. `onReady` comes when the match is set up and
    /// its scene can be loaded.
    void StartGame(PvpMode mode, const PanelAction& onReady);
    void EndWait();       ///< nobody wants to wait any longer
    void EndWaitInVain(); ///< nobody came, and the player is told
    /// Fills `pvpPlayerList` from the mode's board, and then calls. Never, when the board does not answer or
    /// when somebody asks anew meanwhile.
    void GetFightList(const PanelAction& onList, PvpMode mode);

    /// For a match that nobody has set up, as when a developer begins there: makes up what is missing.
    void EnsureOthers(PvpMode mode);

    static Players InitVirtualPlayers(int count, int level);
    static std::string GetNameRandom();
    static std::vector<int> InitOthersLevel(PvpMode mode); ///< one for each of the others

    // By rows of PvpAI.
    static std::string GetVirtualPlayerWeapon(PvpMode mode, PvpCamp side, int level);
    static std::string GetVirtualPlayerWeapon(const PvpAIEntity* row, bool isEvolved);
    static std::vector<const EquipmentEntity*> GetVirtualPlayerEquip(PvpMode mode, PvpCamp side, int level);
    bool CheckEvolute(PvpCamp side) const; ///< drawn by lot
    PvpAIEntity EvoluteAI(const PvpAIEntity& row) const;

    /// An arena of the regions up to that one, whose scene is on the device. Null when there is none.
    static const PvpEntity* GetPvpEntityRandomByMaxRegion(int maxRegion, PvpMode mode);
    static bool CheckPvpAssetsReady(const PvpEntity& row);
    static std::vector<std::string> GetScenesName();

    /// Puts the score that a match has changed on the board. It counts, and `onStored` comes, when the board
    /// has confirmed it; without the internet neither happens. When the season has just ended, it counts for
    /// the next one alone.
    static void UploadScore(int change, PvpMode mode, const PanelAction& onStored);

    // Names with a country behind a star: "Falcon*7".
    static bool CheckPlayerNameAblePrase(std::string_view name);
    static std::string GetNameReal(const Player& player);
    std::string
    GetPlayerCountry(const Player& player); ///< drawn by lot, once for each player, when he has none
    std::string GetCountryId(const std::string& uid);
    static Player ParseRealPlayer(const CommonRankItem& row, PvpMode mode, bool isSelf);

    // --- The standing
    /// No match begins in the last ten minutes of a season, nor before the host has told of one.
    static bool CheckPvpTimeEnd(PvpMode mode);
    /// Never below 0. The leaderboard has the last word: its own row replaces this score.
    static int GetScore(PvpMode mode);
    static void SetScore(int score, PvpMode mode);
    static int GetLevel(PvpMode mode); ///< of the rank table
    static const PvpRankEntity* GetPvpRankEntity(PvpMode mode);

    static int GetHeightScore();
    static void SetHeightScore(int score);
    static int HeightLevelCurrent();

    // Of both modes together.
    static int PvpEnterCount(); ///< matches begun
    static void SetPvpEnterCount(int count);
    static int PvpRepeatWinCount(); ///< in a row, until now
    static void SetPvpRepeatWinCount(int count);
    static int PvpRepeatFailCount();
    static void SetPvpRepeatFailCount(int count);

    // Of this season.
    static int GetPvpEnterCountPeriod(PvpMode mode);
    static void SetPvpEnterCountPeriod(PvpMode mode, int count);
    static int GetPvpWinCountPeriod(PvpMode mode);
    static void SetPvpWinCountPeriod(PvpMode mode, int count);

    /// Whether the reward for reaching a rank was granted in this season.
    static bool CheckLevelUpReward(PvpMode mode, int level);
    static void SetLevelUpReward(PvpMode mode, int level, bool granted);
    static void ClearLevelUpRewardRecord(PvpMode mode); ///< all ranks can be rewarded again
    static void ClearLevelUpRewardRecord();             ///< in every mode

    // For developers, into the log.
    static void GetPvpCount();
    static void GetRepeatResult();

    const FieldList& Fields() const override;

private:
    static void SendScore(int change, PvpMode mode, const PanelAction& onStored);
    void TakeOthers(Players players, PvpMode mode);
    void SetUpMatch(PvpMode mode, const PanelAction& onReady);
    void ArmOthers(PvpMode mode) const;
    static std::vector<const EquipmentEntity*> DressOther(PvpMode mode, int level);

    int request_ = 0; ///< the list that is awaited; all others come too late
    std::map<std::string, std::string, std::less<>> playerCountryIdDic_;
};
