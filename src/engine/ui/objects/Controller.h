#pragma once

#include "engine/ui/objects/Object.h"

namespace ui {

/// Shows one of its pages: children look as this page of the file says. Pages count from 0 and have names.
class Controller : public Part {
public:
    Signal<> changed;

    void Turn(int page);
    void Turn(std::string_view page);
    int Page() const { return page_; }
    int Count() const { return file_ ? static_cast<int>(file_->pages.size()) : 0; }
    int Find(std::string_view page) const; ///< -1 when there is none

private:
    friend class Button;
    friend class Group;

    Group* group_ = nullptr;
    const ComponentFile::Controller* file_ = nullptr; ///< null for one that a file lacks
    int page_ = 0;
    Signal<> turned_; ///< for the buttons that turn it, before `changed`
};

} // namespace ui
