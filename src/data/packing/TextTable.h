#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// A table as people edit it: a line for each row, the cells between tabs, the names of the columns first.
struct TextTable {
    std::string name; ///< "Weapon" for Weapon.tsv
    std::vector<std::string> columns;
    std::vector<std::vector<std::string>> rows; ///< row 0 stands in line 2

    static TextTable Read(const std::filesystem::path& file);
    static TextTable Parse(std::string name, std::string_view text);

    /// The unpacked form of src/data/tables/TableFile.h.
    std::string ToPlain() const;
};
