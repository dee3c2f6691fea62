#include "engine/ui/drawing/Pieces.h"

#include "engine/base/Json.h"
#include "engine/base/Log.h"

#include <librsvg/rsvg.h>
#include <nlohmann/json.hpp>

#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>

namespace ui {

namespace {

void FollowTokens(const Tokens& tokens, const std::string& file, std::string& svg) {
    constexpr std::string_view mark = "-tone=\"";
    for (std::size_t at = 0; (at = svg.find(mark, at)) != std::string::npos;) {
        at += mark.size();
        const std::string tone = svg.substr(at, svg.find('"', at) - at);
        const auto colour = tokens.Tone(tone);
        const std::size_t hash = svg.rfind('#', at);
        if (!colour || hash == std::string::npos) {
            Log::Error(file + ": there is no colour '" + tone + "'");
            continue;
        }
        std::array<char, 8> hex{};
        std::snprintf(hex.data(), hex.size(), "#%02X%02X%02X", colour->r, colour->g, colour->b);
        svg.replace(hash, 7, hex.data());
    }
}

/// What stands first in the file: `viewBox="0 0 64 64"`.
glm::vec2 SizeOf(const std::filesystem::path& path) {
    std::array<char, 400> head{};
    std::ifstream(path, std::ios::binary).read(head.data(), head.size() - 1);
    const char* box = std::strstr(head.data(), "viewBox=\"");
    glm::vec2 size{64};
    if (box)
        std::sscanf(box, "viewBox=\"%*f %*f %f %f", &size.x, &size.y);
    return glm::clamp(size, 1.f, 4096.f);
}

} // namespace

Pieces::Pieces(std::string contentFolder, const Tokens& tokens)
    : folder_(std::move(contentFolder)), tokens_(tokens) {
    ReadFolder("art");
    ReadInsets();
    for (auto& [name, piece] : pieces_) {
        piece.takesColour = tokens_.TakesColour(name);
        if (pieces_.contains(name + "-pressed"))
            piece.pressed = name + "-pressed";
    }
}

std::string Pieces::Read(const std::string& file) const {
    std::ifstream stream(folder_ + '/' + file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

void Pieces::ReadFolder(const std::string& folder) {
    const std::filesystem::path root = folder_ + '/' + folder;
    if (!std::filesystem::exists(root))
        return;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.path().extension() == ".svg") {
            const std::string way = entry.path().lexically_relative(root).replace_extension().string();
            const bool isBare = way.starts_with("kit/") || way.starts_with("icons/");
            pieces_[isBare ? entry.path().stem().string() : way] = {.file = folder + '/' + way + ".svg",
                                                                    .size = SizeOf(entry.path())};
        }
}

void Pieces::ReadInsets() {
    const auto sizes = ParseJson(Read("art/kit/kit.json"), {"art/kit/kit.json", ""});
    for (const auto& [name, entry] : sizes.items()) {
        const auto piece = pieces_.find(name);
        if (!entry.is_object() || piece == pieces_.end())
            continue;
        if (const auto insets = entry.find("insets"); insets != entry.end())
            piece->second.insets = {(*insets)[0], (*insets)[1], (*insets)[2], (*insets)[3]};
        piece->second.keepHeight = entry.value("keepHeight", false);
    }
}

const Piece* Pieces::Find(std::string_view name) const {
    const auto found = pieces_.find(name);
    return found == pieces_.end() ? nullptr : &found->second;
}

std::vector<std::string> Pieces::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, piece] : pieces_)
        names.push_back(name);
    return names;
}

std::vector<std::uint32_t> Pieces::Draw(const Piece& piece, int width, int height) const {
    std::vector<std::uint32_t> pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    std::string svg = Read(piece.file);
    FollowTokens(tokens_, piece.file, svg);
    GError* error = nullptr;
    RsvgHandle* handle =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (!handle) {
        const std::string reason = error->message;
        Log::Error(piece.file + ": " + reason.substr(0, reason.find_last_not_of('\n') + 1));
        g_error_free(error);
        return pixels;
    }
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* cairo = cairo_create(surface);
    cairo_scale(cairo, static_cast<float>(width) / piece.size.x, static_cast<float>(height) / piece.size.y);
    const RsvgRectangle page{0, 0, piece.size.x, piece.size.y};
    rsvg_handle_render_document(handle, cairo, &page, nullptr);
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    g_object_unref(handle);
    return pixels;
}

} // namespace ui
