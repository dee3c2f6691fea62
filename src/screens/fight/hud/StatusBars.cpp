/*
 * Shows the player's health, shield and invincibility as bars, with effects and warnings around
 * them. OnCreated clones the effects into their holders and subscribes to the fight's news; Begin
 * then sets everything from the player at each show. Later news reads the player's current values
 * again instead of carrying them, except for the invincibility share and the flag for the death
 * sign. Timed effects run as routines, which Begin stops before it hides what they had shown.
 */
#include "screens/fight/hud/StatusBars.h"

#include "app/ModeRules.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "engine/world/World.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "screens/fight/hud/FightingPanel.h"

FIELDS(StatusBars, img_xuetiao, img_xuetiao_title, text_warning, tight, bar_armor, bar_invincible,
       graph_hpeffect_1, graph_hpeffect_2, graph_fulleffect, graph_breakeffect, armor, trans_warning,
       trans_injured, trans_died)

namespace {

constexpr float ChangeSeconds = 0.1f;
constexpr float StoryLength = 778; ///< stands for the maximum where bars do not grow with it

/// A value between two ends has a width between theirs.
float WidthOf(float value, glm::vec2 values, glm::vec2 widths) {
    // Values beyond the ends are clamped, so a bar never leaves its range of widths. The two ends
    // must differ, as their difference is the divisor.
    const float share = std::clamp((value - values.x) / (values.y - values.x), 0.f, 1.f);
    // Widths are meant for a root 1280 wide and scale with the real one: 320 becomes 480 on a root
    // of 1920.
    return std::lerp(widths.x, widths.y, share) / 1280 * ui::rootSize.x;
}

} // namespace

void StatusBars::OnCreated() {
    ui::Bind(*Object().Get<FightingPanel>()->mainUI, *this);
    // Both holders get a clone of their own, so the two can be shown side by side.
    for (ui::Holder* holder : {graph_hpeffect_1.Get(), graph_hpeffect_2.Get()})
        Hold("particles/UI/HPadd", *holder);
    Hold("particles/UI/GuaDian_WanJiaHuDun", *graph_fulleffect);
    Hold("particles/UI/GuaDian_HuDunXiaoShi", *graph_breakeffect);
    Listen(EngineNotifications::PlayerInjured, &StatusBars::PlayerInjured);
    Listen(EngineNotifications::FightAddHpAction, &StatusBars::RaiseHpAdd);
    Listen(EngineNotifications::agentPlayerArmor, &StatusBars::UpdateArmor);
    Listen(EngineNotifications::Agentplayerbar, &StatusBars::PlayerReviveCallBack);
    Listen(EngineNotifications::PlayDeadAction, &StatusBars::PlayerDead);
    Listen(EngineNotifications::BehaviorAblePanic, &StatusBars::BehaviorAblePanic);
    Listen(EngineNotifications::BehaviorAbleNotKill, &StatusBars::BehaviorAbleNotKill);
    Listen(MainController::TimeRunsShort, &StatusBars::TimeRunsShort);
}

void StatusBars::OnDestroyed() {
    // The clones were made in the world by Hold and are destroyed here with the component. A
    // holder that is unbound or empty is passed over.
    for (const ui::Holder* holder :
         {graph_hpeffect_1.Get(), graph_hpeffect_2.Get(), graph_fulleffect.Get(), graph_breakeffect.Get()})
        if (SceneObject* effect = holder ? holder->Held() : nullptr)
            effect->Destroy();
}

float StatusBars::GetSize(float maxHp) {
    const auto& tuning = *TweenAnimationManager::Instance();
    return WidthOf(maxHp, {tuning.MinHpValue, tuning.MaxHpValue}, {tuning.MinHpSize, tuning.MaxHpSize});
}

float StatusBars::GetArmorSize(float maxShield) {
    const auto& tuning = *TweenAnimationManager::Instance();
    return WidthOf(maxShield, {tuning.MinAmrValue, tuning.MaxAmrValue},
                   {tuning.MinAmrSize, tuning.MaxAmrSize});
}

void StatusBars::Begin() {
    AmeBroke = false;
    // A Flash still waiting from the last show would hide its effect in the middle of this one.
    // Stopping it also means it never hides anything, so the loop below does that.
    StopRoutines();
    for (ui::Holder* holder : {graph_hpeffect_1.Get(), graph_hpeffect_2.Get(), graph_breakeffect.Get()})
        Show(*holder, false);
    bar_invincible->SetVisible(false);
    const PlayerController* player = MissionCtrl::Player();
    if (!player)
        return;
    ShowHealth(*player);
    ShowArmour(*player);
    PlayerDead(player->CheckHpError());
}

