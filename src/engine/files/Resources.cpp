/*
 * Finds packed files by name in a sorted index of relative paths, which the constructor takes
 * once; files added later are not seen. FileOf searches the index, Read loads what it finds, and
 * Below lists a stretch of it. The instances are chained through `previous_`, and Packed answers
 * the newest, so they must end in the reverse order of their making.
 */
#include "engine/files/Resources.h"

#include "engine/files/Files.h"

#include <cstdlib>
#include <stdexcept>

namespace {

Resources* newestResources = nullptr;

} // namespace

/// Programs of the build lie in folders of their own, somewhere below the one that holds the packed content.
std::filesystem::path Resources::PackedFolder() {
    if (const char* moved = std::getenv("STILL_AIR_CONTENT"))
        return moved;
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    // Climbs from the program's own folder and stops before the root: for /a/b/game it looks in
    // /a/b, then in /a.
    for (auto folder = program.parent_path(); folder != folder.root_path(); folder = folder.parent_path())
        if (std::filesystem::exists(folder / "content/Bundles/Manifest"))
            return folder / "content";
    return program.parent_path() / "content";
}

Resources& Resources::Packed() {
    // The constructor enters the static object in `newestResources`, so there is something to
    // answer below.
    if (!newestResources)
        static Resources packed(PackedFolder());
    return *newestResources;
}

Resources::Resources(const std::filesystem::path& folder) : folder_(folder), previous_(newestResources) {
    if (!std::filesystem::is_directory(folder))
        throw std::runtime_error(folder.string() +
                                 ": no packed content here; the build target `content` makes it");
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files_.insert(entry.path().lexically_relative(folder).string());
    newestResources = this;
}

Resources::~Resources() { newestResources = previous_; }

std::filesystem::path Resources::FileOf(std::string_view name) const {
    if (files_.contains(name))
        return folder_ / name;
    const std::string start = std::string(name) + ".";
    // Names with the same start lie side by side in the set. The dot in `start` keeps `Title2.x`
    // from answering to `Title`, and a rest with another dot, as in `Title.a.b`, does not count.
    // If several fit, the first in order wins.
    for (auto each = files_.lower_bound(start); each != files_.end() && each->starts_with(start); ++each)
        if (each->find_first_of("./", start.size()) == std::string::npos)
            return folder_ / *each;
    return {};
}

std::optional<std::string> Resources::Read(std::string_view name) const {
    const auto file = FileOf(name);
    return file.empty() ? std::nullopt : ReadFile(file.string());
}

std::vector<std::string> Resources::Below(std::string_view folder) const {
    const std::string start = std::string(folder) + "/";
    std::vector<std::string> names;
    for (auto each = files_.lower_bound(start); each != files_.end() && each->starts_with(start); ++each)
        names.push_back(std::filesystem::path(*each).replace_extension().string());
    return names;
}
