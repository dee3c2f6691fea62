#pragma once

#include "core/Types.h"
#include "rules/arsenal/WeaponProperty.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

struct UpgradeData;
struct WeaponEntity;
struct WeaponUpgradeEntity;

/// A part of a weapon.
struct ComponentData {
    static constexpr int MAX_LEVEL = 5;

    std::string category;                        ///< name of a ComponentCategory
    std::array<WeaponProperty, MAX_LEVEL> steps; ///< from level 0 to 1, from 1 to 2 ..

    explicit ComponentData(const WeaponUpgradeEntity& row);
    WeaponProperty Total(int levels = MAX_LEVEL) const; ///< what the first levels add together
};

/// One weapon: its row, its parts, how good they are and what it can do with them. Those of the player are
/// shared with WeaponManager, and every change is saved at once. None of the operations takes a price: pay
/// first, with ItemManager::Cost.
struct WeaponData {
    std::string id;
    const WeaponEntity* weaponEntity;         ///< never null
    std::shared_ptr<UpgradeData> upgradeData; ///< levels of the parts
    WeaponProperty weaponProperty;
    std::vector<ComponentData> lstComponent;

    /// With the levels of that record.
    WeaponData(const WeaponEntity& row, std::shared_ptr<UpgradeData> levels);
    /// Every part at one level: a weapon that is lent, and never saved. With the best of them it has a
    /// muffler, if it can take one.
    WeaponData(const WeaponEntity& row, int level);

    int WeaponTypeGet() const; ///< number of a WeaponType; others exist, such as 3 for the camera
    bool IsVip() const;
    bool IsUnlock() const;
    int GetLevel() const; ///< the chapter that allows it
    std::string GetIcon() const;
    bool HasScope() const; ///< without one it has no zoom to show, to raise or to ask for

    void Unlock();
    struct Price {
        int coin = 0, diamond = 0;
    };
    Price GetUnlockPrice() const;

    /// What the next level of a part adds and costs. Nothing at the top, for a fitted muffler, and for a part
    /// that the weapon does not have.
    std::optional<WeaponProperty> GetNextLevelData(ComponentCategory category) const;
    /// All that better parts can ever add.
    WeaponProperty GetWeaponMaxAttributeByComponentCategory() const;
    /// The next level at once; also ends a wait for it.
    void Upgrade(ComponentCategory category);
    /// The next level after a wait, or at once when there is none. Whoever shows the wait calls Upgrade when
    /// it is over.
    void UpgradeWithCoin(ComponentCategory category);
    /// When that wait ends, as WriteDate has it. Empty when there is none.
    std::string GetWaitTime(ComponentCategory category) const;
    void SetWaitTime(ComponentCategory category); ///< there is none any more, and no new level either
    void UpgradeMaxlevel();                       ///< all parts at once
    /// Minutes that the next level of a part takes, or one of those after it.
    int WaitOf(const ComponentData& part, int ahead = 0) const;
    int WaitOf(ComponentCategory category) const; ///< the next one's; 0 for a part that it does not have
    void FollowClock();                           ///< it was set: no wait lasts longer than its whole length

private:
    const ComponentData* Part(std::string_view category) const;
    void UpdateData();
};
