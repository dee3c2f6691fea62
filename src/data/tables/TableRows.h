#pragma once

#include "engine/base/Fields.h"
#include "engine/base/TypeName.h"

#include <memory>
#include <unordered_map>

/// A table that cannot be read: the text names the table and the cause.
struct TableError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// How rows of one class are made.
struct RowType {
    std::string_view table; ///< "Weapon" for WeaponEntity
    std::size_t size;
    const FieldList& (*fields)();
    std::shared_ptr<void> (*make)(std::size_t count);
};

template <class Row> consteval std::string_view TableName() {
    constexpr std::string_view row = TypeName<Row>();
    static_assert(row.ends_with("Entity"));
    return row.substr(0, row.size() - std::string_view("Entity").size());
}

template <class Row>
inline constexpr RowType rowType{
    TableName<Row>(), sizeof(Row), []() -> const FieldList& { return Row().Fields(); },
    [](std::size_t count) { return std::shared_ptr<void>(new Row[count], std::default_delete<Row[]>()); }};

/// The rows of one table in the order of its file, whatever their class. Never changed.
class TableRows {
public:
    /// Read from the packed content on first use. Throws TableError, and the next call tries again. Rows stay
    /// where they are until the program ends, or until a test brings content of its own.
    static const TableRows& Of(const RowType& type);

    /// From an unpacked table: a field takes the cell of the column with its name. Without such a column a
    /// text is empty and a number 0, but the id and booleans must be there.
    TableRows(const RowType& type, std::string_view plain);
    TableRows(const TableRows&) = delete;
    TableRows& operator=(const TableRows&) = delete;

    const void* All() const { return rows_.get(); }
    std::size_t Count() const { return count_; }
    /// Of several rows with one id. Null when there is none.
    const void* First(std::string_view id) const;
    const void* Last(std::string_view id) const;

private:
    struct Places {
        const void* first;
        const void* last;
    };

    void Index(const RowType& type);

    std::shared_ptr<void> rows_;
    std::size_t count_ = 0;
    std::unordered_map<std::string_view, Places> byId_;
};
