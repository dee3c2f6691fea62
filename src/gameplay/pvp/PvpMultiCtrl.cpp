#include "gameplay/pvp/PvpMultiCtrl.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "data/rows/Pvp.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/LineOfSight.h"
#include "gameplay/pvp/PvpMultiVirtualPlayerCtrl.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpSigns.h"
#include "rules/pvp/PvpMgr.h"

FIELDS_AFTER(MissionCtrl, PvpMultiCtrl, enemyBornPointList, alliedBornPointList)

namespace {

constexpr float LastSeconds = 10;

PvpCamp OtherSide(PvpCamp side) { return side == PvpCamp::Allied ? PvpCamp::Enemy : PvpCamp::Allied; }

} // namespace

void PvpMultiCtrl::OnCreated() {
    Instance = this;
    MissionCtrl::OnCreated();
    if (GameUtil::GetRandom(0, 2) == 0)
        std::swap(enemyBornPointList, alliedBornPointList);
}

// --- Who fights

void PvpMultiCtrl::InitPlayers() {
    fighters_.assign(1, {.record = {nullptr, PvpCamp::Allied}});
    Relive(fighters_.front());
    selfReliveNum = 0;
    const PvpMgr::Players& others = PvpMgr::Instance()->pvpPlayerList;
    for (int i = 0; i < std::ssize(others); ++i)
        MakeOther(i, others[static_cast<std::size_t>(i)]);
}

/// The first of each side may be better than his rank.
void PvpMultiCtrl::MakeOther(int index, const std::shared_ptr<::Player>& player) {
    const PvpMgr& rules = *PvpMgr::Instance();
    const bool isEnemy = index < PvpMgr::PvpMultiEnemyNum;
    const int number = isEnemy ? index : index - PvpMgr::PvpMultiEnemyNum;
    const PvpCamp side = isEnemy ? PvpCamp::Enemy : PvpCamp::Allied;
    SceneObject* point = DrawPoint(side);
    if (!point)
        return DebugUtil::LogError("no free place for " + player->uid);
    PvpAIEntity mind = GetMind(PvpMode::Multi, side, player->level);
    if (number == 0 && rules.CheckEvolute(side)) {
        mind = rules.EvoluteAI(mind);
        player->weapon = PvpMgr::GetVirtualPlayerWeapon(&mind, true);
        DebugUtil::LogTrace((isEnemy ? "Enemy Evolute:" : "Allied Evolute:") + player->uid);
    }
    SceneObject& made =
        GetWorld().Clone(GetWorld().templates.Get("Prefabs/PvpVirtualPlayer_Multi"), othersContainer_.Get());
    made.name = (isEnemy ? "Enemy_" : "Allied_") + std::to_string(number);
    made.place.SetWorld(point->place.Position(), point->place.Rotation());
    auto& ctrl = *made.Get<PvpMultiVirtualPlayerCtrl>();
    ctrl.Play(*this, player, mind, side);
    fighters_.push_back({.record = {player, side}, .ctrl = &ctrl, .point = point});
}

SceneObject* PvpMultiCtrl::DrawPoint(PvpCamp side) const {
    std::vector<Ref<SceneObject>> free = side == PvpCamp::Allied ? alliedBornPointList : enemyBornPointList;
    for (const Fighter& fighter : fighters_)
        std::erase(free, fighter.point);
    return free.empty()
               ? nullptr
               : free[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(free.size())))].Get();
}

bool PvpMultiCtrl::Sees(const NpcController& fighter, const SceneObject& other) const {
    const auto* npc = other.Get<NpcController>();
    const NpcCollider* head = BoneToHit(&fighter, animation::Limb::Head);
    return npc ? !head || IsSeenFrom(head->GetPlace().Position(), *npc) : SeesPlayer(fighter);
}

SceneObject* PvpMultiCtrl::GetTarget(PvpCamp wanted, const NpcController& attacker) const {
    if (wanted == PvpCamp::Allied && GameUtil::GetRandom(0, 4) == 0 && SeesPlayer(attacker))
        return selfCtrl ? &selfCtrl->Object() : nullptr;
    std::vector<SceneObject*> seen;
    for (const Fighter& fighter : fighters_)
        if (fighter.record.camp == wanted && fighter.ctrl && fighter.ctrl->IsAlive() &&
            Sees(attacker, fighter.ctrl->Object()))
            seen.push_back(&fighter.ctrl->Object());
    return seen.empty()
               ? nullptr
               : seen[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(seen.size())))];
}

// --- The clock

void PvpMultiCtrl::BeginFight() {
    RefreshHud();
    PvpSigns::showTime(static_cast<int>(timer), isOT);
}

void PvpMultiCtrl::OnFrame() {
    if (!IsFighting())
        return;
    const float seconds = GetWorld().clock.delta;
    timer -= seconds;
    PvpSigns::showTime(static_cast<int>(std::max(0.f, timer)), isOT);
    if (timer <= LastSeconds)
        PvpSigns::warn("pvpwarning1_key", false, false);
    for (const Fighter& fighter : fighters_)
        if (fighter.ctrl)
            fighter.ctrl->DoLogic(seconds);
    DoRelive(seconds);
    if (timer > 0)
        return;
    if (!CheckOT())
        return PvpEnd();
    isOT = true;
    timer = otTime;
    PvpSigns::warn("pvpwarning2_key", true, false);
}

