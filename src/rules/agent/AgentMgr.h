#pragma once

#include "app/Cards.h"
#include "core/TSingleton.h"
#include "core/Types.h"
#include "data/records/ModeRecords.h"
#include "data/saves/ISaveAble.h"
#include "rules/agent/AgentRewardEntity.h"
#include "rules/agent/AgentRun.h"
#include "rules/economy/RewardList.h"
#include "rules/progress/offers/CardMgr.h"

#include <map>
#include <set>

struct Player;
struct WeaponData;

/// What became of the agent in his run.
enum class AgentState { None = -1, Idle, Fail, Victory };

/// The agent mode: what outlives a run, and the run itself. Its values stand in content/templates/managers/.
class AgentMgr : public TSingleton<AgentMgr>, public ISaveAble<AgentSaveData> {
public:
    /// LOOP is the endless run.
    enum class Mode { NORMAL, LOOP };

    static constexpr int Regions = 4;
    struct NormalElement {
        int region = 0;
        std::string title;   ///< shown as it is in every language
        int recommendCE = 0; ///< the fight power that suits it
        std::string paths;   ///< one for each turn, by their places in the list of paths: "0-3"
        const FieldList& Fields() const;
    };
    std::vector<NormalElement> normals; ///< authored; the regions in ascending order

    const NormalElement* GetNormalElement(int region) const; ///< null when there is none
    int GetAgentRegionMax() const { return normals.at(normals.size() - 1).region; }
    /// The one after those that were passed in a row.
    int GetMaxUnlockRegion() const;
    static bool CheckRegionPass(int region);
    static void RegisterRegionPass(int region);

    // Today's starts in a region: three are free, two more cost a film each. Whoever starts one asks first.
    int agentFreeCount = 0;
    int agentADCount = 0;
    int ShowPanelTime = 0; ///< how often the event hub has made its offer today
    static constexpr const char* OfferedLauncher = "202";
    bool IsOffered(const std::string& weaponID) const {
        return ShowPanelTime > 0 && weaponID == OfferedLauncher;
    }
    bool HasFreeStart() const;
    bool HasStartForFilm() const;  ///< when none is free any more
    void RegisterDailyPlayTimes(); ///< counts one; an endless run costs nothing of this
    void SaveCount();              ///< after a change of `ShowPanelTime`
    Mode curMode = Mode::NORMAL;   ///< of the current run
    bool IsEndless() const { return curMode == Mode::LOOP; }
    int curRegion = 1; ///< of the last run in a region

    // Of the player's whole life. Stored at once.
    static int PlayTimes(); ///< runs begun in regions
    static void SetPlayTimes(int times);
    static int WeaponTrialTimes(); ///< weapons taken on trial
    static void SetWeaponTrialTimes(int times);
    static int MaxScoreLoop(); ///< of this season's endless runs
    static void SetMaxScoreLoop(int score);
    static int MaxRoundLoop();
    static void SetMaxRoundLoop(int round);

    // --- The run in progress, until the way back to the menus. It is not saved.
    std::vector<std::string> pathList;     ///< authored: the points of one place, "CJ1A-CJ1B"
    std::vector<std::string> testPathList; ///< for endless runs, while `useTestPath` is on
    bool useTestPath = false;
    int roundMax_Loop = 100; ///< turns of an endless run

    std::shared_ptr<AgentMission> CurAgentMission; ///< null between runs
    AgentState PlayerState = AgentState::Idle;
    int cardRefreshTimes = 0;
    int playerRePlayTime = 0; ///< revives

    /// Draws the whole run. `LoadingSceneManager::LoadScene` then leads into it.
    void InitAgentMission(Mode mode, int region);
    /// For developers: a run through the place of this station, which begins there and counts for nothing.
    void InitAgentMission(const AgentEntity& station);
    void InitDatas(); ///< ends the run
    std::vector<AgentTurn> GetAgentTurnList() const;
    /// A level for each point, drawn among those that it has.
    static std::vector<const AgentEntity*> ParsePath(std::string_view path);

    AgentLevel* CurLevel() const; ///< that is being played, or null
    int GetMode_Loop() const { return CurLevel() ? GetRealLevel(CurLevel()->id) : 0; }
    int GetRealLevel(int level) const; ///< counted on from region to region, from 0
    struct Position {
        int chapter = 1, level = 1; ///< turn, and place in it
    };
    Position GetAgentCurMission() const;

    std::vector<std::string> GetScenesNameNormal(int region) const;
    static std::vector<std::string> GetScenesNameLoop();

