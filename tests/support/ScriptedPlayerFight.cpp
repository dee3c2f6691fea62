/*
 * Plays missions through the same mouse and keys that a player has, from the loading to the shot
 * or the picture. Track is the core: in each frame it turns the view towards a point with TurnTo,
 * compares the real line of sight with that point, and fires when the caller's condition holds.
 * Shoot, ShootThrough and Photograph differ only in the point and the condition that they hand to
 * it, while ShootAt and LookAt use TurnTo alone. InLine and Reaches follow a bullet's way to tell
 * whom or what it would meet.
 */
#include "app/loading/LoadingSceneManager.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/PanelName.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Ui.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/cameras/FingerTouchController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WayOfBullet.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "gameplay/side/PhotoJudgeCtrl.h"
#include "main/Game.h"
#include "main/given/EnterMission.h"
#include "screens/fight/photo/CameraFightPanel.h"
#include "support/ScriptedPlayer.h"

namespace {

constexpr float GoodAim = 0.12f; ///< metres beside the middle of the chest

CameraPlayer& View() { return *MissionCtrl::Player()->playerCameraCtrl(); }

// The ray through the middle of the picture as the camera stands now. It trails the angles that
// the mouse has already asked for.
picture::Camera::Ray Line() {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    return camera.RayAt(camera.PixelSize() / 2);
}

// InLine and Reaches end at such a thing. Whatever has another tag, people included, lets the
// bullet go on.
bool StopsBullets(std::string_view tag) {
    using enum TagType;
    return std::ranges::any_of(std::array{Tag_Building, Tag_Ground, Tag_Vehicle, Tag_Prop},
                               [tag](TagType solid) { return tag == NameOf(solid); });
}

/// Presses the trigger, unless the weapon is still busy with the last shot: it would fire later, at something
/// else.
bool Fires(ScriptedPlayer& player) {
    if (!MissionCtrl::Weapon()->IsReady())
        return false;
    // Listens during this one press only. If no shot is heard the answer is false, and the callers
    // try again in a later frame.
    struct Ear : Referable {
        bool hasHeard = false;
        void Hear() { hasHeard = true; }
    } ear;
    EngineNotifications::ShootEnter.Add({&ear, &Ear::Hear});
    player.Press("MouseLeft");
    return ear.hasHeard;
}

bool HasCamera() { return MissionCtrl::Current() && MissionCtrl::Current()->CheckPlayerPhoto(); }

/// Turns the wheel until the number is green.
void FindZoom(ScriptedPlayer& player) {
    // One notch for each look, as the number changes with it. With a minimum of 40, a distance of
    // 35 turns the wheel up; one that is wrong but not below 40 turns it down. The end of the
    // fight ends the search, too.
    player.Wait("the right zoom", [&] {
        const bool isRight = !MissionCtrl::IsSniping() || MissionCtrl::Player()->CheckZoomValid();
        if (!isRight)
            player.Press(MissionCtrl::Player()->sightDis <
                                 static_cast<float>(MainController::Instance->photoSightDisMin)
                             ? "WheelUp"
                             : "WheelDown");
        return isRight;
    });
}

/// The very first level hands out the zoom after a while, and after a shot it opens by itself.
void OpenScope(ScriptedPlayer& player) {
    const auto& zoom = player.Child<ui::Slider>(
        HasCamera() ? PanelName::CameraFightPanel : PanelName::FightingPanel, "slider_gun");
    // A slider at 0 means that the scope is closed. The press is repeated until the weapon is
    // open, and a fight that ends meanwhile ends the wait.
    player.Wait("the scope", [&] {
        if (zoom.IsOnScreen() && zoom.Value() == 0)
            player.Press("MouseRight");
        return MissionCtrl::Weapon()->IsOpen() || !MissionCtrl::IsSniping();
    });
    if (HasCamera())
        FindZoom(player);
}

/// Moves the mouse when the aim is off; otherwise lets it rest. Answers by how many metres the line misses.
float TurnTo(glm::vec3 place) {
    CameraPlayer& view = View();
    const glm::vec3 way = place - view.GetPlace().Position();
    // Pitch and yaw in degrees, with up as negative and +z as 0. A place 50 to the right and 50
    // ahead gives (0, 45), one 50 up and 50 ahead gives (-45, 0).
    const glm::vec2 wanted =
        glm::degrees(glm::vec2(-std::atan2(way.y, std::hypot(way.x, way.z)), std::atan2(way.x, way.z)));
    // Compared with the angles asked for, not with those reached: otherwise the same turn would be
    // asked for again while the view still follows. A wanted yaw of 179 from -179 becomes -2, not
    // 358.
    glm::vec2 off = wanted - view.targetAngles;
    off.y = std::remainder(off.y, 360.f); // the shorter way, also in a view along -z
    // For small angles, the angle times the distance is the miss in metres. At 100 metres, 0.1
    // degrees are 0.17 and move the mouse; 0.03 degrees are 0.05 and don't. Half of GoodAim leaves
    // room for what the view still lags. Rate and sensitivity are divided out, so that the view
    // turns by just this angle.
    if (glm::length(glm::radians(off)) * glm::length(way) > GoodAim / 2)
        input::Input::Current().MoveMouse(glm::vec2(off.y, -off.x) * FingerTouchController::rate /
                                          view.Sensitivity());
    // The distance of the place from the line, since the direction has length 1. It is measured
    // where the camera looks now, so it stays large for some frames after a big turn.
    return glm::length(glm::cross(Line().direction, way));
}

/// Fires when a bullet would hit him, and the number of all whom it would hit is right.
void FollowAndFire(ScriptedPlayer& player, const NpcController& person, bool (*isRight)(std::size_t)) {
    // Asked anew in each frame with the present line, for others may walk into it.
    const auto isMoment = [&] {
        const auto met = player.InLine(Line().origin, Line().origin + Line().direction);
        return std::ranges::count(met, &person) > 0 && isRight(met.size());
    };
    // Track also gives up when the fight ends, so this is thrown then, too.
    if (!player.Track([&] { return player.ChestOf(person); }, isMoment, 60))
        throw std::runtime_error("waited in vain for the moment to shoot " + person.Name());
}

} // namespace

