/*
 * Works out what a hit really does from a weapon's plain stats and whatever raises them at the
 * moment. The base damage, cut where the mission asks for more range, passes through one factor
 * after another: a card, the gear, the launcher suit and, in a run, the run's own buffs. Factors
 * multiply, so their order changes only the log. The singletons are read on each call and nothing
 * is kept, so the answer holds just for the present state of the fight.
 */
#include "rules/arsenal/WeaponProperty.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "core/DebugUtil.h"
#include "data/rows/Missions.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"

#include <sstream>

namespace {

void Tell(const char* what, float percent) {
    DebugUtil::LogTrace(what + GearLooks::PrimeDescGet(percent, AttributeprimeType::AttackPercentUp));
}

/// With what the cards of a run have added up to.
float InRun(float damage, const MissionCtrlBase& run, const MissionCtrlBase::Shooter& shooter) {
    using enum FightAddition::Type;
    // Each raise works on the result of the one before: 100 with 20 and then 10 percent gives 132,
    // not 130. A total below 0 isn't logged but still lowers the damage.
    const auto raise = [&damage](const char* what, float percent) {
        if (percent > 0)
            Tell(what, percent);
        damage *= 1 + percent * 0.01f;
    };
    // Cuts a negative total to 0, so these two buffs can't lower the damage.
    const auto gain = [&run](FightAddition::Type type) { return std::max(0.f, run.GetFightBuffTotal(type)); };
    if (shooter.weapon == WeaponType::Special)
        raise("火箭筒伤害提升", run.GetFightBuffTotal(RocketDamageUp));
    else if (shooter.weapon == WeaponType::Sniper)
        raise("狙击枪伤害提升", run.GetFightBuffTotal(SniperDamageUp));
    raise("自身伤害提升", run.GetFightBuffTotal(DamageUp));
    if (shooter.hasFullHp)
        raise("满血伤害提升", gain(FullHpDamageUp));
    // The percentage counts once for each missing tenth of health: a total of 5 with three tenths
    // gone makes 15 percent.
    raise("血量越低,伤害提升", gain(LowHpDamageUp) * static_cast<float>(shooter.missingTenths));
    return damage;
}

} // namespace

// Name, prices and waits stay as they were. PartPlan relies on that: it adds up the steps' prices
// on its own.
WeaponProperty& WeaponProperty::operator+=(const WeaponProperty& more) {
    clipSize += more.clipSize;
    damage += more.damage;
    range += more.range;
    reloadTime += more.reloadTime;
    stability += more.stability;
    zoomLevels += more.zoomLevels;
    return *this;
}

void WeaponProperty::DebugInfo() const {
    std::ostringstream line;
    line << "弹匣:" << clipSize << " ,伤害:" << damage << " ,范围:" << range << " ,装填时间:" << reloadTime
         << " ,稳定性:" << stability << ", 缩放:" << zoomLevels;
    DebugUtil::LogTrace(line.str());
}

float WeaponProperty::GetRealDamage() const {
    const GameController& game = *GameController::Instance();
    const ModeRules& rules = ModeRules::Current();
    // Without a level there is no asked range, and the plain damage counts.
    const MissionEntity* mission = rules.hasLevel ? game.CurMissionEntity() : nullptr;
    float real = mission ? DamageAt(mission->range) : damage;
    const FightAddition* card =
        game.missionCtrl ? game.missionCtrl->GetFightAdd(FightAddition::Type::DamageUp) : nullptr;
    if (card) {
        Tell("自身伤害提升", card->value);
        real *= 1 + card->value * 0.01f;
    }
    const EquipmentManager& gear = *EquipmentManager::Instance();
    if (const float attack = gear.GetBonusByType(AttributeprimeType::AttackPercentUp).Addvalue;
        rules.gear == GearUse::All && attack != 0) {
        Tell("装备自身伤害提升", attack);
        real *= 1 + attack * 0.01f;
    }
    const auto shooter = game.missionCtrl ? game.missionCtrl->GetShooter() : std::nullopt;
    // This is a share and not a percentage, so it goes in without the 0.01: 0.2 makes 1.2 times
    // the damage.
    if (shooter && shooter->weapon == WeaponType::Special)
        real *= 1 + gear.EquipmentSuitRPGDamageGet();
    if (shooter && rules.isRun)
        real = InRun(real, *game.missionCtrl, *shooter);
    return real;
}

// Percent, with run buff and gear added together rather than multiplied. Outside a run it is 0,
// even if the gear has a bonus.
float WeaponManager::GetHeadDamageBuff() {
    const GameController& game = *GameController::Instance();
    if (!ModeRules::Current().isRun || !game.missionCtrl)
        return 0;
    const float head = game.missionCtrl->GetFightBuffTotal(FightAddition::Type::HeadshotDamageUp);
    if (head > 0)
        Tell("爆头伤害提升", head);
    return head +
           EquipmentManager::Instance()->GetBonusByType(AttributeprimeType::CritDamagePercent).Addvalue;
}
