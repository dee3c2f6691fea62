/*
 * Draws a card for each row of the activity table and keeps the choice, the play button and the
 * cards in step. DoShowAnimation settles the choice and the agent region, sorts the modes and
 * draws them; the rewards of a finished run and the offer of a launcher come last. ShowCards is
 * the full redraw: it empties fetched_, lets the cards fill it again and ends in Select. OnFrame
 * watches fetched_ and redraws once a mode is ready. The play button starts whatever selectType_
 * holds.
 */
#include "screens/liveops/hub/ActivityPanel.h"

#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/bundles/BundlesManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Progress.h"
#include "data/tables/Activities.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(ActivityPanel, list_mode, gloader_bg, graph_hudtouch, btn_return, btn_play, btn_pvpshop, btn_rank,
       btn_equipment, lab_remain, nick, text_ce)

namespace {

constexpr int CoinsOfRange = 3, CoinsOfRegion = 1; ///< shown beside those of chapter and region

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

} // namespace

void ActivityPanel::OnAddEvent() {
    Listen(EngineNotifications::BundleLoaded, &ActivityPanel::BundleLoadedCallback);
    Listen(EngineNotifications::ItemChanged, &ActivityPanel::CountTickets);
    gloader_bg->SetIcon(FairyUIManager::GetPanelBGPhotoPath("ActivityBg"));
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    JoinWays();
    // StartPlay may end in a tip, a window or a film instead of a load. The decision is then
    // undone, so that the button can be used again.
    OnDecision(btn_play, [this] {
        StartPlay(selectType_);
        if (!LoadingSceneManager::IsLoading())
            UndoDecision();
    });
}

void ActivityPanel::JoinWays() {
    OnClick(btn_return, &ActivityPanel::GoBack, UISound::Cancel);
    OnClick(btn_pvpshop, [] { ShowPanel(PanelName::PvpShopPanel); });
    OnClick(btn_rank, [] {
        Windows().SetMode(RankMode::AGENT_Normal);
        ShowPanel(PanelName::NewrankPanel);
    });
    OnClick(btn_equipment, [] {
        GuidManager::Instance()->HideGuidPanel_New();
        ShowPanel(PanelName::EquipmentPanel);
    });
}

void ActivityPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    VariousTimesManager::Instance()->SetActivityTime();
    // The exchange empties the request, so it counts for one opening only. It goes before the mode
    // last pressed; with neither, the panel keeps its former choice.
    const ActivityType asked = std::exchange(Windows().activityType, ActivityType::None);
    if (asked != ActivityType::None)
        selectType_ = asked;
    else if (Windows().curActivityType != ActivityType::None)
        selectType_ = Windows().curActivityType;
    // Must come before ShowCards: the region decides the coins on the agent card and, through
    // ContentId, the content that the mode needs.
    agent_Normal_Region_ = AgentMgr::Instance()->GetMaxUnlockRegion();
    ActlistSort();
    // Lets each mode that is not ready be requested afresh at this opening.
    asked_.clear();
    ShowCards();
    ShowPlayer();
    CheckGameEnd();
    EngineNotifications::RaiseEquipment();
}

void ActivityPanel::OnLanguageChange() {
    if (mainUI->IsVisible() && !actTypelist_.empty())
        ShowCards();
}

void ActivityPanel::BundleLoadedCallback(const ManifestBundle&) {
    // A hidden panel can skip this, since DoShowAnimation draws all cards anyway.
    if (mainUI->IsVisible() && LoadingSceneManager::Instance()->loadType == LoadType::Ui)
        ShowCards();
}

void ActivityPanel::ShowPlayer() {
    const int boxes = BoxManager::Instance()->NowBoxNum();
    lab_remain->SetVisible(boxes != 0);
    lab_remain->SetText(boxes);
    nick->SetText(GameManager::Instance()->NickName());
    text_ce->SetText(EquipmentManager::Instance()->GetAllFightPower());
}

/// What the last run of an agent has brought is his already, and is listed here. The word on a mode that it
/// has opened waits until then.
void ActivityPanel::CheckGameEnd() {
    const RewardList& won = AgentMgr::Instance()->rewardCode;
    if (won.empty())
        return OfferLauncher({});
    // The second ShowCards is needed: the first ran while rewardCode was still full, and
    // ShowLockAnimation holds back for as long as it is. The clearing below stands outside goOn,
    // so it happens even if the panel has gone by then.
    const PanelAction goOn = WhileAlive([this] { OfferLauncher([this] { ShowCards(); }); });
    ItemManager::ShowRewardWindow(won, [goOn] {
        AgentMgr::Instance()->rewardCode.clear();
        goOn();
    });
}

