#pragma once

#include "core/EventsManager.h"
#include "gameplay/missions/story/Conditions.h"

class IBehaviorAble;

/// Decides a mission that is played with the camera: won when enough of the wanted pictures were taken. Looks
/// at each death and arrival, at the end of the time and of the film one frame later. Without film it is
/// lost, whatever the level lists.
class PhotoJudgeCtrl : public Component {
public:
    PhotoFailType CurFailType{}; ///< why the mission was lost; whoever hears of the loss writes it

    void Init(PhotoPassElement pass, std::vector<PhotoFailElement> fail);
    bool CheckPassElement(const PhotoElement& element) const; ///< is wanted, and was not taken yet

    void OnFirstFrame() override;
    void OnFrame() override { TryJudgeFail(); }

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void TargetDieCallback(IBehaviorAble* actor, HitType type);
    void MissionOverTimeCallback();
    void PlayerBulletExhaustCallback();
    void PhotoOverCallback(SceneObject* object, int id, bool success);
    void JudgeDeath();
    void JudgeArrival();
    void JudgeFilm();
    void TryJudgeFail();
    const PhotoFailElement* Find(PhotoFailType type) const;
    void Record(PhotoFailType type);

    PhotoPassElement passElement_;               ///< its list holds what is not taken yet
    std::vector<PhotoFailElement> failElements_; ///< of each type the first counts
    std::optional<PhotoFailType> recorded_;      ///< the first failure
    int curPhotoNum_ = 0;
    bool ableJudge_ = true; ///< until a failure was told
};
