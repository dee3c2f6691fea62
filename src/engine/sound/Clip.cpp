#include "engine/sound/Clip.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"

#include <fstream>

namespace sound {
namespace {

constexpr std::uint32_t Mark = 0x31444E53; // "SND1"

} // namespace

const Clip* Clip::Find(std::string_view name) {
    static std::map<std::filesystem::path, std::optional<Clip>> known;
    const auto file = Resources::Packed().FileOf("sounds/" + std::string(name));
    if (name.empty() || file.empty())
        return nullptr;
    const auto [entry, isNew] = known.try_emplace(file);
    if (isNew) {
        try {
            entry->second.emplace(file);
        } catch (const std::runtime_error& error) {
            Log::Error(error.what());
        }
    }
    return entry->second ? &*entry->second : nullptr;
}

Clip::Clip(std::filesystem::path file) : file_(std::move(file)) {
    std::ifstream in(file_, std::ios::binary);
    in.read(reinterpret_cast<char*>(&head_), sizeof head_);
    std::error_code error;
    const auto size = std::filesystem::file_size(file_, error);
    const bool isGood = in && head_.mark == Mark && (head_.channels == 1 || head_.channels == 2) &&
                        head_.frames > 0 &&
                        (size - sizeof head_) / head_.channels / sizeof(std::int16_t) == head_.frames;
    if (!isGood)
        throw std::runtime_error(file_.string() + ": not a sound, or a part of it is missing");
}

std::vector<std::int16_t> Clip::Samples() const {
    std::vector<std::int16_t> samples(head_.frames * head_.channels);
    std::ifstream in(file_, std::ios::binary);
    in.seekg(sizeof head_);
    if (!in.read(reinterpret_cast<char*>(samples.data()),
                 static_cast<std::streamsize>(samples.size() * sizeof samples[0])))
        throw std::runtime_error(file_.string() + ": a part of the sound is missing");
    return samples;
}

void Clip::Write(const std::filesystem::path& file, std::span<const std::int16_t> samples, int channels,
                 std::uint64_t origin) {
    const auto count = static_cast<std::uint32_t>(channels);
    const Head head{Mark, count, samples.size() / count, origin};
    std::string bytes(reinterpret_cast<const char*>(&head), sizeof head);
    bytes.append(reinterpret_cast<const char*>(samples.data()), samples.size_bytes());
    WriteFile(file, bytes);
}

} // namespace sound
