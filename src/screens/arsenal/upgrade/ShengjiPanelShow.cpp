// What the upgrade screen shows of the weapon, and of the next mission's demands.
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/TimeMgr.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/tweens/Tweens.h"
#include "engine/picture/things/Particles.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/arsenal/models/WeaponComponetCtrl.h"
#include "rules/arsenal/models/WeaponModels.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"

FIELDS(ShengjiPanel::PartButton, icon, text_level, upTip, img_sign, grade)
FIELDS(ShengjiPanel::StatRow, bar_att, lable_up, lable_att)

namespace {

constexpr float LoopTime = 1;  ///< seconds in which the model turns to a part
constexpr float SlideWay = 48; ///< points that the parts slide in

/// The one chosen on the map, or else the one played last. Null when there is none.
const MissionEntity* NextMission() {
    const MissionsManager& missions = *MissionsManager::Instance();
    MissionsManager::Played place = missions.GetLastPlayChapterAndLevel();
    // "1_0" is treated as no choice on the map, and the last played place stands. Otherwise "2_7"
    // is split into chapter 2 and level 7.
    if (missions.chooseChapterAndLevel != "1_0") {
        const auto numbers = GameUtil::ToListString(missions.chooseChapterAndLevel, '_');
        place = {GameUtil::ToInt(numbers.front()), GameUtil::ToInt(numbers.back())};
    }
    return ConfigManager::Instance()->GetMissionEntity(place.chapter, place.level);
}

/// A part glows when it has slid into its place. For those that nobody sees, the whole weapon does.
void LetGlow(const ShopItemSetting& rig, ComponentCategory part) {
    if (WeaponComponetCtrl* fitted = rig.GetWeaponComponent(part))
        fitted->Init();
    else if (rig.body)
        WeaponManager::Instance()->PlayUpgradeFeedback(*rig.body, {});
}

// Null both without a model and for a model that has no ShopItemSetting, so callers need a single
// test.
ShopItemSetting* RigOf(const SceneObject* model) { return model ? model->Get<ShopItemSetting>() : nullptr; }

} // namespace

ShengjiPanel::PartButton& ShengjiPanel::ButtonOf(ComponentCategory part) {
    // The order must match the numbers of ComponentCategory, which serve as the index. A value
    // outside 0 to 5 makes at() throw, so pass one of the six parts.
    const std::array buttons{&btn_muffler, &btn_ammo, &btn_body, &btn_clip, &btn_muzzle, &btn_scope};
    return *buttons.at(static_cast<std::size_t>(part));
}

// --- The model

void ShengjiPanel::UpdateWeapon() {
    // The model on show is kept when it is of the same weapon, and just its parts are brought up
    // to date. Another weapon needs a new model.
    if (Weapon() && graph_weapon.WeaponID() == weaponData_->id)
        WeaponModels::UpdateComponent(*Weapon());
    else
        graph_weapon.Show(weaponData_->id);
}

void ShengjiPanel::OnFrame() {
    // UpdateTrans does nothing while there is no model, so a turn asked for before then is made up
    // for here.
    if (graph_weapon.HasArrived())
        UpdateTrans();
}

void ShengjiPanel::ResetPos() const {
    if (Weapon())
        WeaponModels::UpdateWeaponWithItem(*Weapon());
}

void ShengjiPanel::UpdateTrans() const {
    using animation::Tweens;
    const ShopItemSetting* rig = RigOf(Weapon());
    if (!rig)
        return;
    // With no part chosen this is asked for none, and the model goes to the pose that the rig
    // gives for it.
    const SettingInfo& to = rig->InfoOf(selectCom_);
    // A tween still running towards the last part would pull against the new ones. The three share
    // one duration so that place, angle and size arrive together.
    Tweens::StopAll(*Weapon());
    Tweens::Move(*Weapon(), to.pos, {.seconds = LoopTime});
    Tweens::Turn(*Weapon(), to.rot, {.seconds = LoopTime});
    Tweens::Resize(*Weapon(), to.scale, {.seconds = LoopTime});
}

