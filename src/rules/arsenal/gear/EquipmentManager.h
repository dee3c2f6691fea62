#pragma once

#include "app/ui/Payloads.h"
#include "core/TSingleton.h"
#include "data/records/ArsenalRecords.h"
#include "data/saves/ISaveAble.h"
#include "engine/base/Curve.h"
#include "rules/arsenal/gear/Gear.h"

struct EquipmentEntity;

/// The prizes of a box.
struct EquimentSnatchTreasure {
    std::vector<ItemSnatch> ItemList;

    const FieldList& Fields() const;
};

/// What the player wears: which pieces are owned, how good they are, which of them are in the six slots and
/// what that is worth. A change raises EquipmentCallback and is then saved; nothing here takes a payment, and
/// an order for an id without a row changes nothing. Its values stand in content/templates/managers/.
class EquipmentManager : public TSingleton<EquipmentManager>, public ISaveAble<EquipMentDatas> {
public:
    using Id = std::string_view;
    using Rows = std::vector<const EquipmentEntity*>;
    using Names = std::vector<std::string>;
    using Prizes = std::vector<ItemSnatch>;

    static constexpr std::array<Id, 4> DefaultPieces{"1", "101", "201", "301"}; ///< by their kind

    // --- The table
    static const EquipmentEntity* GetEntity(Id id);        ///< without a row of its own: GetDefaultEntity
    static const EquipmentEntity* GetDefaultEntity(Id id); ///< the first row of its kind, or null
    static bool CheckEquipExsist(Id id);
    static EquimentType GetEquimentType(Id id); ///< None for what is no id
    static int GetEquipmentWearType(Id id);     ///< the kind of what the body wears, else 0
    static EquipmentQuality GetEquimentQuality(Id id);
    static std::string GetDefaultEquip(Id id); ///< what every player has of its kind; empty for a modifier
    static std::string GetBundleName(Id id);
    static Names GetBundlesName(const Names& ids); ///< each once
    static Names GetAllBundlesName();
    Names GetBeEquipBundlesName() const;

    // --- Owning
    const std::vector<EquipMentData>& EquipMentDataList() const { return data_.datalist; }
    const EquipMentData* GetData(Id id) const;
    bool CheckEquipmentIsUnlock(Id id) const;
    void UnlockEquipment(Id id); ///< marks it new, also when it was owned
    void UnlockAllEquiment();
    /// The reward that stands for a piece which is owned already: "Item_Token_600". Empty for `None`.
    static std::string ConversionOf(EquipmentQuality quality);
    /// The bag: all of a kind that is not worn. Owned ones first, then by quality, then by power.
    std::vector<EquipMentData> GetTypeOfEqipmentList(EquimentType kind) const;

    // --- What has not been looked at. These marks are saved without an event.
    void SetNew(EquimentType kind) { MarkOwned(kind, true); }
    void SetNewFalse(EquimentType kind) { MarkOwned(kind, false); }
    void SetEquipmetNewIsFalse(Id id);
    bool TheEquipmentISNew(Id id) const;
    bool ReturnEquimentHaveNew(EquimentType kind) const;

    // --- Wearing. The four slots of the body are never empty.
    const std::vector<BeEquipData>& BeEquipDatalist() const { return data_.BeEqulist; }
    std::string WornIn(BeWearingType slot) const; ///< empty for an empty slot
    Rows GetCurEquipmentEntityList() const;
    std::string GetCurEquipments() const;           ///< "1*101*201*301"
    BeWearingType SetWear(EquimentType kind) const; ///< where it would go; None when both are taken
    bool FindHaveEmpty() const;
    /// Puts it on. A modifier without a free slot waits in `SelectItemID`, and ChangeXGQCallback is raised.
    void SetChange(Id id);
    void ChangeXiugaiqi(Id id, BeWearingType slot); ///< a modifier into one of its two slots
    int SelectItemID = 0;

    // --- Levels, from 0
    int GetDataLevel(Id id) const;
    static int GetMaxLevel(Id id);
    bool IsMaxLevel(Id id) const { return GetDataLevel(id) == GetMaxLevel(id); }
    GearPrice GetUpgradePrice(Id id) const; ///< of the next level; nothing at the highest
    void UpgradeEquipment(Id id);

