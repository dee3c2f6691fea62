#include "engine/ui/files/Texts.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>

namespace ui {

namespace {

using Rows = std::map<std::string, std::vector<std::string>, std::less<>>;

std::vector<std::string> Cells(std::string_view line) {
    std::vector<std::string> cells;
    for (std::size_t end = 0; end != line.npos; line.remove_prefix(std::min(end + 1, line.size()))) {
        end = line.find('\t');
        cells.emplace_back(line.substr(0, end));
        std::ranges::replace(cells.back(), '&', '\n');
    }
    return cells;
}

/// Sorts the cells of a table into the columns of all languages.
void ReadTable(std::string_view table, std::vector<std::string>& languages, Rows& rows) {
    std::vector<std::size_t> columns;
    while (!table.empty()) {
        const std::size_t end = std::min(table.find('\n'), table.size());
        const bool hasReturn = end > 0 && table[end - 1] == '\r';
        std::vector<std::string> cells = Cells(table.substr(0, end - (hasReturn ? 1 : 0)));
        table.remove_prefix(std::min(end + 1, table.size()));
        if (columns.empty()) {
            for (const std::string& language : cells) {
                columns.push_back(
                    static_cast<std::size_t>(std::ranges::find(languages, language) - languages.begin()));
                if (columns.back() == languages.size() && columns.size() > 1)
                    languages.push_back(language);
            }
        } else if (!cells[0].empty() && !rows.contains(cells[0])) {
            std::vector<std::string>& row = rows[cells[0]];
            for (std::size_t i = 1; i < std::min(cells.size(), columns.size()); ++i) {
                row.resize(std::max(row.size(), columns[i] + 1));
                row[columns[i]] = std::move(cells[i]);
            }
        }
    }
}

} // namespace

TextSource ReadTexts(const std::vector<std::string>& tables) {
    const auto rows = std::make_shared<Rows>();
    TextSource source;
    for (const std::string& table : tables)
        ReadTable(table, source.languages, *rows);
    const auto english =
        static_cast<std::size_t>(std::ranges::find(source.languages, "EN") - source.languages.begin());
    source.find = [rows, english, languages = source.languages](
                      std::string_view id, std::string_view language) -> const std::string* {
        const auto row = rows->find(id);
        if (row == rows->end() || row->second.empty())
            return nullptr;
        const auto column =
            static_cast<std::size_t>(std::ranges::find(languages, language) - languages.begin());
        const auto& cells = row->second;
        return column < cells.size() && !cells[column].empty()     ? &cells[column]
               : english < cells.size() && !cells[english].empty() ? &cells[english]
                                                                   : &cells[0];
    };
    return source;
}

TextSource ReadTextFiles(const std::vector<std::string>& paths) {
    std::vector<std::string> tables;
    const auto read = [&](const std::filesystem::path& path) {
        std::ifstream file(path, std::ios::binary);
        tables.emplace_back(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>());
    };
    for (const std::string& path : paths)
        if (std::filesystem::is_directory(path))
            std::ranges::for_each(std::filesystem::directory_iterator(path), read);
        else
            read(path);
    return ReadTexts(tables);
}

} // namespace ui
