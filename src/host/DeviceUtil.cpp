#include "host/DeviceUtil.h"

#include "engine/files/Machine.h"
#include "engine/files/Preferences.h"

std::string DeviceUtil::DeviceIdentifier() {
    constexpr std::string_view key = "DeviceIdentifier";
    Preferences& store = Preferences::Current();
    if (!store.Has(key))
        store.SetText(key, Machine::This().deviceId);
    return store.GetText(key);
}
