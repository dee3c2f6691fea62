#pragma once

#include "app/ui/Navigation.h"
#include "core/Types.h"

#include <memory>
#include <string>

struct WeaponTrial;

// What windows about weapons are opened with.

enum class WeaponShowGunType { Normal, Vip, Daily };

struct NewWeaponShowItem {
    WeaponShowGunType Guntype = WeaponShowGunType::Normal;
    std::string WeaponId{};
    float offered = 1; ///< share of the price
    PanelAction CloseAction{};
};

struct WuqiKuWindowItem {
    WeaponType weapontype = WeaponType::Sniper;
    std::string weaponID{}; ///< the one to begin with, whatever the reason wants
};

struct WeaponTipWindowItem {
    PanelAction yesAction{}; ///< begins the fight all the same
    WeaponClassify classify = WeaponClassify::Sniper;
    TiaoZhuanType reason = TiaoZhuanType::ChooseToBuyGun; ///< for which the library chooses one
};

struct ActivityWeaponWindowItem {
    MissionType missionType = MissionType::Main;
    std::shared_ptr<WeaponTrial> weaponTrial{};
    bool isFree = false;
    bool isReplenish = false; ///< the trial weapon is empty and is offered again
};