void ShengjiPanel::UpdateComponment() {
    // Taken before the early return, so that a missing model does not leave the flag set for some
    // later, unrelated update.
    const bool isRaised = std::exchange(isRaised_, false);
    const ShopItemSetting* rig = RigOf(Weapon());
    if (!rig)
        return;
    WeaponModels::UpdateComponent(*rig, selectCom_);
    if (selectCom_ == ComponentCategory::muzzle) // the two share a point
        WeaponModels::UpdateComponent(*rig, ComponentCategory::muffler);
    // The glow looks up the fitted part, so it has to follow the update that fits the new one.
    if (isRaised)
        LetGlow(*rig, selectCom_);
}

void ShengjiPanel::WeaponEffectAction() {
    // The next UpdateComponment uses this up, so the glow depends on WeaponUpgradeEffect being
    // raised before WeaponUpdate. It is set ahead of the checks below, and a missing particle
    // effect does not cost the part its glow.
    isRaised_ = true;
    const SceneObject* effect = HoldEffect(*Ggraph_Effect, "particles/UI/GuaDian_98K");
    auto* sparks = effect && effect->Child(0) ? effect->Child(0)->Get<picture::Particles>() : nullptr;
    if (!sparks)
        return;
    Ggraph_Effect->SetVisible(true);
    sparks->Play();
    // Stops the wait of an earlier upgrade, which would otherwise hide the new sparks too soon.
    // The holder is hidden after a third of their duration: 3 s of sparks are seen for 1 s.
    ui::Tween::StopAll(*Ggraph_Effect);
    ui::Tween::Wait(sparks->Duration() / 3).For(*Ggraph_Effect).OnEnd({this, [this] {
                                                                           Ggraph_Effect->SetVisible(false);
                                                                       }});
}

// --- The parts

void ShengjiPanel::UpdateProperty() {
    text_name->SetText(weaponData_->weaponProperty.name);
    for (const ComponentCategory part : AllParts) {
        // The muffler has a single level, and a stored level above the top is shown as the top.
        // The test for the top comes first, so a muffler at 1 reads "1/1" and is "best", not
        // "raised".
        const int top = part == ComponentCategory::muffler ? 1 : WeaponManager::MAX_LEVEL;
        const int level = std::min(weaponData_->upgradeData->GetLevelByName(NameOf(part)), top);
        ButtonOf(part).text_level->SetText(std::to_string(level) + "/" + std::to_string(top));
        ButtonOf(part).grade->Turn(level == top ? "best"
                                   : level >= 3 ? "good"
                                   : level >= 1 ? "raised"
                                                : "plain");
    }
}

/// Special weapons take no muffler, and some have no scope. Their other parts close the gap.
void ShengjiPanel::RefreshComlistIcon() {
    const auto& icons = WeaponManager::Instance()->weaponIconList;
    const WeaponType type = WeaponManager::GetWeaponType(weaponData_->id);
    for (const ComponentCategory part : AllParts) {
        // The icon list is indexed by the part's number, so its order must agree with
        // ComponentCategory just as that in ButtonOf does.
        const WeaponManager::WeaponIcon& icon = icons.at(static_cast<std::size_t>(part));
        ButtonOf(part).icon->SetIcon(type == WeaponType::Special ? icon.RPGicon : icon.snipericon);
    }
    const bool hasMuffler = type == WeaponType::Sniper, hasScope = weaponData_->HasScope();
    btn_muffler.self->SetVisible(hasMuffler);
    btn_scope.self->SetVisible(hasScope);
    // The row moves by half a button for the one that is missing. With buttons 100 wide, a muffler
    // without a scope gives 50, a scope without a muffler -50, and both or neither 0. The slide
    // then starts 48 further on, so for 50 it runs from 98 to 50.
    const float place = btn_muffler.self->Size().x / 2 * static_cast<float>(hasMuffler - hasScope);
    show->SetValues("change", place + SlideWay, place);
    show->Play();
}

void ShengjiPanel::UpdateSign() {
    const Date now = TimeMgr::Instance()->NowTime();
    // The signs cover all parts, so each gets a step of its own here; step_ knows just the chosen
    // one. A sign means that the wait is over and the part can be taken.
    for (const ComponentCategory part : AllParts)
        ButtonOf(part).img_sign->SetVisible(PartStep::Of(*weaponData_, part).StateAt(now) ==
                                            PartStep::State::Ready);
}

// --- The stats

