/*
 * Plays the game through its own input and windows, one frame after another. Everything goes
 * through Wait, which runs the world until a condition holds; many of these conditions also act,
 * pressing a key or turning the view each time they are asked. A tap first makes sure that nothing
 * covers the button. A shot opens the scope, turns the view towards the chest, looks who stands in
 * the line and pulls the trigger only when all of it fits.
 */
#include "main/ScriptedPlayer.h"

#include "app/ui/FairyUIManager.h"
#include "core/Layers.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Ui.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/cameras/FingerTouchController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"

namespace {

constexpr float GoodAim = 0.12f; ///< metres beside the middle of the chest
constexpr float ShotLength = 500;

CameraPlayer& View() { return *MissionCtrl::Player()->playerCameraCtrl(); }

// The line through the middle of the picture, where the scope points.
picture::Camera::Ray Line() {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    return camera.RayAt(camera.PixelSize() / 2);
}

// Taken from the collider of the spine, so the point moves with the animated body. The offset of
// 0.2 is in the space of the bone, not of the world.
glm::vec3 ChestOf(const NpcController& person) {
    const NpcCollider* spine = person.Model()->GetBodyColliderByBone(animation::Limb::Spine);
    return spine->GetPlace().World().ToWorld({0, 0.2f, 0});
}

bool StopsBullets(std::string_view tag) {
    return tag == NameOf(TagType::Tag_Building) || tag == NameOf(TagType::Tag_Ground);
}

} // namespace

void ScriptedPlayer::Wait(const std::string& what, const std::function<bool()>& done, double longest) {
    // Throws instead of returning false, so a caller need not check anything: after Wait the
    // condition has held.
    if (!game.world.RunUntil(done, longest))
        throw std::runtime_error("waited in vain for " + what);
}

// --- Windows

bool ScriptedPlayer::Sees(PanelName window) const {
    return FairyUIManager::HasInstance() && FairyUIManager::Instance()->PanelIsShow(window);
}

ui::Button* ScriptedPlayer::Reachable(PanelName window, const char* name) const {
    if (!Sees(window))
        return nullptr;
    // The cast also gives null when the name belongs to something that is no button.
    auto* button = dynamic_cast<ui::Button*>(FairyUIManager::Instance()->GetPanelObj(window)->Find(name));
    if (!button || !button->IsOnScreen() || !button->IsEnabled())
        return nullptr;
    // Looks up what lies on top at the middle of the button, then climbs its parents. A label
    // inside the button leads up to it and counts as the button; a window lying above it never
    // does, and the answer is null.
    const ui::Object* hit = &game.root.At(button->InRoot().Middle());
    while (hit && hit != button)
        hit = hit->Parent();
    return hit ? button : nullptr;
}

void ScriptedPlayer::AwaitWindow(PanelName window) {
    Wait(std::string(NameOf(window)), [&] { return Sees(window); });
}

void ScriptedPlayer::Tap(PanelName window, const char* button) {
    Wait(std::string(NameOf(window)) + "." + button, [&] { return Reachable(window, button) != nullptr; });
    game.root.Tap(*Reachable(window, button));
}

void ScriptedPlayer::StartGame() {
    Tap(PanelName::StartPanel, "btn_start");
    AwaitFight();
}

/// The very first briefing leaves by itself.
void ScriptedPlayer::AwaitFight() {
    Wait("the fight", [&] {
        // Tapped only if it is there, so this works with a briefing that waits and with one that
        // leaves by itself.
        if (ui::Button* start = Reachable(PanelName::MissionBiefingPanel, "btn_start"))
            game.root.Tap(*start);
        return MissionCtrl::IsSniping() && Sees(PanelName::FightingPanel);
    });
}

// --- The fight

NpcController& ScriptedPlayer::Person(std::string_view name) const {
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->Name() == name)
            return *npc;
    throw std::runtime_error("nobody here is called " + std::string(name));
}

// Takes two frames, one with the key down and one with it up. Without the second, two presses in a
// row could look like one long press.
void ScriptedPlayer::Press(std::string_view key) {
    game.input.Press(key);
    game.world.Step(1.0 / 60);
    game.input.Release(key);
    game.world.Step(1.0 / 60);
}

/// Presses the trigger; a weapon that is still busy with the last shot does not answer.
bool ScriptedPlayer::Fires() {
    const int bullets = MissionCtrl::Weapon()->CurBulletNum;
    Press("MouseLeft");
    // Only a bullet that is gone proves the shot: 5 before and 4 after is true, 5 and 5 is false,
    // and the caller tries again.
    return MissionCtrl::Weapon()->CurBulletNum < bullets;
}

