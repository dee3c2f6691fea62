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

constexpr float GoodAim = 0.1f; ///< metres beside the middle of the chest
constexpr float ShotLength = 500;

CameraPlayer& View() { return *MissionCtrl::Player()->playerCameraCtrl(); }

picture::Camera::Ray Line() {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    return camera.RayAt(camera.PixelSize() / 2);
}

glm::vec3 ChestOf(const NpcController& person) {
    const NpcCollider* spine = person.Model()->GetBodyColliderByBone(animation::Limb::Spine);
    return spine->GetPlace().World().ToWorld({0, 0.2f, 0});
}

bool StopsBullets(std::string_view tag) {
    return tag == NameOf(TagType::Tag_Building) || tag == NameOf(TagType::Tag_Ground);
}

} // namespace

void ScriptedPlayer::Wait(const std::string& what, const std::function<bool()>& done, double longest) {
    if (!game.world.RunUntil(done, longest))
        throw std::runtime_error("waited in vain for " + what);
}

// --- Windows

ui::Button* ScriptedPlayer::Reachable(PanelName window, const char* name) const {
    const FairyUIManager* windows = FairyUIManager::Instance();
    const ui::Group* group = windows->PanelIsShow(window) ? windows->GetPanelObj(window) : nullptr;
    auto* button = group ? dynamic_cast<ui::Button*>(group->Find(name)) : nullptr;
    if (!button || !button->IsOnScreen() || !button->IsEnabled())
        return nullptr;
    const ui::Object* hit = &game.root.At(button->ToRoot(button->Size() / 2.f));
    while (hit && hit != button)
        hit = hit->Parent();
    static int n=0; if (++n%1200==0) { std::printf("button %p parent %p %s group %p vis %d alpha %f touch %d\n", (const void*)button, (const void*)button->Parent(), button->Parent()->Describe().c_str(), (const void*)group, button->IsVisible(), button->Alpha(), button->IsTouchable()); for (const ui::Object* h = &game.root.At(button->ToRoot(button->Size() / 2.f)); h; h = h->Parent()) std::printf("  %p %s\n", (const void*)h, h->Describe().c_str()); }
    return hit ? button : nullptr;
}

void ScriptedPlayer::Tap(PanelName window, const char* button) {
    try { Wait(std::string(NameOf(window)) + "." + button, [&] { return Reachable(window, button) != nullptr; });
    } catch (...) { // DEBUG
        for (int p = 0; p < 150; ++p) if (auto* g = FairyUIManager::Instance()->GetPanelObj((PanelName)p)) std::printf("%s %d\n", std::string(NameOf((PanelName)p)).c_str(), (int)g->IsVisible());
        if (auto* g = FairyUIManager::Instance()->GetPanelObj(window)) { auto* b = g->Find(button); std::printf("show %d cast %d ", FairyUIManager::Instance()->PanelIsShow(window), dynamic_cast<ui::Button*>(b) != nullptr); std::printf("vis %d en %d size %f\n", b->IsOnScreen(), b->IsEnabled(), b->Size().x); for (const ui::Object* h = &game.root.At(b->ToRoot(b->Size() / 2.f)); h; h = h->Parent()) std::printf("  %s\n", h->Describe().c_str()); }
        throw; }
    game.root.Tap(*Reachable(window, button));
}

void ScriptedPlayer::StartGame() {
    Tap(PanelName::StartPanel, "btn_start");
    AwaitFight();
}

/// The very first briefing leaves by itself.
void ScriptedPlayer::AwaitFight() {
    Wait("the fight", [&] {
        if (ui::Button* start = Reachable(PanelName::MissionBiefingPanel, "btn_start"))
            game.root.Tap(*start);
        return MissionCtrl::IsSniping() && FairyUIManager::Instance()->PanelIsShow(PanelName::FightingPanel);
    });
}

// --- The fight

NpcController& ScriptedPlayer::Person(std::string_view name) const {
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->Name() == name)
            return *npc;
    throw std::runtime_error("nobody here is called " + std::string(name));
}

void ScriptedPlayer::Press(std::string_view key) {
    game.input.Press(key);
    game.world.Step(1.0 / 60);
    game.input.Release(key);
    game.world.Step(1.0 / 60);
}

/// The very first level hands out the zoom after a while.
void ScriptedPlayer::OpenScope() {
    if (MissionCtrl::Weapon()->IsOpen())
        return;
    const ui::Group& controls = *FairyUIManager::Instance()->GetPanelObj(PanelName::FightingPanel);
    Wait("the zoom", [&] { return controls.Find("slider_gun")->IsOnScreen(); });
    Press("MouseRight");
    Wait("the scope", [] { return MissionCtrl::Weapon()->IsOpen(); });
}

/// Moves the mouse when the aim is off; otherwise lets it rest. Answers by how many metres the line misses.
float ScriptedPlayer::TurnTo(glm::vec3 place) {
    CameraPlayer& view = View();
    const glm::vec3 way = place - view.GetPlace().Position();
    const glm::vec2 wanted = glm::degrees(
        glm::vec2(-std::atan2(way.y, std::hypot(way.x, way.z)), std::atan2(way.x, way.z)));
    const glm::vec2 off = wanted - view.targetAngles;
    if (glm::length(glm::radians(off)) * glm::length(way) > GoodAim / 2)
        game.input.MoveMouse(glm::vec2(off.y, -off.x) * FingerTouchController::rate / view.Sensitivity());
    return glm::length(glm::cross(Line().direction, way));
}

std::vector<const NpcController*> ScriptedPlayer::InLine() const {
    std::vector<const NpcController*> people;
    const auto [from, direction] = Line();
    for (const physics::Hit& hit : physics::PhysicsWorld::Current().CastRay(
             from, direction, ShotLength, MissionCtrl::Player()->shootMask)) {
        const SceneObject& object = hit.collider->Object();
        if (StopsBullets(object.tag))
            break;
        const auto* bone = object.Get<NpcCollider>();
        const NpcController* npc = bone ? bone->GetNpcCtrl() : nullptr;
        if (npc && std::ranges::find(people, npc) == people.end())
            people.push_back(npc);
    }
    return people;
}

/// Aims ahead of who walks by as much as the picture lags behind the mouse.
template <class Wanted>
void ScriptedPlayer::Follow(const NpcController& person, double longest, Wanted isGood) {
    OpenScope();
    glm::vec3 last = ChestOf(person);
    Wait("a clear line to " + person.Name(), [&] {
        const glm::vec3 chest = ChestOf(person);
        const float seconds = game.world.clock.delta;
        const glm::vec3 speed = seconds > 0 ? (chest - std::exchange(last, chest)) / seconds : glm::vec3(0);
        TurnTo(chest + speed / View().damper);
        const glm::vec3 way = chest - Line().origin;
        return glm::length(glm::cross(Line().direction, way)) < GoodAim && isGood() &&
               Reachable(PanelName::FightingPanel, "btn_shoot");
    }, longest);
    Press("MouseLeft");
}

void ScriptedPlayer::Shoot(std::string_view name, double longest) {
    const NpcController& person = Person(name);
    Follow(person, longest, [&] { return InLine() == std::vector{&person}; });
}

void ScriptedPlayer::ShootThrough(std::string_view name) {
    const NpcController& person = Person(name);
    Follow(person, 90, [&] { return std::ranges::count(InLine(), &person) > 0; });
}

void ScriptedPlayer::ShootAt(glm::vec3 place) {
    Wait("a good aim", [&] {
        return TurnTo(place) < GoodAim && Reachable(PanelName::FightingPanel, "btn_shoot");
    });
    Press("MouseLeft");
}
