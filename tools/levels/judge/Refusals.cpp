/*
 * Measures during a trial how well the subjects of the wanted pictures can be seen. See is called
 * step by step and gathers for each picture the largest share of the frame and, by animation, the
 * seconds in which it counts or is refused. Subjects then condenses this into one result for each
 * picture, so it is asked after the steps.
 */
#include "levels/judge/Refusals.h"

#include "core/settings/ConstsHelper.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/Photo.h"

namespace levels {

namespace {

// Head, chest and a point half a metre above the ground must all be seen; one hidden point is
// enough to fail.
bool IsSeenWhole(const Trial& trial, const NpcController& person) {
    const glm::vec3 knees = person.GetPlace().Position() + glm::vec3(0, 0.5f, 0);
    return trial.IsSeen(Trial::HeadOf(person)) && trial.IsSeen(Trial::ChestOf(person)) && trial.IsSeen(knees);
}

/// Where two are meant, one alone is rightly refused.
bool IsCompanySeen(const Trial& trial, const NpcController& person) {
    const auto* photo = person.Object().Get<Photo>();
    return !photo || std::ranges::all_of(photo->company, [&](const Ref<SceneObject>& other) {
        return IsSeenWhole(trial, *other->Get<NpcController>());
    });
}

/// Of the height of the frame, with the least zoom at which a picture counts. Nothing is too far away for a
/// camera that counts as soon as it is raised.
float ShareOfFrame(const Trial& trial, glm::vec3 feet, float tall) {
    if (MainController::Instance->photoSightDisMin <= levels::Subject::LeastZoom)
        return 0;
    constexpr float frame = PlayerController::PhotoFrameHigh.y - PlayerController::PhotoFrameLow.y;
    const float zoom = static_cast<float>(MainController::Instance->photoSightDisMin) / 100,
                view = std::lerp(ConstsHelper::FOVMax, ConstsHelper::FOVMin.back(), zoom);
    const float metres = glm::distance(trial.played.level.View().eye, feet + glm::vec3(0, tall / 2, 0));
    // At 50 metres a view of 10 degrees is about 8.7 metres high, so somebody 1.8 metres tall
    // fills 0.21 of it. If the frame were half the view, his share would be 0.41.
    return tall / (2 * metres * std::tan(glm::radians(view / 2))) / frame;
}

// Measured from his present pose, so he counts as less tall when he ducks.
float HeightOf(const NpcController& person) {
    constexpr float crown = 0.15f; // above the middle of his head
    return Trial::HeadOf(person).y + crown - person.GetPlace().Position().y;
}

float HeightOf(const Level& level, const std::string& thing) {
    for (const Phrase& setting : level.settings)
        if (setting.form == "picture * tall #" && setting.Text() == thing)
            return static_cast<float>(setting.Number(1));
    // For things whose height the level doesn't give.
    return 1.8f;
}

} // namespace

void Refusals::See(const Trial& trial, double step) {
    const std::vector<PhotoElement>& open = MissionCtrl::Player()->photoElementList;
    for (const PhotoElement& wanted : MainController::Instance->photoPassElement.photoElementList) {
        if (!wanted.obj)
            continue;
        const glm::vec3 feet = wanted.obj->place.Position();
        const auto* person = wanted.obj->Get<NpcController>();
        // Makes the entry even if the subject is never seen, so that Subjects lists it with a
        // share of 0.
        Seen& seen = seen_[wanted.id];
        if (!person) {
            seen.share = ShareOfFrame(trial, feet, HeightOf(trial.played.level, wanted.obj->name));
        } else if (IsSeenWhole(trial, *person) && IsCompanySeen(trial, *person)) {
            const bool counts = std::ranges::count(open, wanted) > 0 &&
                                !MissionCtrl::Player()->PartsInSight(*wanted.obj).empty();
            (counts ? seen.wanted : seen.refused)[person->CurAnimId()] += step;
            // Refused moments add 0 and so can't raise the share.
            seen.share = std::max(seen.share, counts ? ShareOfFrame(trial, feet, HeightOf(*person)) : 0);
        }
    }
}

std::map<int, Refusals::Subject> Refusals::Subjects() const {
    std::map<int, Subject> subjects;
    for (const auto& [id, seen] : seen_) {
        Subject& subject = subjects[id];
        subject.share = seen.share;
        for (const auto& [animation, seconds] : seen.refused) {
            const auto wanted = seen.wanted.find(animation);
            // Refused for 4 seconds, an animation adds 4 if it was also wanted for 3, but nothing
            // if for 2: it has to be more than half.
            subject.alike += wanted != seen.wanted.end() && wanted->second > seconds / 2 ? seconds : 0;
        }
    }
    return subjects;
}

} // namespace levels