void StatusBars::ShowHealth(const PlayerController& player) {
    const bool grows = ModeRules::Current().gear != GearUse::None;
    img_xuetiao_title->SetVisible(grows);
    img_xuetiao->SetFull(player.maxHp);
    // Without gear the width is that for 778, whatever the player's maximum is; only the fill then
    // tells how much is left.
    img_xuetiao->SetSize({GetSize(grows ? player.maxHp : StoryLength), img_xuetiao->Size().y});
    // The value is set at once here, so the tween that UpdateHpshow starts has no way to go from
    // an old show's health.
    img_xuetiao->SetValue(player.curHp);
    UpdateHpshow();
}

void StatusBars::ShowArmour(const PlayerController& player) {
    armor->Turn(player.maxShield > 0);
    bar_armor->SetFull(player.maxShield);
    bar_armor->SetSize(
        {GetArmorSize(ModeRules::Current().isRun ? player.maxShield : StoryLength), bar_armor->Size().y});
    bar_armor->SetValue(player.curShield);
    Show(*graph_fulleffect, player.curShield > 0);
}

// --- Health

void StatusBars::UpdateHpshow() {
    const PlayerController* player = MissionCtrl::Player();
    if (!player)
        return;
    img_xuetiao->TweenTo(player->curHp, ChangeSeconds);
    img_xuetiao_title->SetText(player->HpPercentString());
    tight->Turn(player->CheckHpWarn());
}

/// What the shield takes does not hurt.
void StatusBars::PlayerInjured() {
    UpdateHpshow();
    // The bar is refreshed either way, but the injury sign plays only once the shield is at 0 or
    // below.
    if (const PlayerController* player = MissionCtrl::Player(); player && player->curShield <= 0)
        trans_injured->Play();
}

void StatusBars::RaiseHpAdd() {
    UpdateHpshow();
    Start(Flash(graph_hpeffect_1, 2));
    Start(Flash(graph_hpeffect_2, 2));
}

void StatusBars::PlayerDead(bool play) {
    const PlayerController* player = MissionCtrl::Player();
    // The death sign belongs to runs; in other modes this news changes nothing.
    if (!player || !ModeRules::Current().isRun)
        return;
    // Health of exactly a tenth already clears the sign, even when play is true. Below that, a
    // sign that is still playing is left alone and not started over.
    if (!play || player->HpPercent() >= 0.1f) {
        trans_died->PlayBackwards();
        trans_died->Stop(true, true);
    } else if (!trans_died->IsPlaying()) {
        trans_died->Play();
    }
}

// --- Armour

void StatusBars::UpdateArmor() {
    const PlayerController* player = MissionCtrl::Player();
    if (!player)
        return;
    bar_armor->TweenTo(player->curShield, ChangeSeconds);
    Show(*graph_fulleffect, player->curShield > 0);
    // The flag is touched only when the shield is gone, and the exchange lets the first such news
    // through. Further hits, or a shield refilled and lost again, do not flash until Begin resets
    // it.
    if (player->curShield <= 0 && !std::exchange(AmeBroke, true))
        Start(Flash(graph_breakeffect, 1));
}

void StatusBars::PlayerReviveCallBack(float share) {
    bar_invincible->SetVisible(share > 0);
    // A share of 0.25 fills a quarter of the bar; 0 hides it.
    bar_invincible->SetValue(bar_invincible->Full() * share);
}

// --- Warnings: one that comes while another shows is dropped

void StatusBars::Warn(std::string_view textId) {
    if (trans_warning->IsPlaying())
        return;
    text_warning->SetText(FairyUIManager::Instance()->GetLanguageStr(textId));
    trans_warning->Play();
}

void StatusBars::BehaviorAblePanic() { Warn("warning_01"); }

void StatusBars::BehaviorAbleNotKill() {
    if (!ModeRules::Current().isRun)
        Warn("warning_02");
}

/// It is said once, so it takes the place of another.
void StatusBars::TimeRunsShort() {
    // Warn drops its text while the transition plays, so without this stop the time warning could
    // be lost.
    trans_warning->Stop();
    Warn("warning_03");
}

// --- Effects

void StatusBars::Hold(std::string_view name, ui::Holder& holder) {
    const SceneObject* original = GetWorld().templates.Find(std::string(name));
    // Without a template the holder stays empty; Show copes with that, as it asks for the held
    // object first.
    if (!original)
        return;
    holder.Hold(GetWorld().Clone(*original));
    Show(holder, false);
}

void StatusBars::Show(ui::Holder& holder, bool show) {
    holder.SetVisible(show);
    if (SceneObject* effect = holder.Held())
        effect->SetActive(show);
}

// The holder comes by value because the routine goes on after its caller has returned.
Routine StatusBars::Flash(Ref<ui::Holder> holder, double seconds) {
    Show(*holder, true);
    co_await RealSeconds(seconds);
    Show(*holder, false);
}
