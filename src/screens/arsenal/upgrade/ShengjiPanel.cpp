/*
 * Drives the upgrade screen: it settles on a weapon and a part, prices that part's next step and
 * carries out whichever way of raising it the player takes. DoShowAnimation must set weaponData_
 * first, since the drawing and paying code dereferences it unchecked. A choice goes through
 * Choose, which stores the part, and then UpdateUpgradeProperty, which works out step_ and redraws
 * rows, prices and page from it. The payment methods read that same step_, so a change of part or
 * weapon has to be followed by that redraw.
 */
#include "screens/arsenal/upgrade/ShengjiPanel.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/Texts.h"
#include "app/ui/TimeLeft.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Arsenal.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/shop/RewardManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/arsenal/upgrade/PartOffers.h"
#include "screens/common/purse/Price.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(ShengjiPanel, btn_return, btn_upgrade_coin, btn_upgrade_diam, btn_quickUpgrade, btn_equip,
       bnt_adslevel, coinPrice, diamPrice, quickPrice, btn_muffler, btn_ammo, btn_body, btn_clip, btn_muzzle,
       btn_scope, com_timer, graph_hudtouch, text_name, text_time, icon_time, text_choose, text_timer,
       list_atts, graph_weapon, Ggraph_Effect, control_state, show, Coin_Upgrade, Diamond_Upgrade,
       Text_Upgrade, Max_Upgrade, btn_adscoin, btn_adsdia)

namespace {

constexpr int UpgradeInterstitial = 4;
constexpr int NoPartPage = 6; ///< those before it are the states of a step
constexpr const char *ScopeTip = "tip005", *MufflerWayTip = "tip006", *MufflerTip = "tip007";

Date Now() { return TimeMgr::Instance()->NowTime(); }
void PlaySound(UISound sound) { AudioManager::Instance()->PlaySound(sound); }

} // namespace

void ShengjiPanel::OnAddEvent() {
    // One event drives four redraws. step_ is a computed copy, so without UpdateUpgradeProperty
    // here the buttons would keep the price of the level before.
    Listen(EngineNotifications::WeaponUpdate, &ShengjiPanel::UpdateProperty);
    Listen(EngineNotifications::WeaponUpdate, &ShengjiPanel::UpdateUpgradeProperty);
    Listen(EngineNotifications::WeaponUpdate, &ShengjiPanel::UpdateSign);
    Listen(EngineNotifications::WeaponUpdate, &ShengjiPanel::UpdateComponment);
    Listen(EngineNotifications::WeaponUpgradeEffect, &ShengjiPanel::WeaponEffectAction);
    Listen(EngineNotifications::GotServerTime, &ShengjiPanel::ShowGifts);
    OnClick(btn_return, &ShengjiPanel::GoBack, UISound::Cancel);
    OnClick(btn_upgrade_coin, &ShengjiPanel::PayCoins);
    OnClick(btn_upgrade_diam, &ShengjiPanel::PayDiamonds);
    OnClick(btn_quickUpgrade, &ShengjiPanel::FinishWait);
    OnClick(btn_equip, &ShengjiPanel::Upgrade);
    OnClick(bnt_adslevel, &ShengjiPanel::UpgradeByFilm);
    for (const ComponentCategory part : AllParts)
        OnClick(ButtonOf(part).self, [this, part] { ClickPart(part); });
    const PanelAction redraw = WhileAlive([this] { ShowGifts(); });
    OnClick(btn_adscoin.self, [redraw] { RewardManager::Instance()->CoinRewardByVideo(redraw); });
    OnClick(btn_adsdia.self, [redraw] { RewardManager::Instance()->DiamondRewardByVideo(redraw); });
    com_timer->clicked.Set({this, [this] { ShowTip(TranslateText("tip_upgrade_01")); }});
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
}

void ShengjiPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    item_ = PayloadOrDefault<ShengjiPanelItem>();
    const WeaponManager& weapons = *WeaponManager::Instance();
    // Everything below reads weaponData_. A weapon that fails the unlock check is replaced by
    // OwnWeapon.
    weaponData_ = weapons.GetWeaponData(
        weapons.CheckWeaponUnlock(item_.weaponID) ? item_.weaponID : WeaponTrials::OwnWeapon());
    // A part named by the payload counts as a choice already made, so MarkNeeded will not put
    // another in its place.
    needTiaoZhuan_ = item_.part == ComponentCategory::none;
    selectCom_ = item_.part;
    QVSDKManager::Instance()->ShowAdAndVideo(UpgradeInterstitial);
    UpdateWeapon();
    ResetPos();
    RefreshComlistIcon();
    ShowGifts();
    OnShow();
    // Comes after OnShow because a lesson selects its own part and may clear the mission hint that
    // OnShow has just set.
    CheckGuid();
}

void ShengjiPanel::OnShow() {
    UpdateProperty();
    UpdateSign();
    // Has to run before UpdateUpgradeProperty: it may choose the part without drawing it, and it
    // sets the mission whose demands the stat rows read.
    CheckTiaoZhuan();
    UpdateUpgradeProperty();
    const WeaponEntity& row = *weaponData_->weaponEntity;
    // Halloween outranks vip, so a vip Halloween weapon gets 2. For Christmas no tint is set here
    // at all.
    if (const auto festival = static_cast<Festival>(row.festival); festival != Festival::Christmas)
        TintBackground(festival == Festival::Halloween ? 2 : row.vip ? 1 : 0);
}

void ShengjiPanel::ShowGifts() {
    btn_adscoin.Show(ItemType::Coin);
    btn_adsdia.Show(ItemType::Diamond);
}

void ShengjiPanel::GoBack() {
    selectCom_ = ComponentCategory::none;
    FairyUIBase::GoBack();
}

// --- The chosen part

void ShengjiPanel::ClickPart(ComponentCategory part) {
    // A second click on the same part neither redraws nor replays the effects, but the tip for the
    // locked muffler lies outside the test and is repeated.
    if (part != selectCom_) {
        // Set before Select, whose redraw ends in PlayBtnEff and uses the flag up.
        showBtnEff_ = true;
        Select(part);
    }
    if (IsMufflerLocked())
        ShowTip(TranslateText("silencer_tip"));
}

void ShengjiPanel::Select(ComponentCategory part) {
    Choose(part);
    UpdateUpgradeProperty();
}

void ShengjiPanel::Choose(ComponentCategory part) {
    // The part is kept in item_ as well, so that the payload handed to Remember names the current
    // part. The caller owes the redraw.
    selectCom_ = item_.part = part;
    FairyUIManager::Instance()->Remember(item_);
}

void ShengjiPanel::UpdateUpgradeProperty() {
    // Must come first: the stat rows, both prices and the page are all drawn from step_.
    step_ = PartStep::Of(*weaponData_, selectCom_);
    for (const ComponentCategory part : AllParts)
        dynamic_cast<ui::Button&>(*ButtonOf(part).self).SetChosen(part == selectCom_);
    list_atts.Fill(WeaponStat::ShownOf(*weaponData_), {this, &ShengjiPanel::ItemRenderer});
    ShowPrice(*coinPrice, step_.Currency(), step_.Price());
    // IsMufflerFree does not look at the chosen part, so the part is tested here. The words for a
    // free gift replace the 0 and therefore follow ShowPrice.
    const bool isGift = selectCom_ == ComponentCategory::muffler && IsMufflerFree();
    ShowPrice(*diamPrice, ItemType::Diamond, isGift ? 0 : step_.diamCost);
    if (isGift)
        diamPrice->SetTextId("free_title");
    ShowPage();
    UpdateUI();
    UpdateTrans();
    PlayBtnEff();
}

