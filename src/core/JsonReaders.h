#pragma once

#include "host/HostJson.h"

#include <vector>

/// Readers of what a host has answered. The lenient ones convert (see JsonExtension) and throw
/// std::invalid_argument only for a value that cannot be converted; the strict ones want the very type: bool,
/// std::int64_t, double, std::string, or nlohmann::json for an object.
namespace GameUtil {

using nlohmann::json;

template <class T> std::optional<T> Convert(const json& value) {
    if constexpr (std::same_as<T, bool>)
        return JsonExtension::ToBool(value);
    else if constexpr (std::same_as<T, std::uint32_t>)
        return value.is_number_integer() ? static_cast<T>(value.get<std::int64_t>()) // its low 32 bits
                                         : JsonExtension::ToUnsigned(value);
    else if constexpr (std::same_as<T, std::int32_t>)
        return JsonExtension::ToInt(value);
    else if constexpr (std::same_as<T, std::int64_t>)
        return JsonExtension::ToLong(value);
    else if constexpr (std::floating_point<T>)
        return JsonExtension::ToDouble(value);
    else
        return JsonExtension::ToText(value);
}

template <class T> bool Is(const json& value) {
    if constexpr (std::same_as<T, bool>)
        return value.is_boolean();
    else if constexpr (std::same_as<T, std::int64_t>)
        return value.is_number_integer();
    else if constexpr (std::same_as<T, double>)
        return value.is_number_float();
    else if constexpr (std::same_as<T, std::string>)
        return value.is_string();
    else
        return value.is_object();
}

/// Nothing when there is no such key.
template <class T> std::optional<T> GetNullable(const json& object, std::string_view key) {
    const json* value = JsonExtension::Find(object, key);
    if (!value)
        return std::nullopt;
    if (std::optional<T> converted = Convert<T>(*value))
        return converted;
    throw std::invalid_argument(std::string(key) + " does not convert: " + value->dump());
}
template <class T> T GetOrDefault(const json& object, std::string_view key, T fallback) {
    return GetNullable<T>(object, key).value_or(std::move(fallback));
}
inline std::string GetOrDefault(const json& object, std::string_view key, const char* fallback) {
    return GetOrDefault(object, key, std::string(fallback));
}

/// Hosts write an empty object as an empty list. Null for anything else that is no object.
const json* GetDictionary(const json& object, std::string_view key);

/// Nothing when there is no such key, or null. Null elements stay empty.
template <class T = json> std::optional<std::vector<T>> GetList(const json& object, std::string_view key) {
    const json* list = JsonExtension::Find(object, key);
    if (!list || list->is_null())
        return std::nullopt;
    if (!list->is_array() && !(list->is_object() && list->empty()))
        throw std::invalid_argument("GetList(\"" + std::string(key) +
                                    ") -- Type is actually: " + list->type_name());
    std::vector<T> elements;
    for (const json& element : *list) {
        if (!element.is_null() && !Is<T>(element))
            throw std::invalid_argument(std::string(key) + " holds a " + element.type_name());
        elements.push_back(element.is_null() ? T() : element.get<T>());
    }
    return elements;
}

template <class T> T GetOrThrow(const json& object, std::string_view key) {
    const json* value = JsonExtension::Find(object, key);
    const std::string expected = "Expected argument " + std::string(key);
    const std::string type = json(T()).type_name();
    if (!value)
        throw std::invalid_argument(expected + " of type " + type);
    if (value->is_null())
        return T();
    if (!Is<T>(*value))
        throw std::invalid_argument(expected + " to have type " + type + " but had type " +
                                    value->type_name());
    return value->get<T>();
}
/// A whole number, or a text that is one.
std::int64_t GetOrParseLongOrThrow(const json& object, std::string_view key);

/// What a map has under the key, or the fallback.
template <class Map>
typename Map::mapped_type Fetch(const Map& map, const typename Map::key_type& key,
                                typename Map::mapped_type fallback) {
    const auto found = map.find(key);
    return found == map.end() ? fallback : found->second;
}
template <class Map> typename Map::mapped_type GetValue(const Map& map, const typename Map::key_type& key) {
    return Fetch(map, key, {});
}

} // namespace GameUtil
