/*
 * Runs the choices and actions of the weapon library. DoShowAnimation fills the list with one
 * class of weapons and brings one of them into focus; Select keeps it in selected_, which the
 * button handlers and UpdateInfo dereference without a check, so a Focus must have succeeded
 * before they run. A purchase goes through BuyWeapon to Celebrate, which lets the figures grow by
 * means of replaced_ and grown_. A separate chain, from CheckGuid through GiveFirstCoins and
 * AwaitFirstCoins back to CheckGuid, leads a new player to a first purchase.
 */
#include "screens/arsenal/library/WuqikuPanel.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Arsenal.h"
#include "engine/files/Preferences.h"
#include "host/GameEvents.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/ExMissionMgr.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/arsenal/upgrade/ShengjiPanel.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(WuqikuPanel, btn_return, btn_equip, btn_coinCost, btn_diamCost, btn_upgrade, btn_adstrial,
       btn_sugarshop, coinPrice, diamPrice, trialFilm, list_weapon, list_atts, graph_weapon, tier,
       graph_screen, com_lock, Image_Effect, text_name, text_about, text_lock, text_lockfestival, text_timer,
       c1, parts, trial, rarity, festival, bought)

namespace {

constexpr int LibraryInterstitial = 3;
constexpr float TouchSpeed = 3; ///< degrees for each move of the finger
constexpr const char* JackpotWeapon = "205";
constexpr const char *GiftTip = "tip002", *BuyTip = "tip003";
constexpr int GiftCoins = 600;
constexpr float CelebrationSeconds = 1.2f;

} // namespace

// Works on its own vector, so erasing and sorting leave the manager's list as it is. Weapons whose
// row isn't in use are dropped along with those of other types.
std::vector<WeaponManager::Weapon> WuqikuPanel::WeaponsOf(WeaponType type) {
    std::vector<WeaponManager::Weapon> weapons = WeaponManager::Instance()->All();
    std::erase_if(weapons, [type](const WeaponManager::Weapon& weapon) {
        return !weapon->weaponEntity->use || WeaponManager::GetWeaponType(weapon->id) != type;
    });
    // Stable, so weapons with an equal sort value keep the order in which All gave them.
    std::ranges::stable_sort(weapons, {}, [](const auto& weapon) { return weapon->weaponEntity->sort; });
    return weapons;
}

void WuqikuPanel::OnAddEvent() {
    OnClick(btn_return, &WuqikuPanel::GoBack, UISound::Cancel);
    OnClick(btn_equip, &WuqikuPanel::Equip, UISound::GunEquiped);
    // The price is looked up at the press, for the weapon selected at that moment. When the
    // handlers are bound, selected_ may still be null.
    OnClick(btn_coinCost, [this] { BuyWeapon(ItemType::Coin, LibraryPrice(*selected_).coin); });
    OnClick(btn_diamCost, [this] { BuyWeapon(ItemType::Diamond, LibraryPrice(*selected_).diamond); });
    OnClick(btn_upgrade, &WuqikuPanel::GoToUpgrade);
    OnClick(btn_adstrial, &WuqikuPanel::OnClickTrailWeaponVideo);
    OnClick(btn_sugarshop, &WuqikuPanel::GoToSugarShop);
    graph_screen->touchBegan.Set({this, &WuqikuPanel::BeginDrag});
    graph_screen->touchMoved.Set({this, &WuqikuPanel::Drag});
    graph_screen->touchEnded.Set({this, [this] { isTouch_ = false; }});
    Listen(EngineNotifications::WeaponUpdate, &WuqikuPanel::WeaponChanged);
    Listen(EngineNotifications::VipColorFilter, &WuqikuPanel::VipCallback);
}

