#pragma once

#include "app/Reward.h"
#include "core/TSingleton.h"
#include "data/records/ArsenalRecords.h"
#include "data/saves/ISaveAble.h"
#include "rules/arsenal/gear/Gear.h"

struct EquipmentEntity;

/// What the player wears: which pieces are owned, how good they are, which of them are in the six slots and
/// what that is worth. A change raises EquipmentCallback and is then saved; nothing here takes a payment, and
/// an order for an id without a row changes nothing. Its values stand in content/templates/managers/.
class EquipmentManager : public TSingleton<EquipmentManager>, public ISaveAble<EquipMentDatas> {
public:
    using Id = std::string_view;
    using Rows = std::vector<const EquipmentEntity*>;
    using Names = std::vector<std::string>;

    static constexpr std::array<Id, 4> DefaultPieces{"1", "101", "201", "301"}; ///< by their kind

    // --- The table
    static const EquipmentEntity* GetEntity(Id id);        ///< without a row of its own: GetDefaultEntity
    static const EquipmentEntity* GetDefaultEntity(Id id); ///< the first row of its kind, or null
    static bool CheckEquipExsist(Id id);
    static EquimentType GetEquimentType(Id id); ///< None for what is no id
    static bool IsClothing(EquimentType kind) {
        return kind >= EquimentType::Head && kind <= EquimentType::Pants;
    }
    static int GetEquipmentWearType(Id id); ///< the kind of what the body wears, else 0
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
    /// What comes in place of a piece that is owned already.
    static GetRewardItem GetDuihuanUrl(EquipmentQuality quality);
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
    int GetAllFightPower() const;         ///< of the weapon and all that is worn
    static constexpr int BarePower = 343; ///< without either
    bool CheckEquiment(Id id) const;      ///< it has more power than a piece that it could replace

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

    // --- For developers
    void SetReBeEquipmentList(); ///< wears what a new player does
    void MaxEqument();           ///< all that is worn to its highest level
    void TestAddEquimentLevel() { UpgradeEquipment(TestEquId); }
    void UnlockEquip() { UnlockEquipment(TestEquId); }

    // Authored.
    std::string TembrixCode; ///< the reward that the costume pack is
    std::string TestEquId;
    const FieldList& Fields() const override;

    void OnCreated() override;
    EquipMentDatas Save() const override { return data_; }
    void Load(const EquipMentDatas* stored) override;

private:
    friend class BoxManager; ///< What it counts stands in the same record.
    static bool Fits(Id id, BeWearingType slot);
    EquipMentData* Record(Id id); ///< null also for a piece that the table no longer has
    Names WornIds() const;
    void MarkOwned(EquimentType kind, bool isNew);
    void Put(Id id, BeWearingType slot);
    void FillBodySlots();
    void Wear(Id id, BeWearingType slot);
    void RefreshEquimentBonueList();
    void Changed();
    void Store();

    EquipMentDatas data_;
    std::vector<EquipBonus> EquValuelist;
    SeriesType wornSeries_ = SeriesType::None;
};
