#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// An empty folder for one test. While it lives, the game's own folders lie in it, too.
struct TemporaryFolder {
    TemporaryFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "still-air-XXXXXX").string();
        path = mkdtemp(name.data());
        if (const char* home = std::getenv("STILL_AIR_HOME"))
            homeBefore = home;
        setenv("STILL_AIR_HOME", path.c_str(), 1);
    }
    ~TemporaryFolder() {
        homeBefore.empty() ? unsetenv("STILL_AIR_HOME") : setenv("STILL_AIR_HOME", homeBefore.c_str(), 1);
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path path;
    std::string homeBefore;
};