/// The very first level hands out the zoom after a while, and after a shot it opens by itself.
void ScriptedPlayer::OpenScope() {
    const auto& zoom =
        FairyUIManager::Instance()->GetPanelObj(PanelName::FightingPanel)->Get<ui::Slider>("slider_gun");
    Wait("the scope", [&] {
        // Presses only while the slider stands at zero. Once it has moved the scope is on its way,
        // and only IsOpen is awaited.
        if (zoom.IsOnScreen() && zoom.Value() == 0)
            Press("MouseRight");
        return MissionCtrl::Weapon()->IsOpen();
    });
}

/// Moves the mouse when the aim is off; otherwise lets it rest. Answers by how many metres the line misses.
float ScriptedPlayer::TurnTo(glm::vec3 place) {
    CameraPlayer& view = View();
    const glm::vec3 way = place - view.GetPlace().Position();
    // Pitch and yaw in degrees, with up as negative pitch. A place 10 ahead and 10 higher gives
    // (-45, 0), one 10 ahead and 10 to the side along x gives (0, 45).
    const glm::vec2 wanted =
        glm::degrees(glm::vec2(-std::atan2(way.y, std::hypot(way.x, way.z)), std::atan2(way.x, way.z)));
    // Measured from the angles the view is heading for, not from the picture, which lags behind.
    // Otherwise the same correction would be added in each frame until the picture caught up.
    const glm::vec2 off = wanted - view.targetAngles;
    // Angle times distance is about the miss in metres. A tenth of a degree at 100 m is 0.17 m,
    // more than 0.06, so the mouse moves.
    if (glm::length(glm::radians(off)) * glm::length(way) > GoodAim / 2)
        game.input.MoveMouse(glm::vec2(off.y, -off.x) * FingerTouchController::rate / view.Sensitivity());
    // The distance of the place from the line of the picture as it is now, so it shrinks while the
    // view catches up.
    return glm::length(glm::cross(Line().direction, way));
}

std::vector<const NpcController*> ScriptedPlayer::InLine() const {
    std::vector<const NpcController*> people;
    const auto [from, direction] = Line();
    for (const physics::Hit& hit : physics::PhysicsWorld::Current().CastRay(
             from, direction, ShotLength, MissionCtrl::Player()->shootMask)) {
        const SceneObject& object = hit.collider->Object();
        // Walls and ground end the line. This relies on the hits coming in order from near to far.
        if (StopsBullets(object.tag))
            break;
        const auto* bone = object.Get<NpcCollider>();
        const NpcController* npc = bone ? bone->GetNpcCtrl() : nullptr;
        // A body has several colliders; each person is listed once, or the size of the list would
        // not tell how many people are in danger.
        if (npc && std::ranges::find(people, npc) == people.end())
            people.push_back(npc);
    }
    return people;
}

void ScriptedPlayer::Shoot(std::string_view name) {
    // Follow also demands that this person is in the line, so a single entry means nobody else.
    Follow(Person(name), [this] { return InLine().size() == 1; });
}

void ScriptedPlayer::ShootThrough(std::string_view name) {
    Follow(Person(name), [this] { return InLine().size() > 1; });
}

/// Aims ahead of who walks by as much as the picture lags behind the mouse.
void ScriptedPlayer::Follow(const NpcController& person, const std::function<bool()>& isMoment) {
    OpenScope();
    glm::vec3 last = person.GetPlace().Position();
    Wait("the moment to shoot " + person.Name(), [&] {
        const glm::vec3 now = person.GetPlace().Position();
        const glm::vec3 way = now - std::exchange(last, now);
        // The way of one frame divided by its length is the speed, and divided by the damper it is
        // the lead. With 0.02 m in 0.02 s and a damper of 10 the aim goes 0.1 m ahead.
        TurnTo(ChestOf(person) + way / (game.world.clock.delta * View().damper));
        const auto [from, direction] = Line();
        const float off = glm::length(glm::cross(direction, ChestOf(person) - from));
        // The miss is measured from the chest itself, not from the point ahead of it. Fires stands
        // last because it presses the trigger: the other conditions must hold first, and a weapon
        // that does not answer only prolongs the wait.
        return off < GoodAim && std::ranges::count(InLine(), &person) > 0 && isMoment() && Fires();
    });
}

void ScriptedPlayer::ShootAt(glm::vec3 place) {
    Wait("a good aim", [&] { return TurnTo(place) < GoodAim && Fires(); });
}
