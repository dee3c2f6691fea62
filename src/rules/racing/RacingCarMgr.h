#pragma once

#include "core/TSingleton.h"
#include "data/records/ModeRecords.h"
#include "data/rows/Racing.h"
#include "data/saves/ISaveAble.h"

#include <map>

enum class RacingCarDisplayPos { Game, UI };
constexpr auto NamesOf(RacingCarDisplayPos) { return std::to_array<std::string_view>({"Game", "UI"}); }

/// The player's cars: which there are, which are his, and which one he drives.
class RacingCarMgr : public TSingleton<RacingCarMgr>, public ISaveAble<RacingCarDatas> {
public:
    using Id = std::string_view;

    std::string curCarID;          ///< that is driven
    std::string TaskCarid = "102"; ///< given for nine extra missions

    void Init(); ///< after the records have been loaded

    // At the car's level; 0 for one that is unknown.
    float GetMaxHp(Id car) const;
    float GetCarNowNit(Id car) const; ///< seconds that a burst lasts
    int GetMaxLevel(Id car) const;

    void UpgradeCar(Id car); ///< costs nothing
    void SetCarUnlock(Id car);
    void TakeCar(Id car); ///< and drives it, if it bears more than the one that he has driven
    bool CheckCarUnlock(Id car) const;
    void SelectCar(Id car);

    // Of the best car as it is driven now: it fills the bars of the garage.
    float GetCarMaxHp() const { return Best(&RacingCarMgr::GetMaxHp); }
    float GetCarMaxNitrogen() const { return Best(&RacingCarMgr::GetCarNowNit); }

    /// Its neighbours in the table, which closes to a ring. Null for a row that is not of the table.
    const RacingCarEntity* GetLeftEntity(const RacingCarEntity* row) const;
    const RacingCarEntity* GetRightEntity(const RacingCarEntity* row) const;
    static std::string GetCarIcon(Id car); ///< these two are empty for an unknown car
    static std::string GetCarBgIcon(Id car);
    /// Null when there is no such model.
    static SceneObject* GetCarPrefab(Id car, RacingCarDisplayPos pos);

    RacingCarDatas Save() const override { return {curCarID, cars_}; }
    void Load(const RacingCarDatas* stored) override;

private:
    struct CarAttr {
        std::vector<float> hpList, nitrogenList; ///< by level
        int maxLevel = 0;
    };
    float At(Id car, std::vector<float> CarAttr::*list) const;
    float Best(float (RacingCarMgr::*stat)(Id) const) const;
    const RacingCarData* Find(Id car) const;
    RacingCarData* Find(Id car);

    std::vector<RacingCarData> cars_;
    std::map<std::string, CarAttr, std::less<>> carAttrPool_;
};