/// To an agent who has none of his own, after the first run of a day. The library takes less from then on
/// only.
void ActivityPanel::OfferLauncher(PanelAction next) {
    constexpr const char* launcher = AgentMgr::OfferedLauncher;
    const WeaponManager::Weapon weapon = WeaponManager::Instance()->GetWeaponData(launcher);
    // Returns whether the offer was shown. ShowPanelTime is raised and saved before the window
    // opens, so the check for 0 fails from then on and the offer does not repeat.
    const auto open = [] {
        AgentMgr& agent = *AgentMgr::Instance();
        if (agent.agentFreeCount != 1 || agent.ShowPanelTime != 0 ||
            WeaponManager::Instance()->CheckWeaponUnlock(launcher))
            return false;
        ++agent.ShowPanelTime;
        agent.SaveCount();
        Windows().ShowPanelNew(
            PanelName::NewWeaponShow,
            NewWeaponShowItem{.Guntype = WeaponShowGunType::Daily, .WeaponId = launcher, .offered = 0.8f});
        return true;
    };
    // Without weapon data the offer is entered with 0 diamonds.
    Interruptions::Instance()->Come(
        *this, {{.open = open, .diamonds = weapon ? Discounted(weapon->GetUnlockPrice().diamond) : 0}},
        std::move(next));
}

// --- The cards

/// Open ones first.
void ActivityPanel::ActlistSort() {
    // The place of a row in the table is its ActivityType, so the table must keep the order of the
    // enum. The partition is stable: with 0 and 2 open and 1 closed, the wall reads 0, 2, 1.
    actTypelist_.clear();
    for (int row = 0; row < static_cast<int>(ConfigManager::Instance()->lstActivityEntity.size()); ++row)
        actTypelist_.push_back(static_cast<ActivityType>(row));
    std::ranges::stable_partition(actTypelist_,
                                  [](ActivityType type) { return EventMode::Of(type).isOpen(); });
}

void ActivityPanel::ShowCards() {
    // Emptied first, because ShowDownload adds the waiting cards again as they are drawn.
    fetched_.clear();
    list_mode.Fill(actTypelist_, {this, &ActivityPanel::ShowCard});
    // A choice whose content is not ready falls back to None, which also hides the play button.
    Select(selectType_ != ActivityType::None && IsReady(selectType_) ? selectType_ : ActivityType::None);
}

void ActivityPanel::ShowCard(const btn_mode& card, ActivityType type) {
    const EventMode& mode = EventMode::Of(type);
    card.ShowWords(RowOf(type));
    card.ShowLock(mode.opensWith, mode.isOpen());
    card.activityMode->Turn(static_cast<int>(type));
    card.ShowReset();
    ShowCost(card, type);
    if (type == ActivityType::Agent)
        ShowRegion(card);
    // The handlers hold copies of the card, since they run long after this call has returned.
    OnClick(card.btn_chapter_last, [this, card] { ChangeRegion(card, -1); });
    OnClick(card.btn_chapter_next, [this, card] { ChangeRegion(card, 1); });
    OnClick(card.btn_info, [type] { Windows().ShowActivityWindow({&RowOf(type)}); });
    card.self->clicked.Set({this, [this, type] { Press(type); }});
    ShowDownload(card, type);
}

void ActivityPanel::ShowCost(const btn_mode& card, ActivityType type) const {
    const EventMode& mode = EventMode::Of(type);
    // With 4 as the highest passed chapter the range shows 4 + 3 = 7 coins; agent region 2 shows 2
    // + 1 = 3; the other modes pass 0.
    const int coins = type == ActivityType::ShootRange
                          ? MissionsManager::Instance()->GetPassMaxChapter() + CoinsOfRange
                      : type == ActivityType::Agent ? agent_Normal_Region_ + CoinsOfRegion
                                                    : 0;
    card.ShowPay(mode.badge, coins);
    if (mode.rounds)
        card.ShowRounds(mode.rounds());
    else
        card.ShowTicket();
}

void ActivityPanel::CountTickets(ItemType item, int /*count*/) {
    if (item != ItemType::Ticket)
        return;
    // The place moves on even where At has no card, so it stays in step with actTypelist_.
    for (int place = 0; const ActivityType type : actTypelist_)
        if (const auto card = list_mode.At(place++))
            ShowCost(*card, type);
}

void ActivityPanel::ShowRegion(const btn_mode& card) const {
    const AgentMgr& agent = *AgentMgr::Instance();
    const AgentMgr::NormalElement* region = agent.GetNormalElement(agent_Normal_Region_);
    card.ShowRegion(region ? region->title : "", agent_Normal_Region_ > agent.GetMaxUnlockRegion());
    // An arrow shows only if there is a region on its side. A locked region counts too;
    // ChangeRegion turns that step down with a tip.
    card.btn_chapter_last->SetVisible(agent.GetNormalElement(agent_Normal_Region_ - 1));
    card.btn_chapter_next->SetVisible(agent.GetNormalElement(agent_Normal_Region_ + 1));
}

void ActivityPanel::ChangeRegion(const btn_mode& card, int step) {
    const AgentMgr& agent = *AgentMgr::Instance();
    const int region = agent_Normal_Region_ + step;
    if (!agent.GetNormalElement(region))
        return;
    if (region > agent.GetMaxUnlockRegion())
        return ShowTip(TranslateText("event_lockedregion"));
    // Set only after both checks, so a refused step leaves the card as it was. The cost is drawn
    // again because the coins depend on the region.
    agent_Normal_Region_ = region;
    ShowRegion(card);
    ShowCost(card, ActivityType::Agent);
}

