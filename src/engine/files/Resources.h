#pragma once

#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// The packed content that comes with the game, read only. A resource is named by its path in the content
/// folder, without extension: "templates/effects/107". Only packaged names are found: no other path leads
/// out.
class Resources {
public:
    /// The folder STILL_AIR_CONTENT, or else the nearest `content` beside the program or above it.
    static std::filesystem::path PackedFolder();
    /// What is in that folder. Throws when there is none.
    static Resources& Packed();
    /// For a test that brings its own content. The newest one is what Packed() answers while it lives.
    explicit Resources(const std::filesystem::path& folder);
    ~Resources();
    Resources(const Resources&) = delete;
    Resources& operator=(const Resources&) = delete;

    /// Nothing when there is no such resource.
    std::optional<std::string> Read(std::string_view name) const;
    /// For readers that want a file. Empty when there is no such resource.
    std::filesystem::path FileOf(std::string_view name) const;
    /// All names below a folder, in order and without extension: "scenes" gives "scenes/Harbour",
    /// "scenes/Title".
    std::vector<std::string> Below(std::string_view folder) const;

    const std::filesystem::path& Folder() const { return folder_; }

private:
    std::filesystem::path folder_;
    std::set<std::string, std::less<>> files_;
    Resources* previous_;
};
