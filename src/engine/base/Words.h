#pragma once

#include <string>
#include <string_view>
#include <vector>

/// All parts between the marks; an empty text is one empty part.
std::vector<std::string> Split(std::string_view text, char mark);
/// Only the parts that hold something.
std::vector<std::string> WordsOf(std::string_view text, char mark = ' ');
