#pragma once

#include <string>
#include <string_view>

/// Makes the player of a booted game somebody who has come further, for tests and tools:
///     Give("passed up to 1-14, 5000 coins, owns weapon 103");
/// It goes through the managers, so all of it is saved. Give.cpp lists the phrases. Throws
/// std::invalid_argument that names the one it cannot follow.
void Give(std::string_view phrases);

/// All phrases, one to a line.
std::string GivenPhrases();
