/*
 * Checks a folder of text tables as a whole and packs it when it has no faults. The constructor of
 * Inspection does all the work: it learns the known tables, reads their files, fills in lacking
 * translations and checks each row. Its results stay in public members, from which the three
 * functions at the end take what they need. Faults are collected and not thrown one by one, so a
 * single run shows them together.
 */
#include "data/packing/TablePacker.h"

#include "data/packing/CellForms.h"
#include "data/packing/TextTable.h"
#include "data/tables/TableFile.h"
#include "data/tables/Tables.h"

#include <fstream>

namespace fs = std::filesystem;

namespace {

/// All text tables of a folder, and what is wrong with them.
class Inspection {
public:
    explicit Inspection(const fs::path& folder) {
        const Tables known;
        for (const AnyTableList* table : known.all)
            types_.emplace(table->Type().table, &table->Type());
        for (const AnyTableList* table : known.later)
            types_.emplace(table->Type().table, &table->Type());
        // The steps depend on their order. Strangers are told by types_, all tables are read
        // before any check because cells name ids of other tables, and English is lent first so
        // that short rows of texts have their full width when they are checked.
        FindStrangers(folder);
        for (const auto& [name, type] : types_)
            Read(folder, name);
        for (TextTable& file : tables["Language"])
            LendEnglish(file);
        for (const auto& [name, files] : tables)
            Check(files, types_.at(name)->fields());
    }

    std::map<std::string, std::vector<TextTable>> tables; ///< the files of each
    // Untranslated texts are kept apart from faults, so they do not stop PackTables.
    std::vector<std::string> faults, untranslated;

private:
    void FindStrangers(const fs::path& folder) {
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            const fs::path file = entry.path().lexically_relative(folder);
            // A table is one file or a folder of files: "Weapon.tsv" gives "Weapon", and
            // "Language/shop.tsv" gives "Language". A file one folder deeper gives
            // "Language/more", which is no table, and becomes a fault.
            const fs::path table = file.has_parent_path() ? file.parent_path() : file.stem();
            if (!entry.is_directory() && (file.extension() != ".tsv" || !types_.contains(table.string())))
                faults.push_back(file.string() + ": no table has that name");
        }
    }

    // Ids of all files of a table go into one set, so a reference need not know which file holds
    // the row. A missing table is a fault, but a file that cannot be read throws from ReadFiles.
    void Read(const fs::path& folder, const std::string& name) {
        const auto& files = tables[name] = TextTable::ReadFiles(folder, name);
        if (files.empty())
            faults.push_back(name + ".tsv: is missing");
        for (const TextTable& file : files)
            for (const auto& row : file.rows)
                ids_[name].insert(row.front());
    }

    /// A row may end behind its English text.
    void LendEnglish(TextTable& texts) {
        const auto english =
            static_cast<std::size_t>(std::ranges::find(texts.columns, "EN") - texts.columns.begin());
        for (std::size_t i = 0; i < texts.rows.size(); ++i) {
            auto& row = texts.rows[i];
            // Without English there is nothing to lend, and the row is left for Check to judge.
            if (english >= row.size() || row[english].empty())
                continue;
            // Only lengthens: a row with too many cells keeps them, so that CheckRows still
            // reports it.
            row.resize(std::max(row.size(), texts.columns.size()));
            std::string lacking;
            // Column 0 is the id and is not filled. With columns id, EN, JP, RU, a row of
            // "shop_title" and "Shop" grows to four cells, JP and RU become "Shop", and `lacking`
            // is " JP RU".
            for (std::size_t column = 1; column < texts.columns.size(); ++column)
                if (row[column].empty()) {
                    row[column] = row[english];
                    lacking += " " + texts.columns[column];
                }
            if (!lacking.empty())
                untranslated.push_back(texts.PlaceOf(i) + "has no text in" + lacking);
        }
    }

