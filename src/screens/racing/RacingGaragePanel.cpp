/*
 * Shows one car of the car table at a time, sells it, and starts the endless run with it. Show is
 * the one place that changes curCarEntity_; it redraws the dots, picture, price state and bars,
 * and buying, driving and leaving then read that pointer. The arrows do not change the car
 * themselves: they play a transition, and its "reset" moment calls Show. The choice is handed to
 * RacingCarMgr only by Drive and OnDisabled.
 */
#include "screens/racing/RacingGaragePanel.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/Arrows.h"
#include "rules/economy/EntryFee.h"
#include "rules/economy/ItemManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/common/purse/Price.h"

FIELDS(RacingGaragePanel::Dot, state)
FIELDS(RacingGaragePanel, btn_leftarrow, btn_rightarrow, btn_return, btn_coinCost, btn_diamCost, btn_drive,
       coins, diamonds, text_carname, bar_Durability, bar_NOS, list_choosestate, gloader_car, carState, lock,
       preCar, nextCar)

namespace {

constexpr int GarageTint = 9; ///< page of the background

RacingCarMgr& Cars() { return *RacingCarMgr::Instance(); }

struct CarPrice {
    std::optional<ItemType> currency; ///< only coins and diamonds are asked for
    int amount = 0;
};

// The parts of a price are split at underscores: the first is skipped, the second names the
// currency, the third is the amount. "a_b_500" asks for 500 of b; a currency that is no ItemType
// leaves the optional empty.
CarPrice PriceOf(const RacingCarEntity& car) {
    std::vector<std::string> parts = GameUtil::ToListString(car.price, '_');
    // A shorter price is padded with empty parts, so that the two reads below stay in range.
    parts.resize(3);
    return {MemberOf<ItemType>(parts[1]), GameUtil::ToInt(parts[2])};
}

// The bar fills by value / full, so 150 of 200 gives 0.75. The full value must not be zero.
void ShowBar(const StatBar& bar, const char* name, float value, float full, const std::string& unit = "") {
    bar.text_desc->SetTextId(name);
    bar.text_title->SetText("[size=25]" + StatText(value) + "[/size]" + unit);
    bar.bar->Apply({ui::Key::Share, value / full});
    bar.bar1->SetVisible(false);
}

/// The board of this season holds over what was reached before. The answer may come when the window is gone.
void TakeScoreOfSeason() {
    RankMgr::GetRacingRankList([](const std::shared_ptr<Player>& self, const RankMgr::Players&) {
        // Without an entry of his own the best score stays as it is.
        if (!self)
            return;
        RacingMgr::Instance()->UpdateBestScore(static_cast<int>(self->score));
        DebugUtil::LogTrace("更新当前赛季最高分完成");
    });
}

} // namespace

void RacingGaragePanel::OnAddEvent() {
    OnClick(btn_leftarrow, [this] { preCar->Play(); });
    OnClick(btn_rightarrow, [this] { nextCar->Play(); });
    // The neighbour is looked up when the moment comes, not at the click, so it follows from the
    // car that shows then.
    preCar->SetHook("reset", {this, [this] { Show(Cars().GetLeftEntity(curCarEntity_)); }});
    nextCar->SetHook("reset", {this, [this] { Show(Cars().GetRightEntity(curCarEntity_)); }});
    mainUI->Add<ui::Arrows>().pressed.Add({this, [this](glm::vec2 way, bool& isUsed) {
                                               // Only left and right are claimed; a press up or
                                               // down stays unused for other listeners.
                                               isUsed = way.x != 0;
                                               if (isUsed)
                                                   (way.x < 0 ? btn_leftarrow : btn_rightarrow)->Click();
                                           }});
    OnClick(btn_return, &RacingGaragePanel::GoBack, UISound::Cancel);
    // A decision keeps the buttons dead until UndoDecision, so Buy and Drive must call it on each
    // way that stays in the garage.
    OnDecision(btn_coinCost, &RacingGaragePanel::Buy);
    OnDecision(btn_diamCost, &RacingGaragePanel::Buy);
    OnDecision(btn_drive, &RacingGaragePanel::Drive);
}

void RacingGaragePanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    TintBackground(GarageTint);
    // The dots must exist before Show, which sets their states; hence the empty filler.
    list_choosestate.Fill(static_cast<int>(ConfigManager::Instance()->lstRacingCarEntity.size()),
                          [](const Dot&, int) {});
    Show(ConfigManager::Instance()->GetRacingCarEntity(Cars().curCarID));
    TakeScoreOfSeason();
}

