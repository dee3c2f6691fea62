/*
 * Films a death when the mission goes from Sniping to DeathCam. SetTarget must have named the
 * victim by then; ShowCamera chooses the first eye, slows the game and passes the mission. From
 * then on OnFrame takes the eye from onlooker_, eases the gaze after the body, and has other
 * people left out until the film ends.
 */
#include "gameplay/shooting/cameras/CameraDeath.h"

#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/TimeMgr.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS_AFTER(CameraBase, CameraDeath, offsetTrans, timeScale, frame)

namespace {

/// Where he stands, and wherever he may come to lie: before a wall, if there is one.
std::vector<glm::vec3> PlacesOf(glm::vec3 feet) {
    constexpr float waist = 0.9f, lying = 0.25f, fall = 0.9f, fromWall = 0.1f;
    std::vector<glm::vec3> places;
    for (const float height : {0.3f, waist, 1.6f})
        places.push_back(feet + glm::vec3(0, height, 0));
    for (int eighth = 0; eighth < 8; ++eighth) {
        const float turn = static_cast<float>(eighth) * glm::quarter_pi<float>();
        // Each fall goes 0.9 metres outwards and 0.65 down from the waist, ending 0.25 above the
        // feet.
        const glm::vec3 way(fall * std::sin(turn), lying - waist, fall * std::cos(turn));
        const glm::vec3 from = feet + glm::vec3(0, waist, 0);
        const auto wall = picture::FirstSeen(from, Normal(way), glm::length(way), Lookout::Walls);
        // A wall met after 0.6 metres stops him at 0.5. The floor of zero keeps him at the waist
        // point when the wall is nearer than the gap.
        places.push_back(from + (wall ? Normal(way) * std::max(wall->distance - fromWall, 0.f) : way));
    }
    return places;
}

} // namespace

void CameraDeath::OnFirstFrame() {
    CameraBase::OnFirstFrame();
    SetShowing(false);
    SetCameraDepth(3);
    ShowOutlines();
    Listen(EngineNotifications::MissionStateChanged, &CameraDeath::MissionStateChangedCallback);
}

void CameraDeath::MissionStateChangedCallback(MissionState old, MissionState current) {
    if (old == MissionState::Sniping && current == MissionState::DeathCam)
        ShowCamera();
}

/// How he is thrown is seen from where it stands; who lies is seen from near by.
void CameraDeath::OnFrame() {
    // Also brings the others back once the victim is gone or the camera is switched off.
    if (!targetTrans || !IsShowing())
        return onlooker_.BringBackOthers();
    const Subject him(*targetTrans);
    onlooker_.Watch(View(him.Lies()), GetPlace().Position());
    LookAfter(him);
    // The same drift is added to the eye and to its goal, so it shifts the picture without turning
    // it.
    GetPlace().SetPosition(onlooker_.BestEye() + onlooker_.Drift());
    GetPlace().LookAt(seen_ + onlooker_.Drift());
    // Real time, so that slow motion does not slow this down.
    onlooker_.LeaveOutOthers(GetPlace().Position(), GetWorld().clock.realDelta);
}

void CameraDeath::LookAfter(const Subject& him) {
    constexpr float haste = 4;    // shares of the way, a second
    constexpr float aside = 0.2f; // metres
    const glm::vec3 middle = onlooker_.Middle();
    // Small movements leave the goal alone: a lying body must shift by more than 0.2 metres, and a
    // falling one must have a point outside the picture.
    if (him.Lies() ? glm::distance(middle, looksAt_) > aside
                   : !std::ranges::all_of(him.Points(), [&](glm::vec3 point) { return IsInPicture(point); }))
        looksAt_ = middle;
    // A step of 0.05 seconds covers a fifth of the remaining way. The limit of 1 prevents
    // overshooting on steps longer than a quarter of a second.
    seen_ = Between(seen_, looksAt_, std::min(haste * GetWorld().clock.delta, 1.f));
}

bool CameraDeath::IsInPicture(glm::vec3 point) const {
    constexpr float margin = 0.05f; // of the picture
    const glm::vec3 pixel = GetCamera()->ToScreen(point);
    const glm::vec2 place = glm::vec2(pixel) / glm::vec2(GetCamera()->PixelSize());
    // In a picture 1000 pixels wide, x must lie between 50 and 950. A depth of zero or less means
    // the point is not before the eye.
    return pixel.z > 0 && std::min({place.x, place.y, 1 - place.x, 1 - place.y}) > margin;
}

Lookout::View CameraDeath::View(bool isNear) const {
    const glm::vec2 size = GetCamera()->PixelSize();
    Lookout::View view{.fieldOfView = FieldOfView(), .aspect = size.x / size.y};
    if (!isNear)
        view.away = glm::length(offsetTrans), view.height = offsetTrans.y;
    return view;
}

glm::vec3 CameraDeath::FirstEye() const {
    const glm::vec3 victim = targetTrans->place.Position(), eye = victim + offsetTrans;
    Lookout lookout = Onlooker::Foresee(View(false), PlacesOf(victim), *targetTrans);
    // The authored place is taken if it shows him whole and without clutter. Otherwise a search
    // starts with the level direction from there to him, and if it finds nothing the authored
    // place serves after all.
    return lookout.ShowsWhole(eye) && lookout.Clutter(eye) == 0
               ? eye
               : lookout.Find(-Normal({offsetTrans.x, 0, offsetTrans.z}), eye).value_or(eye);
}

void CameraDeath::ShowCamera() {
    constexpr float atOnce = 1; // second
    if (targetTrans) {
        const glm::vec3 eye = FirstEye();
        // Both start alike, so the gaze does not swing in from an earlier target.
        seen_ = looksAt_ = targetTrans->place.Position();
        onlooker_.Begin(*targetTrans, Normal({seen_.x - eye.x, 0, seen_.z - eye.z}), eye);
        GetPlace().SetPosition(eye);
        GetPlace().LookAt(seen_);
        SetShowing(true);
        onlooker_.LeaveOutOthers(eye, atOnce);
        TimeMgr::SetTimeScale(timeScale);
        // The callback captures nothing of this camera, so it can restore the time even after the
        // camera is gone.
        CoroutineHelper::StartYieldWaitFramesCallback(frame, [] { TimeMgr::SetTimeScale(1); });
    }
    // Outside the test for a victim, so that the mission leaves DeathCam even when there is nobody
    // to show.
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Pass);
}
