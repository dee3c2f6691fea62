/*
 * Runs the hub. OnAddEvent wires the buttons, the figure, the tiles, the balloon and the news;
 * DoShowAnimation brings all of it up to date at each show and then hands Interruptions a list of
 * what may come by itself. The panel's own Show methods only read the managers and set widgets, so
 * news can call them again at any time. Offers that must not repeat spend a flag when they are
 * asked, one kept in this panel and the others in managers.
 */
#include "screens/frontend/home/HomePanel.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/agent/AgentStart.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/LateRewards.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/frontend/home/UpgradeHand.h"
#include "screens/frontend/map/ChoosePanel.h"

FIELDS(HomePanel, graph_hudtouch, figure, btn_campaign, btn_agent, btn_weapon, btn_upgrade, btn_equip,
       btn_activity, btn_sugarshop, btn_sign, btn_christmas, btn_masks, extras, balloon)

namespace {

constexpr int FirstRifleLevel = 3, SignInLevel = 3, DailyWeaponLevel = 6; ///< of the first chapter
constexpr float DailyWeaponShare = 0.8f;                                  ///< of its price
constexpr int LeastCandy = 5;                                             ///< fewer pay nothing
constexpr int MostInABadge = 99;

bool HasPassed(int level) { return MissionsManager::Instance()->CheckMissionPass(1, level); }

bool IsFairOpen() { return FestivalManager::Instance()->GetChristmasEndTime() > 0; }

// Worked out anew at each show, because it goes into the list for Interruptions. It is 0 when the
// id of the day leads to no weapon, so the list can be built without one.
int PriceOfTheDay() {
    const WeaponManager& weapons = *WeaponManager::Instance();
    const WeaponManager::Weapon weapon = weapons.GetWeaponData(weapons.pushWeaponID);
    return weapon ? LibraryPrice(*weapon).diamond : 0;
}

/// Without a guide no tip is waited for.
bool WasTold(std::string_view tip) { return VariousTimesManager::Instance()->GetGameTipTimes(tip) != 0; }

/// The library has them.
bool OwesFirstLessons() { return !WasTold("tip002") || !WasTold("tip003"); }

// The hand is put away first, as it may be pointing at this very button. While either library
// lesson is untold the way leads straight to the sniper rifles in the library, and afterwards to
// the arsenal.
void OpenWeapons() {
    GuidManager::Instance()->HideGuidPanel_New();
    if (OwesFirstLessons())
        return OpenLibrary(TiaoZhuanType::HomeToWeapon, WeaponType::Sniper);
    FairyUIManager::Instance()->GoTo(PanelName::ArsenalPanel, TiaoZhuanType::HomeToWeapon);
}

} // namespace

void HomePanel::OnAddEvent() {
    JoinWays();
    JoinFigure();
    extras.Join(*this);
    balloon.Join(*this);
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    Listen(EngineNotifications::SevenAction, &HomePanel::ShowDays);
    Listen(EngineNotifications::GotServerTime, &HomePanel::ShowDays); // midnight comes while he stands there
    Listen(EngineNotifications::HalloweenRefresh, &HomePanel::ShowDays);
    // The same news needs both methods: the tile of the masks is drawn in ShowDays, the doors and
    // weapon badges in ShowWays.
    Listen(EngineNotifications::HalloweenRefresh, &HomePanel::ShowWays);
    Listen(EngineNotifications::ItemChanged, &HomePanel::CountBoxes);
}

void HomePanel::JoinWays() {
    OnDecision(btn_campaign, [] { ShowPanel(PanelName::NewChoosePanel); });
    OnClick(btn_agent, &HomePanel::PlayAgent);
    OnDecision(btn_weapon.self, OpenWeapons);
    OnDecision(btn_equip.self, [] { ShowPanel(PanelName::EquipmentPanel); });
    OnDecision(btn_activity.self, [] { ShowPanel(PanelName::ActivityPanel); });
    OnDecision(btn_sugarshop.self, [] {
        FairyUIManager::Instance()->GoTo(PanelName::SugarShopPanel, TiaoZhuanType::HomeToSugar);
    });
    OnDecision(btn_upgrade.self, [] { OpenUpgrade(TiaoZhuanType::HomeToUpgrade); });
    OnClick(btn_sign.self, [] { SevenDayManager::Instance()->BtnClickAction(); });
    OnClick(btn_christmas.self, [] { ShowPanel(PanelName::ChrisCharacterWindow); });
    OnClick(btn_masks.self, [] {
        // ShowDays picks the label of this button by the same test, so text and destination agree.
        // Change both together.
        if (FestivalManager::Instance()->HasGiftLeft())
            ShowPanel(PanelName::HalloweenSignWindow);
        else
            ChoosePanel::OpenFor(MissionType::Photo);
    });
}