// --- In and out

void ScriptedPlayer::LoadMission(std::string_view id) {
    const auto hasArrived = [] { return !LoadingSceneManager::IsLoading(); };
    Wait("the end of the last switch", hasArrived);
    EnterMission(id);
    Wait(std::string(id), hasArrived);
}

void ScriptedPlayer::StartMission(std::string_view id) {
    LoadMission(id);
    AwaitFight();
}

void ScriptedPlayer::StartGame() {
    Tap(PanelName::StartPanel, "btn_start");
    AwaitFight();
}

/// The very first briefing leaves by itself. He reads the tips, presses what the hand points at, and takes
/// the first card of a hand.
void ScriptedPlayer::AwaitFight() {
    // One window is dealt with per look, because each press or tap runs frames and may bring up
    // another. CanTap is asked before each tap, since Tap would wait for a window that may never
    // come. The start button stands before the card: the card is taken only while the button can't
    // be tapped.
    Wait("the fight", [&] {
        if (Sees(PanelName::GuidPanel))
            Press("Return"), Run(0.6); // each press in that time would begin its rest anew
        else if (Sees(PanelName::GameTipWindow))
            Press("Return");
        else if (Sees(PanelName::WeaponFreeWindow))
            Press("Escape");
        else if (CanTap(PanelName::ActivityWeaponWindow, "btn_ads"))
            Tap(PanelName::ActivityWeaponWindow, "btn_ads");
        else if (CanTap(PanelName::MissionBiefingPanel, "btn_start"))
            Tap(PanelName::MissionBiefingPanel, "btn_start");
        else if (CanTap(PanelName::GambleInStartWindow, "btn_start"))
            Tap(PanelName::GambleInStartWindow, "btn_start");
        else if (CanTap(PanelName::RandomAttWindow, "btn_start"))
            Tap(PanelName::RandomAttWindow, "btn_start");
        else if (CanTap(PanelName::RandomAttWindow, "list_ranAtt[0]"))
            Tap(PanelName::RandomAttWindow, "list_ranAtt[0]");
        else if (CanTap(PanelName::ActivityRandomWindow, "btn_close"))
            Tap(PanelName::ActivityRandomWindow, "btn_close");
        else if (CanTap(PanelName::ActivityRandomWindow, "btn_refresh"))
            Tap(PanelName::ActivityRandomWindow, "list_ranAtt[0]");
        // A tip can lie over a fight that has begun, so sniping alone is not enough.
        return MissionCtrl::IsSniping() && !Sees(PanelName::GameTipWindow);
    });
}

