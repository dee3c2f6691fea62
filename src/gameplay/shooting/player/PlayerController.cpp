/*
 * Keeps the player's health and shield, sets up the cameras and answers hits, healing and cards.
 * On creation the health comes first, then the shield, the cameras and the weapon; listening for
 * cards and photos starts with the first frame. OnHit lowers the health and reports a failed
 * mission at zero, while AddHp raises it and may pass a surplus on to the shield. Effects of cards
 * are read from the current mission, and without one they are left out.
 */
#include "gameplay/shooting/player/PlayerController.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/ModeNews.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Missions.h"
#include "engine/animation/Animator.h"
#include "engine/picture/Camera.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraMove.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/cameras/CameraWeapon.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/arsenal/gear/EquipmentManager.h"

#include <sstream>

FIELDS(PlayerController, fightMode, playerMode, maxHp, maxShield, playerCamera, moveCamera, weaponCamera,
       skyCamera, specialCamera, weaponContainer, shotPanicLevel, shotPanicRadius, bulletPanicAble,
       bulletPanicLevel, bulletPanicRaius)

namespace {

/// The shortest text: 120, 99.5
std::string TextOf(float number) {
    // A stream drops trailing zeros and keeps six significant digits, where std::to_string would
    // write 120.000000.
    std::ostringstream text;
    text << number;
    return text.str();
}

// One bit for each layer, so the number of a layer has to stay below 32.
constexpr std::uint32_t Shootable() {
    using enum LayerType;
    std::uint32_t mask = 0;
    for (const LayerType layer : {Layer_Npc, Layer_Prop, Layer_Vehicle, Layer_Collider, Layer_Missile})
        mask |= 1u << static_cast<int>(layer);
    return mask;
}

template <class T> T* Beside(const Ref<picture::Camera>& camera) {
    return camera ? camera->Object().Get<T>() : nullptr;
}

} // namespace

void PlayerController::OnCreated() {
    Instance = this;
    InitHp();
    InitShield();
    Init();
    LoadWeapon();
}

/// Hits are written for the authored health. They take the same share of what the level asks for.
void PlayerController::InitHp() {
    const MissionEntity* level = GameController::Instance()->CurMissionEntity();
    if (ModeRules::Current().gear == GearUse::Health && level) {
        // Has to come before maxHp is replaced, as it divides by the authored value. With 100
        // authored and 250 asked for, the weight is 2.5 and a hit of 10 takes 25. It never drops
        // below 1.
        weightOfHits_ = std::max(1.f, level->equipHealth / maxHp);
        maxHp = static_cast<float>(EquipmentManager::Instance()->GetHPShow());
    }
    curHp = maxHp;
}

void PlayerController::Init() {
    shootMask = Shootable();
    MakeCamera(skyCamera, "SkyCamera");
    if (SceneObject* backdrop = GetWorld().Find("固定"))
        backdrop->SetLayerBelow(static_cast<int>(LayerType::Layer_Sky));
    MakeCamera(specialCamera, "SpecialCamera");
    if (auto* animator = Object().Get<animation::Animator>())
        animator->Destroy();
}

/// With a scale of zero: such a camera sees by its place and turn alone.
void PlayerController::MakeCamera(Ref<picture::Camera>& camera, const char* name) {
    // An authored camera is kept. If the template is absent too, the reference stays null, so
    // users have to test it.
    if (camera)
        return;
    const SceneObject* original = GetWorld().templates.Find(std::string("Prefabs/") + name);
    if (!original)
        return;
    SceneObject& made = GameObjectUtil::Clone(*original, &Object(), glm::vec3(0), glm::vec3(0));
    made.name = name;
    camera = made.Get<picture::Camera>();
}

void PlayerController::OnFirstFrame() {
    Listen(EngineNotifications::CardUsed, &PlayerController::CardUsedCallback);
    Listen(EngineNotifications::PhotoValid, &PlayerController::PhotoValidCallback);
}

CameraPlayer* PlayerController::playerCameraCtrl() const { return Beside<CameraPlayer>(playerCamera); }

CameraMove* PlayerController::moveCameraCtrl() const { return Beside<CameraMove>(moveCamera); }