/// He drives the one that he has left standing there.
void RacingGaragePanel::OnDisabled() {
    // The window may close without a manager or before a car was shown. A car that was only looked
    // at, and is not owned, is not selected.
    if (RacingCarMgr* cars = RacingCarMgr::Instance();
        cars && curCarEntity_ && cars->CheckCarUnlock(curCarEntity_->id))
        cars->SelectCar(curCarEntity_->id);
}

void RacingGaragePanel::OnLanguageChange() {
    if (curCarEntity_)
        Show(curCarEntity_);
}

// --- The car that shows

void RacingGaragePanel::Show(const RacingCarEntity* car) {
    curCarEntity_ = car;
    const auto& rows = ConfigManager::Instance()->lstRacingCarEntity;
    // Ends at the first missing dot. Rows are compared by address, so the car must point into the
    // table itself: a copy would light no dot.
    for (int i = 0; const auto dot = list_choosestate.At(i); ++i)
        dot->state->Turn(&rows[static_cast<std::size_t>(i)] == car ? "shown" : "other");
    gloader_car->SetIcon(car->modeIcon);
    ShowWays();
    ShowStats();
}

void RacingGaragePanel::ShowWays() {
    const std::string& id = curCarEntity_->id;
    const bool isOwned = Cars().CheckCarUnlock(id);
    lock->Turn(isOwned ? "owned" : "locked");
    // Owned is asked first, so the task's car shows as a gift only until it is his. Neither state
    // needs a price.
    if (isOwned || id == Cars().TaskCarid)
        return carState->Turn(isOwned ? "owned" : "gift");
    const CarPrice price = PriceOf(*curCarEntity_);
    // Whatever is not diamonds shows as coins.
    carState->Turn(price.currency == ItemType::Diamond ? "diamonds" : "coins");
    ShowPrice(*coins, ItemType::Coin, price.amount);
    ShowPrice(*diamonds, ItemType::Diamond, price.amount);
}

void RacingGaragePanel::ShowStats() {
    const std::string& id = curCarEntity_->id;
    text_carname->SetTextId(curCarEntity_->nameKey);
    // The second figure takes no car id: it is one scale for all cars, which makes their bars
    // comparable.
    ShowBar(bar_Durability, "garage_carbody", Cars().GetMaxHp(id), Cars().GetCarMaxHp());
    ShowBar(bar_NOS, "garage_nitros", Cars().GetCarNowNit(id), Cars().GetCarMaxNitrogen(), "s");
}

// --- What it costs

void RacingGaragePanel::Buy() {
    // Refers to the table's row, not to the member, so that the callback below rewards the car
    // that was paid for, whatever shows by then.
    const RacingCarEntity& car = *curCarEntity_;
    const CarPrice price = PriceOf(car);
    // An owned car, or one without a known currency, costs nothing here and goes straight on to
    // the redraw.
    if (price.currency && !Cars().CheckCarUnlock(car.id))
        ItemManager::Instance()->Cost(*price.currency, price.amount,
                                      [&car] { ItemManager::Instance()->AddAllReward(car.rewardCode, true); },
                                      {}, CostType::BuyCar, {TranslateText(car.nameKey)});
    HidePanel(PanelName::BuyTipPanel);
    Show(&car);
    UndoDecision();
}

/// The buttons come back to life only when there was no ticket.
void RacingGaragePanel::Drive() {
    // Comes before the fee, so that no second ticket is spent while a scene loads.
    if (LoadingSceneManager::IsLoading())
        return UndoDecision();
    // Car and level are set before the scene loads. The decision is not undone here, so the
    // buttons stay dead while it does.
    const auto start = [this] {
        Cars().SelectCar(curCarEntity_->id);
        GameController::Instance()->SetCurRacingEntity(
            ConfigManager::Instance()->GetRacingEntity(ConstsHelper::RACING_LEVEL_INFINITE));
        LoadingSceneManager::LoadScene();
    };
    const auto askForTicket = [this] {
        ShowPanel(PanelName::TicketWindow);
        UndoDecision();
    };
    EntryFee::Pay(ItemType::Ticket, 1, start, askForTicket);
}
