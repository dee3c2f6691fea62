#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// A member that is called otherwise than its child, or that stands inside another component:
///     ui::Child<ui::Picture> heart{"n73"};
///     ui::Child<ui::Text> hpTitle{"bar_hp.title"};
/// All others are plain Refs and called like their child.
template <std::derived_from<Part> T> class Child : public Ref<T> {
public:
    explicit Child(std::string_view path) : path_(path) {}
    using Ref<T>::operator=;
    Child& operator=(T* target) {
        Ref<T>::operator=(Ref<T>(target));
        return *this;
    }
    std::string_view Path() const { return path_; }

private:
    std::string_view path_;
};

/// Gives the members of a record the children, controllers and transitions that their names mean. What is
/// missing or of another kind is reported; the member then refers to something that nobody sees.
void Bind(Group& group, void* record, const FieldList& fields);
/// The members are listed once: `FIELDS(ShopPanel, btn_buy, heart, state)`.
template <HasFields T> void Bind(Group& group, T& record) {
    Bind(group, const_cast<void*>(Origin(&record)), record.Fields());
}

/// What code uses of a cell or of another component: a record of Refs with a field list, cheap to copy.
///     struct Line : ui::View {
///         Ref<ui::Text> text_count;
///         const FieldList& Fields() const;     // FIELDS(Line, text_count)
///     };
/// As a member of another record it is bound to the child of its name.
struct View {
    Ref<Group> self;
};
template <std::derived_from<View> V> V ViewOf(Group& group) {
    V view;
    view.self = &group;
    Bind(group, view);
    return view;
}

class Binder : public FieldVisitor {
public:
    explicit Binder(Group& group) : group_(group) {}
    template <class T> T* Take(std::string_view path) { return &group_.Get<T>(path.empty() ? name : path); }
    std::string_view name; ///< of the member

private:
    Group& group_;
};

template <std::derived_from<Part> T> void VisitValue(FieldVisitor& visitor, Ref<T>& member) {
    if (auto* binder = dynamic_cast<Binder*>(&visitor))
        member = binder->Take<T>({});
}
template <std::derived_from<Part> T> void VisitValue(FieldVisitor& visitor, Child<T>& member) {
    if (auto* binder = dynamic_cast<Binder*>(&visitor))
        member = binder->Take<T>(member.Path());
}
template <std::derived_from<View> V> void VisitValue(FieldVisitor& visitor, V& member) {
    if (auto* binder = dynamic_cast<Binder*>(&visitor))
        member = ViewOf<V>(*binder->Take<Group>({}));
}

} // namespace ui
