#pragma once

#include "engine/ui/drawing/Pieces.h"

#include <memory>
#include <optional>
#include <utility>

namespace ui {

/// A part of the atlas, in its pixels.
struct Region {
    glm::vec2 at{0}, size{0};
    int page = 0;
};

/// Holds every piece, icon and sign on few large textures, so that a window is one draw call or two. Each is
/// drawn the first time it is needed, at exactly the pixels it covers: sharp at any size of the screen.
class Atlas {
public:
    static constexpr int Width = 4096, Height = 2048, Pages = 4;

    explicit Atlas(const Pieces& pieces);
    ~Atlas();

    Region Picture(std::string_view name, int width, int height); ///< of a piece
    Region White() const { return white_; }
    /// Pixels are premultiplied BGRA. When nothing fits any more the atlas begins anew with the next
    /// generation, and whoever draws starts his frame again.
    Region Add(int width, int height, std::vector<std::uint32_t> pixels);
    int Generation() const { return generation_; }

    struct Upload {
        int page, x, y, width, height;
        std::vector<std::uint32_t> pixels;
    };
    std::vector<Upload> TakeUploads() { return std::exchange(uploads_, {}); }

private:
    struct Place {
        int page, x, y;
    };
    void Clear();
    std::optional<Place> Find(int width, int height);
    std::optional<Place> FindInStrip(int width, int height);

    const Pieces& pieces_;
    std::map<std::tuple<std::string, int, int>, Region> pictures_;
    std::vector<Upload> uploads_;
    struct Packer;
    std::vector<std::unique_ptr<Packer>> packers_; ///< one for each page
    struct Strip {
        Place next{};
        int room = 0;
    };
    std::map<int, Strip> strips_; ///< by their height
    Region white_;
    int generation_ = 0;
};

} // namespace ui
