/*
 * Connects the controls of a fight to the weapon and keeps their pictures in step with it. OnInit
 * adds the helper components and subscribes to the fight's events; OnAddEvent connects buttons,
 * slider and list cells. Presses go to the current WeaponController, while the rounds shown are
 * counted anew when ClipChanged is heard, not by the press itself. RefreshWeapon sets round_, and
 * the cell renderers read it.
 */
#include "screens/fight/hud/FightingPanel.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "data/records/ArsenalRecords.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/arsenal/WeaponData.h"
#include "screens/fight/hud/DropFlight.h"
#include "screens/fight/hud/FightKeys.h"
#include "screens/fight/hud/FirstLevelGuide.h"
#include "screens/fight/hud/RunSigns.h"
#include "screens/fight/hud/ScopePicture.h"
#include "screens/fight/hud/StatusBars.h"

FIELDS(FightingPanel, btn_pause, btn_shoot, btn_reload, btn_bag, slider_gun, slider_grip, gloader_textNameBg,
       gGraph_point, ammo, img_mute, bar_hp, bar_armor, icon_armor, heart, text_name, text_mute, list_bullet,
       list_clip, Com_HurtNode, Com_KillNode, Agent, control)

namespace {

bool HasMuffler() {
    const WeaponController* weapon = MissionCtrl::Weapon();
    return weapon && weapon->GetWeaponData()->upgradeData->HasMuffler();
}

} // namespace

std::string FightingPanel::RoundOf(const WeaponData& weapon) {
    static const std::map<std::string_view, const char*> rounds{
        {NameOf(WeaponClassify::Rpg), "rocket"},
        {NameOf(WeaponClassify::Sling), "stone"},
        {NameOf(WeaponClassify::Halloween), "pumpkin"}};
    // A type that is missing from the map is no error: it gets the plain "bullet".
    const auto found = rounds.find(weapon.weaponEntity->weaponType);
    return found == rounds.end() ? "bullet" : found->second;
}

void FightingPanel::OnInit() {
    // The hooks for bars, hurt arrows, controls and shot tips in RegisterHud reach the window
    // through this, and do nothing while it is unset.
    Instance = this;
    scope_ = &Object().Add<ScopePicture>();
    bars_ = &Object().Add<StatusBars>();
    guide_ = &Object().Add<FirstLevelGuide>();
    run_ = &Object().Add<RunSigns>();
    // DropFlight and FirstLevelGuide bind themselves to mainUI in OnCreated, so the window's view
    // has to exist before they are added.
    Object().Add<DropFlight>();
    auto& keys = Object().Add<FightKeys>();
    keys.Bind("fire", btn_shoot);
    keys.Bind("reload", btn_reload);
    keys.Bind("bag", btn_bag);
    keys.BindZoom(slider_gun);
    keys.fitsView = true;
    keys.ShowKey("pause", *btn_pause);
    Listen(EngineNotifications::MissionStateChanged, &FightingPanel::MissionStateChangedCallback);
    Listen(WeaponController::ClipChanged, &FightingPanel::ShowClip);
    Listen(EngineNotifications::PvpPlayerDie, &FightingPanel::HideCurPanel);
    Listen(EngineNotifications::AgentPlayerDie, &FightingPanel::HideCurPanel);
    Listen(EngineNotifications::GunBtnEnable, &FightingPanel::EnableControls);
    Listen(EngineNotifications::WeaponChanged, &FightingPanel::RefreshWeapon);
    Listen(EngineNotifications::bagshow, &FightingPanel::ShowBag);
}

void FightingPanel::OnAddEvent() {
    OnClick(btn_pause, &MissionCtrl::Pause);
    OnClick(btn_bag, [] { ShowPanel(PanelName::BagWindow); });
    // FightKeys raises these same signals, so a key or the wheel ends in the same methods as a
    // finger.
    btn_shoot->clicked.Set({this, &FightingPanel::Shoot});
    btn_reload->clicked.Set({this, &FightingPanel::Reload});
    slider_gun->moved.Set({this, &FightingPanel::Zoom});
    // The renderers capture the panel and not the name of the picture, so cells filled after a
    // change of weapon get the new round_.
    list_clip->SetRenderer({this, [this](int, ui::Group& cell) { cell.SetIcon(round_ + "-empty"); }});
    list_bullet->SetRenderer({this, [this](int, ui::Group& cell) { cell.SetIcon(round_); }});
}

