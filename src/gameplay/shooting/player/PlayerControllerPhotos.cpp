// What the player does with a photo camera.
#include "core/CoroutineHelper.h"
#include "core/TimeMgr.h"
#include "core/settings/ConstsHelper.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

#include <numeric>

FIELDS(PhotoElement, obj, id)

void PlayerController::InitPhotoPos() {
    if (!playerCamera)
        return;
    pos_screenCenter = playerCamera->ShareToScreen({0.45f, 0.5f});
    pos_screenUpperLeft = playerCamera->ShareToScreen({0.2f, 0.8f});
    pos_screenUpperRight = playerCamera->ShareToScreen({0.7f, 0.8f});
    pos_screenLowerLeft = playerCamera->ShareToScreen({0.2f, 0.2f});
    pos_screenLowerRight = playerCamera->ShareToScreen({0.7f, 0.2f});
}

void PlayerController::PhotoValidCallback(SceneObject* object, int id, bool valid) {
    std::erase_if(photoElementList, [&](const PhotoElement& each) {
        return each.obj == Ref(object) && (valid || each.id == id);
    });
    if (valid)
        photoElementList.push_back({object, id});
}

int PlayerController::GetPhotoScore(const PhotoElement& element) {
    if (!element.obj || !playerCamera)
        return 0;
    pos_Target = playerCamera->ToScreen(element.obj->place.Position() + glm::vec3(0, 0.5f, 0));
    const bool isInFrame = pos_Target.x >= pos_screenUpperLeft.x && pos_Target.x <= pos_screenUpperRight.x &&
                           pos_Target.y >= pos_screenLowerLeft.y && pos_Target.y <= pos_screenUpperLeft.y;
    if (!isInFrame)
        return 0;
    // The depth counts too: who is far away is no good picture.
    const float distance = glm::distance(pos_Target, pos_screenCenter);
    if (distance <= ConstsHelper::PHOTO_DIS_MAXSCORE)
        return ConstsHelper::PHOTO_SCORE_MAX;
    if (distance >= ConstsHelper::PHOTO_DIS_MINSCORE)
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
        const glm::vec2 screen = picture::ScreenSize();
        if (const Photo photo = self->CaptureCamera(screen.x, screen.y)) {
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

PlayerController::Photo PlayerController::CaptureCamera(float width, float height) const {
    const glm::ivec2 size(width, height);
    if (size.x <= 0 || size.y <= 0 || (!skyCamera && !playerCamera))
        return nullptr;
    auto photo = std::make_shared<picture::Target>(size);
    photo->Draw({skyCamera.Get(), playerCamera.Get()});
    return photo;
}