void ScriptedPlayer::Win() { EngineNotifications::RaiseMissionPass(); }

void ScriptedPlayer::Lose(MissionFailType why) { EngineNotifications::RaiseMissionFail(why); }

// --- The fight

NpcController& ScriptedPlayer::Person(std::string_view name) {
    // Of several with the same name, the first in the mission's list is taken. The reference holds
    // only as long as that person exists.
    if (const MissionCtrl* mission = MissionCtrl::Current())
        for (const Ref<NpcController>& npc : mission->AllNpcList)
            if (npc && npc->Name() == name)
                return *npc;
    for (NpcController* npc : GetWorld().FindAll<NpcController>()) // a boss whom the mission does not list
        if (npc->Name() == name)
            return *npc;
    throw std::runtime_error("nobody here is called " + std::string(name));
}

void ScriptedPlayer::Shoot(std::string_view name) {
    // He is known to be among those met, so one means him alone, and more than one means him and
    // somebody else.
    FollowAndFire(*this, Person(name), [](std::size_t met) { return met == 1; });
}

void ScriptedPlayer::ShootThrough(std::string_view name) {
    FollowAndFire(*this, Person(name), [](std::size_t met) { return met > 1; });
}

void ScriptedPlayer::ShootAt(glm::vec3 place) {
    // The trigger is tried only while the aim is good, and again in later frames if no shot was
    // heard. What is awaited is the shot, not a hit.
    Wait("a good aim", [&] { return TurnTo(place) < GoodAim && Fires(*this); });
}

void ScriptedPlayer::LookAt(glm::vec2 share) {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    // The share is given from the top, the camera counts from the bottom: 0.25 becomes 0.75.
    const auto [from, direction] = camera.RayAt(camera.ShareToScreen({share.x, 1 - share.y}));
    // Fixed once, before the view turns, or the place would run away with the picture. At 100
    // metres, GoodAim is about 0.07 degrees.
    const glm::vec3 place = from + 100.f * direction;
    Wait("the aim", [&] { return TurnTo(place) < GoodAim; });
}

bool ScriptedPlayer::Photograph(const PhotoElement& subject, double longest) {
    const PlayerController& player = *MissionCtrl::Player();
    const auto aim = [&] { // at his chest, or whatever else is seen of him
        // Of the parts in sight the middle one is taken, with five of them the third. When none is
        // seen, the aim goes to his position, so that the view is already there when he appears.
        const std::vector<glm::vec3> parts =
            subject.obj ? player.PartsInSight(*subject.obj) : std::vector<glm::vec3>();
        return !parts.empty() ? parts[parts.size() / 2]
               : subject.obj  ? subject.obj->place.Position()
                              : Line().direction;
    };
    const bool isTaken = Track(
        aim,
        [&] {
            return std::ranges::count(player.photoElementList, subject) > 0 && player.IsInPhotoFrame(subject);
        },
        longest);
    // The fight is asked about first, because the panel may be gone with it.
    if (isTaken)
        Wait("the end of the picture",
             [] { return !MissionCtrl::IsSniping() || !CameraFightPanel::Instance->IsTakingPicture(); });
    return isTaken;
}

void ScriptedPlayer::Photograph(std::string_view name) {
    // A copy, since the player's list may change between two looks. If several elements fit, the
    // last one stays.
    std::optional<PhotoElement> subject;
    Wait(std::string(name) + " to be a subject", [&] {
        const PhotoJudgeCtrl* judge = MainController::Instance->photoJudgeCtrl();
        for (const PhotoElement& element : MissionCtrl::Player()->photoElementList)
            if (element.obj && element.obj->name == name && judge && judge->CheckPassElement(element))
                subject = element;
        return subject.has_value();
    });
    if (!Photograph(*subject, 10))
        throw std::runtime_error("could not take a picture of " + std::string(name));
}

