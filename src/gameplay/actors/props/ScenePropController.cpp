/*
 * Carries what the kinds of prop have in common: the first frame looks up the row, clones a model
 * under this object and registers with the mission, and hits then wear down `curHp` until
 * `DoLogic` runs. `DoLogic` sets `isActive`, which turns away later hits, so a prop gives way once
 * per `Init`. The hint runs beside this: a GPS notification leads to the virtual `ShowTips`, whose
 * overrides ask `PiecesToMark` what to mark, and `DoLogic` takes the hint away again.
 */
#include "gameplay/actors/props/ScenePropController.h"

#include "app/audio/AudioManager.h"
#include "app/effects/EffectController.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Actors.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Animator.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS(ScenePropController, id, propEntityName, propEntityId, modelIndex, maxHp, invincible2Player,
       panicLevel, panicRadius, arrowTips, showTips, useGps)

void ScenePropController::OnCreated() {
    Listen(EngineNotifications::MissionStateChanged, &ScenePropController::MissionStateChangedCallback);
    Listen(EngineNotifications::GpsUsed, &ScenePropController::GpsUsedCallback);
}

void ScenePropController::OnFirstFrame() {
    // A prop without an id never gets a model, a place in the mission's list or an outline, so
    // `hlCtrl` and `propCollider` stay empty and have to be tested before use.
    if (propEntityId.empty())
        return;
    scenePropEntity_ = ConfigManager::Instance()->GetScenePropEntity(propEntityId);
    Init();
    ShowTips(PropTipsType::Normal);
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->RegisterSceneProp(this);
    hlCtrl = &HighlightingMgr::InitHighlightingCtrl(Object(), HighlightingMgr::Instance()->scenePropColor);
}

void ScenePropController::Init() {
    // Without a row `curHp` is not filled from `maxHp`. An overriding kind still goes on with the
    // rest of its own `Init` after this return.
    if (!scenePropEntity_)
        return;
    TryDestroyModel();
    LoadModel(*scenePropEntity_);
    isActive = false;
    curHp = maxHp;
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Prop));
}

void ScenePropController::TryDestroyModel() {
    if (model)
        model->DestroyNow();
}

void ScenePropController::LoadModel(const ScenePropEntity& row) {
    const std::vector<std::string> names = GameUtil::ToListString(row.prefab, '|');
    // A prefab of `a|b` with `modelIndex` 1 gives `b`. A negative index becomes a huge unsigned
    // number, so the one bounds test below turns it away as well.
    const auto index = static_cast<std::size_t>(modelIndex);
    const SceneObject* original =
        index < names.size() ? GetWorld().templates.Find("Prefabs/PropModel/" + names[index]) : nullptr;
    if (!original)
        return;
    model = &GameObjectUtil::Clone(*original, &Object(), glm::vec3(0), original->place.Local().scale);
    propCollider = model->Get<ScenePropCollider>();
    if (!propCollider)
        return;
    propCollider->Init(*this);
    for (ScenePropCollider* part : model->GetAll<ScenePropCollider>()) // the ropes on which it hangs
        if (!part->propCtrl)
            part->propCtrl = this;
    animator_ = propCollider->animator;
}

// --- Giving way

void ScenePropController::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3, HitPos,
                                HitType type) {
    const bool isShot = type == HitType::Bullet || type == HitType::RPG;
    // Shots at an invincible prop end here, before the hit notification is raised; other hit
    // types, such as Bomb, still count.
    if (isActive || (invincible2Player && isShot))
        return;
    // With 3 points left, a damage of 2 leaves 1 and the prop holds; another 2 is held at 0
    // instead of -1 and leads on to `DoLogic`.
    curHp = std::max(0.f, curHp - damage);
    if (isShot)
        EngineNotifications::RaiseHitTargetAction();
    if (curHp > 0)
        return;
    DoLogic();
    // Comes after the whole virtual `DoLogic`, so the kind's own reaction has already been started
    // when the event goes out.
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::TargetDead, nullptr, &Object());
}

void ScenePropController::Break(HitType type) {
    // Passing `curHp` as the damage brings it to exactly 0. The guards of `OnHit` still apply: an
    // invincible prop does not break for Bullet or RPG.
    OnHit(curHp, GetPlace().Position(), nullptr, 0, glm::vec3(0), HitPos::Body, type);
}

void ScenePropController::DoLogic() {
    DebugUtil::Log("执行道具逻辑");
    // Set ahead of the steps below, so that a hit arriving while they run is turned away by
    // `OnHit`.
    isActive = true;
    if (scenePropEntity_)
        AudioManager::Instance()->PlaySound2D(scenePropEntity_->hitClip);
    HideTips();
    Animate("Destroy", 1);
    if (propCollider)
        propCollider->GiveWay();
}

void ScenePropController::Animate(std::string_view parameter, int value) {
    if (animator_)
        animator_->Set(parameter, static_cast<float>(value));
}

void ScenePropController::SpreadPanic() {
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->CreatePanic(GetPlace().Position(), panicRadius, panicLevel);
}

void ScenePropController::PlayLoudly(GameSound sound) const {
    if (MissionCtrl::IsSniping())
        AudioManager::Instance()->PlaySound3D(sound, GetPlace().Position());
    else
        AudioManager::Instance()->PlaySound(sound);
}

// --- The hint

void ScenePropController::MissionStateChangedCallback(MissionState old, MissionState current) {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (old == MissionState::Briefing && current == MissionState::Sniping && mission && mission->autoGps)
        GpsUsedCallback();
}

void ScenePropController::GpsUsedCallback() {
    // `useGps` is tested first, so the flag is spent only where a hint is wanted; later
    // notifications then do nothing.
    if (useGps && !std::exchange(gpsEffectd_, true))
        ShowTips(PropTipsType::Gps);
}

std::vector<SceneObject*> ScenePropController::PiecesToMark(PropTipsType kind) const {
    std::vector<SceneObject*> pieces;
    if (kind == PropTipsType::Gps && useGps && propCollider)
        for (const Ref<SceneObject>& piece : propCollider->models)
            if (piece)
                pieces.push_back(piece.Get());
    return pieces;
}

void ScenePropController::ShowOutline() {
    if (hlCtrl)
        hlCtrl->Show(true);
}

void ScenePropController::RegisterTips(Ref<EffectController> marker) {
    if (marker && std::ranges::find(tipsList_, marker) == tipsList_.end())
        tipsList_.push_back(marker);
}

void ScenePropController::HideTips() {
    for (const Ref<EffectController>& marker : std::exchange(tipsList_, {})) // others may play them next
        if (marker)
            marker->Hide();
    if (arrowTips)
        arrowTips->SetActive(false);
    if (hlCtrl)
        hlCtrl->Hide();
}
