/*
 * Builds arrays of row objects from packed tables, knowing the row class only through its RowType.
 * Of looks for the table in a cache and otherwise reads, unpacks and parses the file. The
 * constructor matches the header cells with fields, fills the rows cell by cell and indexes them
 * by id last. The index points into the rows and views their id texts, so rows must neither move
 * nor change once it is built.
 */
#include "data/tables/TableRows.h"

#include "core/GameUtil.h"
#include "data/tables/TableFile.h"
#include "engine/files/Resources.h"

namespace {

/// Puts one cell into a field of any kind.
class CellReader : public FieldVisitor {
public:
    // Set anew before each visit; it views the unpacked text, which need not outlive the
    // constructor.
    std::string_view cell;

    void Value(bool& value) override { value = GameUtil::ToBool(cell); }
    void Value(float& value) override { value = GameUtil::ToFloat(cell); }
    void Value(std::string& value) override { value = cell; }
    void Whole(long long& value, long long, long long) override { value = GameUtil::ToInt(cell); }
};

using Columns = std::vector<const Field*>; ///< null where no field takes the cell

/// The last of several columns with one name counts.
Columns ReadColumns(table_file::Cells& cells, const FieldList& fields) {
    Columns columns(static_cast<std::size_t>(cells.Columns()));
    for (const Field*& column : columns) {
        const Field* field = fields.Find(cells.Next());
        // An earlier column of the same name gives up the field, so its cells are read and
        // dropped: "id, name, id" becomes null, name, id.
        if (field)
            std::ranges::replace(columns, field, static_cast<const Field*>(nullptr));
        column = field;
    }
    for (const Field& field : fields.All()) {
        // Other fields keep their initial value without a column, but a missing boolean column
        // must not pass for false, and rows without ids could not be found.
        const bool isNeeded = field.name == "id" || field.type == &fieldType<bool>;
        if (isNeeded && std::ranges::find(columns, &field) == columns.end())
            throw std::runtime_error("column " + std::string(field.name) + " is missing");
    }
    return columns;
}

} // namespace

TableRows::TableRows(const RowType& type, std::string_view plain) {
    table_file::Cells cells(plain);
    // With nothing but the header and the notes the table stays empty, and its columns are not
    // checked. Ten rows in the file would make seven of data.
    if (cells.Rows() <= table_file::FirstDataRow)
        return;
    const Columns columns = ReadColumns(cells, type.fields());
    // Passes over the two rows of notes: with 5 columns, 10 cells.
    for (std::size_t skipped = 0; skipped < 2 * columns.size(); ++skipped)
        cells.Next();

    count_ = static_cast<std::size_t>(cells.Rows() - table_file::FirstDataRow);
    rows_ = type.make(count_);
    CellReader reader;
    // The class is unknown here, so the steps are counted in bytes: with rows of 96 bytes, row 2
    // starts at byte 192.
    auto* row = static_cast<std::byte*>(rows_.get());
    for (std::size_t i = 0; i < count_; ++i, row += type.size)
        for (const Field* field : columns) {
            // Taken even when no field wants it, or all cells after it would land in the wrong
            // columns.
            reader.cell = cells.Next();
            if (field)
                field->type->visit(reader, field->In(static_cast<void*>(row)));
        }
    Index(type);
}

void TableRows::Index(const RowType& type) {
    // Used unchecked below, so every row class needs a std::string field named "id".
    const Field* id = type.fields().Find("id");
    byId_.reserve(count_);
    const auto* row = static_cast<const std::byte*>(rows_.get());
    // The first row with an id makes the entry and later ones only move `last`: an id in rows 4, 9
    // and 12 gives 4 as first and 12 as last.
    for (std::size_t i = 0; i < count_; ++i, row += type.size)
        byId_
            .try_emplace(*static_cast<const std::string*>(id->In(static_cast<const void*>(row))),
                         Places{row, row})
            .first->second.last = row;
}

const void* TableRows::First(std::string_view id) const {
    const auto found = byId_.find(id);
    return found == byId_.end() ? nullptr : found->second.first;
}

const void* TableRows::Last(std::string_view id) const {
    const auto found = byId_.find(id);
    return found == byId_.end() ? nullptr : found->second.last;
}

const TableRows& TableRows::Of(const RowType& type) {
    struct Loaded {
        std::filesystem::path source;
        std::unique_ptr<const TableRows> rows;
    };
    static std::map<std::string_view, Loaded> tables;
    // Makes an empty slot for a new table. If reading fails, its rows stay null, and that is why
    // the next call tries again.
    Loaded& table = tables[type.table];
    try {
        const Resources& packed = Resources::Packed();
        // Another content folder replaces the cached rows and destroys the old ones, so a list
        // that points to them must call Load again before it is used.
        if (!table.rows || table.source != packed.Folder()) {
            const auto file = packed.Read("ConfigDatas/" + std::string(type.table));
            if (!file)
                throw std::runtime_error("the file is missing");
            // The new rows are complete before the slot is assigned, so a failure leaves the
            // earlier ones in place.
            table = {packed.Folder(), std::make_unique<const TableRows>(type, table_file::Unpack(*file))};
        }
    } catch (const std::exception& error) {
        throw TableError("table " + std::string(type.table) + ": " + error.what());
    }
    return *table.rows;
}
