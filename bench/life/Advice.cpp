// What the map says of a weapon before each mission, held against the people there: how many shots they take,
// and whether they look small. In the end somebody does what it says through the whole story, and pays no
// more than who knows all prices.
#include "core/MissionId.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "life/Runs.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "screens/arsenal/showing/WeaponStats.h"
#include "support/Buyers.h"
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

constexpr float Large = 0.12f; ///< of the picture's height

/// The least zoom with which he is told of nothing.
float LeastZoom(const MissionEntity& mission) {
    const WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    WeaponProperty has = weapon.weaponProperty;
    const FitFor fit(mission);
    for (has.zoomLevels = 1; !fit.With(*weapon.weaponEntity, has).isNear;)
        has.zoomLevels += 0.1f;
    return has.zoomLevels;
}

/// What the open scope shows of a grown man there.
float ShareOfPicture(const NpcController& person) {
    constexpr float tall = 1.8f;
    const CameraPlayer& camera = *MissionCtrl::Player()->playerCameraCtrl();
    const float metres =
        glm::distance(camera.GetPlace().Position(), person.GetPlace().Position() + glm::vec3(0, 0.9f, 0));
    return tall / (2 * metres * std::tan(glm::radians(camera.minFOV / 2)));
}

bool CanBeHit(const NpcController& person) {
    const glm::vec3 eye = MissionCtrl::Player()->playerCameraCtrl()->GetPlace().Position();
    return std::ranges::count(ScriptedPlayer::InLine(eye, ScriptedPlayer::ChestOf(person)), &person) > 0;
}

/// While nobody shoots at them: the zoom with which each of those who have to fall is large for half the time
/// that he is to be seen. 0 where nobody is.
float SeenFrom(ScriptedPlayer& player) {
    constexpr int looks = 6; // later some flee, and others have killed him
    const float zoom = MissionCtrl::Weapon()->GetWeaponData()->weaponProperty.zoomLevels;
    std::map<const NpcController*, std::vector<float>> needed;
    for (int look = 0; look < looks && MissionCtrl::IsSniping(); ++look, player.Run(2))
        for (const PassElement& victory : MainController::Instance->passElements)
            for (const Ref<SceneObject>& target : victory.Targets)
                if (const auto* person = target ? target->Get<NpcController>() : nullptr;
                    person && person->IsAlive() && CanBeHit(*person))
                    needed[person].push_back(zoom * Large / ShareOfPicture(*person));
    float most = 0;
    for (auto& [person, zooms] : needed) {
        const auto middle = zooms.begin() + std::ssize(zooms) / 2;
        std::ranges::nth_element(zooms, middle);
        most = std::max(most, *middle);
    }
    return most;
}

std::string FaultOf(ScriptedPlayer& player, const MissionEntity& mission, float& seen) {
    constexpr float aboutEqual = 1.25f; // on his way he may be farther off than where he stays
    if (Readiness::For(mission).isHandedOut)
        return "";
    const Hits told = ToldBefore(mission);
    const float least = LeastZoom(mission);
    player.StartMission(mission.id);
    const std::optional<Hits> taken = TakenBy(*MainController::Instance, mission.damage);
    for (std::size_t i = 0; taken && i < Shares.size(); ++i)
        if (told[i] != (*taken)[i])
            return "with " + std::to_string(std::lround(100 * Shares[i])) +
                   " % of the damage he is told of " + std::to_string(told[i]) + " shots, and it takes " +
                   std::to_string((*taken)[i]);
    seen = SeenFrom(player);
    if (least < mission.maxZoom && seen > aboutEqual * least)
        return "with a zoom of " + StatText(std::round(10 * least) / 10) +
               " nobody tells him that they look small, and one is " +
               std::to_string(std::lround(100 * Large * least / seen)) + " % of the picture's height";
    return "";
}

/// `seen` by the fights, for each row of the missions.
int PayForAdvice(const Order& order, const float* seen) {
    const ScriptedPlayer player({.save = "passed up to 1-3, holds weapon 101", .seed = order.seed});
    Miser miser{.owns = {{"101", {}}}};
    for (std::size_t row = 0; const MissionEntity& mission : ConfigManager::Instance()->lstMissionEntity)
        if (const float zoom = seen[row++]; zoom > 0)
            miser.seen[mission.id] = std::min(zoom, mission.maxZoom);
    float paid = 0, least = 0, most = 0;
    std::string dearest;
    InEachLevel([&](const MissionEntity& mission) {
        miser.TakeGifts(mission);
        const float asked = Obey(mission), enough = miser.GetReady(mission);
        paid += asked, least += enough;
        if (asked - enough > most)
            most = asked - enough, dearest = mission.id;
    });
    std::printf("who does what he is told pays %.0f coins in all, a miser %.0f\n", static_cast<double>(paid),
                static_cast<double>(least));
    if (paid <= least)
        return 0;
    std::printf("%s: he pays %.0f more there\n", dearest.c_str(), static_cast<double>(most));
    return 1;
}

} // namespace

int HearAdvice(const Order& order) {
    constexpr int players = 8;
    constexpr std::size_t mostMissions = 1000;
    auto* seen = Shared<float>(mostMissions);
    const int faults = SideBySide(players, [&](int number) {
        ScriptedPlayer player({.save = "passed up to 10-30, holds weapon 101", .seed = order.seed});
        TestNeed::Instance()->noGuid = true;
        int wrong = 0, turn = 0;
        for (std::size_t row = 0; const MissionEntity& mission : ConfigManager::Instance()->lstMissionEntity)
            if (float& zoom = seen[row++]; IsPlayedWithWeapons(mission) &&
                                           mission.id.find(order.only) != std::string::npos &&
                                           turn++ % players == number)
                if (const std::string fault = FaultOf(player, mission, zoom); !fault.empty())
                    ++wrong, std::printf("%s: %s\n", mission.id.c_str(), fault.c_str());
        return wrong;
    });
    return faults + (order.only.empty() ? SideBySide(1, [&](int) { return PayForAdvice(order, seen); }) : 0);
}
