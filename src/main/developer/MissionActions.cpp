/*
 * Gives the terminal its orders for missions: ending them, listing what people hold, and changing
 * shells, rockets and vehicles in the running world. Orders on scene objects go through FindAll,
 * so they reach all components it finds and do nothing where there are none. The two board orders
 * hand callbacks to their managers and report from there.
 */
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "gameplay/actors/fights/NpcInvincible.h"
#include "gameplay/actors/held/NpcPropManager.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/actions/attacks/RPG.h"
#include "gameplay/missions/story/MainController.h"
#include "main/developer/DeveloperAction.h"
#include "rules/agent/AgentMgr.h"
#include "rules/leaderboards/RankMgr.h"

namespace {

/// "109:HandRight,301|302"
std::string LineOf(const NpcEquipElement& held) {
    // The ids are turned into numbers before sorting, because as text "10" would come before "9".
    std::vector<int> poses;
    for (const std::string& id : held.propAnims)
        poses.push_back(GameUtil::ToInt(id));
    std::ranges::sort(poses);
    std::string line = held.propId + ":" + held.propContainer;
    // The first pose follows a comma and the later ones a bar. An element without poses ends after
    // its container, as in "109:HandRight".
    for (std::size_t i = 0; i < poses.size(); ++i)
        line += (i == 0 ? "," : "|") + std::to_string(poses[i]);
    return line;
}

void ListEquipElements() {
    using enum NpcModel;
    // The builds are listed in this fixed order, but a line does not say which build it belongs
    // to. An element held by two builds appears twice.
    for (const NpcModel build : {Man_Strong, Man_Normal, Woman_Normal, Man_Fat, Man_Player})
        for (const NpcEquipElement& held : NpcPropManager::Instance()->GetEquipElements(build))
            Log::ErrorByDesign(LineOf(held));
}

// The method is a template argument, so that each instance takes no parameters and can stand in
// the table as a plain function pointer.
template <void (NpcInvincible::*operation)()> void OnShells() {
    for (NpcInvincible* shell : World::Current().FindAll<NpcInvincible>())
        (shell->*operation)();
}

void SlowRockets() {
    for (RPG* script : World::Current().FindAll<RPG>())
        for (RPG::RPGAction& order : script->RPGActions)
            order.missileParam = {.maxVelocity = 15,
                                  .acceleratedVeocity = 100,
                                  .awayDuration = 0,
                                  .damageRadius = 5,
                                  .panicRadius = order.missileParam.panicRadius};
}

} // namespace

DeveloperActions MissionActions() {
    return {
        {"PassCG", "skips the cutscene", [] { EngineNotifications::RaisePassCGAction(); }},
        {"PassMainLevel", "wins the story mission whose fight runs",
         [] {
             // The mission is passed only from the Sniping state. Before the fight, after it or
             // without a story mission, the order changes nothing.
             if (MainController::Instance &&
                 MainController::Instance->CurMissionState() == MissionState::Sniping)
                 MainController::Instance->SetCurMissionState(MissionState::Pass);
         }},
        {"GetEquipElements", "lists what each build of people holds, in which hand and in which poses",
         ListEquipElements},
        {"PlayerEditor", "in a mission: shows the shells of those who cannot be hurt",
         OnShells<&NpcInvincible::ShowInvincibleEffect>},
        {"StopEditor", "hides them", OnShells<&NpcInvincible::HideInvincibleEffect>},
        {"RPG.InitEditor", "in a mission: gives the rockets of enemies the usual, slow flight", SlowRockets},
        {"UnControl_Editor", "lets the vehicles of a mission drift like wrecks",
         [] {
             for (VehicleController* vehicle : World::Current().FindAll<VehicleController>())
                 vehicle->UnControl_Editor();
         }},
        {"AgentMgr.UploadScoreEditor", "sends testScore to the board of endless runs",
         [] {
             // "stored" is logged by the callback. The terminal collects log lines only while the
             // action runs, so a callback that comes later does not show up in its answer.
             AgentMgr::UploadScore(AgentMgr::Instance()->testScore, AgentMgr::Mode::LOOP,
                                   [] { Log::Information("stored"); });
         }},
        {"AgentMgr.GetRankListEditor", "tells who stands on the board of endless runs",
         [] {
             RankMgr::GetAgentRankList(
                 [](const std::shared_ptr<Player>& self, const RankMgr::Players& board) {
                     // The cast drops any fraction of the score, so 12.9 would be told as 12. Of
                     // the board only its size is told.
                     Log::Information("own score " + std::to_string(static_cast<int>(self->score)) +
                                      " beside " + std::to_string(board.size()) + " players");
                 },
                 AgentMgr::Mode::LOOP);
         }},
    };
}
