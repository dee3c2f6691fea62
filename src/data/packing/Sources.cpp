/*
 * Finds the folder of text sources and keeps it a tree of symbolic links to the layers. LayOver
 * first collects the links it wants, then compares them with those on disk and changes only what
 * differs.
 */
#include "data/packing/Sources.h"

#include "engine/files/Resources.h"

#include <map>

namespace fs = std::filesystem;

fs::path SourcesFolder(const fs::path& packed) { return (packed / ".." / "sources").lexically_normal(); }

fs::path SourcesFolder() { return SourcesFolder(Resources::PackedFolder()); }

void LayOver(const std::vector<fs::path>& layers, const fs::path& sources) {
    // A later layer overwrites the entry of an earlier one. Targets are absolute, because a
    // relative one would be resolved from the folder of the link.
    std::map<std::string, fs::path> wanted; // by the path of the link
    for (const fs::path& layer : layers)
        if (fs::exists(layer))
            for (const auto& entry : fs::recursive_directory_iterator(layer))
                if (entry.is_regular_file())
                    wanted[sources / entry.path().lexically_relative(layer)] = fs::absolute(entry.path());

    fs::create_directories(sources);
    std::vector<fs::path> old;
    for (const auto& entry : fs::recursive_directory_iterator(sources)) {
        if (!entry.is_symlink())
            continue;
        if (const auto link = wanted.find(entry.path());
            link != wanted.end() && link->second == fs::read_symlink(entry))
            wanted.erase(link);
        else
            old.push_back(entry.path());
    }
    // Removal waits until the walk is over, and comes before creation, since create_symlink fails
    // on a path that exists.
    for (const fs::path& link : old)
        fs::remove(link);
    for (const auto& [link, file] : wanted) {
        fs::create_directories(fs::path(link).parent_path());
        fs::create_symlink(file, link);
    }
}
