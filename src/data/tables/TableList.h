#pragma once

#include "data/tables/TableRows.h"

#include <span>

/// What can be done with every table, whatever its rows are. Each one enters the catalogue that it stands in.
class AnyTableList {
public:
    const RowType& Type() const { return *type_; }
    /// Throws TableError and is then as empty as before.
    void Load() { table_ = &TableRows::Of(*type_); }

protected:
    AnyTableList(std::vector<AnyTableList*>& catalogue, const RowType& type) : type_(&type) {
        catalogue.push_back(this);
    }

    const RowType* type_;
    const TableRows* table_ = nullptr;
};

/// The rows of one table in the order of its file, empty before Load:
///     for (const WeaponEntity& weapon : config->lstWeaponEntity)
template <class Row> class TableList : public AnyTableList {
public:
    explicit TableList(std::vector<AnyTableList*>& catalogue);

    auto begin() const { return All().begin(); }
    auto end() const { return All().end(); }
    std::size_t size() const { return All().size(); }
    const Row& operator[](std::size_t place) const { return All()[place]; }

    /// The first row with that id, or null.
    const Row* Find(std::string_view id) const {
        return table_ ? static_cast<const Row*>(table_->First(id)) : nullptr;
    }
    /// The first row that fits, or null: `lst.First(&NpcPropEntity::name, "pistol")`.
    template <class Value, class Asked> const Row* First(Value Row::*field, const Asked& value) const {
        return First([&](const Row& row) { return row.*field == value; });
    }
    const Row* First(const std::predicate<const Row&> auto& fits) const {
        const auto found = std::ranges::find_if(All(), fits);
        return found == end() ? nullptr : &*found;
    }
    /// All rows that fit, in order.
    std::vector<const Row*> Where(const std::predicate<const Row&> auto& fits) const {
        std::vector<const Row*> rows;
        for (const Row& row : All())
            if (fits(row))
                rows.push_back(&row);
        return rows;
    }

private:
    std::span<const Row> All() const {
        return table_ ? std::span(static_cast<const Row*>(table_->All()), table_->Count())
                      : std::span<const Row>();
    }
};
