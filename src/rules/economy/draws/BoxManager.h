#pragma once

#include "app/ui/PanelAction.h"
#include "app/ui/payloads/Boxes.h"
#include "core/TSingleton.h"
#include "engine/base/Curve.h"

struct EquipMentDatas;

/// The prizes of a box.
struct EquimentSnatchTreasure {
    std::vector<ItemSnatch> ItemList;

    const FieldList& Fields() const;
};

/// Supply boxes, the gear spin, and what both may hold. It draws and grants; BoxOrder and the windows take
/// the payment. What it counts is kept in the record of EquipmentManager; its values stand in
/// content/templates/managers/.
class BoxManager : public TSingleton<BoxManager> {
public:
    using Prizes = std::vector<ItemSnatch>;

    // --- Boxes
    static constexpr int SureDraw = 10; ///< no more luxury boxes than these go by without an epic prize
    /// Draws one prize, or ten of the luxury box, and then grants them without a window.
    Prizes GetRewardList(GetTreasureType type, bool ten);
    int DrawsUntilSure() const;
    Prizes GetNormalList(EquipmentQuality quality) const;
    Prizes GetSpecialList(EquipmentQuality quality) const;
    bool IsSpecial = false; ///< the list of prizes, and their chances, are those of the luxury box
    std::string GetItemProbab(const ItemSnatch& prize) const; ///< "34.50%"
    static EquipmentQuality GetTopQuality(const Prizes& prizes);
    static std::string GETLZPath(const Prizes& prizes); ///< the light that leaves their box
    bool CheckGuidOut() const;                          ///< a luxury box has been opened
    void AddGetTreasureTime();                          ///< for developers: one less until the sure prize

    // --- The airdrop box for a film. Its waits grow through the day.
    void InitTime(); ///< the clock was set: perhaps a new day begins
    bool CanOpen() const;
    void SetWatchAd();               ///< one was opened
    std::string SetTimeText() const; ///< the wait, in words
    int NowBoxNum() const;           ///< for badges: the boxes held, and the free one while it is news
    void SetAdHideTime();            ///< the player has seen the boxes

    // --- Prizes
    /// Grants them in their order, and answers copies that say which pieces were owned and paid out instead.
    /// With `show` the window of rewards opens and does `close` when it goes; only then do amounts grow.
    Prizes CollectReward(const Prizes& prizes, bool show = false, const PanelAction& close = {});
    static bool CheckItemSnatchUncertain(const ItemSnatch& prize); ///< its amount has begun to grow
    /// Its count, or the grown amount in whole hundreds: 1230 is 1300, and 1250 is 1200.
    static int GetUncertainReward(const ItemSnatch& prize);

    // --- The gear spin: a free wheel, and one for a film
    int GetSpinNormal() const; ///< draws a place
    int BeginSpecialSpin();    ///< draws a place and owes its prize
    void PaySpecialSpin(bool show, const PanelAction& close = {});
    void SaveAdsTime(); ///< any film was watched: after thirty, a spin stops at the first place

    // Authored.
    int NormalDiamondCost = 0, SpecialDiamondCost = 0, SpecialDiamondTenCost = 0;
    EquimentSnatchTreasure NormalList, SpecialList;                     ///< of the airdrop and the luxury box
    EquimentSnatchTreasure NormalPresupposeList, SpecialPresupposeList; ///< what their first draws give
    float HideTime = 0;        ///< seconds for which a free box has no badge after a look at the boxes
    float openBoxShowTime = 0; ///< seconds from the landing of a box to its light
    Prizes SpinNormalRewardList, SpinSpecialRewardList;
    std::vector<int> Specialyushelist; ///< where the first spins for a film stop
    Curve SpinAnimationCurve;
    const FieldList& Fields() const override;

    void Init(); ///< when all records are loaded

private:
    static EquipMentDatas& Counts();
    static void Store();
    ItemSnatch GetPresupposeItem(GetTreasureType type);
    ItemSnatch GetTreasureByType(GetTreasureType type) const;
    static void Grant(const ItemSnatch& prize, bool show, const PanelAction& close);
    int GetSpinSpecial();

    Date RedhideTime;
};
