#pragma once

#include "core/TSingleton.h"
#include "data/records/ModeRecords.h"
#include "data/saves/ISaveAble.h"

struct TowerDefenseEntity;

/// What lasts between two rounds of the candy defence: which yard comes next, the day of the last round, and
/// what this day has paid so far. The day ends with the first round, or the first setting of the clock, on a
/// later one.
class TowerDefenseMgr : public TSingleton<TowerDefenseMgr>, public ISaveAble<TowerData> {
public:
    struct Reward {
        int coins = 0, candy = 0;
    };

    const TowerData& Today() const { return data_; }
    bool CheckTodayCandyMax() const;
    bool CheckTodayMoneyMax() const;

    /// Null when no yard is open. Each one comes once before any comes again.
    const TowerDefenseEntity* GetTowerRandom();

    void CheckDay(); ///< forgets what another day has paid
    void RegisterPlayTimes();
    void UpdatePrevPlayDate(std::string date); ///< "yyyy-MM-dd"
    bool IsFirstRoundToday() const;            ///< no fight has begun on this day of the game's clock

    Reward WorthOf(int gifts) const;        ///< of those that are left, as far as the day still pays
    Reward GetTowerDefenseCandy(int gifts); ///< grants it
    void SucessWindowSet();                 ///< the day has its first result
    void SetAdsTime();                      ///< a film for more candy was watched
    bool hasPaid = false;                   ///< a round, since the last offer of such a film

    void Init(); ///< when all records are loaded
    TowerData Save() const override { return data_; }
    void Load(const TowerData* stored) override;
    void OnCreated() override;

private:
    void Store();

    TowerData data_;
    std::vector<const TowerDefenseEntity*> towerList_, randomTowerList_; ///< those that are open; the bag
};
