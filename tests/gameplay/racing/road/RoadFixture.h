/*
 * Builds a race by hand: one object carries both road and race control, and a car with two seats
 * is its child. Tests describe blocks with Lay, have the road load them, move the car with DriveTo
 * and ask Thing and IsAwake what became of the things laid.
 */
#pragma once

#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"
#include "support/StageTest.h"

/// A race whose car the test moves by hand. There is ground, but no camera.
class RoadTest : public StageTest {
protected:
    // Replaces the race's own first frame and physics step; all that is left is waking the road,
    // so the car stays where DriveTo puts it.
    struct Race : RacingCtrl {
        void OnFirstFrame() override {}
        void OnPhysicsStep() override { Object().Get<RacingRoad>()->WakeUp(); }
    };

    RoadTest() {
        SceneObject& level = world.Create("Race");
        road = &level.Add<RacingRoad>();
        race = &level.Add<Race>();
        car = &world.Create("Car", &level).Add<RacingCarCtrl>();
        car->maxHp = car->curHp = 100;
        for (const float x : {-1.f, 1.f}) {
            SceneObject& seat = world.Create("Seat", &car->Object());
            seat.place.SetLocalPosition({x, 1, 0});
            car->AttachPoints.emplace_back(&seat);
        }
        // One slot for each seat, in the same order; an empty slot is a free seat.
        car->attachZombiesPool.resize(2);
        race->carCtrl = car;
        race->SetCurMissionState(MissionState::Sniping);
    }

    /// Blocks that hold what the texts say: `{"use": .., "position": ..}, ..`
    void Lay(int firstBlock, const std::vector<std::string>& blocks) {
        RacingStageElement& element = road->stageElements.emplace_back();
        element.index = firstBlock;
        // Each text becomes the children of a template of its own. The counter runs on across
        // calls, so no two blocks share a name; an empty text gives an empty block.
        for (const std::string& things : blocks)
            element.stageList.emplace_back(&world.templates.Load(
                "road/" + std::to_string(++loaded_), R"({"name": "Block", "children": [)" + things + "]}"));
    }
    void DriveTo(float z, float x = 0) {
        car->GetPlace().SetPosition({x, 0, z});
        Run(0.05);
    }
    /// What was laid, asleep or awake; null when it is gone.
    SceneObject* Thing(std::string_view name) const { return race->Object().Child(name); }
    bool IsAwake(std::string_view name) const { return Thing(name) && Thing(name)->IsActive(); }

    Ref<Race> race;
    Ref<RacingRoad> road;
    Ref<RacingCarCtrl> car;

private:
    int loaded_ = 0;
};
