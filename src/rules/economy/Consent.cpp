/*
 * Decides whether the press being handled may spend diamonds, or a question must come first.
 * DealOf turns the press into a record, and IsGiven compares it with the last deal let through or
 * refused, and with a yes being carried out. If in doubt, Ask opens a window whose yes presses the
 * same button again, so the whole purchase runs a second time and passes IsGiven with agreed_ set.
 */
#include "rules/economy/Consent.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/Texts.h"
#include "app/ui/payloads/Shops.h"
#include "core/PanelName.h"
#include "engine/ui/Above.h"
#include "engine/ui/Root.h"
#include "engine/world/World.h"

namespace {
constexpr double BuysOn = 10; ///< seconds from one payment to the next of who buys one after the other

/// The next level of what he is raising costs about twice as much.
int MostForTheNext(int diamonds) { return 2 * diamonds + 5; }

/// A window may have asked of its own accord.
bool IsAnswer(const ui::Object* pressed) {
    const ui::Group* question = FairyUIManager::Instance()->GetPanelObj(PanelName::PvpShopBuyTipWindow);
    return question && ui::StandsIn(pressed, *question);
}
} // namespace

// Nothing means that no question is needed, and IsGiven then agrees: for fights, for nameless
// goods without a price, outside a click, and for clicks inside the question window itself.
std::optional<Consent::Deal> Consent::DealOf(const Goods& goods, int diamonds) {
    if (goods.isOfAFight || (goods.name.empty() && diamonds <= 0) || !ui::Root::Exists() ||
        !ui::Root::Current().UnderWay())
        return std::nullopt;
    const ui::Root::Clicking& click = *ui::Root::Current().UnderWay();
    if (IsAnswer(click.what.Get()))
        return std::nullopt;
    return Deal{.goods = goods.name,
                .of = goods.of,
                .diamonds = diamonds,
                .button = click.what,
                .rest = click.rest.number,
                .presses = click.rest.presses,
                .inVain = click.rest.inVain,
                .when = World::Current().clock.realNow};
}

bool Consent::IsGiven(const Goods& goods, int diamonds) {
    std::optional<Deal> deal = DealOf(goods, diamonds);
    if (!deal)
        return true;
    // The yes covers the same goods at the price shown or less.
    const bool isAgreed = agreed_ && deal->IsFor(*agreed_) && diamonds <= agreed_->diamonds;
    const bool isSame = deal->IsFor(last_) && deal->inVain == last_.inVain;
    // After a yes to 20 diamonds, the same goods may cost up to 45 within the next 10 seconds. The
    // time runs from the last payment, not from the yes.
    const bool buysOn = isSame && last_.isAgreed && deal->when <= last_.when + BuysOn;
    // The hand has stayed in the same rest and this is its very next press.
    const bool isNext = deal->rest == last_.rest && deal->presses == last_.presses + 1;
    const bool isMore =
        buysOn ? diamonds <= MostForTheNext(last_.diamonds) : isSame && isNext && diamonds <= last_.diamonds;
    // The same button took nothing last time, so a price on it now may come as a surprise.
    const bool isDearer = goods.isDearer || (last_.button == deal->button && last_.diamonds <= 0);
    // The first press of a rest passes unless the goods are dearer. A set agreed_ that doesn't
    // match asks again, as when the price rose while the window was open.
    if (diamonds > 0 && !isAgreed && (agreed_ || isDearer || (deal->presses > 1 && !isMore))) {
        Ask(*deal);
        return false;
    }
    // Passes the yes on along a chain of purchases, so that each one renews the time for the next.
    deal->isAgreed = isAgreed || buysOn;
    last_ = *deal;
    return true;
}

void Consent::Refuse(const Goods& goods, int diamonds) {
    // The new record carries no yes, so a chain of agreed purchases ends here.
    if (const std::optional<Deal> deal = DealOf(goods, diamonds); deal && diamonds > 0)
        last_ = *deal;
}

void Consent::Ask(const Deal& deal) {
    // Runs when the window is answered, long after Ask has returned; hence the copy of the deal.
    const auto agree = [this, deal] {
        agreed_ = deal;
        if (deal.button)
            ui::Root::Current().ClickAgain(*deal.button);
        // The yes holds for this one click only. Later presses are judged by last_.
        agreed_.reset();
    };
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::PvpShopBuyTipWindow,
        PvpShopBuyTipWindowItem{Texts::Say("popup_diamonbuy_desc", {std::to_string(deal.diamonds)}),
                                deal.goods, agree});
}