/// Aims ahead of what moves by as much as the picture lags behind the mouse.
bool ScriptedPlayer::Track(const std::function<glm::vec3()>& aim, const std::function<bool()>& isMoment,
                           double longest) {
    constexpr float fastest = 8; // metres a second; more is a jump to another point
    const Clock& clock = GetWorld().clock;
    // Set before the scope opens, so that time counts as well.
    const double end = clock.now + longest;
    OpenScope(*this);
    glm::vec3 last = aim(), speed(0);
    for (double then = clock.now; MissionCtrl::IsSniping() && clock.now < end; RunFrames()) {
        const glm::vec3 point = aim();
        // Not always one frame: a press that brought no shot has run some, too. In the first round
        // it is 0, the comparison below fails, and nothing is divided by it.
        const auto seconds = static_cast<float>(clock.now - std::exchange(then, clock.now));
        // At 60 frames a second, a step of 0.1 metres is 6 metres a second and counts; 0.2 metres
        // are 12 and leave the speed as it was. The mix smooths it: for one who walks at a steady
        // 2, the estimate goes 0.6, then 1.02, and on towards 2.
        if (const glm::vec3 way = point - std::exchange(last, point); glm::length(way) < fastest * seconds)
            speed = glm::mix(speed, way / seconds, 0.3f);
        // With a damper of 10 and 60 frames a second the lead is about 0.117 seconds, so at 2
        // metres a second he aims 0.23 metres ahead.
        TurnTo(point + speed * (1 / View().damper + clock.delta)); // what he sees is a frame old
        const auto [from, direction] = Line();
        // Measured against the point itself, not against the lead, so the answer of TurnTo is of
        // no use here. Fires comes last because it really presses the trigger.
        if (isMoment() && glm::length(glm::cross(direction, point - from)) < GoodAim && Fires(*this))
            return true;
    }
    return false;
}

// The offset is in the measure of the bone, so the point moves with him when he bends or turns.
glm::vec3 ScriptedPlayer::ChestOf(const NpcController& person) {
    return person.Model()
        ->GetBodyColliderByBone(animation::Limb::Spine)
        ->GetPlace()
        .World()
        .ToWorld({0, 0.2f, 0});
}

glm::vec3 ScriptedPlayer::HeadOf(const NpcController& person) {
    return person.Model()
        ->GetBodyColliderByBone(animation::Limb::Head)
        ->GetPlace()
        .World()
        .ToWorld({0, 0.18f, 0});
}

// The second point gives only the direction: people beyond it count as well. The two points must
// differ, or there is no direction. The hits have to come in the order of the flight, for the
// first solid thing ends the list.
std::vector<const NpcController*> ScriptedPlayer::InLine(glm::vec3 from, glm::vec3 through) {
    std::vector<const NpcController*> people;
    for (const physics::Hit& hit :
         WayOfBullet(from, glm::normalize(through - from), MissionCtrl::Player()->shootMask)) {
        const SceneObject& object = hit.collider->Object();
        if (StopsBullets(object.tag))
            break;
        const auto* bone = object.Get<NpcCollider>();
        const NpcController* npc = bone ? bone->GetNpcCtrl() : nullptr;
        // A body has several colliders, so a bullet through arm and chest must still count him
        // once.
        if (npc && std::ranges::find(people, npc) == people.end())
            people.push_back(npc);
    }
    return people;
}

bool ScriptedPlayer::Reaches(glm::vec3 from, glm::vec3 through, const SceneObject& part) {
    for (const physics::Hit& hit :
         WayOfBullet(from, glm::normalize(through - from), MissionCtrl::Player()->shootMask)) {
        // Asked before the solid things, so that a part which itself stops bullets counts as
        // reached.
        if (&hit.collider->Object() == &part)
            return true;
        if (StopsBullets(hit.collider->Object().tag))
            return false;
    }
    return false;
}
