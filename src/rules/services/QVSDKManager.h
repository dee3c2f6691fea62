#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "rules/services/LogTypes.h"

struct MissionEntity;
struct ShopEntity;

/// The game's door to its host: values that can be tuned from outside, films, logs, gifts that come by mail.
/// Stands in the start scene, because its values are authored there until the host's list replaces them.
class QVSDKManager : public TSingleton<QVSDKManager> {
public:
    using Action = std::function<void()>;

    bool gradingControl = true;
    bool commentcontrol = true; ///< the player may be asked to rate the game
    bool logDebug = false;      ///< the game's own log goes on once the host's list is here
    bool jackpotCostAd = true;
    int JackpotCostNum = 25;                   ///< diamonds for a draw
    bool spinCostAd = true;                    ///< the special spin costs a video instead of diamonds
    int spinCostADnum = 20;                    ///< diamonds, when it does not
    int pushInterval = 4;                      ///< levels begun until one is followed by an offer
    int pushOdds = 50;                         ///< percent of that offer
    int rewardReduce = 10;                     ///< percentage that a level pays when it is won again
    int videoCoin = 1000, videoDiamond = 2;    ///< what a film pays when the purse is short
    int maxPowerNormal = 10, maxPowerVip = 12; ///< up to which energy comes back by itself
    int agentTrialOdds = 100;                  ///< percent with which an agent is offered a weapon to try
    bool agentTrialAD = true;                  ///< for a film
    int targetFreeTime = 1;                    ///< rounds at the range that cost nothing, a day

    /// All of it the first time, then what is left of a reward that was earned before.
    int PaidOf(int amount, bool wasEarned) const {
        return wasEarned ? static_cast<int>(static_cast<float>(amount * rewardReduce) * 0.01f) : amount;
    }

    static std::string UID();
    /// A phone whose screen has a notch. There is none here.
    static bool CheckGreatIphoneX() { return false; }

    /// Below 0 a film: `success` runs later, when it was watched to its end, and otherwise nothing does. A
    /// window hands in `WhileAlive([this] { .. })`. While one runs, a second request does nothing.
    /// Above 0 an interstitial, which calls nothing, and which the pass can end for a season.
    void ShowAdAndVideo(int placement, Action success = {});
    void ShowAdLevel(const MissionEntity* mission); ///< the interstitial after a level of the story

    /// Takes the price, be it a film, and then does `success`, which hands out the goods. `fail` runs when
    /// the purse is short, and for what costs money.
    void BuyShopEntity(const ShopEntity& row, Action success, const Action& fail = {});
    /// Grants and shows what a mail holds: entries of kind, id in the table of gifts, and count, such as
    /// "Item_101_50". One that makes no sense is logged and skipped.
    void GiveReward(std::span<const std::string> rewards);

    void HomeLog(int page, int maxLevel, bool need, int diamond, int coin, int energy) const;
    void ShowPageLog(PageType page) const;
    void ClickLog(PageType page, ButtonType button) const;
    void GuideLog(GuideStep step) const; ///< each once ever
    /// Only of diamonds and coins; `total` is what the player has then.
    void GainLog(ItemType type, int amount, int page, int total) const;
    void UseLog(ItemType type, int amount, CostType costType, int page, int total) const;
    /// `type` 1: bought, 2: a part was made better. Then what was paid.
    void WeaponLog(const std::string& weapon, int type, int diamonds, int coins, int tokens) const;
    void GoldPassLog(int level, bool secondTrack) const;
    void LevelLog(int level, bool win, const std::string& weapon) const;
    /// Of the story: also whether the weapon met the level's demands, and whether the hint was used.
    void LevelLog(int level, bool win, const std::string& weapon, bool need, bool GPS) const;
    /// Of a match against other players. Its result is not sent.
    void LevelLog(int level, bool win, int grade, int ranking, const std::string& weapon, int kills,
                  int deaths, int revives) const;
    /// Looks at `GameController::useFirebaseLog` itself.
    void SendStreamEvent(StreamEventType event, std::string_view parameter = "", bool newUser = false) const;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void GotPackageListData();
    void InitLogStatus() const;
    void FilmEnded(bool watched);

    std::optional<Action> filmReward_; ///< while a film runs
};
