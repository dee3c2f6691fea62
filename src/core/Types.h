#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <string_view>

// Enumerations that several floors share. Tables and saves hold their numbers, ids and cells their names:
// none of them may change.

/// Also the first word of a mission's id: "Main_01_07".
enum class MissionType { Main, Special, Pvp, Target, Agent, Photo, Tower, Racing, Gamble };
constexpr auto NamesOf(MissionType) {
    return std::to_array<std::string_view>(
        {"Main", "Special", "Pvp", "Target", "Agent", "Photo", "Tower", "Racing", "Gamble"});
}

enum class MissionState { None, CG, Briefing, Sniping, KillCam, Paused, Fail, Pass, DeathCam, Revive };

/// Why a mission was lost.
enum class MissionFailType {
    BulletsExhausted = 1,
    MissionTimeout,
    TargetKilledNotByAccident,
    TargetDied,
    TargetArrived,
    NonTargetDied,
    PlayerDied,
    PlayerKilledTarget
};
constexpr auto NamesOf(MissionFailType) {
    return std::to_array<std::string_view>({"BulletsExhausted", "MissionTimeout", "TargetKilledNotByAccident",
                                            "TargetDied", "TargetArrived", "NonTargetDied", "PlayerDied",
                                            "PlayerKilledTarget"});
}
constexpr int FirstOf(MissionFailType) { return 1; }
enum class PhotoFailType {
    BulletsExhausted = 1,
    MissionTimeout,
    TargetKilledNotByAccident,
    TargetDied,
    TargetArrived
};
/// What an agent's level counts.
enum class AgentStatisticsType { Damage, Kill, HeadKill, PropKill, SpecialWeaponKill, Revive };
enum class PlayerView { First, Third };
/// Where a scene switch leads: to the menus or into a mission.
enum class LoadType { Ui, Scene };

/// What a player has a count of. `Power` is energy.
enum class ItemType { None, Diamond, Coin, Power, Ticket, Token, AirdropBox, LuxuryBox, Candy };
constexpr auto NamesOf(ItemType) {
    return std::to_array<std::string_view>(
        {"None", "Diamond", "Coin", "Power", "Ticket", "Token", "AirdropBox", "LuxuryBox", "Candy"});
}

/// The first word of a reward's code. `LiBao` is a gift pack.
enum class GetRewardType { Item = 1, Weapon, Equipment, LiBao, Level, Car, Other };
constexpr auto NamesOf(GetRewardType) {
    return std::to_array<std::string_view>({"Item", "Weapon", "Equipment", "LiBao", "Level", "Car", "Other"});
}
constexpr int FirstOf(GetRewardType) { return 1; }

enum class HitType { None, Bullet, Collide, Electric, Bomb, Drop, Npc, Vehicle, RPG, Gas, BulletSpread };
enum class HitPos { None, Body, Head, Hips, LeftArm, RightArm, LeftLeg, RightLeg };

enum class PanicLevel { None, Level_1, Level_2, Level_3 };
constexpr auto NamesOf(PanicLevel) {
    return std::to_array<std::string_view>({"None", "Level_1", "Level_2", "Level_3"});
}

enum class NpcType { None, Normal, Rifle, Pistol, Sniper, Bomb, Melee, RPG, Boss, Teammate };
enum class VehicleCategory { None, Car, Boat, Helicopter, Paraglider, Train };

/// What an NPC does; the hundreds of an animation's id: "201" is a way to walk.
enum class StateID {
    None,
    Idle,
    Walk,
    Attack,
    Hurt,
    Die,
    Special,
    Climb,
    Run,
    Drop,
    Jump,
    Seek,
    Wait,
    StrikeBack,
    Aim,
    Skill,
    Idle_2 = 21
};

enum class WeaponType { Sniper = 1, Special = 2 };
enum class WeaponClassify { Sniper, Rpg, Sling, Halloween, Christmas, Camera };
constexpr auto NamesOf(WeaponClassify) {
    return std::to_array<std::string_view>({"Sniper", "Rpg", "Sling", "Halloween", "Christmas", "Camera"});
}

/// The parts of a weapon that can be made better.
enum class ComponentCategory { muffler, ammo, body, clip, muzzle, scope, none };
constexpr auto NamesOf(ComponentCategory) {
    return std::to_array<std::string_view>({"muffler", "ammo", "body", "clip", "muzzle", "scope", "none"});
}

