#include "core/EngineNotifications.h"
#include "gameplay/missions/story/MainController.h"
#include "main/developer/DeveloperAction.h"
#include "rules/agent/AgentMgr.h"
#include "rules/leaderboards/RankMgr.h"

DeveloperActions MissionActions() {
    return {
        {"PassCG", "skips the cutscene", [] { EngineNotifications::RaisePassCGAction(); }},
        {"PassMainLevel", "wins the story mission whose fight runs",
         [] {
             if (MainController::Instance &&
                 MainController::Instance->CurMissionState() == MissionState::Sniping)
                 MainController::Instance->SetCurMissionState(MissionState::Pass);
         }},
        {"AgentMgr.UploadScoreEditor", "sends testScore to the board of endless runs",
         [] {
             AgentMgr::UploadScore(AgentMgr::Instance()->testScore, AgentMgr::Mode::LOOP,
                                   [] { Log::Information("stored"); });
         }},
        {"AgentMgr.GetRankListEditor", "tells who stands on the board of endless runs",
         [] {
             RankMgr::GetAgentRankList(
                 [](const std::shared_ptr<Player>& self, const RankMgr::Players& board) {
                     Log::Information("own score " + std::to_string(static_cast<int>(self->score)) +
                                      " beside " + std::to_string(board.size()) + " players");
                 },
                 AgentMgr::Mode::LOOP);
         }},
    };
}
