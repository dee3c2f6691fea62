#pragma once

#include <filesystem>

/// Where the game may write. Each folder follows the XDG variables and is named `still-air` there; when
/// STILL_AIR_HOME is set, all of them lie below that folder. A call makes the folder if it is missing.
struct Folders {
    static std::filesystem::path Saves(); ///< and settings; throws when it cannot be made
    static std::filesystem::path Logs();  ///< only warns then: the game can do without
};
