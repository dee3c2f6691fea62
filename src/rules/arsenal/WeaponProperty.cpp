#include "rules/arsenal/WeaponProperty.h"

#include "app/GameController.h"
#include "core/DebugUtil.h"
#include "data/rows/Missions.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"

namespace {

/// By what the cards of a run have added up to.
float RunFactor(const MissionCtrlBase& run, const MissionCtrlBase::Shooter& shooter) {
    using enum FightAddition::Type;
    const auto factor = [&run](FightAddition::Type type, int times = 1) {
        return 1 + run.GetFightBuffTotal(type) * static_cast<float>(times) * 0.01f;
    };
    float all = factor(DamageUp) * factor(LowHpDamageUp, shooter.missingTenths);
    if (shooter.weapon == WeaponType::Special)
        all *= factor(RocketDamageUp);
    else if (shooter.weapon == WeaponType::Sniper)
        all *= factor(SniperDamageUp);
    return shooter.hasFullHp ? all * factor(FullHpDamageUp) : all;
}

} // namespace

WeaponProperty& WeaponProperty::operator+=(const WeaponProperty& more) {
    clipSize += more.clipSize;
    damage += more.damage;
    range += more.range;
    reloadTime += more.reloadTime;
    stability += more.stability;
    zoomLevels += more.zoomLevels;
    return *this;
}

float WeaponProperty::GetRealDamage() const {
    constexpr float TooFar = 0.8f;
    const GameController& game = *GameController::Instance();
    float real = damage;
    if (const MissionEntity* mission = game.CurMissionEntity(); mission && mission->range > range)
        real *= TooFar;
    const FightAddition* card =
        game.missionCtrl ? game.missionCtrl->GetFightAdd(FightAddition::Type::DamageUp) : nullptr;
    if (card) {
        DebugUtil::LogTrace("自身伤害提升" + std::to_string(static_cast<int>(card->value)) + "%");
        real *= 1 + card->value * 0.01f;
    }
    const EquipmentManager& gear = *EquipmentManager::Instance();
    const bool gearCounts = game.missionType == MissionType::Pvp || game.missionType == MissionType::Agent;
    if (const float attack = gear.GetBonusByType(AttributeprimeType::AttackPercentUp).Addvalue;
        gearCounts && attack != 0) {
        DebugUtil::LogTrace("装备自身伤害提升" +
                            gear.PrimeDescGet(attack, AttributeprimeType::AttackPercentUp));
        real *= 1 + attack * 0.01f;
    }
    const auto shooter = game.missionCtrl ? game.missionCtrl->GetShooter() : std::nullopt;
    if (shooter && shooter->weapon == WeaponType::Special)
        real *= 1 + gear.EquipmentSuitRPGDamageGet();
    if (shooter && game.missionType == MissionType::Agent)
        real *= RunFactor(*game.missionCtrl, *shooter);
    return real;
}

float WeaponManager::GetHeadDamageBuff() {
    const GameController& game = *GameController::Instance();
    if (game.missionType != MissionType::Agent || !game.missionCtrl)
        return 0;
    return game.missionCtrl->GetFightBuffTotal(FightAddition::Type::HeadshotDamageUp) +
           EquipmentManager::Instance()->GetBonusByType(AttributeprimeType::CritDamagePercent).Addvalue;
}
