#include "engine/files/Folders.h"

#include "engine/base/Log.h"

#include <cstdlib>
#include <pwd.h>
#include <unistd.h>

namespace {

std::filesystem::path Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

/// Without a name of it in the environment, the one that the system knows; "/" for a user who has none.
std::filesystem::path Home() {
    std::filesystem::path home = Variable("HOME");
    if (const passwd* user = home.is_absolute() ? nullptr : getpwuid(getuid()))
        home = user->pw_dir;
    return home.is_absolute() ? home : "/";
}

/// XDG wants absolute paths and tells programs to ignore others.
std::filesystem::path FolderFor(const char* ownName, const char* variable, const char* inHome) {
    std::filesystem::path folder = Variable("STILL_AIR_HOME");
    if (!folder.empty()) {
        folder /= ownName;
    } else {
        folder = Variable(variable);
        if (!folder.is_absolute())
            folder = Home() / inHome;
        folder /= "still-air";
    }
    return folder;
}

} // namespace

std::filesystem::path Folders::Saves() {
    std::filesystem::path folder = FolderFor("saves", "XDG_DATA_HOME", ".local/share");
    std::filesystem::create_directories(folder);
    return folder;
}

std::filesystem::path Folders::Logs() {
    std::filesystem::path folder = FolderFor("logs", "XDG_STATE_HOME", ".local/state");
    std::error_code problem;
    std::filesystem::create_directories(folder, problem);
    if (problem)
        Log::Warning("there will be no log in " + folder.string() + ": " + problem.message());
    return folder;
}
