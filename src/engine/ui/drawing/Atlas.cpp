#include "engine/ui/drawing/Atlas.h"

#define STB_RECT_PACK_IMPLEMENTATION
#include <stb_rect_pack.h>

namespace ui {

namespace {

/// Whole backgrounds stay off the first page, so that windows keep their one draw call.
constexpr int LargePixels = 512 * 512;
constexpr int SmallSide = 64;
constexpr int Gap = 1; ///< keeps neighbours out of each other's smoothed edges

} // namespace

struct Atlas::Packer {
    Packer() { stbrp_init_target(&context, Width, Height, nodes.data(), Width); }
    stbrp_context context{};
    std::vector<stbrp_node> nodes = std::vector<stbrp_node>(Width);
};

Atlas::Atlas(const Pieces& pieces) : pieces_(pieces) { Clear(); }
Atlas::~Atlas() = default;

void Atlas::Clear() {
    pictures_.clear();
    uploads_.clear();
    packers_.clear();
    strips_.clear();
    white_ = Add(4, 4, std::vector<std::uint32_t>(16, 0xFFFFFFFF));
    white_ = {white_.at + 1.f, white_.size - 2.f};
}

Region Atlas::Picture(std::string_view name, int width, int height) {
    while (width >= Width || height >= Height) {
        width /= 2;
        height /= 2;
    }
    const auto key = std::tuple(std::string(name), width, height);
    if (const auto found = pictures_.find(key); found != pictures_.end())
        return found->second;
    const Piece* piece = pieces_.Find(name);
    if (!piece || width <= 0 || height <= 0)
        return {};
    const Region region = Add(width, height, pieces_.Draw(*piece, width, height));
    return pictures_[key] = region;
}

Region Atlas::Add(int width, int height, std::vector<std::uint32_t> pixels) {
    if (width + Gap > Width || height + Gap > Height)
        return {};
    const bool isSmall = width <= SmallSide && height <= SmallSide;
    const auto place = isSmall ? FindInStrip(width + Gap, height + Gap) : Find(width + Gap, height + Gap);
    if (!place) {
        ++generation_;
        Clear();
        return Add(width, height, std::move(pixels));
    }
    uploads_.push_back({place->page, place->x, place->y, width, height, std::move(pixels)});
    return {{place->x, place->y}, {width, height}, place->page};
}

std::optional<Atlas::Place> Atlas::Find(int width, int height) {
    stbrp_rect rect{0, width, height, 0, 0, 0};
    for (int page = width * height > LargePixels ? 1 : 0; page < Pages; ++page) {
        while (static_cast<int>(packers_.size()) <= page)
            packers_.push_back(std::make_unique<Packer>());
        if (stbrp_pack_rects(&packers_[static_cast<std::size_t>(page)]->context, &rect, 1))
            return Place{page, rect.x, rect.y};
    }
    return {};
}

/// To look for a free place takes as long as to draw a sign: the small ones stand side by side.
std::optional<Atlas::Place> Atlas::FindInStrip(int width, int height) {
    constexpr int length = 256, step = 4;
    height = (height + step - 1) / step * step;
    Strip& strip = strips_[height];
    if (strip.room < width) {
        const auto found = Find(length, height);
        if (!found)
            return {};
        strip = {*found, length};
    }
    const Place place = strip.next;
    strip.next.x += width;
    strip.room -= width;
    return place;
}

} // namespace ui
