#pragma once

#include "app/Cards.h"
#include "core/Types.h"
#include "engine/world/Component.h"

#include <optional>

/// What the floors below the missions may ask of the running one. `GameController::missionCtrl` holds it, and
/// `MissionCtrl` in gameplay/missions is the only class that derives from it.
class MissionCtrlBase : public Component {
public:
    Card CardEquiped; ///< null without one

    MissionState CurMissionState() const { return state_; }
    /// Raises MissionStateChanged (old, new) when the value is another one.
    void SetCurMissionState(MissionState state);

    virtual std::string GetMissionID() const = 0;
    virtual bool CheckNightScene() const { return false; }
    virtual bool IsPhotoMission() const { return false; }
    /// The card of this mission when it is of that type, else null.
    virtual const FightAddition* GetFightAdd(FightAddition::Type) const { return nullptr; }
    /// What the damage of a hit asks about the player.
    struct Shooter {
        WeaponType weapon = WeaponType::Sniper; ///< in hand
        bool hasFullHp = true;
        int missingTenths = 0; ///< of his health, whole ones
    };
    virtual std::optional<Shooter> GetShooter() const { return std::nullopt; } ///< nothing without a player
    /// Percent, over all cards of that type which a run has gathered.
    virtual float GetFightBuffTotal(FightAddition::Type) const { return 0; }
    /// Where the listener stands while the player lives; null without a player.
    virtual Place* PlayerPlace() const { return nullptr; }
    /// The eye through which the player looks; null without a player.
    virtual Place* EyePlace() const { return nullptr; }
    /// Where the kill camera stands while it shows something; null otherwise.
    virtual Place* KillCameraPlace() const { return nullptr; }

private:
    MissionState state_ = MissionState::None;
};
