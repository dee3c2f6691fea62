/*
 * Keeps up to two pieces of road laid and fills them from templates. LoadScene calls AddStage
 * until two pieces lie or none can be added; AddStage picks a template, lays a piece at the end of
 * the previous one and has AddContents move the figures, obstacles and effects into the level.
 * Those wait in asleep_ until WakeUp finds them within reach of the car. RemoveTrack takes a piece
 * up and calls LoadScene again. RacingCtrl::Instance must be set before the first block, since it
 * tells an endless run from a stage.
 */
#include "gameplay/racing/road/RacingRoad.h"

#include "app/bundles/BundlesManager.h"
#include "core/DebugUtil.h"
#include "core/settings/ConstsHelper.h"
#include "engine/world/World.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingEffectCtrl.h"
#include "gameplay/racing/road/RacingObstacleCtrl.h"
#include "gameplay/racing/road/RacingTrackCtrl.h"
#include "gameplay/racing/road/RacingZombieCtrl.h"

FIELDS(RacingStageElement, index, stageLevel, stageList)
FIELDS(RacingRoad, stageElements)

namespace {

constexpr std::size_t TracksKept = 2;
constexpr glm::vec3 Beginning{0, 0, -10};
constexpr float SizeOfFigures = 1.3f; ///< or nobody could tell them apart at speed

bool IsInfinite() { return RacingCtrl::Instance && RacingCtrl::Instance->infinite; }

SceneObject* FindTrack() {
    return BundlesManager::FindAsset("Bundles/Racing/Prefabs", std::string(ConstsHelper::RACING_TRACK_NAME));
}

/// The briefing hides the road until one drives.
bool IsBeforeStart(const Component& thing) {
    // A figure at z = 60, x = -2 stands in the way and is left out; one at x = 4 stays.
    constexpr float seen = 100, aside = 3.5f; // metres
    const glm::vec3 at = thing.GetPlace().Position();
    return at.z < seen && std::abs(at.x) < aside;
}

// The local position of the end point is added as it is, without turning or scaling, which fits
// pieces that AddTrack places by position alone. A piece at z = -10 with its end at 300 puts the
// next one at 290.
glm::vec3 EndOf(const RacingTrackCtrl& track) {
    return track.GetPlace().Position() +
           (track.EndPoint ? track.EndPoint->place.Local().position : glm::vec3(0));
}

} // namespace

RacingCarCtrl* RacingRoad::Car() {
    return RacingCtrl::Instance ? RacingCtrl::Instance->carCtrl.Get() : nullptr;
}

bool RacingRoad::IsBehind(const Component& thing, float metres) {
    return RacingCtrl::Instance && RacingCtrl::IsDriving() &&
           thing.GetPlace().Position().z < RacingCtrl::Instance->CarZ() - metres;
}

bool RacingRoad::LoadScene() {
    while (trackList_.size() < TracksKept && AddStage()) {
    }
    return !trackList_.empty();
}

void RacingRoad::RemoveTrack(RacingTrackCtrl& piece) {
    // A piece that is not in the list has been dealt with already and must not cause another
    // block.
    if (std::erase(trackList_, Ref(&piece)) == 0)
        return;
    // The piece is destroyed at once, so a caller that passes itself must not touch its members
    // afterwards.
    piece.Object().DestroyNow();
    LoadScene();
}

/// The last list also serves the numbers before the first.
const RacingStageElement& RacingRoad::ElementOf(int number) const {
    // With lists from 1, 5 and 9 on, block 4 takes the first, block 5 the second and block 12 the
    // last.
    for (std::size_t i = 0; i + 1 < stageElements.size(); ++i)
        if (stageElements[i].index <= number && number < stageElements[i + 1].index)
            return stageElements[i];
    return stageElements.back();
}

