#pragma once

#include "data/rows/Texts.h"

#include <optional>
#include <string_view>

/// A language that the game speaks.
struct SpokenLanguage {
    std::string_view name;    ///< in saves: "German". "Afrikaans" stands for Malay
    std::string_view code;    ///< of machines and of the command line: "de"
    std::string_view ownName; ///< in the list of the settings
    std::string_view column;  ///< of the table `Language`
    NeededText LanguageEntity::*text;
};

/// In the order of the settings.
inline constexpr auto Languages = std::to_array<SpokenLanguage>({
    {"English", "en", "English", "EN", &LanguageEntity::EN},
    {"ChineseSimplified", "zh-Hans", "简体中文", "CN_s", &LanguageEntity::CN_s},
    {"ChineseTraditional", "zh-Hant", "繁體中文", "TC", &LanguageEntity::TC},
    {"Japanese", "ja", "日本語", "JP", &LanguageEntity::JP},
    {"German", "de", "Deutsch", "DE", &LanguageEntity::DE},
    {"Spanish", "es", "Español", "ES", &LanguageEntity::ES},
    {"French", "fr", "Français", "FR", &LanguageEntity::FR},
    {"Portuguese", "pt", "Português", "PT", &LanguageEntity::PT},
    {"Russian", "ru", "Русский", "RU", &LanguageEntity::RU},
    {"Indonesian", "id", "Indonesia", "RI", &LanguageEntity::RI},
    {"Afrikaans", "ms", "Melayu", "MY", &LanguageEntity::MY},
});

/// Its place in the list. Nothing for one without texts, which is read in English.
std::optional<std::size_t> PlaceOfLanguage(std::string_view name);
