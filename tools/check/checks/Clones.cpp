// Brings every template and scene to life in the real game. What the game logs about it is a fault.
#include "Check.h"

#include "app/GameController.h"
#include "app/IBehaviorAble.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "gameplay/racing/road/RacingZombieCtrl.h"
#include "support/ScriptedPlayer.h"

namespace {

/// A shot tells actors apart by their names. Nobody shoots in a race.
void RequireOwnNames(const SceneObject& root) {
    std::set<std::string> names;
    for (const IBehaviorAble* actor : root.GetAll<IBehaviorAble>(true))
        if (!dynamic_cast<const RacingZombieCtrl*>(actor) && !names.insert(actor->Name()).second)
            throw std::invalid_argument("two actors are called '" + actor->Name() + "'");
}

/// What sleeps until the game needs it must be sound too.
void WakeAll(SceneObject& object) {
    const Ref<SceneObject> kept(&object);
    object.SetActive(true);
    for (std::size_t i = 0; kept && i < object.ChildCount(); ++i)
        WakeAll(*object.Child(i));
}

/// The game of a new player, without its title and with the first mission chosen.
struct Stage {
    static constexpr double Moment = 0.06; ///< for first frames, and for what waits a frame more

    Stage() {
        ScriptedPlayer::Windows().HidePanelNew(PanelName::StartPanel, {}, true);
        GameController::Instance()->SetCurMissionEntity(ConfigManager::Instance()->GetMissionEntity(1, 1));
    }

    void Try(const SceneObject& original) {
        RequireOwnNames(original);
        const Ref<SceneObject> clone(&world.Clone(original));
        world.Run(Moment);
        if (clone)
            WakeAll(*clone);
        world.Run(Moment);
        if (clone)
            clone->DestroyNow();
        world.Run(Moment);
    }

    ScriptedPlayer player;
    World& world = ScriptedPlayer::GetWorld();
};

const Check clonesCheck("Clones", [](Findings& findings) {
    std::optional<Stage> stage;
    const auto watch = [&](const std::string& file, const auto& find) {
        const LogWatch log;
        if (!stage)
            stage.emplace();
        stage->Try(find(stage->world.templates));
        bool hasFault = false;
        for (const LogLine& line : log.Lines())
            if (line.level != LogLevel::Information && !line.byDesign) {
                findings.Report(file, line.text);
                hasFault = true;
            }
        if (hasFault || file.starts_with("scenes/")) // what it has left behind is not the next one's fault
            stage.reset();
    };
    findings.Each("templates", ".json", [&](const std::string& name) {
        watch(
            "templates/" + name + ".json", [&](Templates & all) -> auto& { return all.Get(name); });
    });
    findings.Each("scenes", ".json", [&](const std::string& name) {
        watch(
            "scenes/" + name + ".json", [&](Templates & all) -> auto& { return all.GetScene(name); });
    });
});

} // namespace