    // --- Attributes
    std::vector<propertyStr> GetEquiment_Allproperty_List(Id id) const; ///< the main one first
    static std::vector<ExtraPrime> GetExtraPrime(Id id);                ///< reached or not
    std::vector<propertyStr> GetEquimentExtraList(Id id) const;         ///< those that are reached
    std::vector<propertyStr> GetAllList(Id id) const;                   ///< both lists
    EquipBonus GetBonusByType(AttributeprimeType type) const; ///< stored: cheap enough for every hit
    int GetHPShow() const;
    int GetAttackShow() const;
    int GetEquipFightPower(Id id) const;
    int GetAllFightPower() const;    ///< of the weapon and all that is worn
    bool CheckEquiment(Id id) const; ///< it has more power than a piece that it could replace

    // --- Suits: four pieces of one series
    static SeriesType GetSeriesType(Id id);
    static SeriesType GetSeriesType(const Rows& rows); ///< None unless they hold a whole suit
    SeriesType WornSeries() const { return wornSeries_; }
    Rows GetSuitList(Id id) const;       ///< its suit; a piece without one, and the rest of what is worn
    static bool CheckEquipSeries(Id id); ///< its suit has a bonus
    /// Its suit is worn. So is that of a piece without a suit, while none is.
    bool CheckEquipSuitIsTrue(Id id) const { return GetSeriesType(id) == wornSeries_; }
    int CheckNowhaveSertype(Id id) const; ///< how many worn pieces are of its series
    float EquipmentSuitTokenGetAdd() const { return wornSeries_ == SeriesType::SantaClaus ? 0.12f : 0; }
    float EquipmentSuitRPGDamageGet() const { return wornSeries_ == SeriesType::Snowman ? 0.05f : 0; }
    /// One of the outfits in "3,104|205,302", made complete: a piece of each kind for the body.
    static Rows GetRandomSuit(std::string_view outfits);

    // --- Figures. Whoever asks for one destroys it. They carry an EqimentPlayerCtrl and stand on the layer
    // UI.
    SceneObject& InitPlayer() const; ///< in what the player wears
    /// Dresses `model`, which is any person, or a new figure. Where a piece or its model is missing, it wears
    /// the default one.
    static SceneObject& CreateSuitPlay(const Rows& rows, SceneObject* model = nullptr);
    /// The colours of what is worn on the arms, for a model of them: "sleeve=navy hand=ink trim=sun".
    std::string GetArmSettings() const;
    /// Another player's figure, from a text like that of GetCurEquipments. It may hold anything.
    static SceneObject& GetPlayerSuitPlayer(std::string_view ids);
    static std::string GetEquipFix(std::string_view ids); ///< a fixed outfit when they name unknown clothes

    // --- Words, and addresses of pictures. Empty where there are none.
    static std::string GetEQName(Id id);
    static std::string GetEQDesc(Id id);
    static std::string GetSuitEquipDesc(Id id);
    static std::string PrimeDescGet(float value, AttributeprimeType type); ///< "250", "2.5%"
    static std::string GetPrimeUrlDesc(AttributeprimeType type);           ///< its name
    static std::string GetUrl(Id id);
    static std::string GetPrimeUrl(AttributeprimeType type);
    static std::string GetLockUrl(EquimentType kind); ///< in an empty cell
    static std::string GetEquipSuitUrl(Id id);
    static std::string GetEquimentQualityIcon(Id id, bool isEmpty = false); ///< the frame of its cell
    static std::string GetItemUrl(EquipmentQuality quality);                ///< the frame of a prize
    static std::string GetBGItemURL(EquipmentQuality quality);              ///< the ground of a prize
    static std::string GetRewardItemUrl(EquipmentQuality quality);          ///< in the window of rewards

    // --- Boxes. BoxOrder pays for them.
    static constexpr int SureDraw = 10; ///< no more luxury boxes than these go by without an epic prize
    /// Draws one prize, or ten of the luxury box, and then grants them without a window.
    Prizes GetRewardList(GetTreasureType type, bool ten);
    int DrawsUntilSure() const { return SureDraw - data_.SpecialGetTreasureTime; }
    bool HaveLengue() const; ///< a legendary piece is owned
    Prizes GetNormalList(EquipmentQuality quality) const;
    Prizes GetSpecialList(EquipmentQuality quality) const;
    bool IsSpecial = false; ///< the list of prizes, and their chances, are those of the luxury box
    std::string GetItemProbab(const ItemSnatch& prize) const; ///< "34.50%"
    static EquipmentQuality GetTopQuality(const Prizes& prizes);
    static std::string GETLZPath(const Prizes& prizes);               ///< the light that leaves their box
    bool CheckGuidOut() const { return data_.SpecialyusheCount > 0; } ///< a luxury box has been opened

