/*
 * Runs a duel as a chain of rounds in which the first recorded death gives a point. InitPlayers
 * draws places for both, and OnFrame drives the opponent while he lives. OtherDied, SelfDied and
 * CountLastHit lead to Record, which lets one point through in a round. Record then ends the match
 * or, after a pause, has InitNextRound set up the next one. The two point counters also feed the
 * records, the result and the score.
 */
#include "gameplay/pvp/PvpSoloCtrl.h"

#include "app/effects/EffectManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Pvp.h"
#include "gameplay/actors/FightSigns.h"
#include "gameplay/pvp/BornPoint.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpSigns.h"
#include "gameplay/pvp/PvpSoloVirtualPlayerCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "rules/pvp/PvpMgr.h"

using enum MissionState;

FIELDS(PvpSoloCtrl::SelfElement, bornPoint, relationPointList)
FIELDS_AFTER(MissionCtrl, PvpSoloCtrl, selfElementList)

namespace {

constexpr float SecondsBetweenRounds = 3;

// The list must not be empty: `at` throws then, whatever index is drawn.
template <class Element> const Element& DrawFrom(const std::vector<Element>& list) {
    return list.at(static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(list.size()))));
}

} // namespace

void PvpSoloCtrl::OnCreated() {
    Instance = this;
    MissionCtrl::OnCreated();
}

void PvpSoloCtrl::OnFrame() {
    const MissionState state = CurMissionState();
    // His own OnFrame does nothing, so this call is what moves him. In other states, such as the
    // kill camera, his timers stand still.
    if ((state == Briefing || state == Sniping) && otherCtrl && otherCtrl->IsAlive())
        otherCtrl->DoLogic(GetWorld().clock.delta);
}

void PvpSoloCtrl::BeginFight() { PvpSigns::showScore(selfKillNum, otherKillNum, false); }

// --- A round

/// Where nobody sees anybody, the other one stands anywhere: a duel without him would never end.
void PvpSoloCtrl::InitPlayers() {
    const auto seesNobody = [](const SelfElement& each) { return each.relationPointList.empty(); };
    // A copy, so that the places added and erased below don't change the authored list for later
    // rounds.
    std::vector<SelfElement> elements = selfElementList;
    if (std::ranges::all_of(elements, seesNobody))
        for (SelfElement& element : elements)
            for (BornPoint* point : Object().GetAll<BornPoint>())
                element.relationPointList.emplace_back(&point->Object());
    // Of three elements that see 0, 2 and 1 places, the first goes and the draw is between the
    // other two.
    std::erase_if(elements, seesNobody);
    if (elements.empty())
        return DebugUtil::LogError("enemy born point null.");
    const SelfElement element = DrawFrom(elements);
    MakeSelf(*element.bornPoint);
    PlaceOther(*DrawFrom(element.relationPointList));
}

void PvpSoloCtrl::PlaceOther(const SceneObject& point) {
    // Cloned in the first round and reused afterwards; Play gives him a new life.
    if (!otherCtrl)
        otherCtrl =
            GetWorld()
                .Clone(GetWorld().templates.Get("Prefabs/PvpVirtualPlayer_Solo"), othersContainer_.Get())
                .Get<PvpSoloVirtualPlayerCtrl>();
    // Before Play, whose Init takes the angle he has now as the middle of his looking around.
    otherCtrl->GetPlace().SetWorld(point.place.Position(), point.place.Rotation());
    const std::shared_ptr<::Player>& player = PvpMgr::Instance()->pvpPlayerList.front();
    otherCtrl->Play(*this, player, GetMind(PvpMode::Solo, PvpCamp::Enemy, player->level), point);
}

void PvpSoloCtrl::OtherDied(HitPos pos) {
    if (pos == HitPos::Head)
        ++headShootNum;
    FightSigns::showKillTip(HitType::Bullet, pos);
    Record(true);
}

/// He sees who it was.
void PvpSoloCtrl::SelfDied() {
    // The point waits until the camera has turned to the opponent. Without a camera or an opponent
    // it is recorded directly, or the round would not go on.
    AfterFrames(1, [this] {
        CameraPlayer* view = selfCtrl ? selfCtrl->playerCameraCtrl() : nullptr;
        if (view && otherCtrl)
            view->LockTarget(otherCtrl->Object(), WhileAlive([this] { Record(false); }));
        else
            Record(false);
    });
}

