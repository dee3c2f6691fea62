#include "gameplay/shooting/cameras/CameraDeath.h"

#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/TimeMgr.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/World.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/Lookout.h"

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
        const glm::vec3 way(fall * std::sin(turn), lying - waist, fall * std::cos(turn));
        const glm::vec3 from = feet + glm::vec3(0, waist, 0);
        const auto wall = picture::FirstSeen(from, Normal(way), glm::length(way), Lookout::Walls);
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

void CameraDeath::OnFrame() {
    if (!targetTrans || !IsShowing())
        return others_.BringBack();
    std::vector<glm::vec3> points = Lookout::PointsOf(*targetTrans);
    Lookout::LiftToWater(points);
    fall_.Follow(Lookout::MiddleOf(points), Lookout::HeightOf(points), GetWorld().clock);
    KeepInSight(points);
    others_.LeaveOut(GetPlace().Position(), *targetTrans, points, GetWorld().clock.realDelta);
}

/// How he is thrown is seen from where it stands; who lies is seen from near by.
void CameraDeath::KeepInSight(const std::vector<glm::vec3>& points) {
    constexpr double seconds = 0.2;
    constexpr float haste = 4;                     // shares of the way, a second
    constexpr float much = 0.08f, gain = 0.08f;    // shares of him, or it stays
    constexpr float aside = 0.2f, stirred = 0.05f; // metres
    const Clock& clock = GetWorld().clock;
    const glm::vec3 middle = Lookout::MiddleOf(points);
    if (clock.now >= judgedAt_ + seconds) {
        judgedAt_ = clock.now;
        Lookout lookout = LookoutFor(points);
        const bool isNear = lookout.IsNear(eye_),
                   hasStirred = Lookout::FarthestApart(points, judged_) > stirred;
        const float hidden = lookout.HiddenFrom(eye_);
        const std::optional<glm::vec3> other =
            hasStirred && (hidden > much || !isNear)
                ? lookout.Find(Normal({middle.x - eye_.x, 0, middle.z - eye_.z}), eye_)
                : std::nullopt;
        if (hasStirred)
            judged_ = points;
        if (other && (!isNear || lookout.HiddenFrom(*other) + gain <= hidden))
            eye_ = *other, looksAt_ = middle, fall_.GoOn(clock);
        else if (Lookout::IsLying(points)
                     ? glm::distance(middle, looksAt_) > aside
                     : !std::ranges::all_of(points, [&](glm::vec3 point) { return IsInPicture(point); }))
            looksAt_ = middle;
    }
    const float share = std::min(haste * clock.delta, 1.f);
    seen_ = Between(seen_, looksAt_, share);
    GetPlace().SetPosition(Lookout::GoRound(seen_, GetPlace().Position(), eye_, share));
    GetPlace().LookAt(seen_);
}

bool CameraDeath::IsInPicture(glm::vec3 point) const {
    constexpr float margin = 0.05f; // of the picture
    const glm::vec3 pixel = GetCamera()->ToScreen(point);
    const glm::vec2 place = glm::vec2(pixel) / glm::vec2(GetCamera()->PixelSize());
    return pixel.z > 0 && std::min({place.x, place.y, 1 - place.x, 1 - place.y}) > margin;
}

bool CameraDeath::FollowsFall() const { return IsShowing() && fall_.IsOn(GetWorld().clock); }

Lookout CameraDeath::LookoutFor(std::vector<glm::vec3> points) const {
    const glm::vec2 size = GetCamera()->PixelSize();
    Lookout::View view{.fieldOfView = FieldOfView(), .aspect = size.x / size.y};
    if (!Lookout::IsLying(points))
        view.away = glm::length(offsetTrans), view.height = offsetTrans.y;
    return {view, std::move(points), {}};
}

glm::vec3 CameraDeath::EyeFor(glm::vec3 victim) const {
    Lookout lookout = LookoutFor(PlacesOf(victim));
    const glm::vec3 eye = victim + offsetTrans;
    return lookout.ShowsWhole(eye) && lookout.Clutter(eye) == 0
               ? eye
               : lookout.Find(-Normal({offsetTrans.x, 0, offsetTrans.z}), eye).value_or(eye);
}

void CameraDeath::ShowCamera() {
    constexpr float atOnce = 1; // second
    if (targetTrans) {
        const glm::vec3 victim = targetTrans->place.Position();
        eye_ = EyeFor(victim);
        seen_ = looksAt_ = victim;
        judgedAt_ = GetWorld().clock.now;
        GetPlace().SetPosition(eye_);
        GetPlace().LookAt(victim);
        SetShowing(true);
        fall_.Begin(GetWorld().clock);
        others_.LeaveOut(GetPlace().Position(), *targetTrans, Lookout::PointsOf(*targetTrans), atOnce);
        TimeMgr::SetTimeScale(timeScale);
        CoroutineHelper::StartYieldWaitFramesCallback(frame, [] { TimeMgr::SetTimeScale(1); });
    }
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::Pass);
}
