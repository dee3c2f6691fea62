#pragma once

#include <cstdint>
#include <future>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// One file with many resources, made by the packer. Whoever reads a resource makes something of its own from
/// it (a template, a sound): closing the bundle leaves that alive.
class Bundle {
public:
    struct Asset {
        std::string resource; ///< its packaged name: "templates/levels/Level_12"
        std::string bytes;
    };

    /// Throws std::runtime_error when the bytes are no bundle.
    Bundle(std::string name, std::string_view bytes);

    const std::string& Name() const { return name_; }
    /// `kind` is the first folder of the packaged name, `name` its last word: ("templates", "Level_12"). Null
    /// when the bundle has no such asset.
    const Asset* Find(std::string_view kind, std::string_view name) const;
    std::vector<std::string> Contents() const; ///< the packaged names of all its assets

    static std::string Pack(std::span<const Asset> assets);

private:
    std::string name_;
    std::map<std::string, Asset, std::less<>> assets_; ///< by "kind/name"
};

/// Reads a bundle in the background:
///     BundleLoad load(path, offset);
///     while (!load.IsDone()) co_await NextFrame();
///     std::unique_ptr<Bundle> bundle = load.Take();
class BundleLoad {
public:
    /// Every load takes so many frames, so that stepped runs are alike. See `waitsForDisk`.
    static constexpr int Frames = 3;
    /// A stepped run stands still until the disk is done. The game on the screen sets this to false: there a
    /// slow disk makes the load longer, not the frame.
    static inline bool waitsForDisk = true;

    /// From a path or address; the bundle begins at `offset`.
    explicit BundleLoad(std::string address, std::int64_t offset = 0);

    bool IsDone(); ///< ask once a frame
    /// Null when there is no such file or no bundle in it; the log says why.
    std::unique_ptr<Bundle> Take() { return reading_.get(); }

private:
    std::future<std::unique_ptr<Bundle>> reading_;
    int asked_ = 0;
};