void PvpSoloCtrl::CountLastHit() {
    if (CurMissionState() != Sniping && CurMissionState() != KillCam)
        return;
    // Settles a death that is not recorded yet. He is checked first, so if both have fallen the
    // player gets the point.
    if (otherCtrl && !otherCtrl->IsAlive())
        OtherDied(otherCtrl->CurHitPos());
    else if (selfCtrl && !selfCtrl->IsAlive())
        Record(false);
}

void PvpSoloCtrl::Record(bool selfScored) {
    // The flag is set by the first call in a round, so a second death before InitNextRound changes
    // nothing.
    if (IsLeft() || std::exchange(isRecord_, true))
        return;
    ++selfReliveNum;
    const int points = ++(selfScored ? selfKillNum : otherKillNum);
    PvpSigns::showScore(selfKillNum, otherKillNum, true);
    // At 1:1 a further point makes 2 and ends the match; at 0:0 it makes 1 and another round
    // follows.
    if (points == targetKillNum)
        return End(selfScored);
    SetCurMissionState(None);
    After(SecondsBetweenRounds, &PvpSoloCtrl::InitNextRound);
}

void PvpSoloCtrl::InitNextRound() {
    // The player may have left during the pause.
    if (IsLeft())
        return;
    SetCurMissionState(Briefing);
    EngineNotifications::RaiseClearUnloadedProp(otherCtrl.Get());
    EffectManager::Instance()->ClearPool();
    // Open for scoring again before the new players are placed.
    isRecord_ = false;
    InitPlayers();
    InitKillOrDeathCamera();
}

// --- The result

void PvpSoloCtrl::OnSelfWin() {
    // Goes past Record: the points are filled up by hand, and the other side keeps what it has.
    selfKillNum = targetKillNum;
    End(true);
}

void PvpSoloCtrl::OnOtherWin() {
    otherKillNum = targetKillNum;
    End(false);
}

std::vector<PlayerRecord> PvpSoloCtrl::GetRecords(PvpCamp side) const {
    // The same two counters, swapped for the other side: at 2:1 he gets 1 and 2.
    if (side == PvpCamp::Allied)
        return {
            {selfCtrl ? selfCtrl->player : std::make_shared<::Player>(), side, selfKillNum, otherKillNum}};
    return {{PvpMgr::Instance()->pvpPlayerList.front(), side, otherKillNum, selfKillNum}};
}

bool PvpSoloCtrl::IsWin(PvpCamp side) const {
    // A tie such as 1:1 is a win for both sides.
    return side == PvpCamp::Allied ? selfKillNum >= otherKillNum : otherKillNum >= selfKillNum;
}

int PvpSoloCtrl::GetScoreIndex(PvpCamp side) const {
    return side == PvpCamp::Allied ? ScoreIndex(selfKillNum, otherKillNum)
                                   : ScoreIndex(otherKillNum, selfKillNum);
}

int PvpSoloCtrl::ScoreIndex(int own, int others) {
    // 2:1 gives 1, 1:2 gives 2 and 0:2 gives 3; any other pair, 2:0 among them, gives 0.
    return own == 2 && others == 1 ? 1 : own == 1 && others == 2 ? 2 : own == 0 && others == 2 ? 3 : 0;
}

int PvpSoloCtrl::ScoreFor(const PvpRankEntity& rank, int result) { return Entry(rank.resultSolo, result); }

/// By the player's rank, for both.
int PvpSoloCtrl::GetScore(PvpCamp side, int) const {
    const PvpRankEntity* rank = PvpMgr::GetPvpRankEntity(PvpMode::Solo);
    return rank ? ScoreFor(*rank, GetScoreIndex(side)) : 0;
}

int PvpSoloCtrl::GetPlaceReward(const PvpRankEntity& rank) const {
    return Entry(rank.soloRankReward, GetScoreIndex(PvpCamp::Allied));
}

// Costs as much as a 1:2 defeat, whatever the points are now.
int PvpSoloCtrl::GetPenalty(const PvpRankEntity& rank) const { return ScoreFor(rank, ScoreIndex(1, 2)); }
