#pragma once

#include "app/ui/PanelAction.h"
#include "core/TSingleton.h"
#include "data/records/PlayerRecords.h"
#include "data/saves/ISaveAble.h"
#include "rules/economy/Consent.h"
#include "rules/economy/RewardList.h"

struct ItemEntity;
struct ShopEntity;

/// What the player has a count of, and how it is won and spent. Every change is saved at once and raises
/// ItemChanged.
class ItemManager : public TSingleton<ItemManager>, public ISaveAble<ItemDatas> {
public:
    static constexpr int MostPower = 50; ///< energy beyond it is lost

    int GetItem(ItemType type) const; ///< -1 for what is not counted
    /// Keeps the count between 0 and what its row allows. `rewardWd` shows the window of rewards.
    void AddItem(ItemType type, int amount, bool rewardWd = false);
    void SetItem(ItemType type, int amount); ///< whatever it is

    /// Takes the price and then does `success`: both last together or not at all. With too little it takes
    /// nothing, says so, and does `fail`. The same when a press may not mean to pay diamonds for these
    /// `goods`: then a question opens, and after a yes the button does once more what it did.
    bool Cost(ItemType type, int num, const PanelAction& success = {}, const PanelAction& fail = {},
              CostType costType = CostType::None, const Goods& goods = {});
    /// Both or neither.
    bool CostTwo(ItemType type1, ItemType type2, int num1, int num2, CostType costType,
                 const PanelAction& success = {}, const PanelAction& fail = {}, const Goods& goods = {});
    /// Whether there is less. Then a toast says so; energy and tickets have windows for that.
    bool Lacks(ItemType type, int num) const;
    void ChrisCandyChange(); ///< all candy into coins, five for one

    /// Grants all of them, and answers what came: for what is owned already, its worth. With `show` the
    /// window of rewards tells it, and does `close` when it goes.
    RewardList AddAllReward(const RewardList& rewards, bool show = false, PanelAction close = {});
    /// Shows them and grants nothing.
    static void ShowRewardWindow(RewardList rewards, PanelAction close = {});
    static std::optional<GetRewardItem>
    AnalysisCode(std::string_view piece); ///< one reward of a table's text

    // By the id of a row, which is the name of an ItemType. Empty when there is no such row.
    static std::string GetItemURL(std::string_view id);
    static std::string GetItemAniURL(std::string_view id); ///< for what flies to the status bar
    static std::string GetItemBGUrl(std::string_view id);
    static std::string GetItemGetBoxUrl(std::string_view id);
    static std::string GetItemLuckDraw(std::string_view id);
    static std::string GetItemacAniIconURL(std::string_view id);
    static std::string GetItemDesc(std::string_view id); ///< its name in the player's language

    static bool IsBox(ItemType type); ///< diamonds, coins, energy and tokens

    /// How likely enemies drop it in a run of the agent mode, in percent; 0 elsewhere.
    static int GetDropOdds(ItemType type);

    // By one piece of a reward.
    static std::string GetItemacAniIconUrlByCode(std::string_view piece);
    static std::string GetRankIcon(std::string_view piece);

    /// "Buy it for 300 coins?" when `normal`, else "300 coins". `skipTime` asks for the end of a wait.
    static std::string GetItemTypeString(int cost, std::string_view id, bool normal, bool skipTime = false);

    /// The entries of a tab of the shop, by quality.
    static std::vector<const ShopEntity*> GetShopEntityByShopCategory(ShopCategory category);

    ItemDatas Save() const override { return data_; }
    void Load(const ItemDatas* stored) override;

private:
    const ItemData* Find(ItemType type) const;
    void Grant(const GetRewardItem& reward);

    ItemDatas data_;
    Consent consent_;
};
