#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// A table as people edit it: a line for each row, the cells between tabs, the names of the columns first.
/// It stands in `Weapon.tsv`, in the files of a folder `Weapon/`, or in both; each file names the columns.
struct TextTable {
    std::string file; ///< "Weapon.tsv", "Language/shop.tsv"; of a joined table the first
    std::vector<std::string> columns;
    std::vector<std::vector<std::string>> rows; ///< row 0 stands in line 2

    /// Each file of the table `name` below the folder of all tables, in the order of their names.
    static std::vector<TextTable> ReadFiles(const std::filesystem::path& tables, const std::string& name);
    /// The rows of all its files. Throws when there is none.
    static TextTable Read(const std::filesystem::path& tables, const std::string& name);
    static TextTable Parse(std::string file, std::string_view text);
    static TextTable Join(const std::vector<TextTable>& files); ///< at least one, all with the same columns

    /// How a message about a row begins: "Weapon.tsv: line 7 (104): ".
    std::string PlaceOf(std::size_t row) const;

    /// The unpacked form of src/data/tables/TableFile.h.
    std::string ToPlain() const;
};