void WuqikuPanel::DoShowAnimation() {
    // Select compares with the old selection and draws only on a change. Clearing it makes the
    // first Focus count as one, even for the weapon that was shown last time.
    selected_ = nullptr;
    FairyUIBase::DoShowAnimation();
    const auto [asked, chosen] = PayloadOrDefault<WuqiKuWindowItem>();
    const WeaponType type =
        asked == WeaponType::Special ? asked : WeaponType::Sniper; // the camera has no list
    btn_return->SetTextId(type == WeaponType::Special ? "special_title" : "sniper_title");
    weaponDataList_ = WeaponsOf(type);
    list_weapon.Fill(weaponDataList_, {this, &WuqikuPanel::ShowCell});
    QVSDKManager::Instance()->ShowAdAndVideo(LibraryInterstitial);
    Image_Effect->SetVisible(false);
    // The weapon named by the payload goes first, then the one that the reason for opening asks
    // for, then the first of the list. The last step needs a list that isn't empty.
    if (!Focus(chosen) && !Focus(WantedWeapon()))
        Focus(weaponDataList_.front()->id);
    // Stands after the focus because FetchGift looks at selected_. The result doesn't matter here:
    // with no gift the page simply stays as it is.
    if (FairyUIManager::Instance()->CurTiaoZhuanType() == TiaoZhuanType::ChooseToBuyGun)
        FetchGift();
    CheckGuid();
    btn_sugarshop->SetVisible(Campaign::IsOpen(Campaign::Door::CandyShop));
    if (GameController::SendsAnalytics())
        GameEvents::sendEnterRolePage();
}

// --- Which weapon is shown

std::string WuqikuPanel::WantedWeapon() const {
    const WeaponManager& weapons = *WeaponManager::Instance();
    // The answer may be a weapon of the other class, which this list lacks. Focus then returns
    // false and DoShowAnimation falls back to the first cell.
    switch (FairyUIManager::Instance()->CurTiaoZhuanType()) {
    case TiaoZhuanType::ChooseToBuyGun: return WeaponForMission();
    case TiaoZhuanType::ArsenalToWeapon: return weapons.pushWeaponID;
    case TiaoZhuanType::PVPToWeapon: return weapons.GetHasMaxWeapon();
    case TiaoZhuanType::JackpotToWeapon: return JackpotWeapon;
    default: return weapons.GetCurWeaponID();
    }
}

/// For the mission chosen on the map. Where none will do, the first of the chapter.
std::string WuqikuPanel::WeaponForMission() const {
    const FairyUIManager& windows = *FairyUIManager::Instance();
    // An extra mission counts only while its entity is set; otherwise the ordinary mission is
    // used, which may be null and is checked below.
    const bool isExtra = windows.uiType == SelectType::Exmission && windows.exEntity;
    const MissionEntity* mission =
        isExtra ? ExMissionMgr::MissionOf(*windows.exEntity) : windows.curmissionEntity;
    if (const auto fitting = mission ? Readiness::For(*mission).Best() : std::nullopt)
        return fitting->weapon->id;
    // The list is already sorted, so this finds the weapon with the lowest sort value among those
    // whose level equals the chapter.
    const auto ofChapter = std::ranges::find(
        weaponDataList_, MissionsManager::Instance()->GetPassMaxChapter(), &WeaponData::GetLevel);
    return ofChapter == weaponDataList_.end() ? "" : (*ofChapter)->id;
}

// Works out the wanted weapon anew at each call, so the answer follows both the selection and the
// state of the arsenal.
bool WuqikuPanel::IsSentForIt() const {
    return FairyUIManager::Instance()->CurTiaoZhuanType() == TiaoZhuanType::ChooseToBuyGun &&
           selected_->id == WantedWeapon();
}

bool WuqikuPanel::Focus(std::string_view weaponID) {
    const auto found = std::ranges::find(weaponDataList_, weaponID, &WeaponData::id);
    if (found == weaponDataList_.end())
        return false;
    // The cells were filled from weaponDataList_ in the same order, so a position in the one is a
    // cell number in the other.
    const auto index = static_cast<int>(found - weaponDataList_.begin());
    Select(index);
    list_weapon->ScrollToCell(index);
    return true;
}