const SceneObject* RacingRoad::GetRacingStageObj() const {
    if (stageElements.empty())
        return nullptr;
    const bool draws = IsInfinite();
    const auto& stages = (draws ? ElementOf(stageCount_ + 1) : stageElements.front()).stageList;
    // In a stage the count of blocks laid is also the index of the next template: with three
    // templates, a count of 3 runs past the list and ends the road.
    const int next = draws ? GetWorld().random.Range(0, static_cast<int>(stages.size())) : stageCount_;
    return next < static_cast<int>(stages.size()) ? stages[static_cast<std::size_t>(next)].Get() : nullptr;
}

bool RacingRoad::AddStage() {
    const SceneObject* original = GetRacingStageObj();
    const glm::vec3 start = trackList_.empty() ? Beginning : EndOf(*trackList_.back());
    RacingTrackCtrl* track = original ? AddTrack(start) : nullptr;
    if (!track)
        return false;
    trackList_.emplace_back(track);
    // Counted before the contents are added, because AddContents knows the first block by a count
    // of 1.
    ++stageCount_;
    DebugUtil::LogTrace(std::to_string(stageCount_) + "___" + original->name);
    AddContents(*original, start);
    return true;
}

/// In the arms of something that sleeps nothing wakes before its time. An endless run begins with a free way.
void RacingRoad::AddContents(const SceneObject& stage, glm::vec3 start) {
    const bool beginsFree = IsInfinite() && stageCount_ == 1;
    SceneObject& block = GetWorld().Create("Block", &Object());
    block.SetActive(false);
    GetWorld().Clone(stage, &block, {.position = start});
    for (auto* zombie : block.GetAll<RacingZombieCtrl>(true)) {
        if (beginsFree && IsBeforeStart(*zombie))
            continue;
        zombie->GetPlace().SetLocalScale(glm::vec3(SizeOfFigures));
        TakeOver(zombie->Object(), zombie->apply);
    }
    for (auto* obstacle : block.GetAll<RacingObstacleCtrl>(true))
        if (!beginsFree || !IsBeforeStart(*obstacle))
            TakeOver(obstacle->Object(), obstacle->apply);
    // An effect with an obstacle follows it without a look at its own `apply`. If that obstacle
    // was left out above, the effect goes down with the block.
    for (auto* effect : block.GetAll<RacingEffectCtrl>(true))
        if (effect->parentObstacle)
            effect->Object().SetParent(&effect->parentObstacle->Object());
        else
            TakeOver(effect->Object(), effect->apply);
    block.DestroyNow();
}

RacingTrackCtrl* RacingRoad::AddTrack(glm::vec3 start) {
    const SceneObject* original = FindTrack();
    auto* track = original
                      ? GetWorld().Clone(*original, &Object(), {.position = start}).Get<RacingTrackCtrl>()
                      : nullptr;
    if (!track)
        DebugUtil::LogError("trackPrefab null:" + std::string(ConstsHelper::RACING_TRACK_NAME));
    return track;
}

void RacingRoad::TakeOver(SceneObject& thing, bool waits) {
    // Switched off before it changes parents, or it would wake on leaving the sleeping block. What
    // does not wait stays off, since WakeUp never hears of it.
    thing.SetActive(false);
    thing.SetParent(&Object());
    if (waits)
        asleep_.emplace_back(&thing);
}

void RacingRoad::WakeUp() {
    if (!RacingCtrl::Instance)
        return;
    const float end = RacingCtrl::Instance->CarZ() + RacingCtrl::Instance->GetViewObj();
    // Things wake only after erase_if is done, so that nothing set off by waking can disturb the
    // list in the middle of it. Empty references leave the list too and are skipped below.
    std::vector<Ref<SceneObject>> due;
    std::erase_if(asleep_, [&](const Ref<SceneObject>& thing) {
        if (thing && thing->place.Position().z >= end)
            return false;
        due.push_back(thing);
        return true;
    });
    for (const Ref<SceneObject>& thing : due)
        if (thing)
            thing->SetActive(true);
}