// Only without a camera of its own does it fall back on the shared instance; an own camera that
// lacks the component gives null.
CameraWeapon* PlayerController::weaponCameraCtrl() const {
    return weaponCamera ? Beside<CameraWeapon>(weaponCamera) : CameraWeapon::Instance.Get();
}

WeaponController* PlayerController::WeaponCtrl() const { return weaponCtrl.Get(); }

// Rounded up, so that somebody with 0.4 left reads 1 and not 0 while he lives.
std::string PlayerController::HpPercentString() const {
    return TextOf(std::ceil(curHp)) + "/" + TextOf(maxHp);
}

// With 73 of 100 left, 0.27 / 0.1 is 2.7, which is cut to 2.
int PlayerController::GetRageRatio() const { return static_cast<int>((maxHp - curHp) / maxHp / 0.1f); }

int PlayerController::GetWeaponType() const {
    return weaponCtrl && weaponCtrl->GetWeaponData() ? weaponCtrl->GetWeaponData()->WeaponTypeGet() : 1;
}

void PlayerController::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3, HitPos pos,
                             HitType type, const std::function<void(PlayerController*)>& dieCallback) {
    const MissionCtrl* mission = MissionCtrl::Current();
    // The test for spent health also keeps the failure and dieCallback from being raised again by
    // hits after the death.
    if (type == HitType::None || pos == HitPos::None || curHp <= 0 || (mission && mission->IsDecided()))
        return;
    const FightAddition* card = mission && type == HitType::Npc
                                    ? mission->GetFightAdd(FightAddition::Type::EnemyDamageDown)
                                    : nullptr;
    if (card && card->value > 0) {
        // A card of 30 leaves 0.7 of the damage. From 99 on the floor leaves a hundredth, as a
        // negative factor would heal.
        damage *= std::max(0.01f, 1 - card->value / 100);
        DebugUtil::LogTrace("敌人伤害降低" + TextOf(card->value) + "%");
    }
    curHp = std::max(0.f, curHp - damage * weightOfHits_);
    if (curHp <= 0) {
        AudioManager::Instance()->PlaySound(GameSound::PlayerDie);
        EngineNotifications::RaiseMissionFail(MissionFailType::PlayerDied);
        if (dieCallback)
            dieCallback(this);
    }
    // Raised for the deadly hit too, after the failure of the mission and the callback.
    EngineNotifications::RaisePlayerInjured();
}

void PlayerController::AddHp(float hp) {
    const MissionCtrl* mission = MissionCtrl::Current();
    const auto total = [mission](FightAddition::Type type) {
        return mission ? mission->GetFightBuffTotal(type) : 0;
    };
    // The boost is in percent: at 90 of 100, healing 20 with a boost of 100 gives 90 + 20 * 2 =
    // 130. The 30 too many go to the shield if a card allows it, and are lost otherwise.
    const float healed = curHp + hp * (1 + total(FightAddition::Type::HealBoost) / 100);
    if (healed > maxHp && total(FightAddition::Type::HpToShield) > 0)
        AddCurShield(healed - maxHp);
    curHp = std::min(healed, maxHp);
    HealthChanged();
    if (!CheckHpError())
        EngineNotifications::RaisePlayerDead(false);
    EngineNotifications::RaiseAddHpAction();
}

void PlayerController::AddCurShield(float shield) {
    // What exceeds maxShield is lost; with a maximum of 0 nothing is added.
    curShield = std::min(curShield + shield, maxShield);
    HealthChanged();
}

void PlayerController::AddMaxShield(float shield) {
    // The maximum has to grow first, or the cap in AddCurShield could swallow the gain.
    maxShield += shield;
    AddCurShield(shield);
}

void PlayerController::CardUsedCallback() {
    TryWeaponTrial();
    TryUpdateHp();
}

void PlayerController::TryUpdateHp() {
    const MissionCtrl* mission = MissionCtrl::Current();
    const FightAddition* card = mission ? mission->GetFightAdd(FightAddition::Type::MaxHpUp) : nullptr;
    if (!card)
        return;
    // A card of 20 turns 120 into 144, rounded to a whole number, and the health is filled up. The
    // weight of hits stays, so the player really endures more.
    maxHp = std::round(maxHp * (100 + card->value) / 100);
    curHp = maxHp;
    DebugUtil::LogTrace("自身血量提升" + TextOf(card->value) + "%");
}
