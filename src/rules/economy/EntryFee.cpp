/*
 * Remembers what was paid to enter a fight until the fight really starts. Pay takes the price
 * through ItemManager and saves the amount under a key for its kind. Reaching the Sniping state
 * forgets the amount, while loading the menus or starting the game gives it back. The exception is
 * a visit from the briefing to look at weapons: the amount stays held, and the next Pay returns it
 * before charging anew.
 */
#include "rules/economy/EntryFee.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/Navigation.h"
#include "core/FightNews.h"
#include "core/HouseNews.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"
#include "rules/economy/ItemManager.h"

namespace {

struct Kind {
    ItemType type;
    std::string_view key; ///< of the number that is held
};
constexpr std::array kinds{Kind{ItemType::Power, "Power_Waits"}, Kind{ItemType::Ticket, "Pvp_Waits"}};

// The type must be one of the kinds above, as the result of the search is used unchecked.
const Kind& Of(ItemType type) { return *std::ranges::find(kinds, type, &Kind::type); }

/// Forgets it.
int Take(const Kind& kind) {
    const int held = UPlayerUtils::GetInt(kind.key);
    // Skips the write when nothing is held.
    if (held != 0)
        UPlayerUtils::Save(kind.key, 0);
    return held;
}

/// For who looks at weapons. When he comes back it costs nothing again.
bool MissionWaits() {
    return LoadingSceneManager::Instance()->reason == TiaoZhuanType::MissionBiefingToWuqiku;
}

} // namespace

bool EntryFee::Pay(ItemType type, int price, const PanelAction& start, const PanelAction& fail,
                   CostType costType) {
    // Keeps the refund, the charge and the saved amount together until the end of the call.
    const Preferences::OneFlush together;
    if (MissionWaits()) // in vain
        GiveBack();
    // Cost calls this before it returns, so capturing by reference holds. The amount is saved
    // before start, which may already lead to loading or a change of state. A price of zero saves
    // nothing, so IsHeld stays false.
    const auto begin = [&] {
        if (price > 0)
            UPlayerUtils::Save(Of(type).key, price);
        start();
    };
    return ItemManager::Instance()->Cost(type, price, begin, fail, costType);
}

bool EntryFee::IsHeld(ItemType type) { return UPlayerUtils::GetInt(Of(type).key) != 0; }

void EntryFee::Use() {
    for (const Kind& kind : kinds)
        Take(kind);
}

void EntryFee::GiveBack() {
    const Preferences::OneFlush together;
    // Take clears the number before the items are added, so a second call finds nothing to return.
    for (const Kind& kind : kinds)
        if (const int held = Take(kind))
            ItemManager::Instance()->AddItem(kind.type, held);
}

void EntryFee::OnCreated() {
    Listen(EngineNotifications::MissionStateChanged, &EntryFee::MissionStateChangedCallback);
    Listen(EngineNotifications::EnterLoading, &EntryFee::EnterLoadingCallback);
}

void EntryFee::MissionStateChangedCallback(MissionState, MissionState current) {
    // From here on the fee is spent, and a later return to the menus refunds nothing.
    if (current == MissionState::Sniping)
        Use();
}

void EntryFee::EnterLoadingCallback(LoadType type) {
    if (type == LoadType::Ui && !MissionWaits())
        GiveBack();
}
