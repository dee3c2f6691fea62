#include "Packer.h"

#include "engine/base/Json.h"
#include "engine/files/Bundle.h"
#include "engine/files/Files.h"

#include <zlib.h>

namespace fs = std::filesystem;

namespace {

/// As content/bundles.json tells it. `Content` names resources such as "templates/levels/Level_12"; with a *
/// at the end, all of that folder that begin like that. A bundle holds either scenes or other things.
struct Plan {
    std::string Name;
    bool Included = false; ///< comes with the game instead of being delivered later
    bool Preload = false;  ///< loaded at the start
    std::vector<std::string> Content, Dependences;
    const FieldList& Fields() const;
};
FIELDS(Plan, Name, Included, Preload, Content, Dependences)

struct Plans {
    std::vector<Plan> Bundles;
    const FieldList& Fields() const;
};
FIELDS(Plans, Bundles)

/// As the game reads it.
struct Row {
    std::string Name;
    std::uint32_t Crc = 0;
    std::int64_t Size = 0;
    bool Included = false, Preload = false, IsScene = false;
    std::vector<std::string> Assets, Dependences;
    const FieldList& Fields() const;
};
FIELDS(Row, Name, Crc, Size, Included, Preload, IsScene, Assets, Dependences)

struct Manifest {
    std::vector<Row> Bundles;
    const FieldList& Fields() const;
};
FIELDS(Manifest, Bundles)

using Files = std::map<std::string, fs::path>; ///< by resource

Files FindFiles(const fs::path& content) {
    Files files;
    for (const auto& entry : fs::recursive_directory_iterator(content))
        if (entry.is_regular_file())
            files.emplace(entry.path().lexically_relative(content).replace_extension().string(),
                          entry.path());
    return files;
}

std::vector<Bundle::Asset> Collect(const Plan& plan, const Files& files) {
    std::vector<Bundle::Asset> assets;
    for (const std::string& wanted : plan.Content) {
        const bool many = wanted.ends_with('*');
        const std::string start = wanted.substr(0, wanted.size() - many);
        const std::size_t before = assets.size();
        for (auto each = files.lower_bound(start); each != files.end() && each->first.starts_with(start);
             ++each)
            if (each->first == start || (many && each->first.find('/', start.size()) == std::string::npos))
                assets.push_back({each->first, ReadFile(each->second.string()).value()});
        if (assets.size() == before)
            throw ContentError({"bundles.json", plan.Name}, "Content", "there is no " + wanted);
    }
    return assets;
}

Row PackOne(const Plan& plan, const Files& files, const fs::path& to) {
    const auto assets = Collect(plan, files);
    const auto isScene = [](const Bundle::Asset& asset) { return asset.resource.starts_with("scenes/"); };
    Row row{plan.Name,       0, 0, plan.Included, plan.Preload, std::ranges::any_of(assets, isScene), {},
            plan.Dependences};
    if (row.IsScene && !std::ranges::all_of(assets, isScene))
        throw ContentError({"bundles.json", plan.Name}, "Content", "scenes want a bundle of their own");
    for (const auto& asset : assets) {
        row.Assets.push_back(fs::path(asset.resource).filename().string());
        if (std::ranges::count(row.Assets, row.Assets.back()) > 1)
            throw ContentError({"bundles.json", plan.Name}, "Content",
                               "two are called " + row.Assets.back() + ", and only one could be found");
    }
    const std::string bytes = Bundle::Pack(assets);
    row.Size = static_cast<std::int64_t>(bytes.size());
    row.Crc =
        static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
    std::string name = plan.Name;
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (name.empty() || name.find('/') != std::string::npos || fs::exists(to / name))
        throw ContentError({"bundles.json", plan.Name}, "Name", "no name for a new file");
    WriteFile(to / name, bytes);
    return row;
}

} // namespace

void PackBundles(const fs::path& content, const fs::path& to) {
    Plans plans;
    if (const auto text = ReadFile((content / "bundles.json").string()))
        ReadJson(plans, *text, {"bundles.json", ""});
    const Files files = FindFiles(content);
    Manifest manifest;
    for (const Plan& plan : plans.Bundles)
        manifest.Bundles.push_back(PackOne(plan, files, to));
    WriteFile(to / "Manifest", WriteJson(manifest));
}
