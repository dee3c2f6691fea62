// How the fight's window begins at every show, and what it shows for others.
#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "host/UPlayerUtils.h"
#include "rules/arsenal/WeaponData.h"
#include "screens/fight/hud/FightingPanel.h"
#include "screens/fight/hud/FirstLevelGuide.h"
#include "screens/fight/hud/RunSigns.h"
#include "screens/fight/hud/ScopePicture.h"
#include "screens/fight/hud/StatusBars.h"
#include "screens/fight/results/Restart.h"
#include "screens/fight/signs/EnemyHurtItem.h"
#include "screens/fight/signs/HurtArrow.h"
#include "screens/fight/signs/ShortLived.h"
#include "screens/fight/signs/Views.h"

namespace {

/// Of the window's height. In the yard one shot may hit a thief too, whose banner stands above.
float PlaceOfBadNews() { return ModeRules::Current().paysCandy ? 0.265f : 0.16f; }

} // namespace

// The order matters. HideOther(true) first turns everything on, then later steps take away what
// does not fit: the guide may hide slider, fire and reload from a beginner, ArrangeForMode decides
// about pause and title, and ShowWeaponControls removes the slider for a weapon without a scope.
// With HideOther further down, their work would be undone.
void FightingPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    Agent->Turn(ModeRules::Current().isRun);
    HideOther(true);
    scope_->Begin();
    RefreshWeapon();
    guide_->Begin();
    slider_gun->SetValue(0);
    bars_->Begin();
    // A layout outside the controller's pages is moved to the nearest one: with 3 pages, 5 becomes
    // 2 and -1 becomes 0.
    control->Turn(std::clamp(GameManager::Instance()->GameLayout(), 0, control->Count() - 1));
    SetReturnTab();
    ArrangeForMode();
    run_->Begin();
    // Health bars and hurt arrows are both put into this node, so this removes what an earlier
    // show left behind.
    Com_HurtNode->Clear();
    // A GunBtnEnable event may have left the controls disabled when the window was last up.
    EnableControls(true);
    ShowWeaponControls();
    EngineNotifications::RaiseShowAction();
    EngineNotifications::RaiseBagShow();
}

void FightingPanel::ArrangeForMode() {
    const ModeRules& mode = ModeRules::Current();
    btn_pause->SetVisible(HasWayOut());
    // Name and background follow the same flag, so that neither stands there alone.
    text_name->SetVisible(mode.hasTitle);
    gloader_textNameBg->SetVisible(mode.hasTitle);
}

void FightingPanel::ShowWeaponControls() {
    constexpr int special = 2;
    const PlayerController* player = MissionCtrl::Player();
    // Without a player the graphic is hidden, as it is for weapon types other than 2.
    gGraph_point->SetVisible(player && player->GetWeaponType() == special);
    // This only hides and never shows: the guide may have hidden the slider already, and setting
    // it visible for a scoped weapon would give a beginner the zoom too early.
    if (const WeaponController* weapon = MissionCtrl::Weapon();
        weapon && !weapon->GetWeaponData()->HasScope())
        slider_gun->SetVisible(false);
}

/// The tab on which the choice of modes opens after the mission. The first special mission leads to the
/// first.
void FightingPanel::SetReturnTab() {
    constexpr int specialTab = 1;
    constexpr std::string_view key = "VTM_MEIRIPASS_KEY"; // one was begun before
    const std::optional<int> tab = ModeRules::Current().choiceTab;
    if (!tab)
        return;
    // With choiceTab 1 and a stored value other than 1, PassIndex becomes 0 and 1 is saved; the
    // next call then gives 1. Other tabs are passed on as they are, and a mode without a tab
    // leaves PassIndex untouched.
    const bool isFirst = tab == specialTab && UPlayerUtils::GetInt(key) != 1;
    if (isFirst)
        UPlayerUtils::Save(key, 1);
    FairyUIManager::Instance()->PassIndex = isFirst ? 0 : *tab;
}

// --- Signs for others

void FightingPanel::ShowKillTipList(HitType type, HitPos pos) {
    const auto show = [](const char* icon, const char* desc) {
        EngineNotifications::RaiseKillitemAction({icon, desc});
    };
    // The way to die goes before the place that was hit. Only Bullet leaves this switch for the
    // next one, so a bomb gives the bomb's banner wherever it struck. Types that are not listed
    // raise nothing.
    switch (type) {
    case HitType::Bullet: break;
    case HitType::Collide: return show("ui://itrw55czlfm01si4peg", "");
    case HitType::Electric: return show("ui://itrw55czlfm01si4pem", "");
    case HitType::Bomb: return show("ui://itrw55czlfm01si4ped", "");
    case HitType::Drop: return show("ui://itrw55czlfm01si4peh", "");
    case HitType::RPG:
    case HitType::BulletSpread: return show("ui://itrw55czlfm01si4pel", "");
    case HitType::Gas: return show("ui://itrw55czlfm01si4pek", "");
    default: return;
    }
    // Places without a case of their own count as the torso. Only head and hips have an icon; the
    // others pass an empty one and just the text.
    switch (pos) {
    case HitPos::Head: return show("ui://itrw55czlfm01si4pei", "HeadShoot_key");
    case HitPos::Hips: return show("ui://itrw55czu43n1si4odu", "kill_key");
    case HitPos::LeftArm: return show("", "kill_keylarm");
    case HitPos::RightArm: return show("", "kill_keyrarm");
    case HitPos::LeftLeg: return show("", "kill_keylleg");
    case HitPos::RightLeg: return show("", "kill_keyrleg");
    default: return show("", "kill_keytorso");
    }
}

void FightingPanel::ShowKillTipItem(std::string_view textId, bool up, bool head) {
    const auto tip = ui::AddView<KillBanner>(*Com_KillNode);
    tip.self->Scene().Add<KillTipItem>();
    tip.icon->SetVisible(false);
    tip.text_desc->SetText(TranslateText(textId));
    // Taking off half the banner's size puts its middle on the chosen point. In a node 1000 high
    // that is at 80 for good news, and for bad news at 160, or 265 where the mode pays candy.
    tip.self->SetPosition(Com_KillNode->Size() * glm::vec2(0.5f, up ? 0.08f : PlaceOfBadNews()) -
                          tip.self->Size() / 2.f);
    (up && head ? tip.show : tip.kill)->Play();
}

void FightingPanel::CreateHurtTipItem(const SceneObject& attacker) { ShowHurtArrow(*Com_HurtNode, attacker); }

// The bar is placed in Com_HurtNode, which the next show clears, so callers should not count on it
// beyond that.
EnemyHurtItem& FightingPanel::ShowEnemyHurtItem(float max, SceneObject& head) {
    return EnemyHurtItem::Create(*Com_HurtNode, BloodTipType::Pvp, max, head);
}
EnemyHurtItem& FightingPanel::AgentShowEnemyHurtItem(float max, SceneObject& head, bool boss) {
    return EnemyHurtItem::Create(*Com_HurtNode, boss ? BloodTipType::Boss : BloodTipType::Normal, max, head);
}
EnemyHurtItem& FightingPanel::AgentShowNPCHpTip(float max, SceneObject& head) {
    return EnemyHurtItem::Create(*Com_HurtNode, BloodTipType::NPC, max, head);
}
