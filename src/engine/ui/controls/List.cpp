#include "engine/ui/controls/List.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/files/Kit.h"
#include "engine/ui/objects/Build.h"
#include "engine/world/World.h"

namespace ui {

bool List::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Item: SetItem(setting.text); return true;
    case Key::Columns: columns_ = std::max(1, static_cast<int>(setting.number)); return true;
    case Key::Gap: cellGap_ = setting.number; return true;
    case Key::Align: cellAlign_ = setting.number; return true;
    case Key::Sample: sample_ = static_cast<int>(std::clamp(setting.number, 0.f, 200.f)); return true;
    default: return Scroll::Apply(setting);
    }
}

void List::SetItem(const std::string& address) {
    const Kit& kit = Kit::Current();
    item_ = kit.Resolve(address);
    if (!kit.HasComponent(item_))
        kit.report(Describe() + ": there is no component '" + address + "' for its cells");
    for (const auto& cell : pool_)
        cell->Leave();
    pool_.clear();
    Clear();
}

void List::SetVirtual(bool isVirtual) {
    if (std::exchange(isVirtual_, isVirtual) != isVirtual)
        isVirtual ? screenResized.Add({this, &List::ShowPart}) : screenResized.Remove(this);
}

// --- Cells

std::unique_ptr<Group> List::TakeCell() {
    if (pool_.empty())
        return Build(item_);
    std::unique_ptr<Group> cell(static_cast<Group*>(pool_.back().release()));
    pool_.pop_back();
    return cell;
}

void List::Put(int index) {
    std::unique_ptr<Group> cell = TakeCell();
    cell->order_ = index;
    cell->SetVisible(true);
    Add(std::move(cell));
}

void List::PutAway(Object& cell) {
    std::unique_ptr<Object> released = Release(cell);
    released->parent_ = nullptr;
    released->MoveScene();
    pool_.push_back(std::move(released));
    Changed();
}

void List::Leave() {
    for (const auto& cell : pool_)
        cell->Leave();
    Scroll::Leave();
}

Group* List::AnyCell() {
    if (!Children().empty())
        return static_cast<Group*>(Children().front().get());
    if (pool_.empty() && !item_.empty())
        pool_.push_back(Build(item_));
    return pool_.empty() ? nullptr : static_cast<Group*>(pool_.back().get());
}

Group* List::Cell(int index) const {
    const auto found = std::ranges::find(Children(), index, [](const auto& cell) { return cell->order_; });
    return found == Children().end() ? nullptr : dynamic_cast<Group*>(found->get());
}

int List::IndexOfCell(const Object& part) const {
    for (const Object* each = &part; each; each = each->parent_)
        if (each->parent_ == this)
            return each->order_;
    return -1;
}

void List::Render(int index) {
    Group* cell = Cell(index);
    if (auto* button = dynamic_cast<Button*>(cell))
        button->SetChosen(index == chosen_);
    if (const auto render = render_; cell && render) // a copy: it may set another one
        World::Current().Try(*this, [&] { render(index, *cell); });
}

void List::SetCount(int count) {
    count_ = std::max(0, count);
    if (isVirtual_) {
        while (!Children().empty())
            PutAway(*Children().back());
        return ShowPart();
    }
    while (static_cast<int>(Children().size()) > count_)
        PutAway(*Children().back());
    for (int i = 0; i < static_cast<int>(Children().size()); ++i)
        Children()[static_cast<std::size_t>(i)]->order_ = i; // some may have been freed
    while (static_cast<int>(Children().size()) < count_)
        Put(static_cast<int>(Children().size()));
    for (int i = 0; i < count && count_ == count && !IsFreed(); ++i) // a renderer may change the list
        Render(i);
}

void List::ShowPart() {
    if (!isVirtual_ || count_ == 0)
        return;
    const bool isFirst = Children().empty();
    if (isFirst)
        Put(0); // tells how large they are
    const glm::vec2 room = Size(), step = GridStep(room);
    const float length = isSideways_ ? room.x : room.y, row = isSideways_ ? step.x : step.y;
    const int first = std::max(0, static_cast<int>(offset_ / row)) * columns_;
    const int end = std::min(count_, (static_cast<int>((offset_ + length) / row) + 1) * columns_);
    std::vector<Object*> hidden;
    for (const auto& cell : Children())
        if (cell->order_ < first || cell->order_ >= end)
            hidden.push_back(cell.get());
    for (Object* cell : hidden)
        PutAway(*cell);
    for (int i = first; i < end && !IsFreed(); ++i) {
        const bool stands = Cell(i) != nullptr;
        if (!stands)
            Put(i);
        if (!stands || (isFirst && i == 0))
            Render(i);
    }
}

void List::Choose(int index) {
    for (const int each : {std::exchange(chosen_, index), index})
        if (auto* button = dynamic_cast<Button*>(Cell(each)))
            button->SetChosen(each == index);
}

// --- Places

/// From one cell to the next, to the right and down.
glm::vec2 List::GridStep(glm::vec2 room) const {
    const glm::vec2 cell = Children().empty() ? glm::vec2(1) : glm::max(Children().front()->rect_.size, 1.f);
    const bool isSpread = cellAlign_ < 0 && columns_ > 1 && !isSideways_;
    return {isSpread ? (room.x - cell.x) / static_cast<float>(columns_ - 1) : cell.x + cellGap_,
            cell.y + cellGap_};
}

void List::ArrangeChildren(glm::vec2 room) {
    for (const auto& child : Children())
        child->Arrange(room);
    const glm::vec2 step = GridStep(room);
    const int rows = (count_ + columns_ - 1) / columns_;
    if (isSideways_ || isVirtual_) { // all cells are equally large
        for (const auto& child : Children()) {
            const int line = child->order_ / columns_, place = child->order_ % columns_;
            child->rect_.at = step * (isSideways_ ? glm::vec2(line, place) : glm::vec2(place, line));
        }
        const float length = static_cast<float>(rows) * (isSideways_ ? step.x : step.y) - cellGap_;
        if (isSideways_ && cellAlign_ > 0 && length < room.x)
            for (const auto& child : Children())
                child->rect_.at.x += cellAlign_ * (room.x - length);
        return Limit(length, room);
    }
    float top = 0, bottom = 0;
    for (std::size_t i = 0; i < Children().size(); ++i) {
        const std::size_t place = i % static_cast<std::size_t>(columns_);
        if (place == 0 && i > 0)
            top = bottom + cellGap_;
        const std::size_t inRow =
            std::min(static_cast<std::size_t>(columns_), Children().size() - (i - place));
        const float width = static_cast<float>(inRow) * step.x - cellGap_;
        Object& cell = *Children()[i];
        cell.rect_.at = {
            static_cast<float>(place) * step.x + (cellAlign_ > 0 ? cellAlign_ * (room.x - width) : 0), top};
        bottom = std::max(bottom, top + cell.rect_.size.y);
    }
    Limit(bottom, room);
}

void List::ScrollToCell(int index, float seconds) {
    const glm::vec2 room = Size(), step = GridStep(room);
    const float row = isSideways_ ? step.x : step.y, length = isSideways_ ? room.x : room.y;
    const int rowsBefore = index / columns_;
    const float from = static_cast<float>(rowsBefore) * row;
    if (from < offset_)
        ScrollTo(from, seconds);
    else if (from + row - cellGap_ > offset_ + length)
        ScrollTo(from + row - cellGap_ - length, seconds);
}

} // namespace ui
