#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

/// The words of the language table, in the player's language.
namespace Texts {

/// The id itself, with an error in the log, when there is no such text.
std::string Say(std::string_view id);
/// With these in place of "{0}", "{1}" ..
std::string Say(std::string_view id, std::initializer_list<std::string> values);

/// Component files take their words from the same table and language from now on. Again after the language
/// has changed.
void GiveToWindows();

} // namespace Texts
