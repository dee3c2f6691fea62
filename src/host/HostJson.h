#pragma once

#include <nlohmann/json.hpp>

#include <optional>
#include <string>
#include <string_view>

/// Answers of the host are JSON. What they hold may be of another kind than expected: "3" where a number
/// should be, or an empty list for an empty object.
namespace UCommonModule::Json {

/// Null for a text that is no JSON. Whole numbers have 64 bits; larger ones lose digits.
nlohmann::json Deserialize(std::string_view text);

} // namespace UCommonModule::Json

namespace JsonExtension {

/// Numbers are rounded, true is 1, texts are read, null is 0 or empty. Nothing when that cannot be done.
std::optional<bool> ToBool(const nlohmann::json& value);
std::optional<std::int32_t> ToInt(const nlohmann::json& value);
std::optional<std::uint32_t> ToUnsigned(const nlohmann::json& value);
std::optional<std::int64_t> ToLong(const nlohmann::json& value);
std::optional<double> ToDouble(const nlohmann::json& value);
std::optional<std::string> ToText(const nlohmann::json& value);

/// What stands under the key, or the fallback when nothing does or it does not convert.
std::string optString(const nlohmann::json& object, std::string_view key, std::string_view fallback);
std::int32_t optInt(const nlohmann::json& object, std::string_view key, std::int32_t fallback);
std::int64_t optLong(const nlohmann::json& object, std::string_view key, std::int64_t fallback);

/// Null when the object has no such key, or is none.
const nlohmann::json* Find(const nlohmann::json& object, std::string_view key);

} // namespace JsonExtension
