/*
 * Gathers content files into bundles and writes a manifest that tells what each of them holds. All
 * files are first indexed by their path without extension, in a sorted map that the later steps
 * search by the beginning of a name. Plans are read from the content and then completed with those
 * for cutscenes; each one is collected, checked, packed and written in turn. A fault throws at
 * once and ends the work, and since the manifest is written last, it only appears when every
 * bundle has succeeded.
 */
#include "Packer.h"

#include "engine/base/Json.h"
#include "engine/bundles/Bundle.h"
#include "engine/bundles/Manifest.h"
#include "engine/files/Files.h"

#include <zlib.h>

#include <cstring>

namespace fs = std::filesystem;

namespace {

/// As a file of content/bundles/ tells it. `Content` names resources such as "templates/levels/Level_12";
/// with a * at the end, all of that folder that begin like that. A bundle holds either scenes or other
/// things.
struct Plan {
    std::string Name;
    bool Included = false; ///< comes with the game instead of being delivered later
    bool Preload = false;  ///< loaded at the start
    std::vector<std::string> Content, Dependences;
    std::string file; ///< in which it stands
    const FieldList& Fields() const;
};
// `file` is left out because it is not read from the JSON: whoever makes a plan fills it in, for
// the messages of Refuse.
FIELDS(Plan, Name, Included, Preload, Content, Dependences)

struct Plans {
    std::vector<Plan> Bundles;
    const FieldList& Fields() const;
};
FIELDS(Plans, Bundles)

using Files = std::map<std::string, fs::path>; ///< by resource

// Keys are relative to the content and lose their last extension. Files that differ only in that
// share a key, and emplace keeps the one met first.
Files FindFiles(const fs::path& content) {
    Files files;
    for (const auto& entry : fs::recursive_directory_iterator(content))
        if (entry.is_regular_file())
            files.emplace(entry.path().lexically_relative(content).replace_extension().string(),
                          entry.path());
    return files;
}

std::vector<Plan> ReadPlans(const Files& files) {
    std::vector<Plan> all;
    for (const auto& [resource, path] : files) {
        if (!resource.starts_with("bundles/"))
            continue;
        // The key has lost its extension, so it is put back here for messages that name the real
        // file.
        const std::string file = resource + path.extension().string();
        Plans plans;
        ReadJson(plans, ReadFile(path.string()).value(), {file, ""});
        for (Plan& plan : plans.Bundles) {
            plan.file = file;
            all.push_back(std::move(plan));
        }
    }
    return all;
}

/// Cutscenes fall into theirs by their names: one for each chapter, of which the first comes with the game,
/// and one for the races.
void AddCutscenePlans(const Files& files, std::vector<Plan>& plans) {
    const std::string folder = "templates/cutscenes/";
    for (const auto& [resource, path] : files) {
        const bool isStory = resource.starts_with(folder + "Main_");
        if (!isStory && !resource.starts_with(folder + "Racing_"))
            continue;
        // Two characters after the prefix: "Main_01_Intro" gives "01", hence the bundle
        // "cg_main_01" with the content "Main_01_*". The value is not used for races.
        const std::string chapter = resource.substr(folder.size() + std::strlen("Main_"), 2);
        const std::string name = isStory ? "cg_main_" + chapter : "cg_racing";
        // The first file of a chapter adds the plan and the others find it there. As the written
        // plans are in the list already, one of the same name takes the place of this one.
        if (std::ranges::count(plans, name, &Plan::Name) == 0)
            plans.push_back({.Name = name,
                             .Included = name == "cg_main_01",
                             .Content = {folder + (isStory ? "Main_" + chapter + "_*" : "Racing_*")},
                             .Dependences = {},
                             .file = resource + path.extension().string()});
    }
}

[[noreturn]] void Refuse(const Plan& plan, const char* field, const std::string& problem) {
    throw ContentError({plan.file, plan.Name}, field, problem);
}

std::vector<Bundle::Asset> Collect(const Plan& plan, const Files& files) {
    std::vector<Bundle::Asset> assets;
    for (const std::string& wanted : plan.Content) {
        const bool many = wanted.ends_with('*');
        // `many` counts as 1 here and cuts off the star.
        const std::string start = wanted.substr(0, wanted.size() - many);
        const std::size_t before = assets.size();
        // The map is sorted, so all keys with the same beginning lie side by side and the walk can
        // stop at the first that differs. Without a star only the exact key is taken, though
        // longer ones are walked over. With one, a further slash rules a key out:
        // "levels/Level_1*" takes "levels/Level_12" but not "levels/Level_1/Map".
        for (auto each = files.lower_bound(start); each != files.end() && each->first.starts_with(start);
             ++each)
            if (each->first == start || (many && each->first.find('/', start.size()) == std::string::npos))
                assets.push_back({each->first, ReadFile(each->second.string()).value()});
        // Goes for patterns too: a star that matches nothing is refused like a missing file.
        if (assets.size() == before)
            Refuse(plan, "Content", "there is no " + wanted);
    }
    return assets;
}

/// Their last words, by which they are found.
std::vector<std::string> NamesIn(const Plan& plan, const std::vector<Bundle::Asset>& assets) {
    std::vector<std::string> names;
    for (const auto& asset : assets) {
        names.push_back(fs::path(asset.resource).filename().string());
        // The name is in the list already, so it counts itself once and a second one means a
        // clash. A resource that two entries of Content both take is caught here as well.
        if (std::ranges::count(names, names.back()) > 1)
            Refuse(plan, "Content", "two are called " + names.back() + ", and only one could be found");
    }
    return names;
}

// Files are in lower case while the manifest keeps the name as written, so "Main" and "main"
// clash. The folder is emptied before each packing, which means that a file found here comes from
// an earlier plan of the same run.
fs::path NewFile(const Plan& plan, const fs::path& folder) {
    std::string name = plan.Name;
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (name.empty() || name.find('/') != std::string::npos || fs::exists(folder / name))
        Refuse(plan, "Name", "is taken, or no name for a file");
    return folder / name;
}

ManifestBundle PackOne(const Plan& plan, const Files& files, const fs::path& to) {
    const auto assets = Collect(plan, files);
    const auto isScene = [](const Bundle::Asset& asset) { return asset.resource.starts_with("scenes/"); };
    const auto scenes = std::ranges::count_if(assets, isScene);
    // Either none or all may be scenes, because the manifest has a single flag for the whole
    // bundle.
    if (scenes != 0 && scenes != std::ssize(assets))
        Refuse(plan, "Content", "scenes want a bundle of their own");
    const std::string bytes = Bundle::Pack(assets);
    // Taken over the very bytes that are written, as is the size, so both describe the finished
    // file and not its contents before packing.
    const uLong crc = crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    WriteFile(NewFile(plan, to), bytes);
    return {plan.Name,
            static_cast<std::uint32_t>(crc),
            static_cast<std::int64_t>(bytes.size()),
            plan.Included,
            plan.Preload,
            scenes != 0,
            NamesIn(plan, assets),
            plan.Dependences};
}

} // namespace

// Written plans must be read before those for cutscenes are added, since the latter only fill
// gaps. Bundle files are in lower case, which keeps them apart from "Manifest" where capitals
// matter.
void PackBundles(const fs::path& content, const fs::path& to) {
    const Files files = FindFiles(content);
    Manifest manifest;
    std::vector<Plan> plans = ReadPlans(files);
    AddCutscenePlans(files, plans);
    for (const Plan& plan : plans)
        manifest.Bundles.push_back(PackOne(plan, files, to));
    WriteFile(to / "Manifest", WriteJson(manifest));
}
