/*
 * Finds a language's place in the settings by its saved name.
 */
#include "app/Languages.h"

std::optional<std::size_t> PlaceOfLanguage(std::string_view name) {
    // "Chinese" is taken as "ChineseSimplified" and gives place 1.
    const auto found =
        std::ranges::find(Languages, name == "Chinese" ? "ChineseSimplified" : name, &SpokenLanguage::name);
    return found == Languages.end() ? std::nullopt
                                    : std::optional(static_cast<std::size_t>(found - Languages.begin()));
}
