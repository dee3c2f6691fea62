#pragma once

#include <string_view>

/// The name of a type without its namespace: TypeName<game::GameData>() is "GameData".
template <class T> consteval std::string_view TypeName() {
    std::string_view name = __PRETTY_FUNCTION__; // ".. TypeName() [with T = game::GameData; ..]"
    name.remove_prefix(name.find("T = ") + 4);
    name = name.substr(0, name.find_first_of(";]"));
    return name.substr(name.rfind(':') + 1);
}
