#pragma once

#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "support/TemporaryFolder.h"

#include <algorithm>

/// What the game finds as its packed content while this lives: the whole of it, but for files that a test
/// leaves out or replaces.
class TestPackage {
public:
    /// Leaves out what begins like one of these: "scenes/Chapter".
    explicit TestPackage(std::initializer_list<std::string_view> without = {}) {
        const std::filesystem::path all = Resources::Packed().Folder();
        for (const auto& entry : std::filesystem::recursive_directory_iterator(all)) {
            const std::filesystem::path name = entry.path().lexically_relative(all);
            if (entry.is_directory())
                std::filesystem::create_directories(path_ / name);
            else if (std::ranges::none_of(without, [text = name.string()](std::string_view start) {
                         return text.starts_with(start);
                     }))
                std::filesystem::create_symlink(entry, path_ / name);
        }
        resources_.emplace(path_);
    }

    std::string Read(const char* file) const { return ReadFile((path_ / file).string()).value(); }
    void Replace(const char* file, std::string_view bytes) const { WriteFile(path_ / file, bytes); }

private:
    const TemporaryFolder folder_;
    const std::filesystem::path path_ = folder_.path / "package";
    std::optional<Resources> resources_;
};
