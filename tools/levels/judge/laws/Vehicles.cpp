/*
 * Offers the judge ways to fell a target by way of a vehicle: through one of its vital parts, or
 * through whoever drives it. The maker at the end walks the mission's vehicles, picks those that
 * the target is or rides on, and builds the means for them. Both kinds lean on the same base for
 * the delay and for whether the target goes down with the vehicle, and add their own line of fire.
 * The means hold references into the running trial and must not outlive its vehicles and people.
 * Two small rules beside them pass on faults of traffic and what an early shot left unhurt.
 */
#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"
#include "levels/judge/Laws.h"
#include "levels/judge/Traffic.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

constexpr double SecondsOfSlump = 0.2; ///< until a vehicle follows its driver

/// By the wreck of a vehicle, which is the target or carries him.
class Wreck : public Means {
public:
    Wreck(const VehicleController& vehicle, const NpcController* victim)
        : vehicle_(vehicle), victim_(victim) {}

    double Delay() const override { return SecondsOfSlump; }
    // Without a victim the vehicle itself is the target, so its loss is enough. With one, he has
    // to be aboard at the moment of asking.
    bool Fells(const Trial&) const override { return !victim_ || vehicle_.Carries(victim_->Object()); }
    bool Spares(const Trial& trial) const override { return trial.IsFreeToFall(vehicle_, victim_); }

protected:
    const VehicleController& vehicle_;
    // Null when the target is the vehicle itself.
    const NpcController* victim_;
};

class WeakPoint : public Wreck {
public:
    WeakPoint(const VehicleController& vehicle, const NpcController* victim, std::size_t part)
        : Wreck(vehicle, victim), part_(part) {}

    // The aim lies half a unit up in the part's own space, so it turns and scales with the part.
    // It is returned even when the line is blocked, as it is for a dead vehicle, an invincible
    // part, a collider that is switched off or a point out of sight.
    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override {
        const VitalPartCtrl& part = *vehicle_.Model()->vitalPartCtrlList.at(part_);
        const glm::vec3 aim = part.GetPlace().World().ToWorld({0, 0.5f, 0});
        const bool isWhole = vehicle_.IsAlive() && !part.invincible && part.CurCollider()->IsEnabled();
        return {isWhole && trial.IsSeen(aim) ? trial.LineThrough(aim, part.Object()) : LineOfFire::Blocked,
                aim};
    }
    bool IsOn(const Trial& trial) const override {
        return trial.IsInScope(vehicle_.Model()->vitalPartCtrlList.at(part_)->Object());
    }
    // A rocket must also be safe to set off at the vehicle's position, which is not the point
    // aimed at.
    bool Spares(const Trial& trial) const override {
        return Wreck::Spares(trial) && (!WeaponManager::Instance()->CheckWeaponRPG() ||
                                        IsRocketSafeAt(trial, vehicle_.GetPlace().Position()));
    }
    // The height grows with the part: at a scale of 0.5 the points are counted for 0.46 metres.
    // Seven points in the scope raise the doubt, eight do not.
    std::optional<Mark> Doubt(const Trial& trial) const override {
        constexpr float height = 0.92f, fewest = 8; // metres; points of 720
        const Transform& place = vehicle_.Model()->vitalPartCtrlList.at(part_)->GetPlace().World();
        return trial.PointsInScope(height * place.scale.y, place.position) < fewest ? std::optional(Small)
                                                                                    : std::nullopt;
    }

private:
    // An index into the vehicle's list, looked up again at each call. The list must not shrink or
    // change its order while this lives, or at() throws or finds another part.
    std::size_t part_;
};

/// Takes with him all who ride.
class DriverShot : public Wreck {
public:
    DriverShot(const VehicleController& vehicle, const NpcController* victim, const NpcController& driver)
        : Wreck(vehicle, victim), driver_(driver) {}

    // Whether he is the driver is asked anew each time, since the script names him for the whole
    // level and not for this moment. The zero point that goes with a blocked line is no place to
    // aim at.
    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override {
        return vehicle_.CheckDriver(driver_.Object()) ? trial.LineTo(driver_)
                                                      : std::pair(LineOfFire::Blocked, glm::vec3(0));
    }
    bool IsOn(const Trial& trial) const override { return trial.IsInScope(driver_); }

private:
    const NpcController& driver_;
};

// One and the same step must have the spot, the vehicle and the driving. Sitting in it in one step
// and driving another vehicle in the next does not count.
bool Drives(const Person& person, const std::string& vehicle) {
    return std::ranges::any_of(person.AllSteps(), [&](const Step* step) {
        return step->spot && step->spot->vehicle == vehicle && step->doing == "drive";
    });
}

constexpr MeansMaker vehicleMeans[]{
    [](AllMeans& means, const Trial& trial, const Person& target) {
        if (target.IsTarget() && WeaponManager::Instance()->CheckWeaponRPG()) // too slow for a point
            return;
        for (const auto& vehicle : MissionCtrl::Current()->AllVehicleList) {
            // An empty entry gets an empty name and drops out here, before anything reads from it.
            // A vehicle as target is matched by its own name, a person by what he rides on.
            const std::string name = vehicle ? vehicle->Name() : "";
            if (name.empty() || (target.vehicle ? name != target.name : !target.RidesOn(name)))
                continue;
            const NpcController* victim = target.vehicle ? nullptr : &trial.Person(target.name);
            for (std::size_t i = 0; i < vehicle->Model()->vitalPartCtrlList.size(); ++i)
                means.push_back(std::make_unique<WeakPoint>(*vehicle, victim, i));
            // A target at the wheel is passed over, so no means fells him by way of himself.
            for (const Person& driver : trial.played.level.people)
                if (&driver != &target && Drives(driver, name))
                    means.push_back(
                        std::make_unique<DriverShot>(*vehicle, victim, trial.Person(driver.name)));
        }
    },
};

constexpr RuleOfWatch vehicleRulesOfWatch[]{
    [](const Level&, const Watch& watch) -> std::string {
        // Gives the first fault alone, however many there are.
        return watch.traffic.faults.empty() ? "" : *watch.traffic.faults.begin();
    },
};

constexpr RuleOfPlay vehicleRulesOfPlay[]{
    [](const Play& play) -> std::string {
        const std::set<std::string>& unhurt = play.ends.unhurt;
        return unhurt.empty() ? "" : "after an early shot " + *unhurt.begin();
    },
};

} // namespace

constinit const Law VehicleLaw{
    .ofWatch = vehicleRulesOfWatch, .ofPlay = vehicleRulesOfPlay, .means = vehicleMeans};

} // namespace levels