/// Into the highest region that is open. Somebody who has never looked at his gear is sent there once, and
/// before his first run he hears what it is.
void HomePanel::PlayAgent() {
    GuidManager& guide = *GuidManager::Instance();
    const auto toTheGear = WhileAlive([this] { GuidManager::Instance()->ShowGuidPanel_New(btn_equip.self); });
    // If tip029 stays untold, a first press tells tip032 and then points at the gear, a second
    // tells tip028 and then starts the run, and a third starts it directly.
    if (!WasTold("tip029") && guide.TellOnce("tip032", toTheGear))
        return;
    const PanelAction play =
        WhileAlive([this] { AgentStart::Play(AgentMgr::Instance()->GetMaxUnlockRegion(), *mainUI); });
    // The run is handed to the tip as its sequel and called here only when no tip is told, so one
    // press never starts it twice.
    if (!guide.TellOnce("tip028", play))
        play();
}

void HomePanel::JoinFigure() {
    // The figure is looked up at each press and swipe, not once here: it is built only when the
    // terrace shows, and may be missing altogether.
    figure->clicked.Set({this, [this] {
                             if (EqimentPlayerCtrl* robin = terrace_.Figure())
                                 robin->DanceEditor();
                         }});
    figure->Swipe().moved.Add({this, [this](glm::vec2 move) {
                                   if (EqimentPlayerCtrl* robin = terrace_.Figure())
                                       robin->Swipe(move);
                               }});
    Listen(EngineNotifications::EquipChanged, &HomePanel::DressFigure);
    Listen(EngineNotifications::WeaponEquiped, &HomePanel::ArmFigure);
    Listen(EngineNotifications::WeaponUpdate, &HomePanel::ArmFigure);
}

// The order matters. The terrace and all tiles are drawn before Interruptions is asked, because
// the hand needs visible buttons and OfferPass reads a badge that extras.Show has just set.
void HomePanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    LotteryManager::Instance()->GotServerTimeCallback();
    SevenDayManager::GetSevenDayReward();
    terrace_.Show();
    ShowWays();
    ShowDays();
    extras.Show();
    balloon.Show();
    // Runs from late rewards, through the lessons and offers, down to the hand at a new door. Each
    // entry answers whether it brought something, so one that does nothing has to return false.
    Interruptions::Instance()->Come(*this, {{[] { return LateRewards::Instance()->Tell(); }},
                                            {[this] { return PointAtFirstRifle(); }},
                                            {[this] { return PointAtUpgrade(btn_upgrade.self); }},
                                            {OfferWeapon, PriceOfTheDay()},
                                            {[this] { return OfferExchange(); }},
                                            {OfferFair},
                                            {[this] { return OfferPass(); }},
                                            {[this] { return PointAtNewDoor(); }}});
}

void HomePanel::ShowWays() {
    using Campaign::Door;
    // The campaign button has no entry, so the player can start a mission however few doors are
    // open. The agent button has its own method because its look changes too.
    const std::pair<const ui::View*, Door> doors[]{{&btn_weapon, Door::Weapons},
                                                   {&btn_upgrade, Door::Upgrades},
                                                   {&btn_equip, Door::Gear},
                                                   {&btn_activity, Door::Events},
                                                   {&btn_sugarshop, Door::CandyShop}};
    for (const auto& [way, door] : doors)
        way->self->SetVisible(Campaign::IsOpen(door));
    ShowAgent();
    const std::string own = WeaponTrials::OwnWeapon();
    const auto isReady = [](const WeaponManager::Weapon& weapon) {
        return weapon->IsUnlock() && HasReadyPart(*weapon, TimeMgr::Instance()->NowTime());
    };
    // Both badges go out first, since the loop only lights them. If the own weapon has no ready
    // part but another unlocked one does, btn_weapon alone is lit.
    btn_upgrade.badge->SetVisible(false);
    btn_weapon.badge->SetVisible(false);
    for (const WeaponManager::Weapon& weapon : WeaponManager::Instance()->All())
        if (isReady(weapon))
            (weapon->id == own ? btn_upgrade : btn_weapon).badge->SetVisible(true);
    btn_activity.badge->SetVisible(!WasTold("tip018"));
    ShowBoxes();
}

/// When the day's free runs are used up, the next one begins with a film.
void HomePanel::ShowAgent() {
    const AgentMgr& agent = *AgentMgr::Instance();
    // Free runs come before film runs. When neither is left this is false as well, and the button
    // keeps its plain look.
    const bool needsFilm = !agent.HasFreeStart() && agent.HasStartForFilm();
    btn_agent->SetVisible(Campaign::IsOpen(Campaign::Door::Runs));
    btn_agent->SetIcon(needsFilm ? "video" : "person");
    btn_agent->Get<ui::Controller>("look").Turn(needsFilm ? "ad" : "secondary");
}