void PvpMultiCtrl::PvpEnd() {
    AudioManager::Instance()->PlaySound(GameSound::TimeOver2);
    End(IsWin(PvpCamp::Allied));
}

void PvpMultiCtrl::PvpEndTest(bool won) {
    kills_ = {won ? 10 : 20, won ? 20 : 10};
    PvpEnd();
}

// --- Deaths

PvpMultiCtrl::Fighter& PvpMultiCtrl::Of(const PvpMultiVirtualPlayerCtrl& who) {
    return *std::ranges::find_if(fighters_, [&](const Fighter& each) { return each.ctrl.Get() == &who; });
}

void PvpMultiCtrl::Fell(Fighter& fighter) {
    ++fighter.record.dieNum;
    ++kills_[static_cast<std::size_t>(OtherSide(fighter.record.camp))];
    fighter.waits = reliveTime;
    RefreshHud();
}

void PvpMultiCtrl::SelfDied() { Fell(fighters_.front()); }

void PvpMultiCtrl::OtherDied(const PvpMultiVirtualPlayerCtrl& who) { Fell(Of(who)); }

void PvpMultiCtrl::CountKill(const PvpMultiVirtualPlayerCtrl& killer, const ::Player& victim) {
    ++Of(killer).record.killNum;
    PvpSigns::showKill(*killer.player, victim, killer.CurCamp());
}

void PvpMultiCtrl::CountOwnKill(const ::Player& victim, HitPos pos) {
    ++fighters_.front().record.killNum;
    if (pos == HitPos::Head)
        ++headShootNum;
    PvpSigns::showKill(*fighters_.front().record.player, victim, PvpCamp::Allied);
}

void PvpMultiCtrl::RefreshHud() const {
    PvpSigns::showScore(GetKills(PvpCamp::Allied), GetKills(PvpCamp::Enemy), false);
}

// --- New lives

void PvpMultiCtrl::DoRelive(float seconds) {
    for (Fighter& fighter : fighters_) {
        if (!fighter.waits)
            continue;
        if (*fighter.waits > 0)
            *fighter.waits -= seconds;
        else
            Relive(fighter);
    }
}

void PvpMultiCtrl::Relive(Fighter& fighter) {
    fighter.waits.reset();
    fighter.point = nullptr;
    if (fighter.ctrl)
        fighter.ctrl->Renew();
    SceneObject* point = DrawPoint(fighter.record.camp);
    if (!point)
        return DebugUtil::LogError("no free place for a return");
    fighter.point = point;
    if (fighter.ctrl) {
        fighter.ctrl->GetPlace().SetWorld(point->place.Position(), point->place.Rotation());
        return fighter.ctrl->Relive();
    }
    FairyUIManager::Instance()->HidePanelNew(PanelName::PvpTabWindow);
    MakeSelf(*point);
    fighter.record.player = selfCtrl->player;
    ++selfReliveNum;
    selfCtrl->Relive();
}

bool PvpMultiCtrl::CanRelive() const {
    return IsFighting() && !fighters_.empty() && fighters_.front().waits.value_or(0) > 0;
}

void PvpMultiCtrl::DoMyRelive() {
    if (CanRelive())
        fighters_.front().waits = 0.f;
}

// --- The result

std::vector<PlayerRecord> PvpMultiCtrl::GetRecords(PvpCamp side) const {
    std::vector<PlayerRecord> records;
    for (const Fighter& fighter : fighters_)
        if (fighter.record.camp == side)
            records.push_back(fighter.record);
    std::ranges::stable_sort(records, std::greater(), &PlayerRecord::killNum);
    return records;
}

bool PvpMultiCtrl::IsWin(PvpCamp side) const { return GetKills(side) > GetKills(OtherSide(side)); }

bool PvpMultiCtrl::CheckOT() const { return GetKills(PvpCamp::Allied) == GetKills(PvpCamp::Enemy); }

int PvpMultiCtrl::GetSelfRank() const {
    const std::vector<PlayerRecord> records = GetRecords(PvpCamp::Allied);
    const auto self = std::ranges::find(records, fighters_.front().record.player, &PlayerRecord::player);
    return static_cast<int>(self - records.begin()) + 1;
}

int PvpMultiCtrl::GetScore(PvpCamp side, int place) const {
    const PvpRankEntity* rank = PvpMgr::GetPvpRankEntity(PvpMode::Multi);
    return rank ? Entry(rank->resultMulti, !IsWin(side), place - 1) : 0;
}

int PvpMultiCtrl::GetPlaceReward(const PvpRankEntity& rank) const {
    return Entry(rank.multiRankReward, !IsWin(PvpCamp::Allied), GetSelfRank() - 1);
}

bool PvpMultiCtrl::CheckShotTarget(const NpcController& npc) const {
    const auto* fighter = dynamic_cast<const PvpMultiVirtualPlayerCtrl*>(&npc);
    return fighter && fighter->CurCamp() == PvpCamp::Enemy;
}

int PvpMultiCtrl::GetPenalty(const PvpRankEntity& rank) const { return Entry(rank.resultMulti, 1, 0); }
