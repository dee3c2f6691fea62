#pragma once

#include "core/FightNews.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/held/NpcPropController.h"
#include "gameplay/actors/shots/NpcMissileCtrl.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "support/StageTest.h"

/// A fight on open ground, with the player 6 m above the origin.
class FoesTest : public StageTest {
protected:
    using Type = EventsManager::EventType;

    struct Fight : MissionCtrl {
        std::vector<std::string> heard;        ///< "TargetDead Group 0"
        const NpcController* target = nullptr; ///< has to fall
        std::string GetMissionID() const override { return "Main_01_01"; }
        bool CheckKillTarget(const NpcController& npc) const override { return &npc == target; }
        void HandleNotifEvent(const EventsManager::Thrown& event) override {
            heard.push_back(std::string(NameOf(event->eventType)) + " " +
                            (event->sender ? event->sender->name : "") +
                            (event->parameters.empty() ? "" : " " + event->parameters[0]));
        }
    };

    FoesTest() {
        EngineNotifications::ClearKillShow();
        fight = &world.Create("Level").Add<Fight>();
        fight->SetCurMissionState(MissionState::Sniping);
        Stand(R"({"use": "player/Sniper", "position": [0, 6, 0]},
                 {"name": "Ground", "tag": "Tag_Ground", "layer": "Layer_Collider", "position": [0, -1, 0],
                  "components": [{"type": "BoxCollider", "size": [200, 2, 200]}]})");
    }

    /// Objects as a level writes them. They have their bodies and poses when this returns.
    SceneObject& Stand(const std::string& objects) {
        const SceneObject& original = world.templates.Load(
            "fight/" + std::to_string(++casts_), R"({"name": "Cast", "children": [)" + objects + "]}");
        SceneObject& cast = world.Clone(original, &fight->Object());
        RunFrames(3);
        return cast;
    }
    void Throw(Type type, const std::string& sender = "") {
        EventsManager::Instance()->ThrowEvent(type, nullptr,
                                              sender.empty() ? nullptr : &Person(sender).Object());
    }
    static void Fell(NpcController& npc) {
        npc.OnHit(npc.curHp, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
    }
    static PlayerController& Player() { return *MissionCtrl::Player(); }
    static float Lost() { return Player().maxHp - Player().curHp; }
    long Heard(std::string_view line) const { return std::ranges::count(fight->heard, line); }
    template <class T> int Flying() const { return static_cast<int>(world.FindAll<T>().size()); }

    Ref<Fight> fight;

private:
    int casts_ = 0;
};
