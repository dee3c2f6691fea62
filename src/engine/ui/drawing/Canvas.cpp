#include "engine/ui/drawing/Canvas.h"

#include <glm/common.hpp>

#include <cmath>

namespace ui {

namespace {

std::uint32_t Packed(Colour colour, float alpha) {
    constexpr float half = 0.5f; // rounds, since nothing here is negative
    const float a = static_cast<float>(colour.a) * alpha / 255;
    const auto part = [&](std::uint8_t value) {
        return static_cast<std::uint32_t>(static_cast<float>(value) * a + half);
    };
    return part(colour.r) | part(colour.g) << 8 | part(colour.b) << 16 | part(255) << 24;
}

} // namespace

void Canvas::Begin(glm::vec2 pixels) {
    static std::uint64_t versions = 0;
    version_ = ++versions;
    isAtRest_ = true;
    hasTextures_ = false;
    vertices_.clear();
    calls_.clear();
    clips_ = {{{0, 0}, pixels}};
    Cut(0);
}

void Canvas::Cut(int page, unsigned texture) {
    if (!calls_.empty() && calls_.back().first == vertices_.size())
        calls_.pop_back();
    calls_.push_back({clips_.back(), vertices_.size(), vertices_.size(), page, texture});
}

void Canvas::Clip(const Frame& frame, glm::vec2 size) {
    glm::vec2 from{1e9f}, to{-1e9f};
    for (const glm::vec2 corner : {glm::vec2(0), glm::vec2(size.x, 0), size, glm::vec2(0, size.y)}) {
        from = glm::min(from, frame.ToScreen(corner));
        to = glm::max(to, frame.ToScreen(corner));
    }
    from = glm::round(from);
    clips_.push_back(clips_.back().Common({from, glm::round(to) - from}));
    Cut(calls_.back().page);
}

void Canvas::Unclip() {
    clips_.pop_back();
    Cut(calls_.back().page);
}

void Canvas::Use(const Region& region) {
    isAtRest_ &= !region.isSketch;
    if (region.page != calls_.back().page || calls_.back().texture != 0)
        Cut(region.page);
}

void Canvas::Put(const Frame& frame, const Corners& corners, Colour colour) {
    isAtRest_ &= frame.isAtRest;
    const std::uint32_t packed = Packed(colour, frame.alpha);
    const auto quarters = [](float texel) { // rounded by way of eighths: std::lround is a call, and slow
        return static_cast<std::uint16_t>((static_cast<int>(texel * 8) + 1) / 2);
    };
    for (const Corner& corner : corners)
        vertices_.push_back({corner.at.x, corner.at.y, corner.at.z, quarters(corner.texel.x),
                             quarters(corner.texel.y), packed, frame.isGrey ? 1.f : 0.f});
    calls_.back().end = vertices_.size();
}

/// A seam of one pixel round it that fades out.
void Canvas::Soften(const Frame& frame, const Corners& corners, Colour colour) {
    glm::vec2 middle{0};
    for (const Corner& corner : corners)
        middle += glm::vec2(corner.at) / corner.at.z / 4.f;
    const auto outside = [&](Corner corner) {
        const glm::vec2 way = glm::vec2(corner.at) / corner.at.z - middle;
        corner.at += glm::vec3(glm::sign(way) * corner.at.z, 0);
        return corner;
    };
    for (std::size_t i = 0; i < 4; ++i) {
        const Corner &from = corners[i], &to = corners[(i + 1) % 4];
        Put(frame, {from, to, outside(to), outside(from)}, colour);
        vertices_.end()[-1].colour = vertices_.end()[-2].colour = 0;
    }
}

Canvas::Corners Canvas::CornersOf(const Frame& frame, Rect place, const Region& region) {
    const glm::vec2 end = place.End(), last = region.at + region.size;
    const auto corner = [&](glm::vec2 point, glm::vec2 texel) {
        const glm::vec3 seen = frame.toScreen * glm::vec3(point, 1);
        return Corner{frame.isAtRest ? glm::round(seen) : seen, texel};
    };
    return {corner(place.at, region.at), corner({end.x, place.at.y}, {last.x, region.at.y}),
            corner(end, last), corner({place.at.x, end.y}, {region.at.x, last.y})};
}

void Canvas::Add(const Frame& frame, Rect place, const Region& region, Colour colour) {
    Use(region);
    const Corners corners = CornersOf(frame, place, region);
    Put(frame, corners, colour);
    if (frame.IsTurned())
        Soften(frame, corners, colour);
}

void Canvas::AddSector(const Frame& frame, Rect place, const Region& region, Colour colour, float share) {
    Use(region);
    // Round the edge in shares of the size: from the top over the corners to the top again.
    constexpr std::array<glm::vec2, 6> edge{{{0.5f, 0}, {1, 0}, {1, 1}, {0, 1}, {0, 0}, {0.5f, 0}}};
    constexpr std::array<float, 6> turns{0, 0.125f, 0.375f, 0.625f, 0.875f, 1};
    const auto corner = [&](glm::vec2 part) {
        return Corner{frame.toScreen * glm::vec3(place.at + part * place.size, 1),
                      region.at + part * region.size};
    };
    const auto onEdge = [](float turn) {
        const glm::vec2 way{std::sin(turn * 6.2831853f), -std::cos(turn * 6.2831853f)};
        return 0.5f + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
    };
    for (std::size_t i = 0; i + 1 < edge.size() && turns[i] < share; ++i) {
        const glm::vec2 end = turns[i + 1] <= share ? edge[i + 1] : onEdge(share);
        Put(frame, {corner({0.5f, 0.5f}), corner(edge[i]), corner(end), corner(end)}, colour);
    }
}

void Canvas::AddSign(const Frame& frame, glm::vec2 point, glm::vec2 shift, const Region& region,
                     Colour colour) {
    Use(region);
    if (!frame.isAtRest)
        return Put(frame, CornersOf(frame, {point + shift / frame.sharp, region.size / frame.sharp}, region),
                   colour);
    const glm::vec2 pen = frame.ToScreen(point);
    const glm::vec2 at = glm::vec2(std::floor(std::round(pen.x * 2) / 2), std::round(pen.y)) + shift;
    const glm::vec2 end = at + region.size, last = region.at + region.size;
    Put(frame,
        {{{{at, 1}, region.at},
          {{end.x, at.y, 1}, {last.x, region.at.y}},
          {{end, 1}, last},
          {{at.x, end.y, 1}, {region.at.x, last.y}}}},
        colour);
}

void Canvas::AddTexture(const Frame& frame, Rect place, unsigned texture) {
    Cut(0, texture);
    const glm::vec2 end = place.End();
    const auto corner = [&](glm::vec2 point, glm::vec2 texel) { // in whole textures, not in quarters
        return Corner{frame.toScreen * glm::vec3(point, 1), texel / 4.f};
    };
    Put(frame,
        {corner(place.at, {0, 1}), corner({end.x, place.at.y}, {1, 1}), corner(end, {1, 0}),
         corner({place.at.x, end.y}, {0, 0})},
        {});
    hasTextures_ = true;
    Cut(0);
}

} // namespace ui
