#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string_view>
#include <vector>

namespace sound {

/// Frames a second, in all clips.
inline constexpr int Rate = 48000;

/// A sound or a piece of music of the packed content: 16 bit, one channel or two. Holds what the file says of
/// itself; the samples stay there until somebody plays them.
class Clip {
public:
    /// "Click" is the resource "sounds/Click". Null when there is none or a broken one; the log names the
    /// broken file. Stays valid until the program ends.
    static const Clip* Find(std::string_view name);

    /// Throws std::runtime_error, which names the file, when it is no clip.
    explicit Clip(std::filesystem::path file);
    std::vector<std::int16_t> Samples() const; ///< left before right; throws when the file is cut short

    double Seconds() const { return static_cast<double>(head_.frames) / Rate; }
    int Channels() const { return static_cast<int>(head_.channels); }
    std::uint64_t Origin() const { return head_.origin; }

    /// `origin` is a number for what the clip was made from: the packer makes it anew when that has changed.
    static void Write(const std::filesystem::path& file, std::span<const std::int16_t> samples, int channels,
                      std::uint64_t origin);

private:
    struct Head {
        std::uint32_t mark, channels;
        std::uint64_t frames, origin;
    };
    std::filesystem::path file_;
    Head head_{};
};

} // namespace sound