    // What the player carries from level to level.
    static float FullHp(); ///< with what he wears
    float playerCurHp = 0;
    std::shared_ptr<WeaponData> weapon; ///< that he set out with
    /// In his hands when the next fight begins: that one, or a lent one.
    std::shared_ptr<WeaponData> WeaponOfNextFight() const;
    float playerCurShield() const { return shield_; }
    float playerMaxShield() const { return fullShield_; }
    void SetPlayerShield(float current, float full);

    // --- His cards. Taken ones begin to act with `AgentCards::HandleCard2Bag`.
    std::vector<Card> AgentCardList; ///< in the order taken
    /// Puts a copy into the bag; a trial weapon that is there already is loaded again.
    void CollectCard(const Card& card);
    void RemoveCard(const Card& card);
    static constexpr int FightsOfTrial = 3;              ///< that one taken on trial lasts for
    std::shared_ptr<WeaponTrial> GetWeaponTrial() const; ///< taken last, or null
    int GetCardCollectedAmount(FightAddition::Type type, CardQuality quality) const;
    bool CheckCardInterval() const;                 ///< this level owes a purple card
    CardMgr::Run CardRun() const;                   ///< for a draw of cards
    static bool ActsOnce(FightAddition::Type type); ///< at its moment; the others last
    std::vector<Card> SortAgentCardList() const;    ///< the best first
    void ClearCardList() { AgentCardList.clear(); }
    /// Sums up what lasts; a card that does so only once goes with the first sum of the next level.
    void SumFightBuffs();
    float GetFightBuffTotal(FightAddition::Type type) const; ///< 0 without one

    // --- What he finds. It is his at once; the lists only tell of it.
    static constexpr int rewardCount = 8;
    std::vector<int> RewardPool; ///< amounts of the first kills in a level
    void RefreshPool();
    GetRewardItem AgentDropCount(bool isBoss) const; ///< of the next kill
    std::vector<AgentRewardEntity> AgentRewardList;
    RewardList rewardCode; ///< of the last run, until the hub has shown it
    std::vector<AgentRewardEntity> ReturnAllRewardList() const; ///< summed up
    /// When the player leaves the run: keeps `rewardCode` and empties bag and list.
    void CollectReward();
    static std::vector<AgentRewardEntity> SortRewardList(std::vector<AgentRewardEntity> list);
    AgentRewardEntity GetGoldboxReward() const; ///< in the first box of a run are diamonds
    bool CheckGoldboxUsed() const;
    /// Its last station is won: the region is passed, and what the box holds is granted.
    void FinishRun();
    RewardList GetBoxTreasureReward(); ///< what the last box of a run holds; grants it once
    // Offered; no window asks for them yet.
    static std::string GetDropRewards(bool /*isBoss*/) {
        return {};
    } ///< beside those of AgentDropCount: none
    std::vector<AgentRewardEntity> ReturnWinAndFailRewardList() const; ///< all of it, in handy pieces
    static RewardList GetLoopAgentBoxReward(); ///< three draws for an endless run, not granted

    // --- Strength and score
    float GetNpcHp(NpcType type) const; ///< in the current level; 0 for a type without a row
    float GetNpcATK(NpcType type) const;
    int GetStatistics(AgentStatisticsType what) const; ///< of the whole run
    int GetScore(bool won) const;
    static void KeepBestScore(int score); ///< of an endless run that has ended, if it is this season's best
    /// Needs the network. `done` follows when the board has stored a score.
    static void UploadScore(int score, Mode mode, std::function<void()> done = {});

    // For developers: a score to send, and the board as it was fetched last.
    int testScore = 0;
    void UploadScoreEditor() const;
    std::shared_ptr<Player> self; ///< null until the board has answered
    std::vector<std::shared_ptr<Player>> agentRankList;
    void GetRankListEditor();

    AgentSaveData Save() const override;
    void Load(const AgentSaveData* stored) override;
    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void GotServerTimeCallback();
    void BeginDay();
    void Draw(Mode mode, int region);
    void EnemyDropGet(const GetRewardItem& drop, glm::vec3 place);
    float Grown(float basic, float ratio) const;

    float shield_ = 0, fullShield_ = 0;
    std::map<FightAddition::Type, float> fightAddTotalDic_;
    std::set<Card> ofThisLevel_; ///< those that last no longer
    int summedLevel_ = 0;
    bool isBoxGranted_ = false; ///< of this run

    Daily firstLoginTimeForDay_; ///< to which the counts belong
};