void FightingPanel::OnLanguageChange() {
    if (const LevelEntity* level = GameController::Instance()->CurLevelEntity())
        text_name->SetText(TranslateText(level->id + "_title"));
}

// --- What the player does

void FightingPanel::Shoot() {
    if (WeaponController* weapon = MissionCtrl::Weapon())
        weapon->DoShoot();
    ShowStatus(true);
}

void FightingPanel::Reload() {
    if (WeaponController* weapon = MissionCtrl::Weapon())
        weapon->DoReload();
}

void FightingPanel::Zoom(float value) {
    const PlayerController* player = MissionCtrl::Player();
    // Only a player who is there and dead stops the zoom; without a player object the change is
    // still announced.
    if (player && !player->IsAlive())
        return;
    // Listeners get a share of the full slider: with a full value of 100, 25 is sent as 0.25.
    EngineNotifications::RaiseWeaponSightChanged(value / slider_gun->Full());
    // While the guide leads, the status is left alone, since showing it here would undo what Lead
    // has hidden. When ZoomStep returns false, the slider makes no sound either.
    if (!guide_->IsLeading())
        ShowStatus(true);
    else if (!guide_->ZoomStep(value))
        return;
    // One drag can move the slider many times; the check keeps the sound from starting over
    // itself.
    if (!AudioManager::Instance()->CheckClipPlaying(UISound::Slider))
        AudioManager::Instance()->PlaySound(UISound::Slider);
}

void FightingPanel::OnPhysicsStep() {
    // Asked at each physics step, so the grip is free again as soon as the weapon neither reloads
    // nor fires. Without a weapon it keeps its last state.
    if (const WeaponController* weapon = MissionCtrl::Weapon())
        slider_grip->SetTouchable(!weapon->IsReloading() && !weapon->IsFire());
}

// --- What it hears

void FightingPanel::MissionStateChangedCallback(MissionState, MissionState current) {
    using enum MissionState;
    if (current == None || current == KillCam || current == DeathCam)
        HideCurPanel();
}

void FightingPanel::EnableControls(bool enable) {
    btn_shoot->SetEnabled(enable);
    btn_reload->SetEnabled(enable);
    slider_gun->SetEnabled(enable);
}

void FightingPanel::ShowBag() {
    btn_bag->SetVisible(ModeRules::Current().isRun && FairyUIManager::Instance()->BagShow());
}

// --- The weapon

/// At every show, and with another weapon: the clip is full.
void FightingPanel::RefreshWeapon() {
    WeaponController* weapon = MissionCtrl::Weapon();
    if (!weapon)
        return;
    img_mute->SetVisible(HasMuffler());
    text_mute->SetVisible(HasMuffler());
    // Has to come before SetCount, because the renderer of the empty places builds its icon name
    // from round_.
    round_ = RoundOf(*weapon->GetWeaponData());
    btn_shoot->SetIcon(round_);
    const int size = weapon->CurClipSize();
    list_clip->SetCount(size);
    // The width is 28 plus 20 for each round the clip can hold: a clip of 5 gives 128. The height
    // stays.
    ammo->SetSize({28 + 20 * size, ammo->Size().y});
    weapon->FillClip();
}

void FightingPanel::ShowClip() {
    if (const WeaponController* weapon = MissionCtrl::Weapon())
        list_bullet->SetCount(weapon->CurBulletNum());
}

// --- What shows

void FightingPanel::ShowStatus(bool show) {
    for (const Ref<ui::Object>& each : {Ref<ui::Object>(heart), bar_hp, ammo})
        each->SetVisible(show);
    // Not part of the loop above, because a plain SetVisible(show) would bring up the sign for
    // weapons without a muffler.
    img_mute->SetVisible(show && HasMuffler());
    text_mute->SetVisible(show && HasMuffler());
}

void FightingPanel::HideOther(bool show) {
    ShowStatus(show);
    // The bag button is not in this list; ShowBag decides about it.
    for (const Ref<ui::Object>& each :
         {Ref<ui::Object>(slider_gun), Ref<ui::Object>(btn_shoot), Ref<ui::Object>(btn_pause),
          Ref<ui::Object>(btn_reload), Ref<ui::Object>(text_name), gloader_textNameBg, bar_armor, icon_armor})
        each->SetVisible(show);
    // Lead and HandOver may still be waiting, and would bring controls back seconds after they
    // were hidden here.
    if (!show)
        guide_->End();
}
