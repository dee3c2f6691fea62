#pragma once

#include "core/TSingleton.h"
#include "data/records/ModeRecords.h"
#include "data/saves/ISaveAble.h"
#include "rules/economy/RewardList.h"

#include <glm/vec2.hpp>

#include <functional>

enum class ItemType;

/// What the next continue of a run costs, and how hard bombs are to come by until then.
struct GambleReset {
    int resetTime = 0; ///< its place in the list
    int resetCost = 0; ///< diamonds
    int FailProb = 0;

    const FieldList& Fields() const;
};

struct GamebleGun {
    std::string id{};
    int prob = 0; ///< weight

    const FieldList& Fields() const;
};

enum class GambleChapter { Normal, Special, Super };
constexpr auto NamesOf(GambleChapter) {
    return std::to_array<std::string_view>({"Normal", "Special", "Super"});
}

/// A run of the gamble: up to a hundred rounds, in each of which one of four boards is shot and shows a prize
/// or a bomb. The draw is made and stored at the hit. What was won waits in the run until the player leaves
/// with it; a bomb stops the run until he pays for another try or gives it up. Prizes are reward codes, one
/// for each item and each weapon, and an empty one is the bomb. Its values stand in
/// content/templates/managers/.
class GambleManager : public TSingleton<GambleManager>, public ISaveAble<GambleSaveData> {
public:
    static constexpr int BoardCount = 4;

    const GambleSaveData& Run() const { return data_; }

    // --- Joining. The window takes the price and loads the scene.
    void SaveFirstJoin();   ///< the free run, which also uses up the day's film
    void FreeAdsJoinGame(); ///< for a film
    void CostGemJoinGame(); ///< for diamonds
    void SaveJoinType(GambleType type);
    int NextJoinPrice() const; ///< diamonds; 0 while the run is free or a film pays for it

    // --- Rounds
    void StartGameData();                   ///< a new run, unless one is under way
    bool CalculateLevelProbability();       ///< draws for the shot that was just made: true is a prize
    void WinRewardCodeStoreData();          ///< draws the prize, fills the boards, and goes to the next round
    void SaveGambleLevelFail();             ///< fills the boards round a bomb
    int ShootNum = 0;                       ///< the board that was shot, 0 to 3
    std::string curEntity;                  ///< what it shows
    std::vector<std::string> curEntityList; ///< what all of them show
    bool gunIsHave = false;                 ///< the weapon of this round was owned and came as coins
    bool issuper = false;                   ///< the round won last was a super round

    // --- After a bomb
    int ReturnResetDiamond() const; ///< what the next continue costs
    void StoreResetDiamond(int diamonds);
    void StoreWatchAdReset();
    void SetNeedReplay(bool need);

    // --- Leaving
    /// Of a completed run: grants all that was won, ends the run and answers what was granted.
    RewardList CollectReward();
    void ExitGame(const RewardList& rewards); ///< shows it, and then leads back to the map
    /// Between two rounds: grants and shows what was won, and then leads back to the map. Before the first
    /// shot the run stays open. False, and nothing happens, while a bomb waits for its answer. `win` also
    /// pays back the continues.
    bool CollectRewardAndExit(bool win);
    void FailExitGame(bool leaveScene); ///< what was won is lost
    void ClearData();                   ///< ends the run
    void SetRewardCodeStrAction();      ///< lets the prize fly that was held back

    // --- Questions
    static GambleChapter GetLevelChapter(int round);
    GambleChapter GetChapter() const { return GetLevelChapter(data_.curGambleLevel); }
    std::vector<std::string> GetWeaponList() const; ///< codes of the weapons that were won
    int GetWeaponNum() const { return static_cast<int>(GetWeaponList().size()); }
    std::vector<std::string> GetRewardItemList() const; ///< codes of the items that were won
    int GetRewardItemListCount() const { return static_cast<int>(GetRewardItemList().size()); }
    int GetItemInRewardLIst(ItemType type) const; ///< its place among them; 0 also when it is not there
    int GetRewardTypeNum(ItemType type) const;    ///< how many were won
    int GetNowSuperLevel() const;                 ///< the next super round, 0 when there is none
    int RefundDiamonds() const;                   ///< what completing the run pays back, once in a life
    static std::string GetGambleUrl(int round);   ///< picture of its marker
    /// The picture on a board: bomb, token, cash, diamond or gunicon. Empty for what has none.
    static std::string GetSprite(std::string_view code);

    // --- What the fight's window does when these happen
    std::function<void()> DiedAction;      ///< a shot has hit a bomb
    std::function<void()> ctrlAction;      ///< the run goes on after it
    std::function<void()> GunChangeAction; ///< an owned weapon has turned into coins

    // --- Authored
    std::vector<GambleReset> gambleResetList; ///< by continues; the last one repeats
    std::vector<GamebleGun> gambleWeaponList;
    int CashProb = 10, Tokenporb = 10, DiamondProb = 10, SpecialGunProb = 1; ///< weights of the prizes
    float SuperRewardMultiple = 0;
    int CostGemJoinPrice = 0;
    // Of the flying prizes: how many, how far round their origin they begin, and seconds.
    glm::vec2 initNum{0}, InitPosOffest{0};
    float waitTime = 0, alphaTime = 0, flyTime = 0, musicPlayTime = 0;
    const FieldList& Fields() const override;

    // --- For developers
    void SetTest(); ///< on to round 98
    void SaveFirstTest();

    void OnCreated() override;
    GambleSaveData Save() const override;
    void Load(const GambleSaveData* stored) override;

private:
    using Codes = std::vector<std::string>;

    const GambleReset& CurReset() const;
    Codes GetGambleRewardList() const;
    std::size_t GetReward(const Codes& prizes) const;
    std::string GetWeaponReward() const;
    void PlaceBoards(const Codes& others, std::string shot);
    void StoreRewardData(const std::string& code);
    void StoreItem(ItemType type, std::int64_t count);
    void StoreWeapon(const std::string& code, const std::string& id);
    void StoreRefund();
    void SettleLastRound();
    std::string JoinedRewards();
    void GotServerTimeCallback();
    void Store();

    GambleSaveData data_;
    std::string curRewardStr_; ///< won, and still to be announced
    /// Of a completed run, which lives on only until its window has told of it: on the disk it is over.
    std::optional<RewardList> granted_;
};
