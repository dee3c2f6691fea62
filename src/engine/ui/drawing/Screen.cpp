#include "engine/ui/drawing/Screen.h"

#include "engine/picture/driver/GlObjects.h"
#include "engine/picture/driver/Passes.h"

#include <cstddef>
#include <utility>

namespace ui {

namespace {

constexpr const char* VertexSource = R"(
layout(location = 0) in vec3 place; layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 colour; layout(location = 3) in float grey;
uniform vec4 scale; out vec2 at; out vec4 tint; out float greyness;
void main() {
    at = texel * scale.zw; tint = colour; greyness = grey;
    gl_Position = vec4(place.x * scale.x - place.z, place.z - place.y * scale.y, 0, place.z);
})";
constexpr const char* FragmentSource = R"(
in vec2 at; in vec4 tint; in float greyness; uniform sampler2D atlas; out vec4 colour;
void main() {
    colour = texture(atlas, at) * tint;
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.3, 0.6, 0.1))), greyness);
})";

using Vertex = Canvas::Vertex;

std::unique_ptr<picture::VertexBuffer> MakeVertices() {
    using Part = picture::VertexBuffer::Part;
    return std::make_unique<picture::VertexBuffer>(
        std::initializer_list<Part>{{0, 3, GL_FLOAT, false, 0},
                                    {1, 2, GL_UNSIGNED_SHORT, false, offsetof(Vertex, u)},
                                    {2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, colour)},
                                    {3, 1, GL_FLOAT, false, offsetof(Vertex, grey)}},
        sizeof(Vertex));
}

/// Two triangles for every four vertices.
std::vector<std::uint32_t> IndicesOf(std::size_t rectangles) {
    std::vector<std::uint32_t> indices;
    for (std::uint32_t vertex = 0; vertex < rectangles * 4; vertex += 4)
        for (const std::uint32_t next : {0u, 1u, 2u, 0u, 2u, 3u})
            indices.push_back(vertex + next);
    return indices;
}

} // namespace

Screen::Screen()
    : program_(std::make_unique<picture::Program>("windows", VertexSource, FragmentSource)),
      vertices_(MakeVertices()), whole_(MakeVertices()) {
    whole_->FillIndices(IndicesOf(1), GL_STATIC_DRAW);
    Page(Atlas::Pages - 1); // all now, and none in the frame that shows its first picture
}

Screen::~Screen() { glDeleteTextures(static_cast<GLsizei>(pages_.size()), pages_.data()); }

unsigned Screen::Page(int page) {
    while (static_cast<int>(pages_.size()) <= page) {
        unsigned texture = 0;
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Atlas::Width, Atlas::Height, 0, GL_BGRA, GL_UNSIGNED_BYTE,
                     nullptr);
        pages_.push_back(texture);
    }
    return pages_[static_cast<std::size_t>(page)];
}

/// Nothing is ever sent for the gaps between pictures, and smoothed edges reach into them.
void Screen::ClearPages() {
    GLint before = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    GLuint frame = 0;
    glGenFramebuffers(1, &frame);
    picture::BindFrame(GL_FRAMEBUFFER, frame);
    glClearColor(0, 0, 0, 0);
    for (const unsigned page : pages_) {
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, page, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    picture::BindFrame(GL_FRAMEBUFFER, static_cast<GLuint>(before));
    glDeleteFramebuffers(1, &frame);
}

void Screen::Send(const Canvas& canvas, Atlas& atlas) {
    if (std::exchange(generation_, atlas.Generation()) != atlas.Generation())
        ClearPages();
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    for (const Atlas::Upload& upload : atlas.TakeUploads()) {
        glBindTexture(GL_TEXTURE_2D, Page(upload.page));
        glTexSubImage2D(GL_TEXTURE_2D, 0, upload.x, upload.y, upload.width, upload.height, GL_BGRA,
                        GL_UNSIGNED_BYTE, upload.pixels.data());
    }
    const auto vertices = canvas.Vertices();
    vertices_->Fill(vertices.data(), vertices.size(), GL_STREAM_DRAW);
    if (vertices.size() / 4 <= room_)
        return;
    room_ = vertices.size() / 2;
    vertices_->FillIndices(IndicesOf(room_), GL_STATIC_DRAW);
}

/// Smoothing costs a software driver a third of its time, and at rest changes nothing.
void Screen::Use(unsigned texture, glm::vec2 texels, glm::ivec2 pixels, bool isSmooth) {
    const GLint filter = isSmooth ? GL_LINEAR : GL_NEAREST;
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    program_->Set("scale", glm::vec4(2.f / glm::vec2(pixels), 1.f / texels));
}

int Screen::DrawCalls(const Canvas& canvas, glm::ivec2 pixels) {
    vertices_->Bind();
    glEnable(GL_SCISSOR_TEST);
    int calls = 0;
    for (const Canvas::Call& call : canvas.Calls()) {
        const glm::ivec2 at(call.clip.at), size(call.clip.size);
        if (call.first == call.end || size.x <= 0 || size.y <= 0)
            continue;
        if (call.texture != 0)
            Use(call.texture, {1, 1}, pixels, true);
        else
            Use(Page(call.page), {Atlas::Width * 4, Atlas::Height * 4}, pixels, !canvas.IsAtRest());
        glScissor(at.x, pixels.y - at.y - size.y, size.x, size.y);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((call.end - call.first) / 4 * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(call.first / 4 * 6 * sizeof(std::uint32_t)));
        ++calls;
    }
    glDisable(GL_SCISSOR_TEST);
    return calls;
}

void Screen::Keep(const Canvas& canvas, glm::ivec2 pixels) {
    GLint before = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    if (!picture_ || picture_->Size() != pixels) {
        picture_ = std::make_unique<picture::FrameBuffer>(pixels);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        const auto w = static_cast<float>(pixels.x), h = static_cast<float>(pixels.y);
        const std::array<Vertex, 4> whole{{{0, 0, 1, 0, 1, ~0u, 0}, // a picture's first row is its lowest
                                           {w, 0, 1, 1, 1, ~0u, 0},
                                           {w, h, 1, 1, 0, ~0u, 0},
                                           {0, h, 1, 0, 0, ~0u, 0}}};
        whole_->Fill(whole.data(), whole.size(), GL_STATIC_DRAW);
    }
    picture_->Bind();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    DrawCalls(canvas, pixels);
    picture::BindFrame(GL_FRAMEBUFFER, static_cast<GLuint>(before));
}

void Screen::DrawKept() {
    whole_->Bind();
    picture_->BindTexture(0);
    program_->Set("scale", glm::vec4(2.f / glm::vec2(picture_->Size()), 1, 1));
    glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr);
}

int Screen::Draw(const Canvas& canvas, Atlas& atlas, glm::ivec2 pixels) {
    glViewport(0, 0, pixels.x, pixels.y);
    program_->Use();
    glActiveTexture(GL_TEXTURE0);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    int calls = 1;
    const bool isNew = std::exchange(sent_, canvas.Version()) != canvas.Version();
    if (isNew)
        Send(canvas, atlas);
    if (isNew || canvas.HasTextures()) { // what other pictures show may change in every frame
        calls = DrawCalls(canvas, pixels);
    } else {
        if (std::exchange(kept_, sent_) != sent_)
            Keep(canvas, pixels);
        DrawKept();
    }
    glDisable(GL_BLEND);
    glBindVertexArray(0);
    return calls;
}

} // namespace ui
