/*
 * Parses the input as JSON and, if it is an object, puts its members through the typed readers
 * whatever their real type. The same text is also tried as a date, which must survive being
 * written and read again.
 */
#include "core/JsonReaders.h"
#include "engine/base/DateText.h"

#include <cstdlib>

namespace {

template <class Read> void MayThrow(Read read) {
    try {
        read();
    } catch (const std::invalid_argument&) {
    }
}

void ReadAll(const nlohmann::json& reply) {
    for (const auto& item : reply.items()) {
        const std::string& key = item.key();
        JsonExtension::optString(reply, key, "");
        JsonExtension::optInt(reply, key, 0);
        JsonExtension::optLong(reply, key, 0);
        JsonExtension::ToBool(item.value());
        // These three may refuse a value with std::invalid_argument; a throw from the bare calls
        // above ends the run.
        MayThrow([&] { GameUtil::GetOrDefault(reply, key, 0u); });
        MayThrow([&] { GameUtil::GetList(reply, key); });
        MayThrow([&] { GameUtil::GetOrParseLongOrThrow(reply, key); });
        if (const nlohmann::json* inner = GameUtil::GetDictionary(reply, key))
            ReadAll(*inner);
    }
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    const std::string_view text(data, size);
    if (const nlohmann::json reply = UCommonModule::Json::Deserialize(text); reply.is_object())
        ReadAll(reply);
    // Whole seconds are what survives writing, so 2.7 seconds' worth of ticks is compared as 2.
    if (const std::optional<Date> date = ReadDate(text))
        if (ReadDate(WriteDate(*date)) != Date{date->ticks / Date::PerSecond * Date::PerSecond})
            std::abort();
    return 0;
}
