#pragma once

#include "engine/ui/objects/Object.h"

namespace ui {

class Button;

/// Shows one of its pages: children look as this page of the file says. Pages count from 0 and have names.
class Controller : public Part {
public:
    Signal<> changed;

    void Turn(int page);
    void Turn(std::string_view page);
    int Page() const { return page_; }
    std::string_view PageName() const;
    int Count() const { return file_ ? static_cast<int>(file_->pages.size()) : 0; }
    int Find(std::string_view page) const; ///< -1 when there is none

private:
    friend class Group;
    void Link(int page, Button& button);

    Group* group_ = nullptr;
    const ComponentFile::Controller* file_ = nullptr; ///< null for one that a file lacks
    int page_ = 0;
    std::vector<std::pair<int, Ref<Button>>> buttons_; ///< that turn to a page, `chosen` while it shows
};

} // namespace ui
