#pragma once

#include "app/ui/PanelAction.h"
#include "core/TSingleton.h"
#include "core/Types.h"
#include "data/records/EconomyRecords.h"
#include "data/saves/ISaveAble.h"
#include "engine/base/Curve.h"

struct MissionEntity;

enum class SpinType { None = -1, Item, Equipment, Weapon };
enum class SpinQuality { Normal, Special, Legend };

/// A field of a lucky wheel.
struct Spin {
    int id = 0; ///< its place on the wheel
    SpinType Type = SpinType::Item;
    SpinQuality quality = SpinQuality::Normal;
    int rewardId = 0; ///< of a weapon or a piece of gear
    ItemType rewardType = ItemType::None;
    int Count = 0;
    int weight = 0;
    std::string url{};        ///< a picture in place of the prize's own
    bool incremental = false; ///< once 1-30 is won, the count grows
    float everChapter = 0;    ///< by this share of `Count` with each chapter after the first

    const FieldList& Fields() const;
};

struct SpinList {
    std::vector<Spin> list;

    const FieldList& Fields() const;
};

/// The two lucky wheels that some levels of the story bring, each to be turned once for that level. The
/// normal one is free. The special one gives each of its prizes once, and then the next list takes its place.
/// Nothing here takes a payment. Its values stand in content/templates/managers/.
class SpinManager : public TSingleton<SpinManager>, public ISaveAble<PlayerSpins> {
public:
    static constexpr int FieldCount = 8;

    static std::string GetNormalUrl(const Spin& field);               ///< its picture
    static std::string GetRewardText(const Spin& field, int chapter); ///< "×600", of an item

    int GetNormalRewardId() const; ///< draws a place
    /// Grants and shows the prize, and the level's normal spin is used. `close` runs when its window goes.
    void GetNormalReward(int place, const MissionEntity& level, PanelAction close);

    const std::vector<Spin>& GetNowSpecialList() const;
    bool IsOwned(int place) const { return data_.spinsavedatalist.at(static_cast<std::size_t>(place)).owned; }
    /// Draws one of the places that are left, and owes its prize. Call it in the step that pays.
    int BeginSpecialTurn(const MissionEntity& level);
    /// Grants and shows what is owed, and the level's special spin is used.
    void GetSpinSpecialReward(PanelAction close) { PayOwed(true, std::move(close)); }

    // Authored.
    Curve SpinCurve; ///< from 0 to 1 in both directions
    std::vector<Spin> normalSpinsList;
    std::vector<SpinList> SpeciaSpinList; ///< the last one repeats
    const FieldList& Fields() const override;

    void Init() { PayOwed(false, {}); } ///< when all records are loaded
    PlayerSpins Save() const override { return data_; }
    void Load(const PlayerSpins* stored) override;

private:
    int GetSpecialReward();
    void PayOwed(bool show, PanelAction close);
    void SetEmptySpinList(int index); ///< beyond the last list: that one
    bool Fits(const PlayerSpins& record) const;

    PlayerSpins data_;
};
