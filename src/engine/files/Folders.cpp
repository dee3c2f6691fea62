#include "engine/files/Folders.h"

#include <cstdlib>

namespace {

std::filesystem::path Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

/// XDG wants absolute paths and tells programs to ignore others.
std::filesystem::path Make(const char* ownName, const char* variable, const char* inHome) {
    std::filesystem::path folder = Variable("STILL_AIR_HOME");
    if (!folder.empty()) {
        folder /= ownName;
    } else {
        folder = Variable(variable);
        if (!folder.is_absolute())
            folder = Variable("HOME") / std::filesystem::path(inHome);
        folder /= "still-air";
    }
    std::filesystem::create_directories(folder);
    return folder;
}

} // namespace

std::filesystem::path Folders::Saves() { return Make("saves", "XDG_DATA_HOME", ".local/share"); }
std::filesystem::path Folders::Logs() { return Make("logs", "XDG_STATE_HOME", ".local/state"); }
