/*
 * Draws prices and the diamond count, and keeps both right while the purse changes. ShowPrice
 * leaves a PriceTag on the scene object of its place, which recolours the price at every change of
 * an item. Diamonds listens to the same event but writes only its own number.
 */
#include "screens/common/purse/Price.h"

#include "app/GameController.h"
#include "core/HouseNews.h"
#include "engine/ui/Above.h"
#include "engine/ui/Root.h"
#include "rules/economy/ItemManager.h"

namespace {

/// Follows the purse, as long as its place lives.
struct PriceTag : Component {
    Ref<ui::Group> place;
    ItemType currency = ItemType::None;
    int amount = 0;

    void OnCreated() override { Listen(EngineNotifications::ItemChanged, &PriceTag::PurseChanged); }
    void PurseChanged(ItemType /*type*/, int /*count*/) { Colour(); }
    void Colour() const {
        // Having exactly the amount is enough: at a price of 100, 99 is short and 100 is not.
        const bool isShort = ItemManager::Instance()->GetItem(currency) < amount;
        place->Get<ui::Controller>("purse").Turn(isShort ? "short" : "enough");
    }
};

/// Who fires on and on is never taken at his word for what has come over his fight.
void CallNew(ui::Group& place, bool isOther) {
    auto* button = ui::Above<ui::Button>(&place);
    // While there is a missionCtrl the button is reported at every call, even if the price is the
    // same; otherwise only a changed price renews it.
    if (button && GameController::Instance()->missionCtrl)
        ui::Root::Current().Came(*button, true);
    else if (button && isOther)
        ui::Root::Current().Renew(*button);
}

} // namespace

void ShowPrice(ui::Group& place, ItemType currency, int amount) {
    SceneObject& scene = place.Scene();
    // An existing tag is used again, so that repeated calls do not pile up listeners on one place.
    PriceTag* tag = scene.Get<PriceTag>();
    if (!tag)
        tag = &scene.Add<PriceTag>();
    // Must come before the tag is overwritten below, or old and new price would always be equal.
    CallNew(place, std::tie(tag->currency, tag->amount) != std::tie(currency, amount));
    tag->place = &place;
    tag->currency = currency;
    tag->amount = amount;
    tag->Colour();
    place.SetIcon(ItemManager::GetItemURL(NameOf(currency)));
    place.SetText(amount);
}

void Diamonds::OnBuilt() {
    if (!ItemManager::HasInstance()) // only looked at
        return;
    EngineNotifications::ItemChanged.Add({this, &Diamonds::Count});
    // The event tells only of changes, so the first number is fetched here; the 0 is ignored.
    Count(ItemType::Diamond, 0);
}

void Diamonds::Count(ItemType changed, int /*count*/) {
    if (changed == ItemType::Diamond)
        SetText(ItemManager::Instance()->GetItem(ItemType::Diamond));
}
