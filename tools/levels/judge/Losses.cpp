#include "levels/judge/Losses.h"

#include "app/ui/Texts.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "levels/judge/Watch.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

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

/// On his feet, or on what will carry him off. Who stands in sight has not got away, by whatever exit.
bool IsLeaving(const Trial& trial, const NpcController& person) {
    const glm::vec3 where = person.GetPlace().Position();
    return Doing{std::stoi(person.CurAnimId())}.IsGait() || person.CurVehicle() ||
           !trial.played.site.ground.Floor(where);
}

/// Keeps somebody behind another one, in the player's line.
class StaysBehind : public Component {
public:
    const Trial* trial = nullptr;
    Ref<NpcController> front, behind;

    void OnFrame() override {
        constexpr float apart = 0.7f, chest = 1.25f; // metres
        if (!front || !behind)
            return;
        const glm::vec3 aim = Trial::ChestOf(*front),
                        way = glm::normalize(aim - trial->played.level.View().eye);
        behind->GetPlace().SetPosition(aim + apart * way - glm::vec3(0, chest, 0));
    }
};

} // namespace

std::string Losses::UntruthOf(const Trial& trial) {
    const Level& level = trial.played.level;
    const std::string said = MainController::Instance->ReasonOfLoss();
    if (said == GotAway) {
        const auto& arrived = MissionCtrl::Current()->ArrivedBehaviorAbleList;
        const auto* last = arrived.empty() ? nullptr : dynamic_cast<NpcController*>(arrived.back().Get());
        if (last && !IsLeaving(trial, *last) && trial.LineTo(*last).first != LineOfFire::Blocked)
            return Says(said, last->Name() + " stands in sight");
    }
    if (said == WasToBeKept) {
        const auto isLost = [&](const Person& person) {
            return person.Is("keep") && !Trial::IsAlive(person.name) && !IsMistaken(level, person);
        };
        if (std::ranges::none_of(level.people, isLost))
            return Says(said, "nobody has fallen who was to be kept");
    }
    return "";
}

std::string Losses::UntruthBehind(const Case& played, const Person& enemy, bool isTooWeak) {
    constexpr double patience = 20, soon = 2; // seconds
    Trial trial(played, true);
    const NpcController& front = trial.Person(enemy.name);
    const auto& all = MissionCtrl::Current()->AllNpcList;
    const auto found = std::ranges::find_if(all, [&](const Ref<NpcController>& npc) {
        return npc && !played.level.Find(npc->Name()) && trial.HasToLive(*npc);
    });
    if (found == all.end() || WeaponManager::Instance()->CheckWeaponRPG())
        return "";
    const Ref<NpcController> behind = *found;
    if (isTooWeak)
        WeaponManager::Instance()->GetCurWeaponData()->weaponProperty.damage *= 0.5f;
    behind->curHp = 1;
    auto& stays = trial.GetWorld().Create("Behind").Add<StaysBehind>();
    stays.trial = &trial, stays.front = &const_cast<NpcController&>(front), stays.behind = behind;
    const glm::vec3 eye = played.level.View().eye;
    const auto isMoment = [&] {
        const std::vector<const NpcController*> met = Trial::InLine(eye, Trial::ChestOf(front));
        return met.size() > 1 && met[0] == &front && met[1] == behind.Get() &&
               trial.IsSeen(Trial::ChestOf(front));
    };
    if (!trial.Track([&] { return Trial::ChestOf(front); }, isMoment, patience) || !trial.AwaitLoss(soon))
        return "";
    const auto isHurt = [](const NpcController& npc) { return npc.curHp < npc.maxHp; };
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
