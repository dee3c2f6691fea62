#pragma once

#include "engine/ui/controls/List.h"
#include "engine/ui/objects/Bind.h"

#include <ranges>

namespace ui {

/// A list whose cells are seen through a View. The content check compares that with the file of the cells.
///     ui::Cells<Offer> list_offers;                        // in FIELDS, like any child
///     list_offers.Fill(rows, {this, &Shop::ShowOffer});
///     void Shop::ShowOffer(const Offer& cell, const Row& row, int index);
/// Cells are used again: set everything that may differ. All else of the list is behind `->`.
template <std::derived_from<View> V> class Cells : public Child<List> {
public:
    /// The path of a list that is called otherwise than its member.
    explicit Cells(std::string_view path = {}) : Child<List>(path) {}

    /// Shows so many cells, now and in their order.
    void Fill(int count, Action<const V&, int> show) const {
        Get()->SetRenderer(
            [show = std::move(show)](int index, Group& cell) { show(ViewOf<V>(cell), index); });
        Get()->SetCount(count);
    }
    /// A cell for each row; the list keeps a copy of them.
    template <std::ranges::range Rows, class Row = std::ranges::range_value_t<Rows>>
    void Fill(const Rows& rows, std::type_identity_t<Action<const V&, const Row&, int>> show) const {
        const auto kept = std::make_shared<const std::vector<Row>>(rows.begin(), rows.end());
        Fill(static_cast<int>(kept->size()), [kept, show = std::move(show)](const V& cell, int index) {
            show(cell, kept->at(static_cast<std::size_t>(index)), index);
        });
    }

    /// Nothing for a cell that does not exist now.
    std::optional<V> At(int index) const {
        Group* cell = Get()->Cell(index);
        return cell ? std::optional(ViewOf<V>(*cell)) : std::nullopt;
    }
};

template <class V> void VisitValue(FieldVisitor& visitor, Cells<V>& member) {
    VisitValue(visitor, static_cast<Child<List>&>(member));
    if (Group* cell = dynamic_cast<Binder*>(&visitor) ? member->AnyCell() : nullptr)
        ViewOf<V>(*cell); // reports what its file lacks
}

} // namespace ui
