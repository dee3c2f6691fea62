#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// Builds a component from its file: `Build("UI/BuyTipPanel")`, also by any address that Kit::Resolve knows.
/// Always gives something that can be shown.
std::unique_ptr<Group> Build(std::string_view name);
/// An object without a file: `text`, `list` .. or `picture`.
std::unique_ptr<Object> MakeKind(std::string_view kind);

/// Component files whose instances are of a class of their own, list cells included.
std::map<std::string, std::unique_ptr<Group> (*)(), std::less<>>& Classes();
template <std::derived_from<Group> T> void RegisterClass(const std::string& component) {
    Classes()[component] = []() -> std::unique_ptr<Group> { return std::make_unique<T>(); };
}

/// What code names in a component file without being its class: windows, and records that are bound to cells.
/// The content check tries them all.
std::multimap<std::string, void (*)(Group&), std::less<>>& BoundRecords();
template <HasFields T> void RegisterBound(const std::string& component);

} // namespace ui

#include "engine/ui/objects/Bind.h"

template <HasFields T> void ui::RegisterBound(const std::string& component) {
    BoundRecords().emplace(component, [](Group& group) {
        T record;
        Bind(group, record);
    });
}

namespace ui {

/// A new component in `parent`, for a view that names its file: `static constexpr auto File = "Fight/Arrow"`.
/// `RegisterView<Arrow>()` shows it to the content check.
template <std::derived_from<View> V> V AddView(Group& parent) {
    return ViewOf<V>(parent.Add(Build(V::File)));
}
template <std::derived_from<View> V> void RegisterView() { RegisterBound<V>(V::File); }

} // namespace ui