void ShengjiPanel::ItemRenderer(const StatRow& row, const WeaponStat& stat) const {
    const bool isRaised = stat.IsChangedBy(step_.gain);
    // A stat that the step leaves alone gets a gain of 0, so both ends of its bar meet. With 40
    // now and a gain of 5 the bar shows 40 and 45, and the label "+5". Where less is better no
    // plus is put in front.
    const float now = stat.Of(*weaponData_), gain = isRaised ? step_.gain.*stat.value : 0;
    row.bar_att.Show(stat, now, now + gain,
                     "[size=26]" + StatText(now) + stat.unit + "[/size] /[color=#D1F2FF]" +
                         StatText(stat.BestOf(*weaponData_)) + stat.unit + "[/color]");
    row.lable_up->SetVisible(isRaised);
    row.lable_up->SetText((stat.IsLessBetter() ? "" : "+") + StatText(gain));
    ShowDemand(row, stat);
}

/// Only after a level's warning has led here. No mission asks for a quick reload.
void ShengjiPanel::ShowDemand(const StatRow& row, const WeaponStat& stat) const {
    // Hidden first, so that a row filled earlier does not keep its old demand when one of the
    // returns below is taken.
    row.lable_att->SetVisible(false);
    const auto asks = std::ranges::find(StatsAsked, stat.value, &StatAsked::value);
    // needTiaoZhuan_ turns false when the payload names a part or when MarkNeeded has chosen one.
    // Until then no demands are shown.
    if (needTiaoZhuan_ || !missionEntity_ || asks == StatsAsked.end())
        return;
    const Readiness ready = Readiness::With(weaponData_, *missionEntity_);
    const std::vector<Demand> demands = ready.Demands();
    // An unmet clip demand is left out, since a quicker reload may make up for it. A met one is
    // still shown, and other unmet demands appear in red.
    const bool isMet = ready.IsMet(asks->demand), mayReload = !isMet && asks->demand == Demand::Clip;
    const std::string asked = StatText(missionEntity_->*asks->amount);
    row.lable_att->SetVisible(!mayReload && std::ranges::find(demands, asks->demand) != demands.end());
    row.lable_att->SetIcon(isMet ? "ui://ixnu9pqktd5o1ilhoxe" : "ui://ixnu9pqktd5o1ilhoxf");
    row.lable_att->SetText(isMet ? "[color=#FFFFFF]" + asked + "[/color]"
                                 : "[size=30][color=#FF0000]" + asked + "[/color][/size]");
}

// --- The hints

void ShengjiPanel::CheckTiaoZhuan() {
    using enum TiaoZhuanType;
    // The payload's mission goes before the one from the map. It must be set before MarkNeeded,
    // which makes its plan from it.
    missionEntity_ = item_.entity ? item_.entity : NextMission();
    // Old marks go first, because MarkNeeded can return without setting any.
    MarkOnly(ComponentCategory::none);
    const TiaoZhuanType reason = FairyUIManager::Instance()->CurTiaoZhuanType();
    // All four reasons mark a part, but just ChooseToUpgradeGun may also select one.
    if (reason == ChooseToUpgradeGun || reason == WeaponToUpgrade || reason == HomeToUpgrade ||
        reason == FailToUpgrade)
        MarkNeeded(reason == ChooseToUpgradeGun);
}

void ShengjiPanel::MarkNeeded(bool selects) {
    const std::optional<PartPlan> plan =
        missionEntity_ ? Readiness::With(weaponData_, *missionEntity_).Parts() : std::nullopt;
    if (!plan || plan->parts.empty())
        return;
    // The flag is used up only when selecting is allowed, and then once per opening. Without it,
    // the OnShow after each purchase would take the player's own choice away. Choose is enough, as
    // OnShow draws right afterwards.
    if (selects && std::exchange(needTiaoZhuan_, false))
        Choose(plan->parts.front());
    // The marked part can differ from the selected one: if the first of the plan may not be
    // offered now but the second may, the first is selected and the second marked.
    const auto next = std::ranges::find_if(
        plan->parts, [this](ComponentCategory part) { return MayOffer(*weaponData_, part); });
    if (next != plan->parts.end()) // the gunsmith may be at work on the others
        MarkOnly(*next);
}

void ShengjiPanel::MarkOnly(ComponentCategory part) {
    // With none no part matches, so this clears every mark.
    for (const ComponentCategory each : AllParts)
        ButtonOf(each).upTip->SetVisible(each == part);
}
