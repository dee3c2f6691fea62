// Makes the folder that the game reads: pack <packed> <content> [<generated> ..]. Does only what has
// changed since the last run.

#include "Packer.h"

#include "data/packing/CampaignCheck.h"
#include "data/packing/Sources.h"
#include "data/packing/TablePacker.h"
#include "engine/files/Files.h"

#include <cstdio>

namespace fs = std::filesystem;

namespace {

// The tables are packed before the campaign is checked. All its faults go into one exception, so
// that they can be mended in one go.
void PackCampaign(const fs::path& texts, const fs::path& packed) {
    PackTables(texts, packed);
    std::string all;
    for (const std::string& fault : FaultsOfCampaign(texts))
        all += fault + '\n';
    if (!all.empty())
        throw std::runtime_error(all);
}

constexpr Packer packers[] = {
    {"", "Bundles", PackBundles},
    {"tables", "ConfigDatas", PackCampaign},
    {"sounds", "sounds", PackSounds, true},
};

// The slash keeps "tablesOld/a" from counting as part of "tables". An empty folder holds nothing
// here, so the packer that reads all of the content takes no file away from the copied ones.
bool IsBelow(const std::string& file, std::string_view folder) {
    return !folder.empty() && file.starts_with(std::string(folder) + "/");
}

/// Of names, sizes and times of all files, and of this program.
std::string Fingerprint(const fs::path& folder) {
    std::vector<std::string> files;
    const auto add = [&](const fs::path& file) {
        files.push_back(file.string() + " " + std::to_string(fs::file_size(file)) + " " +
                        std::to_string(fs::last_write_time(file).time_since_epoch().count()));
    };
    // The program counts as an input: once it is rebuilt, every packer runs again.
    add(fs::read_symlink("/proc/self/exe"));
    if (fs::exists(folder))
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file())
                add(entry.path());
    // Directories are walked in no fixed order, and without sorting the same files could give
    // another hash.
    std::ranges::sort(files);
    std::string all;
    for (const std::string& file : files)
        all += file + "\n";
    return std::to_string(std::hash<std::string>()(all));
}

void Run(const Packer& packer, const fs::path& content, const fs::path& packed) {
    const fs::path from = *packer.from ? content / packer.from : content, to = packed / packer.to;
    const std::string now = Fingerprint(from), stamp = (to / ".made-from").string();
    // A missing stamp is never equal to the fingerprint, so a first run always packs.
    if (ReadFile(stamp) == now)
        return;
    if (!packer.keepsOld)
        fs::remove_all(to);
    fs::create_directories(to);
    packer.run(from, to);
    // Comes last on purpose: if the packer throws, this fingerprint is not recorded and the next
    // run repeats the work.
    WriteFile(stamp, now);
}

bool IsCopied(const std::string& file) {
    return std::ranges::none_of(packers, [&](const Packer& packer) { return IsBelow(file, packer.from); });
}

void CopyChanged(const fs::path& from, const fs::path& to) {
    // Compares size and time only, not contents.
    if (fs::exists(to) && fs::file_size(to) == fs::file_size(from) &&
        fs::last_write_time(to) == fs::last_write_time(from))
        return;
    fs::create_directories(to.parent_path());
    fs::copy_file(from, to, fs::copy_options::overwrite_existing);
    // The copy would otherwise bear the time of copying, never match its source and be copied
    // again on every run.
    fs::last_write_time(to, fs::last_write_time(from));
}

void Copy(const fs::path& content, const fs::path& packed) {
    for (const auto& entry : fs::recursive_directory_iterator(content))
        if (const auto file = entry.path().lexically_relative(content);
            entry.is_regular_file() && IsCopied(file))
            CopyChanged(entry.path(), packed / file);
}

// Leaves the folders of the packers to them. Anything else goes unless it is a copied file whose
// source still exists. Paths are gathered first, so that nothing is deleted under the running
// iterator; emptied directories stay.
void RemoveOld(const fs::path& content, const fs::path& packed) {
    std::vector<fs::path> old;
    for (const auto& entry : fs::recursive_directory_iterator(packed)) {
        const auto file = entry.path().lexically_relative(packed);
        const bool isMade =
            std::ranges::any_of(packers, [&](const Packer& packer) { return IsBelow(file, packer.to); });
        if (entry.is_regular_file() && !isMade && !(IsCopied(file) && fs::exists(content / file)))
            old.push_back(entry.path());
    }
    for (const fs::path& file : old)
        fs::remove(file);
}

} // namespace

int main(int count, char** words) {
    if (count < 3)
        return std::fprintf(stderr, "pack <packed> <content> [<generated> ..]\n"), 2;
    const fs::path packed = words[1], content = SourcesFolder(packed);
    int faults = 0;
    // Reports a failed step and goes on, so one run can show the faults of several. Any of them
    // makes the exit code 1, while 2 means wrong arguments.
    const auto attempt = [&](const auto& step) {
        try {
            step();
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "%s\n", fault.what());
            ++faults;
        }
    };
    fs::create_directories(packed);
    // Has to come first, as all later steps read the content folder that it fills from the given
    // ones.
    attempt([&] { LayOver({words + 2, words + count}, content); });
    attempt([&] { Copy(content, packed); });
    attempt([&] { RemoveOld(content, packed); });
    for (const Packer& packer : packers)
        attempt([&] { Run(packer, content, packed); });
    return faults > 0;
}
