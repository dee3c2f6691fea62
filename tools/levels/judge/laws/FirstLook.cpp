// Who presses before he has moved the mouse hits nobody.
#include "engine/picture/Camera.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WayOfBullet.h"
#include "levels/judge/Laws.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

/// By a bullet, or by a rocket that bursts near him.
std::string WhoIsHit(const Case& played, glm::vec3 eye, glm::vec3 way) {
    constexpr float reachOfRocket = 10;
    // Whoever is met on the line itself is the answer for either weapon, before any burst is
    // considered.
    if (const std::vector<const NpcController*> met = Trial::InLine(eye, eye + way); !met.empty())
        return met.front()->Name();
    const std::vector<physics::Hit> hits = WayOfBullet(eye, way, MissionCtrl::Player()->shootMask);
    // A bullet that met nobody is harmless here, and a rocket needs a point to burst at. This
    // return must stay above the loops, because isNear reads hits.front().
    if (hits.empty() || !WeaponManager::Instance()->CheckWeaponRPG())
        return "";
    const auto isNear = [&](const Component& body) {
        return glm::distance(body.GetPlace().Position(), hits.front().point) < reachOfRocket;
    };
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && isNear(*npc))
            return npc->Name();
    // Targets are measured by their bodies as well, after the people in the list.
    for (const Person* target : played.level.Targets())
        if (isNear(Trial::BodyOf(target->name)))
            return target->name;
    return "";
}

std::string WhoStandsInTheCrosshair(const Case& played) {
    constexpr double untouched = 3, step = 0.2; // seconds
    if (played.level.hasCamera || played.level.id == "Main_01_01")
        return "";
    Trial trial(played, false);
    // The first look comes before any time has run, then one follows every 0.2 s, about 15 in all.
    // People walk meanwhile, so a single look would not do.
    for (; !Trial::IsOver() && trial.Now() < untouched; trial.Run(step)) {
        const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
        // Half the picture's size is its middle, where the crosshair is.
        const auto [eye, way] = camera.RayAt(camera.PixelSize() / 2);
        if (const std::string name = WhoIsHit(played, eye, way); !name.empty())
            return "who fires before he has moved the mouse hits " + name;
    }
    return "";
}

constexpr RuleOfCase firstLookRules[]{WhoStandsInTheCrosshair};

} // namespace

constinit const Law FirstLookLaw{.ofCase = firstLookRules};

} // namespace levels
