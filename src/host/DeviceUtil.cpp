/*
 * Draws a random identifier when none is stored yet and keeps it in the preferences, so that later
 * requests read the same text back.
 */
#include "host/DeviceUtil.h"

#include "engine/files/Preferences.h"

#include <random>

namespace {

std::string NewIdentifier() {
    std::random_device source;
    std::string id;
    // Each draw adds one digit, its remainder by 16 being the place in the row of digits.
    while (id.size() < 32)
        id += "0123456789abcdef"[source() % 16];
    return id;
}

} // namespace

std::string DeviceUtil::DeviceIdentifier() {
    constexpr std::string_view key = "DeviceIdentifier";
    Preferences& store = Preferences::Current();
    if (!store.Has(key))
        store.SetText(key, store.GetText("UID", NewIdentifier())); // older saves hold it under that name only
    return store.GetText(key);
}
