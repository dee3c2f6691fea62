#pragma once

#include "engine/ui/controls/Scroll.h"

namespace ui {

/// Cells of one component, in columns spread over the width. Its file names the component (`item=UI/Row`).
///     list->SetRenderer({this, &ShopPanel::ShowOffer});   // void ShowOffer(int index, ui::Group& cell)
///     list->SetCount(12);                                 // calls it for 0 to 11, now, once each
/// Cells come from a pool: set everything that may differ, and use `clicked.Set`, not `Add`. Windows hold a
/// list as `Cells`, which names the children of a cell.
class List : public Scroll {
public:
    void SetRenderer(Action<int, Group&> render) { render_ = std::move(render); }
    void SetCount(int count);
    int Count() const { return isVirtual_ ? count_ : static_cast<int>(Children().size()); }
    void Refresh() { SetCount(Count()); } ///< renders every cell again
    /// From the next SetCount on only cells in sight exist; they are rendered as they come into sight. All
    /// cells must be equally large.
    void SetVirtual(bool isVirtual = true);
    void SetItem(const std::string& address); ///< the component of its cells

    Group* AnyCell(); ///< one in sight or in the pool; null while its component is not known
    /// Null for one that a virtual list does not show now.
    Group* Cell(int index) const;
    int IndexOfCell(const Object& part) const; ///< of the cell that this is, or stands in; -1 outside

    int Chosen() const { return chosen_; }           ///< -1: none
    void Choose(int index);                          ///< a cell that is a button shows it
    void ScrollToCell(int index, float seconds = 0); ///< no further than needed to see it

    bool Apply(const Setting& setting) override;
    void OnBuilt() override { SetCount(sample_); }

protected:
    void ArrangeChildren(glm::vec2 room) override;
    void OnScrolled() override { ShowPart(); }
    void Leave() override;

private:
    std::unique_ptr<Group> TakeCell(); ///< from the pool, or a new one
    void Put(int index);
    void PutAway(Object& cell); ///< into it
    void Render(int index);
    void ShowPart(); ///< of a virtual list
    glm::vec2 GridStep(glm::vec2 room) const;

    std::string item_;
    Action<int, Group&> render_;
    std::vector<std::unique_ptr<Object>> pool_;
    int columns_ = 1, count_ = 0, chosen_ = -1, sample_ = 0;
    float cellGap_ = 0, cellAlign_ = -1; ///< below 0: columns are spread over the width
    bool isVirtual_ = false;
};

} // namespace ui