    // --- The airdrop box for a film. Its waits grow through the day, and run on the device's clock.
    void InitTime(); ///< ends a wait that does not end today, and the day's count with it
    bool CanOpen() const;
    void SetWatchAd();               ///< one was opened
    std::string SetTimeText() const; ///< the wait, in words
    int NowBoxNum() const;           ///< for badges: the boxes held, and the free one while it is news
    bool RedPointShow() const { return HeldBoxes() > 0 || CanOpen(); }
    void SetAdHideTime(); ///< the player has seen the boxes

    // --- Prizes
    /// Grants them in their order, and answers copies that say which pieces were owned and paid out instead.
    /// With `show` the window of rewards opens and does `close` when it goes; only then do amounts grow.
    Prizes CollectReward(const Prizes& prizes, bool show = false, const PanelAction& close = {});
    static bool CheckItemSnatchUncertain(const ItemSnatch& prize); ///< its amount has begun to grow
    /// Its count, or the grown amount in whole hundreds: 1230 is 1300, and 1250 is 1200.
    static int GetUncertainReward(const ItemSnatch& prize);
    static GetRewardItem GetDuihuanUrl(EquipmentQuality quality); ///< ConversionOf, taken apart
    std::string EquimentDuihuan(Id id) const;                     ///< the reward that this piece would be

    // --- The gear spin: a free wheel, and one for a film
    int GetSpinNormal() const; ///< draws a place
    int BeginSpecialSpin();    ///< draws a place and owes its prize
    void PaySpecialSpin(bool show, const PanelAction& close = {});
    void SaveAdsTime(); ///< any film was watched: after thirty, a spin stops at the first place

    // --- For developers
    void AddGetTreasureTime();   ///< one luxury box less until the sure prize
    void SetReBeEquipmentList(); ///< wears what a new player does
    void MaxEqument();           ///< all that is worn to its highest level
    void TestAddEquimentLevel() { UpgradeEquipment(TestEquId); }
    void UnlockEquip() { UnlockEquipment(TestEquId); }

    // Authored.
    std::string TembrixCode; ///< the reward that the costume pack is
    int NormalDiamondCost = 0, SpecialDiamondCost = 0, SpecialDiamondTenCost = 0;
    EquimentSnatchTreasure NormalList, SpecialList;                     ///< of the airdrop and the luxury box
    EquimentSnatchTreasure NormalPresupposeList, SpecialPresupposeList; ///< what their first draws give
    float HideTime = 0;        ///< seconds for which a free box has no badge after a look at the boxes
    float openBoxShowTime = 0; ///< seconds from the landing of a box to its light
    Prizes SpinNormalRewardList, SpinSpecialRewardList;
    std::vector<int> Specialyushelist; ///< where the first spins for a film stop
    Curve SpinAnimationCurve;
    std::string TestEquId;
    const FieldList& Fields() const override;

    void OnCreated() override;
    void Init() { PaySpecialSpin(false); } ///< when all records are loaded
    EquipMentDatas Save() const override { return data_; }
    void Load(const EquipMentDatas* stored) override;

private:
    static bool IsClothing(EquimentType kind) {
        return kind >= EquimentType::Head && kind <= EquimentType::Pants;
    }
    static bool Fits(Id id, BeWearingType slot);
    EquipMentData* Record(Id id); ///< null also for a piece that the table no longer has
    Names WornIds() const;
    void MarkOwned(EquimentType kind, bool isNew);
    void Put(Id id, BeWearingType slot);
    void FillBodySlots();
    void Wear(Id id, BeWearingType slot);
    void RefreshEquimentBonueList();
    ItemSnatch GetPresupposeItem(GetTreasureType type);
    ItemSnatch GetTreasureByType(GetTreasureType type) const;
    void Grant(const ItemSnatch& prize, bool show, const PanelAction& close);
    Date NextFreeBox() const;
    static int HeldBoxes();
    int GetSpinSpecial();
    void Changed();
    void Store();

    EquipMentDatas data_;
    std::vector<EquipBonus> EquValuelist;
    SeriesType wornSeries_ = SeriesType::None;
    Date RedhideTime;
};
