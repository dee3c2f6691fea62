/*
 * Compares the reason the game gives for a lost fight with what can be observed in that fight.
 * HearOf puts a listener into a running trial, which on the notice of failure asks UntruthOf and
 * adds a contradiction to the case's `untrue`. UntruthBehind stages a fight of its own, with
 * somebody who has to live held behind an enemy, and expects one certain reason after the shot. In
 * both, an empty string means that there is nothing to report.
 */
#include "levels/judge/Losses.h"

#include "app/ui/Texts.h"
#include "core/FightNews.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"
#include "levels/judge/Watch.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

// Keys and not the words on the screen: ReasonOfLoss is compared with them, and Says looks up the
// text only for the report.
constexpr std::string_view GotAway = "popup_lose_desc02", WasToBeKept = "popup_lose_desc03",
                           WentOn = "popup_lose_desc08";

std::string Says(std::string_view text, const std::string& butSeen) {
    return "\"" + Texts::Say(text) + "\", and " + butSeen;
}

/// Whoever takes a double for the target did not fail to guard him.
bool IsMistaken(const Level& level, const Person& person) {
    return std::ranges::any_of(level.Targets(),
                               [&](const Person* target) { return LooksLike(person, *target); });
}

bool IsInSight(const Trial& trial, const VehicleController& vehicle) {
    const VehicleKind* kind = trial.played.vocabulary.FindVehicle(vehicle.entity.name);
    // A kind the vocabulary does not know leaves half at 0, so all three points fall together in
    // the middle. With a size.z of 4 they lie at 0, 2 and -2, and one that is seen is enough.
    const float half = kind ? kind->size.z / 2 : 0;
    return std::ranges::any_of(std::array{0.f, half, -half}, [&](float ahead) {
        return trial.IsSeen(vehicle.GetPlace().World().ToWorld({0, 1, ahead}));
    });
}

/// Or the tank of what carries him.
bool CanBeHit(const Trial& trial, const NpcController& person) {
    const VehicleController* vehicle = person.CurVehicle();
    // A crowded line counts as well, since only a blocked one rules him out. The tanks are asked
    // only then.
    return trial.LineTo(person).first != LineOfFire::Blocked ||
           (vehicle && std::ranges::any_of(vehicle->Model()->vitalPartCtrlList, [&](const auto& tank) {
                return tank && !tank->invincible && trial.IsSeen(tank->GetPlace().Position());
            }));
}

/// Whoever can still be shot has not got away, by whatever exit, and whatever carries him off. Further out he
/// is seen to have.
bool IsInSight(const Trial& trial, const IBehaviorAble& actor) {
    constexpr float farOut = 120; // metres
    const auto* vehicle = dynamic_cast<const VehicleController*>(&actor);
    const auto* person = dynamic_cast<const NpcController*>(&actor);
    // Casting to a reference throws if the actor is no Component. One that is neither vehicle nor
    // person ends as not in sight.
    const Component& body = dynamic_cast<const Component&>(actor);
    return glm::distance(body.GetPlace().Position(), trial.played.level.View().eye) < farOut &&
           IsLarge(trial, body) &&
           (vehicle ? IsInSight(trial, *vehicle) : person && CanBeHit(trial, *person));
}

/// Of a fight that has just been lost: what it says, and what was seen. Empty: that is so.
std::string UntruthOf(const Trial& trial) {
    const Level& level = trial.played.level;
    const std::string said = MainController::Instance->ReasonOfLoss();
    if (said == GotAway) {
        // With a vehicle go all who ride on it at any time.
        const auto& arrived = MissionCtrl::Current()->ArrivedBehaviorAbleList;
        // all_of is true of an empty list, so emptiness is asked first; that also keeps back()
        // valid. A single arrival that is out of sight, or gone, makes the reason true.
        if (!arrived.empty() && std::ranges::all_of(arrived, [&](const Ref<IBehaviorAble>& actor) {
                return actor && IsInSight(trial, *actor);
            }))
            return Says(said, arrived.back()->Name() + " is still in sight");
    }
    if (said == WasToBeKept) {
        // A fallen double of a target does not count as lost, so if only he has fallen the reason
        // is reported as untrue.
        const auto isLost = [&](const Person& person) {
            return person.Is("keep") && !Trial::IsAlive(person.name) && !IsMistaken(level, person);
        };
        if (std::ranges::none_of(level.people, isLost))
            return Says(said, "nobody has fallen who was to be kept");
    }
    // Other reasons are not compared with anything.
    return "";
}

