#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string_view>

namespace ui {

class Object;

/// What a line of a component file may say after a name, besides pictures and components, and who makes it.
/// `controls/Register.cpp` names them all.
inline std::map<std::string_view, std::unique_ptr<Object> (*)(), std::less<>> kinds;

} // namespace ui