enum class Festival { Normal, Halloween, Christmas };
enum class EquipmentQuality { None = -1, Common, Rare, Epic, Legendary };

enum class PvpMode { None = -1, Solo, Multi };
constexpr auto NamesOf(PvpMode) { return std::to_array<std::string_view>({"None", "Solo", "Multi"}); }
constexpr int FirstOf(PvpMode) { return -1; }

enum class PvpCamp { Enemy, Allied };

/// The leaderboards.
enum class RankMode { NONE, PVP_Solo, PVP_Multi, AGENT_Normal, Racing_Loop };
constexpr auto NamesOf(RankMode) {
    return std::to_array<std::string_view>({"NONE", "PVP_Solo", "PVP_Multi", "AGENT_Normal", "Racing_Loop"});
}

/// Kept in saves by number: new ones go to the end.
enum class TaskType {
    DailyLogin,
    WatchAd,
    Kills,
    Headshots,
    TargetShooting,
    CashLevel,
    MainLine,
    Pvp,
    SpendPower,
    SpendCash,
    MainProgress
};

enum class ShopCategory { DayDiscount, Gift, Diamond, Coin, SpecialDiscount, OutPanel };
constexpr auto NamesOf(ShopCategory) {
    return std::to_array<std::string_view>(
        {"DayDiscount", "Gift", "Diamond", "Coin", "SpecialDiscount", "OutPanel"});
}
enum class DayDiscountType { Ads, VIP, FreeItem, Item, Weapon, Token };
constexpr auto NamesOf(DayDiscountType) {
    return std::to_array<std::string_view>({"Ads", "VIP", "FreeItem", "Item", "Weapon", "Token"});
}
enum class ShopPriceType { Ads, Coin, Diamond, Money, Free };
constexpr auto NamesOf(ShopPriceType) {
    return std::to_array<std::string_view>({"Ads", "Coin", "Diamond", "Money", "Free"});
}
/// The time after which an entry can be bought again.
enum class ShopCountType { Once, Day, Month };
constexpr auto NamesOf(ShopCountType) { return std::to_array<std::string_view>({"Once", "Day", "Month"}); }

/// Kept in saves by number: new ones go to the end.
enum class PictureQualityType { None, Low, Mid, High };

/// What something was spent on; only the logs want to know.
enum class CostType {
    None,
    TokenExchange,
    EnterPvp,
    MainLine,
    BuyPower,
    DailyTasks,
    BuyGun,
    BuyParts,
    PvpRevive,
    GPS,
    ShopPurchase,
    EquipmentUpgrade,
    BuyCar
};

/// Pages by their numbers in the host's logs.
enum class PageType {
    PassPage = 3,
    MainLevelPreparePage = 6,
    MainLevelWinPage = 7,
    CashLevelWinPage = 9,
    TargetLevelWinPage = 11,
    NotEnoughCoinsPage = 17,
    NotEnoughDiamondsPage = 18,
    WeaponPushPage = 19,
    PhotoLevelWinPage = 22,
    ChristmasLevelWinPage = 24,
    RacingLevelWinPage = 25
};

/// The modes that the event hub offers. `Unknown` stands for one to come.
enum class ActivityType { None = -1, ShootRange, Agent, AgentLoop, Racing, Unknown };
constexpr auto NamesOf(ActivityType) {
    return std::to_array<std::string_view>({"None", "ShootRange", "Agent", "AgentLoop", "Racing", "Unknown"});
}
constexpr int FirstOf(ActivityType) { return -1; }

/// 0, when there is no function of this name for an enumeration.
template <class E> inline constexpr int firstMember = 0;
template <class E>
requires requires { FirstOf(E{}); }
inline constexpr int firstMember<E> = FirstOf(E{});

/// The member's name; empty for any other number.
template <class E> constexpr std::string_view NameOf(E value) {
    constexpr auto names = NamesOf(E{});
    const auto index = static_cast<std::size_t>(static_cast<int>(value) - firstMember<E>);
    return index < names.size() ? names[index] : std::string_view();
}

/// The member of this name: `MemberOf<ItemType>("Coin")`.
template <class E> constexpr std::optional<E> MemberOf(std::string_view name) {
    constexpr auto names = NamesOf(E{});
    const auto found = std::ranges::find(names, name);
    if (found == names.end())
        return std::nullopt;
    return static_cast<E>(static_cast<int>(found - names.begin()) + firstMember<E>);
}
