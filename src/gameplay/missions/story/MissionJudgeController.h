#pragma once

#include "core/EventsManager.h"
#include "gameplay/missions/story/Conditions.h"

class IBehaviorAble;
class NpcController;

/// Decides when a mission is won or lost. Looks at each death, arrival and last shot one frame later, when
/// all that came with it is counted. A death that decides nothing lets the picture of the kill go on, and so
/// does one that has lit a bomb: victory waits until it has gone off, and whoever it kills counts.
class MissionJudgeController : public Component {
public:
    MissionFailType CurFailType{}; ///< why the mission was lost; whoever hears of the loss writes it
    bool hasShotThrough = false; ///< who fell was met by a bullet that had gone through somebody who may fall

    /// `pass` is the list of the controller on the same object: targets that are added later show there.
    void Init(std::vector<PassElement>& pass, std::vector<FailElement> fail);
    /// Who fell and has to live was reached by the blast of a rocket, drum or parcel that also felled who may
    /// fall.
    bool HasBlastGoneFurther() const { return blastOnOthers_ && blastOnOthers_ == blastOnEnemies_; }
    bool CheckTarget(const IBehaviorAble& actor) const; ///< has to be killed
    bool HasToLive(const NpcController& npc) const;
    bool PassElementsCompleted() const;
    void Pardon(); ///< the player goes on after a loss, and what it took is back

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type);
    void MissionOverTimeCallback();
    void PlayerBulletExhaustCallback();
    void RememberBlast(const IBehaviorAble& fallen);
    void JudgeEvent(const EventsManager::Event& event);
    void JudgeDeath();
    void JudgeArrival();
    void JudgeTime();
    void JudgeBullets();
    void TryPass();
    void TryJudgeFail();

    PassElement* Find(MissionPassType type) const;
    const FailElement* Find(MissionFailType type) const;
    void Record(MissionFailType type);
    bool HasDied(MissionFailType condition, bool (*how)(const IBehaviorAble&)) const;
    bool IsBystander(const NpcController& npc) const;
    bool HasBystanderDied() const;
    void AddKillTarget(const Ref<SceneObject>& target);

    std::vector<PassElement>* passElements_ = nullptr; ///< lives and ends with this object
    std::vector<FailElement> failElements_;            ///< of each type the first counts
    std::optional<MissionFailType> recorded_;          ///< the first failure
    bool ableJudge_ = true;                            ///< until a failure was told
    bool awaitsBlast_ = false;                         ///< and all is done
    /// When a blast last felled one of them.
    std::optional<double> blastOnEnemies_, blastOnOthers_;
};
