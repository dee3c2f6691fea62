// What the player does with a photo camera.
#include "core/CoroutineHelper.h"
#include "core/TimeMgr.h"
#include "core/settings/ConstsHelper.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/LineOfSight.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/Photo.h"

#include <numeric>

FIELDS(PhotoElement, obj, id)

void PlayerController::PhotoValidCallback(SceneObject* object, int id, bool valid) {
    std::erase_if(photoElementList, [&](const PhotoElement& each) {
        return each.obj == Ref(object) && (valid || each.id == id);
    });
    if (valid)
        photoElementList.push_back({object, id});
}

namespace {

/// What tells who or what it is: legs alone are anybody's. Of somebody his head and his chest, as he stands,
/// sits or bends right now; of a thing as much as its level says.
std::vector<glm::vec3> PartsOf(const SceneObject& subject) {
    constexpr float aboveJoint = 0.2f, lowest = 0.5f, step = 0.3f; // metres
    std::vector<glm::vec3> parts;
    for (const animation::Limb limb : {animation::Limb::Head, animation::Limb::Spine})
        if (const NpcCollider* bone = BoneToHit(subject.Get<NpcController>(), limb))
            parts.push_back(bone->GetPlace().World().ToWorld({0, aboveJoint, 0}));
    if (!parts.empty())
        return parts;
    const auto* photo = subject.Get<::Photo>();
    const float top = photo ? photo->tall : 0;
    for (float height = lowest; parts.empty() || height < top; height += step)
        parts.push_back(subject.place.Position() + glm::vec3(0, height, 0));
    return parts;
}

} // namespace

/// Walls and trees hide people. A thing would hide itself.
bool PlayerController::IsSeen(const SceneObject& subject, glm::vec3 part) const {
    return !subject.Get<NpcController>() || IsSightFree(playerCamera->GetPlace().Position(), part);
}

std::vector<glm::vec3> PlayerController::PartsInSight(const SceneObject& subject) const {
    std::vector<glm::vec3> parts = PartsOf(subject);
    std::erase_if(parts, [&](glm::vec3 part) { return !playerCamera || !IsSeen(subject, part); });
    return parts;
}

/// Of the frame's middle from that point, in points of a small screen, so that a large one scores alike. The
/// depth counts too: who is far away is no good picture.
std::optional<float> PlayerController::DistanceInFrame(glm::vec3 point) const {
    constexpr glm::vec2 points(1280, 720);
    const glm::vec3 pixel = playerCamera->ToScreen(point);
    const glm::vec2 share = glm::vec2(pixel) / glm::vec2(playerCamera->PixelSize());
    if (pixel.z <= 0 || glm::clamp(share, PhotoFrameLow, PhotoFrameHigh) != share)
        return std::nullopt;
    return glm::length(glm::vec3((share - PhotoMiddle) * points, pixel.z));
}

/// From the nearest part that is seen of the subject. Whose head is cut off is in the picture only if it aims
/// at his chest.
std::optional<float> PlayerController::DistanceInFrame(const Ref<SceneObject>& subject) const {
    constexpr float closeUp = 150; // points
    if (!subject || !playerCamera)
        return std::nullopt;
    const std::vector<glm::vec3> parts = PartsOf(*subject);
    std::optional<float> nearest;
    for (const glm::vec3 part : parts)
        if (const std::optional<float> distance = DistanceInFrame(part); distance && IsSeen(*subject, part))
            nearest = std::min(nearest.value_or(*distance), *distance);
    const bool isWhole = !subject->Get<NpcController>() || DistanceInFrame(parts.front());
    return isWhole || nearest.value_or(closeUp) < closeUp ? nearest : std::nullopt;
}

/// Of several that belong together all have to be in it.
std::optional<float> PlayerController::DistanceInFrame(const PhotoElement& element) const {
    const std::optional<float> distance = DistanceInFrame(element.obj);
    const auto* photo = distance ? element.obj->Get<::Photo>() : nullptr;
    const auto isMissing = [this](const Ref<SceneObject>& other) { return !DistanceInFrame(other); };
    return photo && std::ranges::any_of(photo->company, isMissing) ? std::nullopt : distance;
}