// --- Modes that have to be fetched

std::string ActivityPanel::ContentId(ActivityType type) const {
    // Follows the region on show, so the agent mode can be ready for one region and not for
    // another.
    return type == ActivityType::Agent    ? std::to_string(agent_Normal_Region_)
           : type == ActivityType::Racing ? std::string(ConstsHelper::RACING_LEVEL_INFINITE)
                                          : "";
}

bool ActivityPanel::IsReady(ActivityType type) const { return EventMode::Of(type).IsReady(ContentId(type)); }

/// A bundle that arrives draws all cards anew.
void ActivityPanel::ShowDownload(const btn_mode& card, ActivityType type) {
    const EventMode& mode = EventMode::Of(type);
    // True for an open mode whose content has yet to arrive. A closed mode is not requested here.
    const bool isFetched = mode.isOpen() && !IsReady(type);
    card.Download->Turn(isFetched ? "fetching" : "here");
    OnClick(card.btn_redownload, [this, card, type] { FetchAgain(card, type); });
    if (isFetched) {
        // The insert succeeds once per opening, so redrawing the wall does not send the request
        // again. FetchAgain goes past this set on purpose of the player's press.
        if (asked_.insert(type).second)
            mode.Request(ContentId(type));
        fetched_.push_back({type, card});
    } else if (mode.isOpen()) {
        ShowLockAnimation(card, type);
    }
}

void ActivityPanel::FetchAgain(const btn_mode& card, ActivityType type) {
    // Presses during the animation are ignored. Readiness is checked again in the callback, as the
    // content may have arrived meanwhile.
    if (!card.redownload->IsPlaying())
        card.redownload->Play({this, [this, type] {
                                   if (!IsReady(type))
                                       EventMode::Of(type).Request(ContentId(type));
                               }});
}

void ActivityPanel::OnFrame() {
    // One ready mode is enough to redraw the whole wall. ShowCards rebuilds fetched_, so the
    // progress of the others waits for the next frame.
    if (std::ranges::any_of(fetched_, [this](const Fetched& each) { return IsReady(each.type); }))
        return ShowCards();
    for (const Fetched& each : fetched_) {
        const BundleDownloadState state = BundlesManager::Instance()->GetDownloadState(
            *EventMode::Of(each.type).content, ContentId(each.type));
        each.card.bar->SetValue(static_cast<float>(state.FProgress()));
        each.card.bar_title->SetText(GameUtil::FormatBytes(state.availableSize, state.totalSize));
    }
}

/// Once for each mode, when it is open for the first time.
void ActivityPanel::ShowLockAnimation(const btn_mode& card, ActivityType type) {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    // Waiting rewards end this before the time is saved, so the mode still has its first showing
    // when CheckGameEnd redraws the cards.
    if (times.GetActivityAnimationTime(type) != 0 || !AgentMgr::Instance()->rewardCode.empty())
        return;
    times.SaveActivityAnimationShow(type);
    GuidManager::Instance()->TellOnce(EventMode::Of(type).tip, [shine = card.newEventShow] {
        if (shine)
            shine->Play();
    });
}

// --- The choice

void ActivityPanel::Press(ActivityType type) {
    // A card still waiting for its content can't be chosen. The mode is also noted in the window
    // manager, from where DoShowAnimation takes it up at the next opening.
    if (!IsReady(type))
        return;
    AudioManager::Instance()->PlaySound(UISound::Set);
    Windows().curActivityType = type;
    Select(type);
}

void ActivityPanel::Select(ActivityType type) {
    selectType_ = type;
    const auto place = std::ranges::find(actTypelist_, type);
    // A type that is not on the wall, as None is meant to be, gives -1 and so no chosen card.
    list_mode->Choose(place == actTypelist_.end() ? -1 : static_cast<int>(place - actTypelist_.begin()));
    btn_play->SetVisible(type != ActivityType::None && EventMode::Of(type).isOpen());
    UpdateBtnPlayState();
}

void ActivityPanel::UpdateBtnPlayState() {
    if (selectType_ == ActivityType::None)
        return;
    const EventMode& mode = EventMode::Of(selectType_);
    // Modes without a rounds function never need a film. Where one is needed, its icon and word go
    // before those of racing.
    const bool needsFilm = mode.rounds && mode.rounds().NeedsFilm();
    btn_play->Get<ui::Controller>("look").Turn(needsFilm ? "ad" : "primary");
    btn_play->SetIcon(needsFilm ? "video" : selectType_ == ActivityType::Racing ? "car" : "play");
    btn_play->SetTextId(needsFilm                             ? "shop_ads"
                        : selectType_ == ActivityType::Racing ? "button_garage"
                                                              : "select_startmission");
}
