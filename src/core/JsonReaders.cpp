#include "core/JsonReaders.h"

#include "engine/base/Numbers.h"

const nlohmann::json* GameUtil::GetDictionary(const json& object, std::string_view key) {
    static const json empty = json::object();
    const json* value = JsonExtension::Find(object, key);
    if (!value || value->is_object())
        return value;
    return value->is_array() && value->empty() ? &empty : nullptr;
}

std::int64_t GameUtil::GetOrParseLongOrThrow(const json& object, std::string_view key) {
    const json* value = JsonExtension::Find(object, key);
    const std::string expected = "Expected argument " + std::string(key);
    if (!value)
        throw std::invalid_argument(expected + " of type number or string.");
    if (Is<std::int64_t>(*value))
        return value->get<std::int64_t>();
    if (!value->is_string())
        throw std::invalid_argument(expected + " to have type number or string, but had type " +
                                    value->type_name());
    if (const auto number = ReadNumber<std::int64_t>(value->get<std::string>()))
        return *number;
    throw std::invalid_argument(expected +
                                " to have type number or a parsable string, but was neither. It was type: " +
                                value->type_name() + " with value: " + value->get<std::string>());
}
