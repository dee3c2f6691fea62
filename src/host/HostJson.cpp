/*
 * Parses JSON without throwing and converts loosely typed values into the kind a caller wants. The
 * `To...` functions answer nothing when a value does not fit; the `opt...` readers look up a key
 * with `Find` and turn both a missing and an unfit value into the fallback, or null. Whole numbers
 * of every width share one template, which hands fractions to a rounding step with its own range
 * check. Pointers that come back lead into the object passed in, so they last no longer than it
 * does.
 */
#include "host/HostJson.h"

#include "engine/base/Numbers.h"

#include <limits>

using nlohmann::json;

json UCommonModule::Json::Deserialize(std::string_view text) {
    // The arguments mean no callback and no exceptions. The parser then marks a bad text as
    // discarded, which callers get as an ordinary null.
    json value = json::parse(text, nullptr, false);
    return value.is_discarded() ? json() : value;
}

std::optional<json> UCommonModule::JsonHelper::ParseToJson(std::string_view text) {
    json value = Json::Deserialize(text);
    if (!value.is_object())
        return std::nullopt;
    // Builds the value directly inside the optional, so the many implicit conversions of `json`
    // have no say in which constructor is chosen.
    return std::optional<json>(std::in_place, std::move(value));
}

namespace {

template <class Whole> std::optional<Whole> Round(double number) {
    using Limits = std::numeric_limits<Whole>;
    // In the default rounding mode halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes
    // 4.
    number = std::nearbyint(number);
    // The upper bound is a power of two, 2^31 for 32 signed bits, because a double holds it
    // exactly; the largest 64-bit number would be rounded up. NaN fails both comparisons, and the
    // negation turns that into a refusal. The cast below is undefined outside this range.
    if (!(number >= static_cast<double>(Limits::min()) && number < std::ldexp(1.0, Limits::digits)))
        return std::nullopt;
    return static_cast<Whole>(number);
}

template <class Whole> std::optional<Whole> ToWhole(const json& value) {
    if (value.is_null() || value.is_boolean())
        return static_cast<Whole>(value.is_boolean() && value.get<bool>());
    if (value.is_string())
        return ReadNumber<Whole>(value.get_ref<const std::string&>());
    if (value.is_number_float())
        return Round<Whole>(value.get<double>());
    // Larger unsigned numbers would turn negative when read as signed, so they are refused first.
    // Lists and objects end here too.
    if (!value.is_number() || (value.is_number_unsigned() && value.get<std::uint64_t>() > INT64_MAX))
        return std::nullopt;
    const auto whole = value.get<std::int64_t>();
    // Refuses what the narrower type cannot hold: -1 for an unsigned result, or 3000000000 for a
    // signed one of 32 bits.
    return std::in_range<Whole>(whole) ? std::optional(static_cast<Whole>(whole)) : std::nullopt;
}

} // namespace

std::optional<bool> JsonExtension::ToBool(const json& value) {
    // Only the two words count, in any case: "TRUE" is true, but the text "1" gives nothing,
    // although the number 1 is true.
    if (value.is_string()) {
        std::string text = value.get<std::string>();
        std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
        return text == "true" ? std::optional(true) : text == "false" ? std::optional(false) : std::nullopt;
    }
    // Goes through the double so that nothing is rounded away: 0.4 is true here, while `ToInt`
    // makes it 0.
    const std::optional<double> number = ToDouble(value);
    return number ? std::optional(*number != 0) : std::nullopt;
}

std::optional<std::int32_t> JsonExtension::ToInt(const json& value) { return ToWhole<std::int32_t>(value); }
std::optional<std::uint32_t> JsonExtension::ToUnsigned(const json& value) {
    return ToWhole<std::uint32_t>(value);
}
std::optional<std::int64_t> JsonExtension::ToLong(const json& value) { return ToWhole<std::int64_t>(value); }

std::optional<double> JsonExtension::ToDouble(const json& value) {
    if (value.is_null() || value.is_boolean())
        return value.is_boolean() && value.get<bool>() ? 1 : 0;
    if (value.is_string())
        return ReadNumber<double>(value.get_ref<const std::string&>());
    return value.is_number() ? std::optional(value.get<double>()) : std::nullopt;
}

std::optional<std::string> JsonExtension::ToText(const json& value) {
    if (value.is_null())
        return "";
    if (value.is_string())
        return value.get<std::string>();
    if (value.is_boolean())
        return value.get<bool>() ? "True" : "False";
    return value.is_number() ? std::optional(value.dump()) : std::nullopt;
}

const json* JsonExtension::Find(const json& object, std::string_view key) {
    const auto found = object.find(key);
    return found == object.end() ? nullptr : &*found;
}

std::string JsonExtension::optString(const json& object, std::string_view key, std::string_view fallback) {
    const json* value = Find(object, key);
    if (!value)
        return std::string(fallback);
    // A null that stands under the key gives an empty text, not the fallback, since `ToText`
    // converts it. The number readers below differ in this.
    return value->is_structured() ? value->dump() : ToText(*value).value_or(std::string(fallback));
}

std::int32_t JsonExtension::optInt(const json& object, std::string_view key, std::int32_t fallback) {
    const json* value = Find(object, key);
    // Null is sorted out before the conversion, which would make it 0. With a fallback of 5, both
    // `{"a": null}` and `{}` give 5 for "a".
    return (value && !value->is_null() ? ToInt(*value) : std::nullopt).value_or(fallback);
}

std::int64_t JsonExtension::optLong(const json& object, std::string_view key, std::int64_t fallback) {
    const json* value = Find(object, key);
    return (value && !value->is_null() ? ToLong(*value) : std::nullopt).value_or(fallback);
}

const json* JsonExtension::optJson(const json& object, std::string_view key) {
    const json* value = Find(object, key);
    return value && value->is_object() ? value : nullptr;
}

const json* JsonExtension::optArray(const json& object, std::string_view key) {
    const json* value = Find(object, key);
    return value && value->is_array() ? value : nullptr;
}
