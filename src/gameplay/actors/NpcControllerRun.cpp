// What is different about people in a run of the agent mode.
#include "app/ModeRules.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/scene/PositionMgr.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/attacks/Bomb.h"
#include "gameplay/missions/actions/attacks/Kill.h"
#include "gameplay/missions/actions/attacks/RPG.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/offers/CardTexts.h"

namespace {

// Fits strength, life, head damage and rewards to the agent mode and to the buffs of the mission.
// InitATK, CardUsedCallback and DropReward do nothing outside a run, while AddHeadBonus works in
// other modes as well. OnHit calls AddHeadBonus before it takes life, and OnDead calls DropReward,
// so a death held back for the kill camera pays only when it is shown.
float TotalOf(FightAddition::Type type) {
    const MissionCtrl* mission = MissionCtrl::Current();
    return mission ? mission->GetFightBuffTotal(type) : 0;
}

} // namespace

void NpcController::InitATK() {
    // Scenery keeps the attack values that were authored.
    if (!ModeRules::Current().isRun || toolMan)
        return;
    const float attack = AgentMgr::Instance()->GetNpcATK(npcType);
    // One value for the type of person replaces that of each order in Kill, Bomb and RPG, as far
    // as the object has them.
    if (auto* kill = Object().Get<Kill>())
        for (Kill::KillAction& order : kill->killActions)
            order.attackToPlayer = attack;
    if (auto* bomb = Object().Get<Bomb>())
        for (Bomb::BombAction& order : bomb->bombActions)
            order.ATKValue = attack;
    if (auto* launcher = Object().Get<RPG>())
        for (RPG::RPGAction& order : launcher->RPGActions)
            order.attackToPlayer = attack;
}

void NpcController::CardUsedCallback() {
    const float share = TotalOf(FightAddition::Type::EnemyHpDown);
    if (!ModeRules::Current().isRun || share <= 0)
        return;
    curHp = maxHp = std::max(1.f, share * maxHp);
    DebugUtil::LogTrace("敌人血量降低" + CardTexts::Number(share) + "%");
}

float NpcController::AddHeadBonus(float damage, HitPos pos, HitType type) const {
    if (type != HitType::Bullet || (pos != HitPos::Head && TotalOf(FightAddition::Type::AlwaysCritical) <= 0))
        return damage;
    // The buff is in percent: 20 damage with a buff of 50 becomes 30. A negative buff counts as 0,
    // so a head shot is never weaker than a plain one.
    return damage * (1 + std::max(0.f, WeaponManager::GetHeadDamageBuff()) * 0.01f);
}

void NpcController::DropReward(const HitInfo& hit) const {
    if (!ModeRules::Current().isRun || toolMan || npcType == NpcType::Teammate)
        return;
    const glm::vec3 place = hit.bone ? hit.bone->place.Position() : GetPlace().Position();
    EngineNotifications::RaiseEnemyDropAction(AgentMgr::Instance()->AgentDropCount(npcType == NpcType::Boss),
                                              PositionMgr::Instance()->GetLocalPosHited(place));
}
