/*
 * Runs the plain road zombie and serves as the base of the other kinds. Init chooses a body, loads
 * it and enters Idle; after that Idle and Seek take turns, advanced by the physics step. Entering
 * either one resets timer_ and draws a new duration_, which the matching Do method waits for.
 * OnFrame removes the zombie once it is behind, and OnDead leads to OnDie, which announces the
 * death.
 */
#include "gameplay/racing/road/RacingZombieCtrl.h"

#include "core/ModeNews.h"
#include "core/scene/PositionMgr.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"

FIELDS_AFTER(NpcController, RacingZombieCtrl, apply, randomModel, seekType, idleDurationMin, idleDurationMax,
             walkDurationMin, walkDurationMax)

namespace {

using Ids = std::vector<std::string_view>;

constexpr float Kerb = 10; ///< metres from the middle of the road
constexpr float JustOnRoad = 9.9f;

/// Rows of the bodies.
const Ids& ModelsOf(RacingZombiesType type) {
    // A type without a row makes at() throw, so a new kind needs its bodies here.
    static const std::map<RacingZombiesType, Ids> models{
        {RacingZombiesType::Normal, {"286", "288", "290"}},
        {RacingZombiesType::Chase, {"282", "283", "287"}},
        {RacingZombiesType::Bomb, {"451", "452", "453", "454"}},
        {RacingZombiesType::Strong, {"151", "152", "153", "154", "155"}}};
    return models.at(type);
}

const Ids& AnimsOf(StateID state, NpcModel model) {
    using enum NpcModel;
    static const std::map<std::pair<StateID, NpcModel>, Ids> anims{
        {{StateID::Idle, Man_Normal}, {"190", "191"}},
        {{StateID::Idle, Woman_Normal}, {"123", "124"}},
        {{StateID::Idle, Man_Fat}, {"135", "136"}},
        {{StateID::Idle, Man_Strong}, {"145", "146"}},
        {{StateID::Seek, Man_Normal}, {"239", "240"}},
        {{StateID::Seek, Woman_Normal}, {"209", "210"}},
        {{StateID::Seek, Man_Fat}, {"217", "218"}},
        {{StateID::Run, Man_Normal}, {"831", "832", "833"}},
        {{StateID::Run, Woman_Normal}, {"804"}},
        {{StateID::Jump, Man_Normal}, {"1001"}},
        {{StateID::Jump, Woman_Normal}, {"123"}},
        {{StateID::Attack, Man_Normal}, {"323", "324"}},
        {{StateID::Attack, Woman_Normal}, {"305", "306"}},
        {{StateID::Attack, Man_Fat}, {"307", "308"}}};
    static const Ids none;
    // Not every body has every state: Man_Strong has no walk, for example, and gets the empty
    // list.
    const auto found = anims.find({state, model});
    return found != anims.end() ? found->second : none;
}

/// Empty when there is none.
std::string Draw(const Ids& ids, Random& random) {
    // The upper end of the whole-number Range is left out: three ids give index 0, 1 or 2.
    return ids.empty()
               ? ""
               : std::string(ids[static_cast<std::size_t>(random.Range(0, static_cast<int>(ids.size())))]);
}

} // namespace

void RacingZombieCtrl::OnCreated() {
    NpcController::OnCreated();
    // ChangeState uses this without a check, so it must exist before Init enters the first state.
    npcFSMMgr = std::make_unique<NpcFSMMgr>(*this);
}

/// The mission does not count it among its people: they are too many, and gone too soon.
void RacingZombieCtrl::Init() {
    // An authored id counts only when randomModel is off and the id is not empty.
    if (randomModel || npcEntityId.empty())
        npcEntityId = Draw(ModelsOf(type), GetWorld().random);
    InitHp();
    // Goes before InitAction, because Show picks the animation by the type of the loaded model and
    // does nothing without one.
    LoadModel();
    InitAction();
}

void RacingZombieCtrl::InitAction() {
    curAnimId_.clear();
    ChangeState(StateID::Idle);
}

void RacingZombieCtrl::OnPhysicsStep() { DoLogic(static_cast<float>(Clock::PhysicsStep)); }

void RacingZombieCtrl::OnFrame() {
    if (RacingRoad::IsBehind(*this))
        Recycle();
}

// The object is destroyed within this call, so a caller must not touch the zombie afterwards.
void RacingZombieCtrl::Recycle() { Object().DestroyNow(); }

