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

namespace UCommonModule::JsonHelper {

std::optional<nlohmann::json> ParseToJson(std::string_view text); ///< nothing unless it is an object

} // namespace UCommonModule::JsonHelper

namespace JsonExtension {

/// Numbers are rounded, true is 1, texts are read, null is 0 or empty. Nothing when that cannot be done.
std::optional<bool> ToBool(const nlohmann::json& value);
std::optional<std::int32_t> ToInt(const nlohmann::json& value);
std::optional<std::uint32_t> ToUnsigned(const nlohmann::json& value);
std::optional<std::int64_t> ToLong(const nlohmann::json& value);
std::optional<double> ToDouble(const nlohmann::json& value);
std::optional<std::string> ToText(const nlohmann::json& value);

/// What stands under the key, or the fallback when nothing does or it does not convert. Null is no number;
/// an object or a list is a text, that of its JSON.
std::string optString(const nlohmann::json& object, std::string_view key, std::string_view fallback);
std::int32_t optInt(const nlohmann::json& object, std::string_view key, std::int32_t fallback);
std::int64_t optLong(const nlohmann::json& object, std::string_view key, std::int64_t fallback);
/// Null when something else stands there, or nothing.
const nlohmann::json* optJson(const nlohmann::json& object, std::string_view key);
const nlohmann::json* optArray(const nlohmann::json& object, std::string_view key);

/// Null when the object has no such key, or is none.
const nlohmann::json* Find(const nlohmann::json& object, std::string_view key);

} // namespace JsonExtension
