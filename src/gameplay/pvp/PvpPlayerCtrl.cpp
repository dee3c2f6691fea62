#include "gameplay/pvp/PvpPlayerCtrl.h"

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Pvp.h"
#include "gameplay/pvp/PvpMatchCtrl.h"
#include "gameplay/pvp/PvpRealPlayerEquipCtrl.h"
#include "gameplay/pvp/PvpSigns.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/pvp/PvpMgr.h"

namespace {

float BonusOf(AttributeprimeType type) { return EquipmentManager::Instance()->GetBonusByType(type).Addvalue; }

} // namespace

void PvpPlayerCtrl::Init(PvpMode mode, SceneObject& modelContainer, glm::vec3 looks) {
    pvpMode_ = mode;
    player = std::make_shared<Player>(Player{.uid = GameManager::UID(),
                                             .nickname = GameManager::Instance()->NickName(),
                                             .country = std::to_string(GameManager::Instance()->CountryId()),
                                             .weapon = "109",
                                             .winnum = 1,
                                             .playnum = 1,
                                             .score = PvpMgr::GetScore(mode),
                                             .level = PvpMgr::GetLevel(mode),
                                             .rank = 1,
                                             .info = RankMgr::GetUserInfo()});
    player->equipEntityList = EquipmentManager::Instance()->GetCurEquipmentEntityList();
    if (mode == PvpMode::Multi)
        TryCreateEquip(modelContainer, looks.y);
    playerCamera->GetPlace().SetAngles(looks);
}

void PvpPlayerCtrl::TryCreateEquip(SceneObject& modelContainer, float yaw) {
    const SceneObject& skin = GetWorld().templates.Get("Prefabs/Player/Skin/Player_Real_New");
    equipCtrl_ = GameObjectUtil::Clone(skin, &modelContainer, glm::vec3(0), glm::vec3(1), {0, yaw, 0})
                     .Get<PvpRealPlayerEquipCtrl>();
    equipCtrl_->Init(player->equipEntityList);
}

void PvpPlayerCtrl::LoadWeapon() {
    PvpMatchCtrl* match = PvpMatchCtrl::Current();
    if (match && HoldWeapon(match->weapon))
        return;
    PlayerController::LoadWeapon();
    if (match && WeaponCtrl())
        match->weapon = WeaponCtrl()->GetWeaponData();
}

void PvpPlayerCtrl::OnFirstFrame() {
    if (pvpMode_ == PvpMode::Multi)
        SetInvincible(true);
    if (const PvpRankEntity* rank = PvpMgr::GetPvpRankEntity(pvpMode_))
        maxHp = rank->playerHp + BonusOf(AttributeprimeType::HpUp);
    curHp = maxHp;
    PlayerController::OnFirstFrame();
}

void PvpPlayerCtrl::OnFrame() {
    if (isInvincible_ && (invincibleTimer_ += GetWorld().clock.delta) >= invincibleDuration)
        SetInvincible(false);
}

void PvpPlayerCtrl::SetInvincible(bool invincible) {
    isInvincible_ = invincible;
    invincibleTimer_ = 0;
    PvpSigns::showProtection(invincible);
}

// --- Death, and what comes after it

void PvpPlayerCtrl::OnHit(float damage, glm::vec3, physics::Collider*, float, glm::vec3, HitPos, HitType,
                          const std::function<void(PlayerController*)>& dieCallback) {
    const PvpMatchCtrl* match = PvpMatchCtrl::Current();
    if (isInvincible_ || curHp <= 0 || (match && !match->IsFighting()))
        return;
    damage /= 1 + BonusOf(AttributeprimeType::DefenseUp) / 250;
    curHp = std::max(0.f, curHp - damage);
    if (curHp <= 0)
        Die(dieCallback);
    EngineNotifications::RaisePlayerInjured();
}

void PvpPlayerCtrl::Die(const std::function<void(PlayerController*)>& dieCallback) {
    AudioManager::Instance()->PlaySound(GameSound::PlayerDie);
    EngineNotifications::RaisePvpPlayerDie();
    if (PvpMatchCtrl* match = PvpMatchCtrl::Current())
        match->SelfDied();
    if (dieCallback)
        dieCallback(this);
    if (pvpMode_ != PvpMode::Multi)
        return;
    After(0.75, &PvpPlayerCtrl::ShowTabPanel);
    if (equipCtrl_)
        equipCtrl_->OnDie();
}

void PvpPlayerCtrl::ShowTabPanel() {
    const PvpMatchCtrl* match = PvpMatchCtrl::Current();
    FairyUIManager& windows = *FairyUIManager::Instance();
    if (match && match->IsFighting())
        windows.ShowPanelNew(PanelName::PvpTabWindow,
                             PvpTabWindowItem{.die = true,
                                              .isTab = true,
                                              .playshow = windows.GetPanelVisible(PanelName::PvpTabWindow)});
}

void PvpPlayerCtrl::Relive() {
    After(0.5, [this] {
        const PvpMatchCtrl* match = PvpMatchCtrl::Current();
        if (!IsAlive() || !match || !match->IsFighting())
            return;
        for (const PanelName window : {PanelName::FightingPanel, PanelName::KillNodePanel})
            FairyUIManager::Instance()->ShowPanelNew(window);
        if (WeaponController* weapon = WeaponCtrl())
            weapon->Ready2Idle();
    });
}

void PvpPlayerCtrl::Leave() {
    if (equipCtrl_)
        equipCtrl_->Object().DestroyNow();
    SceneObject* rig = Object().Parent(); // the eye stands on a root of its own
    (rig ? *rig : Object()).DestroyNow();
}
