#pragma once

#include "engine/ui/drawing/Pieces.h"

#include <memory>
#include <optional>
#include <utility>

namespace ui {

class Backroom;

/// A part of the atlas, in its pixels.
struct Region {
    glm::vec2 at{0}, size{0};
    int page = 0;
    bool isSketch = false; ///< has fewer pixels than it covers
};

/// Holds every piece, icon and sign on few large textures, so that a window is one draw call or two. Each is
/// drawn the first time it is needed, at exactly the pixels it covers: sharp at any size of the screen.
class Atlas {
public:
    static constexpr int Width = 4096, Height = 2048, Pages = 4;

    explicit Atlas(const Pieces& pieces);
    ~Atlas();

    Region Picture(std::string_view name, int width, int height); ///< of a piece
    bool IsOpaque(std::string_view name);                         ///< nothing shines through this piece
    /// The same, unless the atlas works ahead and the picture is large: then a sketch until it is drawn.
    Region PictureOrSketch(std::string_view name, int width, int height);
    Region White() const { return white_; }
    /// Pixels are premultiplied BGRA. When nothing fits any more the atlas begins anew with the next
    /// generation, and whoever draws starts his frame again. That happens only while a frame is collected:
    /// what comes later has its place by then.
    Region Add(int width, int height, std::vector<std::uint32_t> pixels);
    int Generation() const { return generation_; }

    /// A picture at one size, in pixels.
    struct Key {
        std::string name;
        int width = 0, height = 0;
        auto operator<=>(const Key&) const = default;
    };
    static Key KeyOf(std::string_view name, int width, int height); ///< smaller where it would not fit
    void Reserve(const Key& key);                                   ///< a place for what is being drawn
    Region Keep(const Key& key, std::vector<std::uint32_t> pixels); ///< for this generation
    const Region* Kept(const Key& key) const;

    /// From now on no frame waits for a large picture. For players: tests and tools want whole frames.
    void WorkAhead();
    bool WorksAhead() const { return backroom_ != nullptr; }
    bool Receive();      ///< once a frame; whether a picture has come to replace its sketch
    void ForgetWanted(); ///< the screen is collected anew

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
    Region FindRoom(int width, int height);
    void Send(const Region& region, std::vector<std::uint32_t> pixels);
    Region Sketch(const std::string& name, const Piece& piece);
    std::optional<Place> Find(int width, int height);
    std::optional<Place> FindInStrip(int width, int height);

    const Pieces& pieces_;
    std::unique_ptr<Backroom> backroom_;
    std::map<Key, Region> pictures_, reserved_;
    std::map<std::string, bool, std::less<>> opaque_;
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