void ShengjiPanel::ShowPage() {
    // Hidden up front, because the early return below does not reach ShowWorkTime.
    icon_time->SetVisible(false);
    text_choose->SetTextId(IsMufflerLocked() ? "silencer_tip" : "upgrade_choose");
    if (selectCom_ == ComponentCategory::none || IsMufflerLocked())
        return control_state->Turn(IsAtItsBest(*weaponData_) ? static_cast<int>(PartStep::State::Best)
                                                             : NoPartPage);
    // One reading of the clock serves the whole page. With a second one the wait could end between
    // the test for Waiting and the sum of the seconds left.
    const Date now = Now();
    control_state->Turn(static_cast<int>(step_.StateAt(now)));
    ShowWorkTime(step_.StateAt(now));
    if (step_.StateAt(now) != PartStep::State::Waiting)
        return;
    text_timer->SetText(HoursToSeconds(static_cast<int>(step_.nextTime->SecondsSince(now))));
    ShowPrice(*quickPrice, ItemType::Diamond, step_.FinishPrice(now));
}

/// What the gunsmith will need, for who is about to pay him.
void ShengjiPanel::ShowWorkTime(PartStep::State state) {
    // The clock icon needs both the Coins state and a wait above 0. With an icon 30 wide the words
    // start at 40, and without it at 0.
    const int minutes = weaponData_->WaitOf(selectCom_);
    const bool isClocked = state == PartStep::State::Coins && minutes > 0;
    icon_time->SetVisible(isClocked);
    if (state != PartStep::State::Waiting) // there the words stand beside a button
        text_time->SetX(isClocked ? icon_time->Size().x + 10 : 0);
    if (state == PartStep::State::Coins)
        text_time->SetText(isClocked ? SayMinutes(minutes) : "");
    else if (state == PartStep::State::CoinsOrDiamonds)
        text_time->SetText(minutes > 0 ? Texts::Say("upgrade_desc05", {SayMinutes(minutes)})
                                       : Texts::Say("upgrade_desc04"));
}

void ShengjiPanel::OnPhysicsStep() {
    // Redraws the countdown and the falling price. step_ can stay as it is, since its state is
    // asked for with a new time; once that is no longer Waiting, ShowPage turns the page and this
    // stops.
    if (control_state->Page() == static_cast<int>(PartStep::State::Waiting))
        ShowPage();
    if (!weaponData_->upgradeData->upgradeDic.empty())
        UpdateSign();
}

// UpgradeByFilm tests the same condition again and answers a refusal with a tip.
void ShengjiPanel::UpdateUI() { bnt_adslevel->SetGreyed(!FilmUpgrades::IsAllowed(*weaponData_, selectCom_)); }

void ShengjiPanel::PlayBtnEff() {
    using enum PartStep::State;
    // Taking the flag makes the effects play once for a click or an upgrade, and not again on
    // redraws caused by events.
    if (!std::exchange(showBtnEff_, false))
        return;
    const auto page = static_cast<PartStep::State>(control_state->Page());
    // Waiting plays the coin, diamond and text effects, Coins the first alone, and Ready or
    // NoPartPage none. The page must have been turned by ShowPage before this.
    const bool hasAll = page == CoinsOrDiamonds || page == Waiting;
    if (hasAll || page == Coins)
        Coin_Upgrade->Play();
    if (hasAll || page == Diamonds)
        Diamond_Upgrade->Play();
    if (hasAll)
        Text_Upgrade->Play();
    if (page == Best)
        Max_Upgrade->Play();
}

// --- The guide

bool ShengjiPanel::IsMufflerLocked() const {
    return selectCom_ == ComponentCategory::muffler && !MissionsManager::Instance()->CheckMissionPass(1, 5);
}

/// The first muffler is a gift, which waits for a weapon that can take one.
bool ShengjiPanel::IsMufflerFree() const {
    // The gift ends once MufflerTip has been counted, which PayDiamonds does as part of the free
    // upgrade.
    return MissionsManager::Instance()->CheckMissionPass(1, 5) &&
           MayOffer(*weaponData_, ComponentCategory::muffler) &&
           VariousTimesManager::Instance()->GetGameTipTimes(MufflerTip) == 0;
}

