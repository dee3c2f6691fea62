// What the player does with a photo camera.
#include "core/CoroutineHelper.h"
#include "core/TimeMgr.h"
#include "core/settings/ConstsHelper.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "gameplay/actors/NpcController.h"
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

/// Of the frame's middle from the subject, anywhere between somebody's knees and his face, in points of a
/// small screen, so that a large one scores alike. The depth counts too: who is far away is no good picture.
std::optional<float> PlayerController::DistanceInFrame(const PhotoElement& element) const {
    constexpr glm::vec2 points(1280, 720);
    constexpr float knees = 0.5f, step = 0.3f; // metres
    constexpr int stepsToFace = 3;
    if (!element.obj || !playerCamera)
        return std::nullopt;
    std::optional<float> nearest;
    const int steps = element.obj->Get<NpcController>() ? stepsToFace : 0;
    for (int i = 0; i <= steps; ++i) {
        const glm::vec3 part{0, knees + step * static_cast<float>(i), 0};
        const glm::vec3 pixel = playerCamera->ToScreen(element.obj->place.Position() + part);
        const glm::vec2 share = glm::vec2(pixel) / glm::vec2(playerCamera->PixelSize());
        if (pixel.z <= 0 || glm::clamp(share, PhotoFrameLow, PhotoFrameHigh) != share)
            continue;
        const float distance = glm::length(glm::vec3((share - PhotoMiddle) * points, pixel.z));
        nearest = std::min(nearest.value_or(distance), distance);
    }
    const auto isOutside = [&](const Ref<SceneObject>& other) { return !DistanceInFrame({other}); };
    const auto* subject = element.obj->Get<::Photo>();
    return subject && std::ranges::any_of(subject->company, isOutside) ? std::nullopt : nearest;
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

void PlayerController::TakeShot(const ShotCallback& callback) {
    bool isInFrame = false;
    for (const PhotoElement& element : photoElementList) {
        const int score = GetPhotoScore(element);
        if (score > 0 && CheckZoomValid())
            return TakePhoto(element, score, callback);
        isInFrame |= score > 0;
    }
    callback(nullptr, nullptr, 0, isInFrame ? PhotoError::Zoom : PhotoError::Target);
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

/// The frame lies round the middle of the lens, so a narrower lens sees just that.
PlayerController::Photo PlayerController::CaptureFrame() const {
    if (!skyCamera && !playerCamera)
        return nullptr;
    constexpr glm::vec2 part = PhotoFrameHigh - PhotoFrameLow;
    auto photo = std::make_shared<picture::Target>(glm::vec2(picture::ScreenSize()) * part);
    std::vector<std::pair<picture::Camera*, float>> wide;
    for (picture::Camera* camera : {skyCamera.Get(), playerCamera.Get()})
        if (camera) {
            wide.emplace_back(camera, camera->fieldOfView);
            const float half = std::tan(glm::radians(camera->fieldOfView / 2)) * part.y;
            camera->fieldOfView = glm::degrees(2 * std::atan(half));
        }
    photo->Draw({skyCamera.Get(), playerCamera.Get()});
    for (const auto& [camera, fieldOfView] : wide)
        camera->fieldOfView = fieldOfView;
    return photo;
}
