/*
 * Reads tables from tab-separated text and turns them into the plain bytes that are then packed.
 * ReadFiles finds and parses the files of one table, Join puts their rows together, and ToPlain
 * writes the result. Read does the first two steps for callers that want the whole table.
 */
#include "data/packing/TextTable.h"

#include "core/GameUtil.h"
#include "data/tables/TableFile.h"
#include "engine/files/Files.h"

#include <cstring>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

std::vector<TextTable> TextTable::ReadFiles(const fs::path& tables, const std::string& name) {
    // The set sorts the names, so the order of joined rows does not depend on how the disk lists
    // them. "Weapon.tsv" comes before "Weapon/a.tsv".
    std::set<std::string> names;
    if (fs::exists(tables / (name + ".tsv")))
        names.insert(name + ".tsv");
    if (fs::is_directory(tables / name))
        for (const auto& entry : fs::directory_iterator(tables / name))
            if (entry.path().extension() == ".tsv")
                names.insert(name + "/" + entry.path().filename().string());
    std::vector<TextTable> files;
    for (const std::string& file : names) {
        const auto text = ReadFile((tables / file).string());
        if (!text)
            throw std::runtime_error(file + ": cannot be read");
        files.push_back(Parse(file, *text));
    }
    return files;
}

TextTable TextTable::Read(const fs::path& tables, const std::string& name) {
    const std::vector<TextTable> files = ReadFiles(tables, name);
    if (files.empty())
        throw std::runtime_error(name + ".tsv: is missing");
    return Join(files);
}

// Takes name and columns from the first file, so the list must not be empty and all files must
// have the same columns.
TextTable TextTable::Join(const std::vector<TextTable>& files) {
    TextTable whole{files.front().file, files.front().columns, {}};
    for (const TextTable& each : files)
        whole.rows.insert(whole.rows.end(), each.rows.begin(), each.rows.end());
    return whole;
}

std::string TextTable::PlaceOf(std::size_t row) const {
    return file + ": line " + std::to_string(row + 2) + " (" + rows.at(row).front() + "): ";
}

TextTable TextTable::Parse(std::string file, std::string_view text) {
    // The newline that ends the last line would otherwise begin one more row.
    if (text.ends_with('\n'))
        text.remove_suffix(1);
    TextTable table{std::move(file), {}, {}};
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
    // The count includes the rows before the data, so FirstDataRow has to agree with the three
    // rows put below: the column names and two of empty cells.
    put(static_cast<std::int32_t>(rows.size()) + table_file::FirstDataRow);
    put(static_cast<std::int32_t>(columns.size()));
    putRow(columns);
    putRow(std::vector<std::string>(columns.size()));
    putRow(std::vector<std::string>(columns.size()));
    // The bytes hold no width for each row, so every row must have as many cells as there are
    // columns.
    for (const auto& row : rows)
        putRow(row);
    return plain;
}
