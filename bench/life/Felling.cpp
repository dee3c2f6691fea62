/*
 * Brings people down in a running mission, pictures how they lie and repeats this over many
 * levels. BeginWithoutEnd has to come first, as the other functions take the player's eye from the
 * mission that is current then. CanBeShot answers whether that eye has a line to a person, and
 * FellFromTheRoof hits him directly, without a shot being fired. FellInEachLevel hands each level
 * to a given function through SideBySide and adds up what the runs leave in a common array.
 */
#include "life/Felling.h"

#include "core/settings/TestNeed.h"
#include "engine/animation/Animator.h"
#include "engine/files/Files.h"
#include "engine/physics/ModelColliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/cameras/Lookout.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>
#include <numeric>

namespace {

/// Bullets go through the water, but nobody is seen below it.
bool IsBehindWater(glm::vec3 eye, glm::vec3 place) {
    // Every hit on the way counts, so the water need not be the first thing that is met.
    return std::ranges::any_of(physics::PhysicsWorld::Current().Between(eye, place),
                               [](const physics::Hit& hit) {
                                   return hit.collider->Object().name == physics::ModelColliders::Water;
                               });
}

} // namespace

void BeginWithoutEnd(ScriptedPlayer& player, const std::string& level) {
    TestNeed::Instance()->noGuid = true;
    player.StartMission(level);
    // The judge sits on the mission's object, so it can be looked up only after StartMission. A
    // mission without one stays as it is.
    if (auto* judge = MissionCtrl::Current()->Object().Get<MissionJudgeController>())
        judge->DestroyNow();
}

bool CanBeShot(const NpcController& person) {
    const Place* place = MissionCtrl::Current()->EyePlace();
    if (!place)
        return false;
    const glm::vec3 eye = place->Position();
    // Head or chest is enough, and each has its own test for water: who stands in it up to the
    // neck still counts by his head.
    return std::ranges::any_of(
        std::array{ScriptedPlayer::HeadOf(person), ScriptedPlayer::ChestOf(person)}, [&](glm::vec3 part) {
            return std::ranges::count(ScriptedPlayer::InLine(eye, part), &person) > 0 &&
                   !IsBehindWater(eye, part);
        });
}

void FellFromTheRoof(NpcController& person) {
    constexpr float force = 35;
    const NpcCollider* chest = BoneToHit(&person, animation::Limb::Spine);
    const Place* eye = MissionCtrl::Current()->EyePlace();
    if (!chest || !eye)
        return;
    // The direction runs from the eye to the chest. Without either of them the function has
    // already returned, and the person still stands.
    const glm::vec3 point = chest->GetPlace().Position();
    person.OnHit(1e6f, point, chest->CurCollider(), force, Normal(point - eye->Position()), HitPos::Body,
                 HitType::Bullet);
}

void DrawFallen(ScriptedPlayer& player, const NpcController& person, const std::string& file) {
    constexpr glm::ivec2 size{320, 180};
    const Subject him(person.GetAnimator()->Object());
    const glm::vec3 middle = him.Middle(), shot = middle - MissionCtrl::Current()->EyePlace()->Position();
    player.WhileDrawing(size, [&] {
        SceneObject& eye = player.GetWorld().Create("Eye");
        auto& camera = eye.Add<picture::Camera>();
        camera.mask = layers::All & ~(1u << static_cast<int>(LayerType::Layer_Weapon));
        // Only the level part of the line of sight is handed over. When no lookout is found, the
        // eye goes 2 to the side, 1.5 up and 2 along from his middle.
        eye.place.SetPosition(Lookout({}, him, {})
                                  .Find(Normal({shot.x, 0, shot.z}), middle)
                                  .value_or(middle + glm::vec3(2, 1.5f, 2)));
        eye.place.LookAt(middle);
        picture::Target target(size);
        target.Draw({&camera});
        const std::vector<std::uint8_t> png = target.Read().Png();
        WriteFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
        eye.DestroyNow();
    });
}

int FellInEachLevel(const Order& order, int (*fell)(const Order& order, const std::string& level)) {
    const std::vector<std::string> levels = LevelsOf(order);
    constexpr int unfinished = -1;
    int* faults = Shared<int>(levels.size());
    std::fill_n(faults, levels.size(), unfinished);
    const int lost = SideBySide(static_cast<int>(levels.size()), [&](int i) {
        constexpr unsigned longest = 400; // seconds of work: a carriage full of fallen people needs 100
        GiveUpAfter(longest);
        const auto one = static_cast<std::size_t>(i);
        try {
            faults[one] = fell(order, levels[one]);
        } catch (const std::exception& error) {
            // A run that throws counts as one fault, whatever it had found before.
            faults[one] = 1;
            std::printf("%s: %s\n", levels[one].c_str(), error.what());
        }
        return 0;
    });
    for (std::size_t i = 0; i < levels.size(); ++i)
        if (faults[i] == unfinished) {
            // Left at -1 it would lower the sum: 2, -1 and 0 would give 1. With 0 the sum is 2,
            // and the lost run is added through `lost`.
            faults[i] = 0; // it counts as lost
            std::printf("%s did not come to its end\n", levels[i].c_str());
        }
    const int all = std::accumulate(faults, faults + levels.size(), 0);
    std::printf("%d of those who were shot do not lie on a floor\n", all);
    return all + lost;
}
