#include "engine/bundles/Bundle.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

#include <charconv>
#include <stdexcept>

// A bundle is text up to the first empty line, then the assets one after the other:
//     bundle 1
//     1873 templates/levels/Level_12

namespace {

constexpr std::string_view firstLine = "bundle 1";

std::string_view CutLine(std::string_view& bytes) {
    const std::size_t end = bytes.find('\n');
    if (end == std::string_view::npos)
        throw std::runtime_error("the bundle's list of assets is cut off");
    const std::string_view line = bytes.substr(0, end);
    bytes.remove_prefix(end + 1);
    return line;
}

/// "templates/levels/Level_12" is found as "templates/Level_12".
std::string Key(std::string_view resource) {
    return std::string(resource.substr(0, resource.find('/'))) + "/" +
           std::string(resource.substr(resource.rfind('/') + 1));
}

std::unique_ptr<Bundle> Read(const std::string& address, std::int64_t offset) {
    try {
        const auto bytes = ReadFile(address);
        if (!bytes)
            throw std::runtime_error("no such file");
        if (offset < 0 || static_cast<std::uint64_t>(offset) > bytes->size())
            throw std::runtime_error("the bundle would begin outside the file");
        return std::make_unique<Bundle>(PathOf(address).filename().string(),
                                        std::string_view(*bytes).substr(static_cast<std::size_t>(offset)));
    } catch (const std::exception& problem) {
        Log::Warning(address + ": " + problem.what());
        return nullptr;
    }
}

} // namespace

Bundle::Bundle(std::string name, std::string_view bytes) : name_(std::move(name)) {
    if (CutLine(bytes) != firstLine)
        throw std::runtime_error("this is no bundle");
    std::vector<std::pair<std::size_t, std::string>> list;
    for (std::string_view line = CutLine(bytes); !line.empty(); line = CutLine(bytes)) {
        std::size_t size = 0;
        const auto [end, error] = std::from_chars(line.data(), line.data() + line.size(), size);
        if (error != std::errc() || end == line.data() + line.size() || *end != ' ')
            throw std::runtime_error("the bundle's list of assets has a broken line");
        list.emplace_back(size, std::string(end + 1, line.data() + line.size()));
    }
    for (auto& [size, resource] : list) {
        if (size > bytes.size())
            throw std::runtime_error("the bundle is cut off");
        const std::string key = Key(resource);
        assets_.try_emplace(key, Asset{std::move(resource), std::string(bytes.substr(0, size))});
        bytes.remove_prefix(size);
    }
}

const Bundle::Asset* Bundle::Find(std::string_view kind, std::string_view name) const {
    const auto found = assets_.find(std::string(kind) + "/" + std::string(name));
    return found == assets_.end() ? nullptr : &found->second;
}

std::vector<std::string> Bundle::Contents() const {
    std::vector<std::string> names;
    for (const auto& [key, asset] : assets_)
        names.push_back(asset.resource);
    return names;
}

std::string Bundle::Pack(std::span<const Asset> assets) {
    std::string list(firstLine), bytes;
    for (const Asset& asset : assets) {
        list += "\n" + std::to_string(asset.bytes.size()) + " " + asset.resource;
        bytes += asset.bytes;
    }
    return list + "\n\n" + bytes;
}

BundleLoad::BundleLoad(std::string address, std::int64_t offset)
    : reading_(std::async(std::launch::async, Read, std::move(address), offset)) {}

bool BundleLoad::IsDone() {
    if (++asked_ < Frames)
        return false;
    return waitsForDisk || reading_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
