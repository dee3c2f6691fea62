// What the map says of a weapon before each mission, held against the people there.
#include "core/MissionId.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "life/Runs.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>

namespace {

constexpr std::array Shares{0.6f, 0.99f,
                            1.f}; ///< of the damage that a mission asks; who hits hardest is last

using Hits = std::array<int, Shares.size()>;

bool IsPlayedWithWeapons(const MissionEntity& mission) {
    const MissionId id(mission.id);
    return (id.type == MissionType::Main || id.type == MissionType::Special) && id.chapter > 0 &&
           mission.recomWeapon != NameOf(WeaponClassify::Camera);
}

/// Before he sets out.
Hits ToldBefore(const MissionEntity& mission) {
    Hits told{};
    WeaponProperty& has = WeaponManager::Instance()->GetCurWeaponData()->weaponProperty;
    has.range = mission.range;
    for (std::size_t i = 0; i < Shares.size(); ++i) {
        has.damage = mission.damage * Shares[i];
        told[i] = Readiness::For(mission).fit.shots;
    }
    return told;
}

bool MustFallByAccident(const MainController& fight, const NpcController& person) {
    return std::ranges::any_of(fight.failElements, [&](const FailElement& loss) {
        return loss.type == MissionFailType::TargetKilledNotByAccident &&
               std::ranges::count(loss.Targets, &person.Object()) > 0;
    });
}

int HitsOn(NpcController& person, float damage) {
    const float health = person.curHp;
    person.OnHit(damage, {}, nullptr, 0, {}, HitPos::Body, HitType::Bullet);
    return static_cast<int>(std::ceil(health / (health - std::exchange(person.curHp, health))));
}

/// Of those who have to fall and can be shot, the one who takes the fewest; one where nobody can. Nothing
/// where no person has to fall.
std::optional<Hits> TakenBy(const MainController& fight, float damage) {
    std::optional<Hits> taken;
    NpcController* softest = nullptr;
    for (const PassElement& victory : fight.passElements)
        for (const Ref<SceneObject>& target : victory.Targets) {
            auto* person = target ? target->Get<NpcController>() : nullptr;
            if (!person || !person->IsAlive() || !fight.CheckKillTarget(*person))
                continue;
            taken = {1, 1, 1};
            if (!person->invincible2Player && !MustFallByAccident(fight, *person) &&
                (!softest || person->maxHp < softest->maxHp))
                softest = person;
        }
    for (std::size_t i = 0; softest && i < Shares.size(); ++i)
        (*taken)[i] = HitsOn(*softest, damage * Shares[i]);
    return taken;
}

std::string FaultOf(ScriptedPlayer& player, const MissionEntity& mission) {
    if (Readiness::For(mission).isHandedOut)
        return "";
    const Hits told = ToldBefore(mission);
    player.StartMission(mission.id);
    const std::optional<Hits> taken = TakenBy(*MainController::Instance, mission.damage);
    for (std::size_t i = 0; taken && i < Shares.size(); ++i)
        if (told[i] != (*taken)[i])
            return "with " + std::to_string(std::lround(100 * Shares[i])) +
                   " % of the damage he is told of " + std::to_string(told[i]) + " shots, and it takes " +
                   std::to_string((*taken)[i]);
    return "";
}

} // namespace

int HearAdvice(const Order& order) {
    constexpr int players = 8;
    const int faults = SideBySide(players, [&](int number) {
        ScriptedPlayer player({.save = "passed up to 10-30, holds weapon 101", .seed = order.seed});
        TestNeed::Instance()->noGuid = true;
        int wrong = 0, turn = 0;
        for (const MissionEntity& mission : ConfigManager::Instance()->lstMissionEntity)
            if (IsPlayedWithWeapons(mission) && mission.id.find(order.only) != std::string::npos &&
                turn++ % players == number)
                if (const std::string fault = FaultOf(player, mission); !fault.empty())
                    ++wrong, std::printf("%s: %s\n", mission.id.c_str(), fault.c_str());
        return wrong;
    });
    return faults;
}
