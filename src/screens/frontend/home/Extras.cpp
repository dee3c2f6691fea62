/*
 * Gives the tiles their presses and keeps what they show up to date. Join also adds a component
 * beside the row that listens for news and calls Show. Show reads amounts, open doors and badges
 * afresh from the managers and keeps nothing itself, so it may run as often as news arrives.
 */
#include "screens/frontend/home/Extras.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/economy/shop/RewardManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/progress/Campaign.h"

FIELDS(Way, badge)
FIELDS(Extras, btn_coins, btn_diamonds, btn_jackpot, btn_pass)
FIELDS(Extras::Film, first)

namespace {

/// Listens for the tiles, as long as they live.
struct ExtrasNews : Component {
    // A copy, but its references lead to the same widgets, so drawing through it changes the real
    // tiles.
    Extras tiles;

    void OnCreated() override {
        Listen(EngineNotifications::PotPlay, &ExtrasNews::Redraw);
        Listen(EngineNotifications::GotServerTime, &ExtrasNews::Redraw);
        Listen(EngineNotifications::BuyGamePassAction, &ExtrasNews::Redraw);
        Listen(EngineNotifications::GetRewardShowAnimation, &ExtrasNews::RewardTaken);
    }
    void Redraw() { tiles.Show(); }
    /// The film that paid it may have finished a task.
    void RewardTaken() {
        // A hidden row is skipped without loss, because the next show of the window draws it
        // anyway.
        if (IsActive() && !GetWorld().IsEnding())
            Redraw();
    }
};

} // namespace

void Extras::Join(FairyUIBase& window) const {
    const auto onClick = [&window](const ui::View& tile, std::function<void()> call) {
        tile.self->clicked.Set({&window, [call = std::move(call)] {
                                    AudioManager::Instance()->PlaySound(UISound::Click);
                                    call();
                                }});
    };
    // The film ends long after the press, so the redraw carries its own copy of the tiles and is
    // bound to the life of the window.
    const auto redraw = window.WhileAlive([tiles = *this] { tiles.Show(); });
    onClick(btn_coins, [redraw] { RewardManager::Instance()->CoinRewardByVideo(redraw); });
    onClick(btn_diamonds, [redraw] { RewardManager::Instance()->DiamondRewardByVideo(redraw); });
    onClick(btn_jackpot, [] { FairyUIManager::Instance()->ShowPanelNew(PanelName::JackPotWindow); });
    onClick(btn_pass, [] { FairyUIManager::Instance()->ShowPanelNew(PanelName::GamePassPanel); });

    // The tiles are filled in only after Add has returned, so OnCreated must not draw them.
    self->Scene().Add<ExtrasNews>().tiles = *this;
}

void Extras::Show() const {
    btn_coins.Show(ItemType::Coin);
    btn_diamonds.Show(ItemType::Diamond);
    btn_jackpot.self->SetVisible(Campaign::IsOpen(Campaign::Door::Jackpot));
    btn_pass.self->SetVisible(Campaign::IsOpen(Campaign::Door::Pass));
    btn_jackpot.badge->SetVisible(LotteryManager::Instance()->RedPointShow());
    // One of the three reasons is enough. HomePanel::OfferPass reads this badge, so Show has to
    // run before the offers.
    btn_pass.badge->SetVisible(PermitManager::Instance()->IsHaveCanGet() || PermitManager::WeekHaveCanGet() ||
                               PermitManager::HaveTaskOver());
}

void Extras::Film::Show(ItemType currency) const {
    self->SetText(RewardManager::Instance()->NextAmount(currency));
    first->SetVisible(RewardManager::PaysDouble(currency));
}
