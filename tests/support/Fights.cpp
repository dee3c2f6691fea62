/*
 * Brings a running fight of any mode towards its end, so that tests can pass through it quickly.
 * HurryFight asks for the type of the current controller: boards are really aimed at and shot,
 * other modes are pushed through their controller, and the rest is handed in as won. One call may
 * not be enough, so it suits a loop, with GoOn to clear the windows between fights.
 */
#include "support/Fights.h"

#include "core/PanelName.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/agent/AgentCtrl.h"
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "gameplay/pvp/PvpSoloCtrl.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/side/candy/TowerDefenseCtrl.h"
#include "gameplay/side/gamble/GambleBase.h"
#include "gameplay/side/gamble/GambleCtrl.h"
#include "gameplay/side/gamble/GambleSpawn.h"
#include "gameplay/side/range/TargetCtrl.h"
#include "rules/side/PhotoMgr.h"
#include "support/ScriptedPlayer.h"

namespace {

constexpr float EnoughMetres = 300; ///< of an endless race
constexpr float Deadly = 1e6f;

void ShootBoard(ScriptedPlayer& player, const TargetCtrl& range) {
    const Ref<TargetBase> board = StandingBoard(range);
    if (!board)
        return player.Run(0.2);
    // Both functions ask for the board again, as it may be gone before the 4 seconds are over.
    // Then the aim falls back to a fixed point and no moment comes.
    player.Track([&] { return board ? MiddleOf(*board) : glm::vec3(0, 0, 50); },
                 [&] { return board && board->CurState() == TargetBase::State::Reveal; }, 4);
}

/// One prize is enough: he leaves with it.
void ShootBoard(ScriptedPlayer& player, const GambleCtrl& gamble) {
    const GambleSpawn& place = *gamble.GambleMarkTransformList.front();
    // The wait also ends with the fight, which is why that is asked again before the shot.
    player.Wait("a board", [&] {
        return !MissionCtrl::IsSniping() || place.curbase->CurState() == GambleBase::State::Reveal;
    });
    player.Run(1); // an earlier shot may still meet a bomb
    if (!MissionCtrl::IsSniping())
        return;
    player.ShootAt(place.GetPlace().Position() + glm::vec3(0, 1.75f, 0));
    player.Run(3);
    player.Press("Escape");
}

void KillEnemies(const AgentCtrl& station) {
    // Walks a copy, because a death may change the list.
    for (const Ref<NpcController>& npc : std::vector(station.AllNpcList))
        if (npc && npc->IsAlive() && station.CheckTarget(*npc))
            npc->OnHit(Deadly, npc->GetPlace().Position(), nullptr, 0, {}, HitPos::Body, HitType::Bullet);
}

// An endless race can't be passed, so a crash ends it, but only beyond 300 metres. Before that
// nothing happens here, and the second that HurryFight runs at its end carries the car on.
void EndRace(RacingCtrl& race) {
    if (!race.infinite)
        race.SetCurMissionState(MissionState::Pass);
    else if (race.CarZ() > EnoughMetres)
        race.carCtrl->OnHurt(Deadly, RacingCarCtrl::HurtType::Obstacle);
}

} // namespace

Ref<TargetBase> StandingBoard(const TargetCtrl& range) {
    // The first match in the order of the list, not the nearest.
    for (const Ref<TargetSpawn>& place : range.allSpawnList)
        if (const Ref<TargetBase> board = place->Target();
            board && board->colour == range.targetType && board->CurState() == TargetBase::State::Reveal)
            return board;
    return {};
}

glm::vec3 MiddleOf(const TargetBase& board) {
    // The centre is in the collider's own measure and is turned into the world's at each call, so
    // a moving board can be followed.
    return board.GetPlace().World().ToWorld(board.CurCollider()->Centre());
}

void GoOn(ScriptedPlayer& player) {
    using enum PanelName;
    // Each entry is asked afresh, so one call can take the card and then press the start button
    // that follows it. CanTap comes first because Tap would wait for a window that isn't there.
    for (const auto& [window, path] :
         {std::pair(ActivityWeaponWindow, "btn_ads"), std::pair(RandomAttWindow, "list_ranAtt[0]"),
          std::pair(RandomAttWindow, "btn_start"), std::pair(ActivityRandomWindow, "list_ranAtt[0]"),
          std::pair(ActivityRandomWindow, "btn_close"), std::pair(GameTipWindow, "card.btn_ok"),
          std::pair(AgentSuccessWindow, "btn_next"), std::pair(AirDropWindow, "btn_open"),
          std::pair(GetRewardWindow, "btn_close")})
        if (player.CanTap(window, path))
            player.Tap(window, path);
}

void ShootTarget(ScriptedPlayer& player) {
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->IsAlive() && MissionCtrl::Current()->CheckKillTarget(*npc))
            return player.Shoot(npc->Name());
    player.Run(0.5);
}

void HurryFight(ScriptedPlayer& player) {
    MissionCtrl* fight = MissionCtrl::Current();
    // The two modes with boards spend their own time on aiming and return before the second at the
    // end.
    if (auto* range = dynamic_cast<TargetCtrl*>(fight))
        return ShootBoard(player, *range);
    if (auto* gamble = dynamic_cast<GambleCtrl*>(fight))
        return ShootBoard(player, *gamble);
    if (auto* station = dynamic_cast<AgentCtrl*>(fight))
        KillEnemies(*station);
    else if (auto* race = dynamic_cast<RacingCtrl*>(fight))
        EndRace(*race);
    else if (auto* yard = dynamic_cast<TowerDefenseCtrl*>(fight))
        yard->missionTime = 0;
    else if (auto* duel = dynamic_cast<PvpSoloCtrl*>(fight))
        duel->OnSelfWin();
    else if (auto* match = dynamic_cast<PvpMultiCtrl*>(fight))
        match->PvpEndTest(true);
    else {
        if (ScriptedPlayer::Sees(PanelName::CameraFightPanel)) // as his first picture does
            PhotoMgr::Instance()->RegisterTouristComplete();
        player.Win();
    }
    player.Run(1);
}