    void Check(const std::vector<TextTable>& files, const FieldList& fields) {
        std::vector<std::string_view> names;
        for (const Field& field : fields.All())
            names.push_back(field.name);
        // Shared by all files of the table, so an id that stands in two of them is found too.
        std::map<std::string, std::string> fileOfId;
        // Rows are checked only when the columns match the fields in name and order, because
        // CheckRow pairs cells with fields by position.
        for (const TextTable& file : files)
            if (std::ranges::equal(names, file.columns))
                CheckRows(file, fields, fileOfId);
            else
                CompareColumns(file, names);
    }

    void CheckRows(const TextTable& table, const FieldList& fields,
                   std::map<std::string, std::string>& fileOfId) {
        for (std::size_t i = 0; i < table.rows.size(); ++i) {
            const auto& row = table.rows[i];
            const std::string place = table.PlaceOf(i);
            // A row of the wrong width is not checked cell by cell, as its index could run past
            // the fields. Its id is still checked below.
            if (row.size() != table.columns.size())
                faults.push_back(place + "has " + std::to_string(row.size()) + " cells, the table " +
                                 std::to_string(table.columns.size()) + " columns");
            else
                CheckRow(row, fields, place);
            if (row.front().empty())
                faults.push_back(place + "id: is empty");
            else if (const auto [first, isNew] = fileOfId.emplace(row.front(), table.file); !isNew)
                faults.push_back(place + "id: stands there twice, first in " + first->second);
        }
    }

    void CompareColumns(const TextTable& table, const std::vector<std::string_view>& names) {
        const std::size_t before = faults.size();
        for (const std::string_view name : names)
            if (std::ranges::find(table.columns, name) == table.columns.end())
                faults.push_back(table.file + ": column " + std::string(name) + " is missing");
        for (const std::string& column : table.columns)
            if (std::ranges::find(names, column) == names.end())
                faults.push_back(table.file + ": column " + column + " is unknown");
        // Nothing missing and nothing unknown, yet the lists differ: only order or repetition is
        // left as the cause.
        if (faults.size() == before)
            faults.push_back(table.file + ": columns stand in another order or twice");
    }

    void CheckRow(const std::vector<std::string>& row, const FieldList& fields, const std::string& place) {
        for (std::size_t i = 0; i < row.size(); ++i) {
            const Field& field = fields.All()[i];
            std::string problem = ProblemOf(row[i], *field.type, ids_);
            // Length replaces any other problem of the cell. ToPlain stores the length in two
            // bytes, so the limit must hold before packing.
            if (row[i].size() > table_file::MostBytesInCell)
                problem = "is longer than a cell can be";
            if (!problem.empty())
                faults.push_back(place + std::string(field.name) + ": \"" + row[i].substr(0, 40) + "\" " +
                                 problem);
        }
    }

    std::map<std::string, const RowType*, std::less<>> types_;
    // Filled by Read and complete only after the last table is read.
    TableIds ids_;
};

/// Does not wait for the disk: whoever loses these files packs them again.
void Write(const fs::path& file, const std::string& bytes) {
    // A failed open, write or flush leaves the stream in a failed state, so one test at the end
    // covers all three.
    if (!(std::ofstream(file, std::ios::binary) << bytes).flush())
        throw std::runtime_error(file.string() + ": cannot be written");
}

} // namespace

std::vector<std::string> FaultsOfTables(const fs::path& texts) { return Inspection(texts).faults; }

std::vector<std::string> UntranslatedTexts(const fs::path& texts) { return Inspection(texts).untranslated; }

// Join needs at least one file and equal columns in all of them. The fault test ensures both,
// since a missing table and wrong columns are faults.
void PackTables(const fs::path& texts, const fs::path& packed) {
    const Inspection inspection(texts);
    if (!inspection.faults.empty()) {
        std::string all;
        for (const std::string& fault : inspection.faults)
            all += fault + '\n';
        throw std::runtime_error(all);
    }
    fs::create_directories(packed);
    for (const auto& [name, files] : inspection.tables)
        Write(packed / (name + ".data"), table_file::Pack(TextTable::Join(files).ToPlain()));
}
