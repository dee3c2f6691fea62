#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Every fault of the text tables in a folder, such as "Weapon.tsv: line 7 (104): damage: is no number". What
/// the game would read as 0 or false without a word is a fault: wrong columns, numbers and names, ids that
/// are empty, stand there twice or point nowhere.
std::vector<std::string> FaultsOfTables(const std::filesystem::path& texts);

/// The texts that lack a language: "Language/shop.tsv: line 4 (shop_title): has no text in JP RU". They are
/// packed with the English words, so that work can go on; the content check refuses them.
std::vector<std::string> UntranslatedTexts(const std::filesystem::path& texts);

/// Checks the text tables and writes them as the game reads them: content/tables/Weapon.tsv becomes
/// ConfigDatas/Weapon.data. Throws std::runtime_error with all faults, one a line, and then writes nothing.
void PackTables(const std::filesystem::path& texts, const std::filesystem::path& packed);