std::optional<float> PlayerController::PartInPhotoFrame(const PhotoElement& element) const {
    std::optional<float> nearest;
    for (const Ref<SceneObject>& one : ::Photo::ShownBy(element))
        if (const std::optional<float> distance = DistanceInFrame(one))
            nearest = std::min(nearest.value_or(*distance), *distance);
    return nearest;
}

int PlayerController::GetPhotoScore(const PhotoElement& element) const {
    const std::optional<float> distance = DistanceInFrame(element);
    if (!distance)
        return 0;
    if (*distance <= ConstsHelper::PHOTO_DIS_MAXSCORE)
        return ConstsHelper::PHOTO_SCORE_MAX;
    if (*distance >= ConstsHelper::PHOTO_DIS_MINSCORE)
        return ConstsHelper::PHOTO_SCORE_MIN;
    return GetWorld().random.Range(ConstsHelper::PHOTO_SCORE_MIN + 1, ConstsHelper::PHOTO_SCORE_MAX);
}

bool PlayerController::CheckZoomValid() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    return !mission || mission->IsPhotoZoomValid(sightDis);
}

/// Of several in the frame the one at whom it aims. Null without any whose picture is still wanted.
const PhotoElement* PlayerController::SubjectInFrame() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    const PhotoElement* best = nullptr;
    float least = 0;
    for (const PhotoElement& element : photoElementList) {
        const std::optional<float> distance = DistanceInFrame(element);
        if (distance && (!best || *distance < least) && (!mission || mission->IsPhotoWanted(element)))
            best = &element, least = *distance;
    }
    return best;
}

void PlayerController::TakeShot(const ShotCallback& callback) {
    const PhotoElement* subject = SubjectInFrame();
    if (subject && CheckZoomValid())
        return TakePhoto(*subject, GetPhotoScore(*subject), callback);
    callback(nullptr, nullptr, 0, subject ? PhotoError::Zoom : PhotoError::Target);
}

/// The world holds still for a frame, so that the picture shows what was aimed at.
void PlayerController::TakePhoto(PhotoElement element, int score, const ShotCallback& callback) {
    const auto place = std::ranges::find(photoElementList, element) - photoElementList.begin();
    photoElementList.erase(photoElementList.begin() + place);
    TimeMgr::SetTimeScale(0);
    CoroutineHelper::StartYieldWaitFramesCallback(1, [self = Ref(this), element, place, score, callback] {
        if (!self)
            return TimeMgr::SetTimeScale(1);
        if (const Photo photo = self->CaptureFrame()) {
            self->textureList.push_back(photo);
            return callback(photo, &element, score, PhotoError::None);
        }
        std::vector<PhotoElement>& left = self->photoElementList;
        left.insert(left.begin() + std::min<std::ptrdiff_t>(place, std::ssize(left)), element);
        TimeMgr::SetTimeScale(1);
        callback(nullptr, nullptr, 0, PhotoError::Target);
    });
}

int PlayerController::GetPhotoScoreAverage() const {
    const int sum = std::accumulate(photoScoreList.begin(), photoScoreList.end(), 0);
    return photoScoreList.empty() ? 0 : sum / static_cast<int>(photoScoreList.size());
}

/// The frame lies round the middle of the lens.
PlayerController::Photo PlayerController::CaptureFrame() const {
    if (!skyCamera && !playerCamera)
        return nullptr;
    constexpr glm::vec2 part = PhotoFrameHigh - PhotoFrameLow;
    auto photo = std::make_shared<picture::Target>(glm::vec2(picture::ScreenSize()) * part);
    const auto draw = [&](float height) {
        for (const Ref<picture::Camera>& camera : {skyCamera, playerCamera})
            if (camera)
                camera->part = height;
    };
    draw(part.y);
    photo->Draw({skyCamera.Get(), playerCamera.Get()});
    draw(1);
    return photo;
}
