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
        Read(folder);
        for (const TextTable& table : tables)
            Check(table);
    }

    std::vector<TextTable> tables;
    std::vector<std::string> faults;

private:
    void Read(const fs::path& folder) {
        for (const auto& entry : fs::directory_iterator(folder)) {
            if (types_.contains(entry.path().stem().string()))
                tables.push_back(TextTable::Read(entry.path()));
            else
                faults.push_back(entry.path().filename().string() + ": no table has that name");
        }
        std::ranges::sort(tables, {}, &TextTable::name);
        for (const TextTable& table : tables)
            for (const auto& row : table.rows)
                ids_[table.name].insert(row.front());
        for (const auto& [name, type] : types_)
            if (!ids_.contains(name) && !fs::exists(folder / (name + ".tsv")))
                faults.push_back(name + ".tsv: is missing");
    }

    void Check(const TextTable& table) {
        const FieldList& fields = types_.at(table.name)->fields();
        std::vector<std::string_view> names;
        for (const Field& field : fields.All())
            names.push_back(field.name);
        if (!std::ranges::equal(names, table.columns))
            return CompareColumns(table, names);
        std::set<std::string> seen;
        for (std::size_t i = 0; i < table.rows.size(); ++i) {
            const auto& row = table.rows[i];
            const std::string place =
                table.name + ".tsv: line " + std::to_string(i + 2) + " (" + row.front() + "): ";
            if (row.size() != names.size())
                faults.push_back(place + "has " + std::to_string(row.size()) + " cells, the table " +
                                 std::to_string(names.size()) + " columns");
            else
                CheckRow(row, fields, place);
            if (row.front().empty() || !seen.insert(row.front()).second)
                faults.push_back(place + "id: " + (row.front().empty() ? "is empty" : "stands there twice"));
        }
    }

    void CompareColumns(const TextTable& table, const std::vector<std::string_view>& names) {
        const std::size_t before = faults.size();
        for (const std::string_view name : names)
            if (std::ranges::find(table.columns, name) == table.columns.end())
                faults.push_back(table.name + ".tsv: column " + std::string(name) + " is missing");
        for (const std::string& column : table.columns)
            if (std::ranges::find(names, column) == names.end())
                faults.push_back(table.name + ".tsv: column " + column + " is unknown");
        if (faults.size() == before)
            faults.push_back(table.name + ".tsv: columns stand in another order or twice");
    }

    void CheckRow(const std::vector<std::string>& row, const FieldList& fields, const std::string& place) {
        for (std::size_t i = 0; i < row.size(); ++i) {
            const Field& field = fields.All()[i];
            std::string problem = ProblemOf(row[i], *field.type, ids_);
            if (row[i].size() > table_file::MostBytesInCell)
                problem = "is longer than a cell can be";
            if (!problem.empty())
                faults.push_back(place + std::string(field.name) + ": \"" + row[i].substr(0, 40) + "\" " +
                                 problem);
        }
    }

    std::map<std::string, const RowType*, std::less<>> types_;
    TableIds ids_;
};

/// Does not wait for the disk: whoever loses these files packs them again.
void Write(const fs::path& file, const std::string& bytes) {
    if (!(std::ofstream(file, std::ios::binary) << bytes).flush())
        throw std::runtime_error(file.string() + ": cannot be written");
}

} // namespace

std::vector<std::string> FaultsOfTables(const fs::path& texts) { return Inspection(texts).faults; }

void PackTables(const fs::path& texts, const fs::path& packed) {
    const Inspection inspection(texts);
    if (!inspection.faults.empty()) {
        std::string all;
        for (const std::string& fault : inspection.faults)
            all += fault + '\n';
        throw std::runtime_error(all);
    }
    fs::create_directories(packed);
    for (const TextTable& table : inspection.tables)
        Write(packed / (table.name + ".data"), table_file::Pack(table.ToPlain()));
}
