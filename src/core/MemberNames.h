#pragma once

#include <array>
#include <string_view>
#include <utility>

/// Empty for a value without a member.
template <class E, E value> consteval std::string_view MemberName() {
    std::string_view name = __PRETTY_FUNCTION__; // ".. [with E = Weather; E value = Weather::Rain; ..]"
    name.remove_prefix(name.rfind("value = ") + 8);
    name = name.substr(0, name.find_first_of(";]"));
    return name.starts_with('(') ? std::string_view() : name.substr(name.rfind(':') + 1);
}

/// The names of the members 0 to `count` - 1, as the compiler knows them. Costs it 2 ms each: for .cpp files.
template <class E, int count> constexpr auto memberNames = []<int... i>(std::integer_sequence<int, i...>) {
    return std::array<std::string_view, sizeof...(i)>{MemberName<E, static_cast<E>(i)>()...};
}
(std::make_integer_sequence<int, count>());
