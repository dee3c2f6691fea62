#pragma once

#include "core/Types.h"
#include "engine/base/Event.h"

#include <glm/vec3.hpp>

#include <string>

class SceneObject;

/// News of single modes; `FightNews.h` says how to hear them.
namespace EngineNotifications {

/// `max` is false after a hit.
inline Event<int, bool> RacingCarHpChanged;
inline void RaiseRacingCarHpShow(int curhp, bool max) { RacingCarHpChanged.Raise(curhp, max); }

/// Every physics step while a burst drains it.
inline Event<int> RacingCarEnergyed;
inline void RaiseRacingCarEnergyShow(int curpower) { RacingCarEnergyed.Raise(curpower); }

inline Event<int> RacingCarScoreShow;
inline void RaiseRacingCarScoreAction(int score) { RacingCarScoreShow.Raise(score); }

/// Level 1 or 2 (a chasing one); the place is that of its head on the window layer.
inline Event<int, glm::vec3, int> RacingZombieDead;
inline void RaiseRacingZombieDeadShow(int zombieLevel, glm::vec3 pos, int score) {
    RacingZombieDead.Raise(zombieLevel, pos, score);
}

inline Event<float, float, float, SceneObject*> RacingNpcShowBloodAction;
inline void RaiseRacingNpcShow(float now, float old, float max, SceneObject* enemy) {
    RacingNpcShowBloodAction.Raise(now, old, max, enemy);
}

/// Enough photos were taken.
inline Event<> PhotoPass;
inline void RaisePhotoPass() { PhotoPass.Raise(); }

inline Event<PhotoFailType> PhotoFail;
inline void RaisePhotoFail(PhotoFailType type) { PhotoFail.Raise(type); }

inline Event<> PvpPlayerDie;
inline void RaisePvpPlayerDie() { PvpPlayerDie.Raise(); }

/// With nothing left that would heal it.
inline Event<> AgentPlayerDie;
inline void RaiseAgentPlayerDie() { AgentPlayerDie.Raise(); }

inline Event<> AgentPlayerRevive;
inline void RaiseAgentPlayerRevive() { AgentPlayerRevive.Raise(); }

/// The share that is left of being invincible after a revival; every frame.
inline Event<float> Agentplayerbar;
inline void RaiseAgentplayerRevive(float value) { Agentplayerbar.Raise(value); }

/// The shield or its maximum changed.
inline Event<> agentPlayerArmor;
inline void RaiseAgentPlayerArmor() { agentPlayerArmor.Raise(); }

/// The place is one of the window layer.
inline Event<int, bool, glm::vec3> KillItemHurtNumAction;
inline void RaiseKillItemHurtNumAction(int hurtNum, bool criticalHurt, glm::vec3 hurtPos) {
    KillItemHurtNumAction.Raise(hurtNum, criticalHurt, hurtPos);
}

/// A thief's score flies back from a place on the window layer.
inline Event<glm::vec3, int> christmasActivityAction;
inline void RaiseChristmasAction(glm::vec3 initPos, int costScore) {
    christmasActivityAction.Raise(initPos, costScore);
}

/// Lost for a killed bystander (true) or by theft.
inline Event<int, bool> TowerCostScoreAction;
inline void RaiseTowerCostAction(int costScore, bool killpeople) {
    TowerCostScoreAction.Raise(costScore, killpeople);
}

/// True after a round that was won.
inline Event<bool> GambleAction;
inline void RaiseGambleAction(bool ani) { GambleAction.Raise(ani); }

inline Event<bool> GambleListAction;
inline void RaiseGambleListAction(bool ani) { GambleListAction.Raise(ani); }

inline Event<> GambleReplayAniShow;
inline void RaiseGambleReplayAction() { GambleReplayAniShow.Raise(); }

inline Event<const std::string&> GambleRewardFlyAction;
inline void RaiseGambleRewardCodeFlyAction(const std::string& code) { GambleRewardFlyAction.Raise(code); }

/// Grows by `value`.
inline Event<AgentStatisticsType, float> AgentStatistics;
inline void RaiseAgentStatistics(AgentStatisticsType type, float value) {
    AgentStatistics.Raise(type, value);
}

inline Event<> bagshow;
inline void RaiseBagShow() { bagshow.Raise(); }

/// Whether this photo can be taken now.
inline Event<SceneObject*, int, bool> PhotoValid;
inline void RaisePhotoValid(SceneObject* object, int id, bool valid) { PhotoValid.Raise(object, id, valid); }

inline Event<SceneObject*, int, bool> PhotoOver;
inline void RaisePhotoOver(SceneObject* object, int id, bool success) {
    PhotoOver.Raise(object, id, success);
}

} // namespace EngineNotifications
