#include "engine/ui/objects/Controller.h"

#include "engine/ui/files/Kit.h"
#include "engine/ui/objects/Group.h"

namespace ui {

void Controller::Turn(int page) {
    if (page == page_)
        return;
    if (file_ && (page < 0 || page >= Count()))
        return Kit::Current().report(group_->Describe() + ": " + name + ": has no page " +
                                     std::to_string(page));
    page_ = page;
    if (!file_)
        return;
    group_->Refresh(*file_);
    turned_.Raise();
    changed.Raise();
}

void Controller::Turn(std::string_view page) {
    const int index = Find(page);
    if (index < 0 && file_)
        return Kit::Current().report(group_->Describe() + ": " + name + ": has no page '" +
                                     std::string(page) + "'");
    Turn(index);
}

int Controller::Find(std::string_view page) const {
    if (!file_)
        return -1;
    const auto found = std::ranges::find(file_->pages, page);
    return found == file_->pages.end() ? -1 : static_cast<int>(found - file_->pages.begin());
}

} // namespace ui
