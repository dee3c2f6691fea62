/*
 * Keeps one turn for each key in the preferences, as the text "place,mission", from the payment
 * until it is taken.
 */
#include "rules/economy/draws/OwedTurn.h"

#include "core/GameUtil.h"
#include "engine/base/Numbers.h"
#include "engine/files/Preferences.h"

void OwedTurn::Owe(const Result& result) const {
    Preferences& store = Preferences::Current();
    store.SetText(key_, std::to_string(result.place) + "," + result.mission);
    store.Flush();
}

bool OwedTurn::IsOwed() const { return Preferences::Current().Has(key_); }

std::optional<OwedTurn::Result> OwedTurn::Take(std::size_t places) const {
    Preferences& store = Preferences::Current();
    if (!store.Has(key_))
        return std::nullopt;
    const auto words = GameUtil::ToListString(store.GetText(key_));
    // The key goes before the text is checked, so an entry that cannot be used is not met again at
    // the next start.
    store.Delete(key_);
    store.Flush();
    const std::optional<int> place = ReadNumber<int>(words.front());
    // A negative place turns into a huge unsigned number and fails the same test.
    if (!place || static_cast<std::size_t>(*place) >= places)
        return std::nullopt;
    return Result{*place, words.back()};
}
