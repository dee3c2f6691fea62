#include "data/packing/TextTable.h"

#include "core/GameUtil.h"
#include "data/tables/TableFile.h"
#include "engine/files/Files.h"

#include <cstring>
#include <stdexcept>

TextTable TextTable::Read(const std::filesystem::path& file) {
    const auto text = ReadFile(file.string());
    if (!text)
        throw std::runtime_error(file.string() + ": cannot be read");
    return Parse(file.stem().string(), *text);
}

TextTable TextTable::Parse(std::string name, std::string_view text) {
    if (text.ends_with('\n'))
        text.remove_suffix(1);
    TextTable table{std::move(name), {}, {}};
    for (const std::string& line : GameUtil::ToListString(text, '\n'))
        table.rows.push_back(GameUtil::ToListString(line, '\t'));
    table.columns = std::move(table.rows.front());
    table.rows.erase(table.rows.begin());
    return table;
}

std::string TextTable::ToPlain() const {
    std::string plain;
    const auto put = [&plain](auto number) {
        plain.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    const auto putRow = [&](const std::vector<std::string>& row) {
        for (const std::string& cell : row) {
            put(static_cast<std::uint16_t>(cell.size()));
            plain += cell;
        }
    };
    put(static_cast<std::int32_t>(rows.size()) + table_file::FirstDataRow);
    put(static_cast<std::int32_t>(columns.size()));
    putRow(columns);
    putRow(std::vector<std::string>(columns.size()));
    putRow(std::vector<std::string>(columns.size()));
    for (const auto& row : rows)
        putRow(row);
    return plain;
}
