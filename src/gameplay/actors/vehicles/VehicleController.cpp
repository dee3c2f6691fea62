/*
 * Builds a vehicle from its table row and can swap its model later. The first frame runs Init,
 * which settles category and health, makes model, sound and body, finds the riders and registers
 * with the mission. ChangeModelRandom draws another row of the same category and carries the
 * riders over to the new model.
 */
#include "gameplay/actors/vehicles/VehicleController.h"

#include "app/audio/AudioManager.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS(VehicleController, entityId, entity, modelRandom, defaultAnimId, moveSpeed, rotateSpeed, keepDistance,
       maxHp, mostOfVitalPart, invincible2All, invincible2Player, container, curDriver, panicLevel,
       panicRadius, unCtrlDuration, unCtrlMoveSpeed, unCtrlRotateSpeed)

namespace {
constexpr float ParagliderHp = 0.1f;
constexpr std::string_view SidewaysRow = "150";
/// Kilograms, as a toy: so light that the usual drift can turn a car over.
constexpr float WreckMass = 2;
/// A boat sinks, it does not fall: a third of a metre a second, so that one still sees who lies aboard.
constexpr float WaterDrag = 0.999f;
} // namespace

void VehicleController::OnFirstFrame() {
    if (!Init())
        return;
    Listen(EventsManager::Instance()->NotifEvent, &VehicleController::HandleNotifEvent);
    Listen(EngineNotifications::MissionStateChanged, &VehicleController::MissionStateChangedCallback);
}

bool VehicleController::Init() {
    const ConfigManager& tables = *ConfigManager::Instance();
    const VehicleEntity* row = entityId.empty() ? &entity : tables.GetVehicleEntity(entityId);
    // Without a usable row this still returns true: there is no model and no registration, but
    // OnFirstFrame attaches its listeners.
    if (!row || row->id.empty())
        return true;
    entity = *row;
    category = static_cast<VehicleCategory>(entity.category);
    // Has to come before curHp is filled, since it replaces the authored maxHp.
    if (category == VehicleCategory::Paraglider)
        maxHp = ParagliderHp;
    curHp = maxHp;
    UpdateModel();
    AddEngineAndBody();
    FindRiders();
    if (!vehicleModelCtrl_)
        return false;
    if (modelRandom)
        std::ranges::copy_if(tables.GetVehicleEntities(category), std::back_inserter(randomVehicleList_),
                             &VehicleEntity::random);
    AfterFrames(1, [this] { ChangeAnim(defaultAnimId); });
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->RegisterVehicle(this);
    return true;
}

void VehicleController::AddEngineAndBody() {
    // Each vehicle gets its own copy of the source as a child, so pausing or stopping it leaves
    // other engines running.
    if (const AudioManager::Source original = AudioManager::Instance()->SoundSource3D)
        audioSource_ = GameObjectUtil::Clone(original->Object(), &Object()).Get<sound::Source>();
    rigidbody_ = Object().Get<physics::Body>();
    // A body that is already there keeps its own settings; mass, drag and the freeze of a boat
    // apply only to one added here.
    if (rigidbody_)
        return;
    rigidbody_ = &Object().Add<physics::Body>();
    // Neither physics nor gravity moves a vehicle in service. BeginDrift turns both settings
    // round.
    rigidbody_->SetKinematic(true);
    rigidbody_->SetGravity(false);
    rigidbody_->SetMass(WreckMass);
    if (category == VehicleCategory::Boat) {
        rigidbody_->SetDrag(WaterDrag, WaterDrag);
        rigidbody_->Freeze(); // the fallen are carried on with it, and would slide
    }
}

void VehicleController::UpdateModel() {
    // Goes at once, with everything parented to it, which is why ChangeModelRandom takes the
    // riders out first.
    if (entityObj_)
        entityObj_->DestroyNow();
    const SceneObject* original = GetWorld().templates.Find("Prefabs/VehicleModel/" + entity.model);
    if (!original)
        return;
    entityObj_ = &GameObjectUtil::Clone(*original, &Object(), glm::vec3(0), glm::vec3(1),
                                        {0, entity.id == SidewaysRow ? 90 : 0, 0});
    animator_ = entityObj_->Get<animation::Animator>();
    vehicleModelCtrl_ = entityObj_->Get<VehicleModelController>();
    if (!vehicleModelCtrl_)
        return;
    vehicleModelCtrl_->Init(*this);
    hlCtrl_ = &HighlightingMgr::InitHighlightingCtrl(*entityObj_);
}

void VehicleController::ChangeModelRandom() {
    if (!modelRandom || randomVehicleList_.empty())
        return;
    // The draw is used as an index, so its upper bound has to be exclusive: 3 rows allow 0 to 2.
    const int drawn = GameUtil::GetRandom(0, static_cast<int>(randomVehicleList_.size()));
    const VehicleEntity& row = *randomVehicleList_[static_cast<std::size_t>(drawn)];
    if (row.id == entity.id)
        return;
    entity = row;
    // Has to be read while the old model stands. If the riders sat on a seat, their local places
    // fit the new seat as they are; if either model lacks one, TakeSeat has to place them afresh.
    const bool hadSeat = Seat() != nullptr;
    for (const Ref<NpcController>& rider : People()) // or they would end with the old model
        rider->Object().SetParent(&Container(), Keep::Local);
    UpdateModel();
    for (const Ref<NpcController>& rider : People()) {
        if (hadSeat && Seat())
            rider->Object().SetParent(Seat(), Keep::Local);
        else
            TakeSeat(rider->Object());
    }
    // Passes a copy, because ChangeAnim takes a view, and a view of curAnimId_ would point into
    // the very string that changes with the animation.
    ChangeAnim(std::string(curAnimId_));
    HandleGpsEffect();
}

VehicleModelController* VehicleController::Model() const { return vehicleModelCtrl_.Get(); }

void VehicleController::MissionStateChangedCallback(MissionState old, MissionState current) {
    const bool isFight = current == MissionState::Sniping;
    if (isFight && old == MissionState::Briefing)
        HandleGpsEffect();
    // The engine sounds only during Sniping; a change to any other state pauses it, and Resume
    // lets it go on.
    if (audioSource_)
        isFight ? audioSource_->Resume() : audioSource_->Pause();
}
