/*
 * Keeps numbers and texts in the preferences, with keys and values written as hexadecimal digits.
 * The stored key is made from the caller's key and the device identifier, so entries written under
 * another identifier are not found. Numbers are saved as decimal text and take the same path as
 * texts; reading decodes first and converts afterwards.
 */
#include "host/UPlayerUtils.h"

#include "engine/base/Numbers.h"
#include "engine/files/Preferences.h"
#include "host/DeviceUtil.h"

#include <charconv>
#include <optional>

namespace {

std::string Encode(std::string_view text) {
    std::string code;
    for (const char letter : text) {
        // Without the unsigned type, bytes above 127 could be negative and give an index outside
        // the digits. "A" is 65 and becomes "41".
        const auto byte = static_cast<unsigned char>(letter);
        code += "0123456789abcdef"[byte >> 4];
        code += "0123456789abcdef"[byte & 15];
    }
    return code;
}

std::optional<std::string> Decode(std::string_view code) {
    std::string text;
    for (; code.size() >= 2; code.remove_prefix(2)) {
        unsigned byte = 0;
        // Both characters must be read as digits: "4g" stops after the first and makes the whole
        // text invalid.
        if (std::from_chars(code.data(), code.data() + 2, byte, 16).ptr != code.data() + 2)
            return std::nullopt;
        text += static_cast<char>(byte);
    }
    // A single digit left over, as in "414", makes the text invalid as well.
    return code.empty() ? std::optional(text) : std::nullopt;
}

std::string StoredKey(std::string_view key) {
    return Encode(std::string(key) + DeviceUtil::DeviceIdentifier());
}

std::optional<std::string> Find(std::string_view key) {
    const Preferences& store = Preferences::Current();
    const std::string stored = StoredKey(key);
    // A value that cannot be decoded counts as missing, so callers get their fallback.
    return store.Has(stored) ? Decode(store.GetText(stored)) : std::nullopt;
}

} // namespace

int UPlayerUtils::GetInt(std::string_view key, int fallback) {
    const std::optional<std::string> text = Find(key);
    return text ? ReadNumber<int>(*text).value_or(0) : fallback;
}

std::string UPlayerUtils::GetString(std::string_view key, std::string_view fallback) {
    return Find(key).value_or(std::string(fallback));
}

void UPlayerUtils::Save(std::string_view key, int value) { Save(key, std::to_string(value)); }

void UPlayerUtils::Save(std::string_view key, std::string_view text) {
    Preferences::Current().SetText(StoredKey(key), Encode(text));
    Preferences::Current().Flush();
}

void UPlayerUtils::DeleteKey(std::string_view key) { Preferences::Current().Delete(StoredKey(key)); }
