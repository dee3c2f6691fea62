/*
 * Gives the terminal its orders for races, the garage and the board of the endless race. The race
 * and the score to send are settings, read at the moment the order runs, so they can be typed on
 * the same line.
 */
#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "main/developer/DeveloperAction.h"
#include "main/given/EnterMission.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"

DeveloperActions RacingActions() {
    return {
        {"StartRacingMission", "begins the race racingMissionID",
         [] {
             // An empty id, which is what InitEditor leaves behind, starts nothing.
             if (const std::string& race = TestNeed::Instance()->racingMissionID; !race.empty())
                 EnterMission(race);
         }},
        {"OpenCarpanel", "opens the garage",
         [] { FairyUIManager::Instance()->ShowPanelNew(PanelName::RacingGaragePanel); }},
        {"UpGradeCarEditor", "brings the car that is driven to its next level, for nothing",
         [] {
             // The car is whichever one curCarID names at this moment.
             RacingCarMgr& cars = *RacingCarMgr::Instance();
             cars.UpgradeCar(cars.curCarID);
         }},
        {"RacingMgr.UploadScoreEditor", "puts testScore on the board of the endless race",
         [] { RacingMgr::UploadScore(RacingMgr::Instance()->testScore); }},
        {"RacingMgr.GetRankListEditor", "tells who is on the board of the endless race",
         [] {
             // The first argument is ignored; only the players of the board are listed, one a
             // line. The closing line, which says that the board is complete, follows even when
             // the board is empty.
             RankMgr::GetRacingRankList([](const auto&, const RankMgr::Players& board) {
                 for (const auto& player : board)
                     DebugUtil::Log(player->nickname + " " + std::to_string(player->score));
                 DebugUtil::LogTrace("排行榜完成");
             });
         }},
    };
}
