#include "engine/ui/drawing/Atlas.h"

#include "engine/ui/drawing/Backroom.h"

#define STB_RECT_PACK_IMPLEMENTATION
#include <stb_rect_pack.h>

namespace ui {

namespace {

/// Whole backgrounds stay off the first page while others have room, so that windows keep their one draw
/// call.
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
    reserved_.clear();
    uploads_.clear();
    packers_.clear();
    strips_.clear();
    white_ = Add(4, 4, std::vector<std::uint32_t>(16, 0xFFFFFFFF));
    white_ = {white_.at + 1.f, white_.size - 2.f};
}

Atlas::Key Atlas::KeyOf(std::string_view name, int width, int height) {
    while (width >= Width || height >= Height) {
        width /= 2;
        height /= 2;
    }
    return {std::string(name), width, height};
}

const Region* Atlas::Kept(const Key& key) const {
    const auto found = pictures_.find(key);
    return found == pictures_.end() ? nullptr : &found->second;
}

void Atlas::Reserve(const Key& key) {
    if (reserved_.contains(key))
        return;
    const Region region = FindRoom(key.width, key.height);
    reserved_[key] = region;
}

Region Atlas::Keep(const Key& key, std::vector<std::uint32_t> pixels) {
    Reserve(key);
    const Region region = reserved_.extract(key).mapped();
    Send(region, std::move(pixels));
    return pictures_[key] = region;
}

Region Atlas::Picture(std::string_view name, int width, int height) {
    const Key key = KeyOf(name, width, height);
    if (const Region* kept = Kept(key))
        return *kept;
    const Piece* piece = pieces_.Find(name);
    if (!piece || key.width <= 0 || key.height <= 0)
        return {};
    return Keep(key, pieces_.Draw(*piece, key.width, key.height));
}

Region Atlas::PictureOrSketch(std::string_view name, int width, int height) {
    const Key key = KeyOf(name, width, height);
    const bool mayWait = backroom_ && key.width > 0 && key.width * key.height > LargePixels;
    const Piece* piece = mayWait && !Kept(key) ? pieces_.Find(name) : nullptr;
    if (!piece)
        return Picture(name, width, height);
    Reserve(key);
    backroom_->Want(key);
    return Sketch(key.name, *piece);
}

bool Atlas::IsOpaque(std::string_view name) {
    if (const auto known = opaque_.find(name); known != opaque_.end())
        return known->second;
    const Piece* piece = pieces_.Find(name);
    if (!piece)
        return false;
    const glm::ivec2 size = Backroom::SketchSize(*piece);
    const auto sketch = backroom_ ? backroom_->Sketch(*piece) : pieces_.Draw(*piece, size.x, size.y);
    const auto isFull = [](std::uint32_t pixel) { return pixel >> 24 == 0xFF; };
    return opaque_[std::string(name)] = std::ranges::all_of(sketch, isFull);
}

/// Without the outer half of its outermost pixels, which would be smoothed with their neighbours.
Region Atlas::Sketch(const std::string& name, const Piece& piece) {
    const glm::ivec2 size = Backroom::SketchSize(piece);
    const Key key{name, size.x, size.y};
    const Region* kept = Kept(key);
    const Region whole = kept ? *kept : Keep(key, backroom_->Sketch(piece));
    return {whole.at + 0.5f, whole.size - 1.f, whole.page, true};
}

void Atlas::WorkAhead() {
    constexpr float pixelsOfPoint = 4; // on the large screens that are common
    backroom_ = std::make_unique<Backroom>(pieces_, LargePixels / pixelsOfPoint);
}

bool Atlas::Receive() {
    if (!backroom_)
        return false;
    auto done = backroom_->Work();
    std::erase_if(done, [this](const auto& each) { return !reserved_.contains(each.first); }); // too late
    for (auto& [key, pixels] : done)
        Keep(key, std::move(pixels));
    return !done.empty();
}

void Atlas::ForgetWanted() {
    if (backroom_)
        backroom_->ForgetWanted();
}

Region Atlas::Add(int width, int height, std::vector<std::uint32_t> pixels) {
    const Region region = FindRoom(width, height);
    Send(region, std::move(pixels));
    return region;
}

void Atlas::Send(const Region& region, std::vector<std::uint32_t> pixels) {
    const glm::ivec2 at(region.at), size(region.size);
    if (size.x > 0)
        uploads_.push_back({region.page, at.x, at.y, size.x, size.y, std::move(pixels)});
}

Region Atlas::FindRoom(int width, int height) {
    if (width + Gap > Width || height + Gap > Height)
        return {};
    const bool isSmall = width <= SmallSide && height <= SmallSide;
    const auto place = isSmall ? FindInStrip(width + Gap, height + Gap) : Find(width + Gap, height + Gap);
    if (!place) {
        ++generation_;
        Clear();
        return FindRoom(width, height);
    }
    return {{place->x, place->y}, {width, height}, place->page};
}

std::optional<Atlas::Place> Atlas::Find(int width, int height) {
    stbrp_rect rect{0, width, height, 0, 0, 0};
    const int first = width * height > LargePixels ? 1 : 0;
    for (int i = 0; i < Pages; ++i) {
        const int page = (first + i) % Pages;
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