/// When both lessons are due, the hand stays with the gift.
void ShengjiPanel::CheckGuid() {
    GuidManager& guide = *GuidManager::Instance();
    const bool givesMuffler = IsMufflerFree();
    // Handed over as an action, since the hand should point after the scope tip. With a gift due
    // an empty action goes instead, and the hand is left for the muffler.
    const PanelAction point = WhileAlive([this] { Teach(ComponentCategory::scope, btn_upgrade_coin); });
    if (weaponData_->GetNextLevelData(ComponentCategory::scope))
        guide.TellOnce(ScopeTip, givesMuffler ? PanelAction() : point);
    if (givesMuffler) {
        MarkOnly(ComponentCategory::none);
        Teach(ComponentCategory::muffler, btn_upgrade_diam);
        guide.ShowGameTipWindow(MufflerTip);
    }
}

void ShengjiPanel::Teach(ComponentCategory part, const Ref<ui::Button>& button) {
    // Selecting first puts the part's own price and page on the screen before the hand points at
    // the button.
    Select(part);
    GuidManager::Instance()->ShowGuidPanel_New(button);
}

// --- The ways to a level

void ShengjiPanel::Pay(ItemType currency, int price, const PanelAction& upgrade) {
    GuidManager::Instance()->HideGuidPanel_New();
    // A refused purchase ends here, without effect or sound. After a successful one OnShow works
    // out step_ anew, so the next payment is for the next level.
    if (!BuyPeiJian(weaponData_->id, Texts::Say(PartOffers::TextIdOf(selectCom_)), currency, price, upgrade))
        return;
    showBtnEff_ = true;
    OnShow();
    PlaySound(UISound::GunUp);
}

void ShengjiPanel::PayCoins() {
    // A price of 0 means there is nothing to buy with coins, whereas PayDiamonds lets 0 through
    // for the gift.
    if (step_.Price() > 0)
        Pay(step_.Currency(), step_.Price(), [this] { weaponData_->UpgradeWithCoin(selectCom_); });
}

void ShengjiPanel::PayDiamonds() {
    const bool isGift = selectCom_ == ComponentCategory::muffler && IsMufflerFree();
    if (!isGift && step_.diamCost <= 0)
        return;
    // isGift is captured by value because counting MufflerTip turns IsMufflerFree false. Both tips
    // are counted inside the action, not before Pay, so that asking alone does not use up the
    // gift.
    Pay(ItemType::Diamond, isGift ? 0 : step_.diamCost, [this, isGift] {
        if (isGift)
            for (const char* tip : {MufflerWayTip, MufflerTip})
                VariousTimesManager::Instance()->SetGameTipTimes(tip);
        weaponData_->Upgrade(selectCom_);
    });
}

void ShengjiPanel::FinishWait() {
    // The price is taken at the moment of the click, so it may be below the one last drawn.
    if (step_.nextTime)
        Pay(ItemType::Diamond, step_.FinishPrice(Now()), [this] { weaponData_->Upgrade(selectCom_); });
}

void ShengjiPanel::Upgrade() {
    GuidManager::Instance()->HideGuidPanel_New();
    // Asks for no payment, so the caller must have settled that the level is due.
    weaponData_->Upgrade(selectCom_);
    showBtnEff_ = true;
    OnShow();
}

void ShengjiPanel::UpgradeByFilm() {
    if (!FilmUpgrades::IsAllowed(*weaponData_, selectCom_))
        return FairyUIManager::Instance()->ShowTipWindow(FilmUpgrades::AreLeft() ? "upgrade_onefilm"
                                                                                 : "event_noround");
    AskForFilm(FilmUpgrades::Placement, WhileAlive([this] {
                   const Preferences::OneFlush together;
                   // Counted before Upgrade, whose redraw asks IsAllowed again to grey the film
                   // button.
                   FilmUpgrades::Count(weaponData_->id, selectCom_);
                   Upgrade();
                   PlaySound(UISound::Click);
               }));
}