void RacingZombieCtrl::ChangeState(StateID state) { npcFSMMgr->ChangeState(state); }

void RacingZombieCtrl::Show(StateID state) {
    if (Model())
        ChangeAnim(Draw(AnimsOf(state, Model()->GetModelType()), GetWorld().random));
}

// The step goes along its own z axis, so the heading set in OnSeek, StayOnRoad or AvoidObstacle
// decides where it walks.
void RacingZombieCtrl::Forward(float seconds) { GetPlace().Move({0, 0, CurMoveSpeed() * seconds}); }

GameSound RacingZombieCtrl::GetHitedSoundIndex() const {
    // Relies on three sound values that follow each other, beginning with ZombieHited_1.
    return static_cast<GameSound>(static_cast<int>(GameSound::ZombieHited_1) + GetWorld().random.Range(0, 3));
}

/// Each of its limbs may touch the thing, and it must turn round only once.
void RacingZombieCtrl::AvoidObstacle(glm::vec3 place) {
    // The dot product is positive only for a thing ahead. Facing +z, a thing 2 metres ahead gives
    // 2; after the half turn it gives -2, so the touch of a second limb changes nothing.
    if (npcFSMMgr->CurStateID() != StateID::Seek ||
        glm::dot(place - GetPlace().Position(), GetPlace().Forward()) <= 0)
        return;
    // With Forward or Back, the next OnSeek would restore the old heading and lead it to the same
    // thing again.
    seekType = SeekType::Random;
    GetPlace().Turn({0, 180, 0});
}

// --- What it does

void RacingZombieCtrl::OnIdle() {
    timer_ = 0;
    duration_ = GetWorld().random.Range(idleDurationMin, idleDurationMax);
    Show(StateID::Idle);
}

void RacingZombieCtrl::DoIdle(float seconds) {
    timer_ += seconds;
    if (timer_ >= duration_)
        ChangeState(StateID::Seek);
}

void RacingZombieCtrl::OnSeek() {
    timer_ = 0;
    duration_ = GetWorld().random.Range(walkDurationMin, walkDurationMax);
    // Forward and Back take their fixed heading anew for each walk. A random walker beyond the
    // kerb keeps its heading here, since StayOnRoad will set it back and turn it.
    if (seekType != SeekType::Random)
        GetPlace().SetAngles({0, seekType == SeekType::Back ? 180 : 0, 0});
    else if (std::abs(GetPlace().Position().x) <= Kerb)
        GetPlace().SetAngles({0, GetWorld().random.Range(0.f, 360.f), 0});
    Show(StateID::Seek);
}

void RacingZombieCtrl::DoSeek(float seconds) {
    timer_ += seconds;
    if (timer_ >= duration_)
        return ChangeState(StateID::Idle);
    // Comes before the step, so that a walker just turned at the kerb already moves in its new
    // direction.
    if (seekType == SeekType::Random)
        StayOnRoad();
    Forward(seconds);
}

void RacingZombieCtrl::StayOnRoad() {
    glm::vec3 place = GetPlace().Position();
    if (std::abs(place.x) <= Kerb)
        return;
    const float side = place.x < 0 ? -1.f : 1.f;
    // Slightly inside the kerb, so the next check passes. From x 10.4 it is set to 9.9 and given
    // an angle between -180 and 0, which faces towards negative x and so back to the road.
    place.x = side * JustOnRoad;
    GetPlace().SetPosition(place);
    GetPlace().SetAngles({0, -side * GetWorld().random.Range(0.f, 180.f), 0});
}

void RacingZombieCtrl::OnDead(const HitInfo& hit) {
    NpcController::OnDead(hit);
    ChangeState(StateID::Die);
}

void RacingZombieCtrl::OnDie() {
    const bool isRunner = type == RacingZombiesType::Chase;
    const CameraRacing* eye = RacingCtrl::Instance ? RacingCtrl::Instance->cameraRacing.Get() : nullptr;
    const NpcCollider* head = Model() ? Model()->GetBodyColliderByBone(animation::Limb::Head) : nullptr;
    // Stays zero when the camera or the head is missing; the death is announced all the same.
    glm::vec3 point{0};
    if (eye && eye->GetCamera() && head)
        point = PositionMgr::Instance()->GetLocalPosHited(*eye->GetCamera(), head->GetPlace().Position());
    EngineNotifications::RaiseRacingZombieDeadShow(isRunner ? 2 : 1, point, isRunner ? 30 : 10);
}