void HomePanel::ShowBoxes() {
    const int boxes = BoxManager::Instance()->NowBoxNum();
    btn_equip.badge->SetVisible(boxes != 0);
    // 120 boxes read as 99. The cap is for the text alone; whether the badge shows depends on the
    // true count.
    btn_equip.badge->SetText(std::min(boxes, MostInABadge));
}

void HomePanel::ShowDays() {
    const SevenDayManager& gifts = *SevenDayManager::Instance();
    // The comparison includes the last day, so the button goes only when the count has run past
    // it.
    btn_sign.self->SetVisible(HasPassed(SignInLevel) && gifts.ReturnSignDay() <= SevenDayManager::Days);
    btn_sign.badge->SetVisible(gifts.RedPointShow());
    btn_christmas.self->SetVisible(IsFairOpen());
    const FestivalManager& masks = *FestivalManager::Instance();
    btn_masks.self->SetVisible(Campaign::IsOpen(Campaign::Door::PhotoJobs));
    btn_masks.self->SetTextId(masks.HasGiftLeft() ? "home_masks" : "home_photos");
    btn_masks.badge->SetVisible(masks.HasNews());
}

// --- What comes by itself

/// For who ended the program before he bought it.
bool HomePanel::PointAtFirstRifle() {
    // Due only between 1-3 and 1-4, with a lesson still untold and the rifle not yet unlocked.
    // Passing 1-4 ends it for good, even without the rifle.
    const bool isDue = HasPassed(FirstRifleLevel) && !HasPassed(FirstRifleLevel + 1) && OwesFirstLessons() &&
                       !WeaponManager::Instance()->CheckWeaponUnlock(Campaign::FirstRifle);
    if (isDue)
        GuidManager::Instance()->ShowGuidPanel_New(btn_weapon.self);
    return isDue;
}

bool HomePanel::PointAtNewDoor() {
    using Campaign::Door;
    // The chain stops at the first door that gets the hand, so one call marks at most one door as
    // shown. The others keep their turn for a later visit.
    return PointAtDoor(*this, Door::Events, btn_activity.self) ||
           PointAtDoor(*this, Door::Pass, extras.btn_pass.self) || PointAtDoor(*this, Door::Runs, btn_agent);
}

/// The window closes at once when there is no weapon of the day, or when it is owned by now.
bool HomePanel::OfferWeapon() {
    WeaponManager& weapons = *WeaponManager::Instance();
    // The exchange stands last on purpose: a player who is still short of the level or the tip
    // does not use up the offer. Once the flag is set, later calls return false here.
    if (!HasPassed(DailyWeaponLevel) || !WasTold("tip007") || std::exchange(weapons.PushWeapon, true))
        return false;
    FairyUIManager& windows = *FairyUIManager::Instance();
    windows.ShowPanelNew(PanelName::NewWeaponShow,
                         NewWeaponShowItem{WeaponShowGunType::Daily, weapons.pushWeaponID, DailyWeaponShare});
    // Asked after the opening, so a window that has closed itself counts as not shown.
    return windows.PanelIsShow(PanelName::NewWeaponShow);
}

/// Its shop takes far less for the same.
bool HomePanel::OfferExchange() {
    // Here the flag is spent first, so only the first question counts for this panel, even if a
    // later condition fails. Five candies are enough for the offer, four are not.
    return std::exchange(isExchangeDue_, false) && !Campaign::IsOpen(Campaign::Door::CandyShop) &&
           ItemManager::Instance()->GetItem(ItemType::Candy) >= LeastCandy &&
           FairyUIManager::Instance()->ShowPanelNew(PanelName::SugarSwitchWindow);
}

/// Once a run.
bool HomePanel::OfferFair() {
    FairyUIManager& windows = *FairyUIManager::Instance();
    // The fair is tested before the flag, so a call while it is closed leaves the offer for later.
    return IsFairOpen() && !std::exchange(windows.autoChrisWindowShowed, true) &&
           windows.ShowPanelNew(PanelName::ChrisCharacterWindow);
}

bool HomePanel::OfferPass() {
    FairyUIManager& windows = *FairyUIManager::Instance();
    // A lit badge on screen stands for something to collect and an open pass, so neither is
    // checked again. The flag comes last and is spent only when the window really opens.
    if (TestNeed::Instance()->CloseGamePassWindow || !extras.btn_pass.badge->IsOnScreen() ||
        std::exchange(windows.autoGamePassWindowShowed, true))
        return false;
    ShowPanel(PanelName::GamePassPanel);
    return true;
}