void WuqikuPanel::Select(int index) {
    list_weapon->Choose(index);
    const WeaponManager::Weapon& weapon = weaponDataList_.at(static_cast<std::size_t>(index));
    // Stores type and id together, since DoShowAnimation needs the type to build the list before
    // it can look for the id in it.
    FairyUIManager::Instance()->Remember(
        WuqiKuWindowItem{WeaponManager::GetWeaponType(weapon->id), weapon->id});
    // Puts the new weapon in place before WeaponChanged reads it. A second tap on the same cell
    // ends here, so it neither redraws the page nor breaks off a running celebration.
    if (std::exchange(selected_, weapon) != weapon)
        WeaponChanged();
}

// --- The first rifle is a gift

void WuqikuPanel::CheckGuid() {
    // The guide has two stages, told apart by the tip counters. With GiftTip at 0 the tip and the
    // coins are still to come; with GiftTip at 1 and BuyTip at 0 the coins were given but nothing
    // was bought, so only the price is pointed out. That lets a player who left in between go on
    // at the second stage.
    const VariousTimesManager& times = *VariousTimesManager::Instance();
    const int gifts = times.GetGameTipTimes(GiftTip);
    const bool isUnspent = gifts == 1 && times.GetGameTipTimes(BuyTip) == 0;
    if (!Campaign::IsOpen(Campaign::Door::Weapons) ||
        WeaponManager::Instance()->CheckWeaponUnlock(Campaign::FirstRifle) || (gifts != 0 && !isUnspent))
        return;
    // Must come before PointAtPrice: a changed selection makes UpdateInfo write the weapon's usual
    // description, which would replace the guide's text.
    Focus(weaponDataList_.front()->id);
    if (isUnspent)
        return PointAtPrice();
    QVSDKManager::Instance()->GuideLog(GuideStep::GuideEnterWeaponPanel);
    GuidManager::Instance()->ShowGameTipWindow(GiftTip, WhileAlive([this] { GiveFirstCoins(); }));
}

void WuqikuPanel::GiveFirstCoins() {
    {
        // The mark and the coins are written within the life of this guard, which ends before the
        // reward window opens. If the coins were kept but the mark lost, CheckGuid would start the
        // gift again.
        const Preferences::OneFlush together;
        VariousTimesManager::Instance()->SetGameTipTimes(GiftTip);
        ItemManager::Instance()->AddItem(ItemType::Coin, GiftCoins);
    }
    FairyUIManager::Instance()->ShowGetRewardWindow(
        {.listGetRewardItems = {{GetRewardType::Item, "Coin", GiftCoins}},
         .closeAction = WhileAlive([this] { AwaitFirstCoins(); })});
}

/// The next tip and its mask would hide their flight into the bar.
void WuqikuPanel::AwaitFirstCoins() {
    const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    // The three times are added because the steps follow one another. The window may be hidden
    // when they are over, hence the check before the guide goes on.
    AfterRealSeconds(feel.FirstRewardFlyTime + feel.SecondRewardFlyTime + feel.RewardTextTrunTime, [this] {
        if (mainUI->IsVisible())
            CheckGuid();
    });
}

void WuqikuPanel::PointAtPrice() {
    // Stays only until the next UpdateInfo, which sets the weapon's own description again.
    text_about->SetTextId("first_rifle_desc");
    GuidManager::Instance()->ShowGuidPanel_New(btn_coinCost);
}

// --- What the player does

void WuqikuPanel::BeginDrag() {
    // Holds back the slow turning in OnFrame until touchEnded clears it, so that the two don't
    // work against each other.
    isTouch_ = true;
    EngineNotifications::RaiseZhuangTaiAction();
}

void WuqikuPanel::Drag(const ui::Touch& touch) {
    // Only the direction of the finger counts, not its speed: a move by -2 and one by -40 both
    // turn the model by 3 degrees.
    if (touch.way != glm::vec2(0))
        graph_weapon.Turn(touch.way.x < 0 ? TouchSpeed : -TouchSpeed);
}

void WuqikuPanel::Equip() {
    WeaponTrials::Cancel();
    WeaponManager::Instance()->SelectWeapon(selected_->id);
    UpdateInfo();
}