/// While all still stand where they stood.
class HearsLoss : public Component {
public:
    const Trial* trial = nullptr;

    void OnCreated() override { Listen(EngineNotifications::MissionFail, &HearsLoss::Hear); }

private:
    void Hear(MissionFailType) {
        if (const std::string untruth = UntruthOf(*trial); !untruth.empty())
            trial->played.untrue->insert(untruth);
    }
};

/// Keeps somebody behind another one, in the player's line.
class StaysBehind : public Component {
public:
    const Trial* trial = nullptr;
    Ref<NpcController> front, behind;

    void OnFrame() override {
        constexpr float apart = 0.7f, chest = 1.25f; // metres
        if (!front || !behind)
            return;
        // Done anew in each frame, because the one in front may move. With the eye at (0, 1.25, 0)
        // and the chest at (0, 1.25, 10), the other is set at (0, 0, 10.7), his own chest on the
        // line.
        const glm::vec3 aim = Trial::ChestOf(*front),
                        way = glm::normalize(aim - trial->played.level.View().eye);
        behind->GetPlace().SetPosition(aim + apart * way - glm::vec3(0, chest, 0));
    }
};

} // namespace

// The listener keeps the trial's address, so the trial has to stay where it is for as long as a
// loss can be heard.
void Losses::HearOf(Trial& trial) { Trial::GetWorld().Create("Ears").Add<HearsLoss>().trial = &trial; }

std::string Losses::UntruthBehind(const Case& played, const Person& enemy, bool isTooWeak) {
    constexpr double patience = 20, soon = 2; // seconds
    Trial trial(played, true);
    const NpcController& front = trial.Person(enemy.name);
    const auto& all = MissionCtrl::Current()->AllNpcList;
    // Somebody the level does not name, so that nobody it describes is moved from his place.
    const auto found = std::ranges::find_if(all, [&](const Ref<NpcController>& npc) {
        return npc && !played.level.Find(npc->Name()) && trial.HasToLive(*npc);
    });
    if (found == all.end() || WeaponManager::Instance()->CheckWeaponRPG())
        return "";
    const Ref<NpcController> behind = *found;
    if (isTooWeak)
        WeaponManager::Instance()->GetCurWeaponData()->weaponProperty.damage *= 0.5f;
    // With one point of life left, little of the bullet has to reach him; his fall is the sign
    // below that it went on.
    behind->curHp = 1;
    auto& stays = trial.GetWorld().Create("Behind").Add<StaysBehind>();
    stays.trial = &trial, stays.front = &const_cast<NpcController&>(front), stays.behind = behind;
    const glm::vec3 eye = played.level.View().eye;
    const auto isMoment = [&] {
        // Others may stand further back, but these two have to be the first in line, in this
        // order.
        const std::vector<const NpcController*> met = Trial::InLine(eye, Trial::ChestOf(front));
        return met.size() > 1 && met[0] == &front && met[1] == behind.Get() &&
               trial.IsSeen(Trial::ChestOf(front));
    };
    if (!trial.Track([&] { return Trial::ChestOf(front); }, isMoment, patience) || !trial.AwaitLoss(soon))
        return "";
    const auto isHurt = [](const NpcController& npc) { return npc.curHp < npc.maxHp; };
    // The one behind is left out because his life was set to 1 above, so he would count as hurt
    // without any shot.
    const bool hasMetOthers = std::ranges::any_of(all, [&](const Ref<NpcController>& npc) {
        return npc && npc.Get() != &front && npc != behind && isHurt(*npc);
    });
    const bool hasGoneOn = !behind || !behind->IsAlive();
    if (!isHurt(front) || !hasGoneOn || hasMetOthers) // who dances is elsewhere, or his partner before him
        return "";
    const std::string said = MainController::Instance->ReasonOfLoss();
    return said == WentOn ? "" : Says(said, "the bullet went on behind " + enemy.name);
}

} // namespace levels