/// What the player is sent here for, or would pay for, may lie on the map as a gift that he has won.
bool WuqikuPanel::FetchGift() const {
    // Null when no level gives this weapon. BuyWeapon stops on true, so a weapon that waits as a
    // gift isn't paid for.
    const MissionEntity* level = Campaign::LevelThatGives(selected_->id);
    if (level)
        Campaign::TakeGift(*level);
    return level;
}

void WuqikuPanel::BuyWeapon(ItemType currency, int price) {
    if (FetchGift())
        return;
    // The first press that gets past the gift check ends the guide's second stage: with BuyTip
    // counted, CheckGuid no longer points at the price.
    if (VariousTimesManager& times = *VariousTimesManager::Instance(); times.GetGameTipTimes(BuyTip) == 0) {
        QVSDKManager::Instance()->GuideLog(GuideStep::GuideGetWeapon);
        times.SetGameTipTimes(BuyTip);
        Image_Effect->SetVisible(true);
    }
    GuidManager::Instance()->HideGuidPanel_New();
    const WeaponManager& weapons = *WeaponManager::Instance();
    // Read before Make, because the purchase equips the new weapon and the current one would then
    // be the wrong one to compare with. The copied pointer keeps the old weapon at hand for
    // Celebrate.
    const WeaponManager::Weapon inHand = weapons.GetCurWeaponData();
    const bool isOwned = weapons.CheckWeaponUnlock(inHand->id);
    const WeaponPurchase purchase{
        .weaponID = selected_->id, .currency = currency, .price = price, .equips = true, .isShown = false};
    // A weapon in hand that isn't owned is no fair starting point, so null is passed and ShowStat
    // picks a start of its own.
    if (purchase.Make())
        Celebrate(isOwned ? inHand : nullptr);
}

/// It turns once on its stage, while its figures grow from those of the one before.
void WuqikuPanel::Celebrate(WeaponManager::Weapon before) {
    AudioManager::Instance()->PlaySound(UISound::GunEquiped);
    replaced_ = std::move(before);
    // Set before UpdateInfo, so that the first drawing already shows the old figures and the new
    // ones don't flash up.
    grown_ = 0;
    UpdateInfo();
    bought->Play();
    // Tied to list_atts, by which WeaponChanged finds and stops it when another weapon is chosen
    // halfway.
    ui::Tween::Run(0.f, 1.f, CelebrationSeconds)
        .For(*list_atts)
        .OnStep({this, &WuqikuPanel::Grow})
        .OnEnd({this, &WuqikuPanel::ForgetReplaced});
}

void WuqikuPanel::Grow(ui::Tween& tween) {
    // Turns by the progress since the last step, so the steps add up to one full circle at any
    // frame rate. From 0.1 to 0.25 it is 360 * 0.15 = 54 degrees.
    graph_weapon.Turn(360 * (tween.Value() - grown_));
    grown_ = tween.Value();
    ShowStats();
}

void WuqikuPanel::ForgetReplaced() {
    // Rival finds nothing to compare an owned weapon with once this is null, so the last drawing
    // drops the differences.
    replaced_ = nullptr;
    ShowStats();
}

/// Without a trial left the page takes the button away.
void WuqikuPanel::OnClickTrailWeaponVideo() {
    if (WeaponTrials::IsTried(selected_->id))
        return FairyUIManager::Instance()->ShowTipWindow("on_trial");
    // The id is captured at the press, so the trial goes to that weapon even if the selection
    // changes before the film ends.
    AskForFilm(TrialPlacement, WhileAlive([this, id = selected_->id] {
                   WeaponTrials::Begin(id);
                   UpdateInfo();
               }));
}

void WuqikuPanel::GoToUpgrade() {
    FairyUIManager::Instance()->GoTo(PanelName::ShengjiPanel, TiaoZhuanType::WeaponToUpgrade,
                                     ShengjiPanelItem{.weaponID = selected_->id});
}

void WuqikuPanel::GoToSugarShop() {
    FairyUIManager::Instance()->GoTo(PanelName::SugarShopPanel, TiaoZhuanType::WuqiToSugar);
}

void WuqikuPanel::GoBack() {
    GuidManager::Instance()->HideGuidPanel_New(); // before the next screen brings its own
    FairyUIBase::GoBack();
}
