#include "engine/ui/drawing/Screen.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <stdexcept>
#include <utility>

namespace ui {

namespace {

constexpr const char* VertexSource = R"(#version 330 core
layout(location = 0) in vec3 place; layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 colour; layout(location = 3) in float grey;
uniform vec4 scale; out vec2 at; out vec4 tint; out float greyness;
void main() {
    at = texel * scale.zw; tint = colour; greyness = grey;
    gl_Position = vec4(place.x * scale.x - place.z, place.z - place.y * scale.y, 0, place.z);
})";
constexpr const char* FragmentSource = R"(#version 330 core
in vec2 at; in vec4 tint; in float greyness; uniform sampler2D atlas; out vec4 colour;
void main() {
    colour = texture(atlas, at) * tint;
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.3, 0.6, 0.1))), greyness);
})";

void Compile(GLuint program, GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint isFine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    std::array<char, 1000> reason{};
    glGetShaderInfoLog(shader, reason.size(), nullptr, reason.data());
    if (!isFine)
        throw std::runtime_error("the shader of the windows (Screen.cpp) does not compile: " +
                                 std::string(reason.data()));
    glAttachShader(program, shader);
    glDeleteShader(shader);
}

const void* Offset(std::size_t bytes) { return reinterpret_cast<const void*>(bytes); }

} // namespace

Screen::Screen() : program_(glCreateProgram()) {
    Compile(program_, GL_VERTEX_SHADER, VertexSource);
    Compile(program_, GL_FRAGMENT_SHADER, FragmentSource);
    glLinkProgram(program_);
    scale_ = glGetUniformLocation(program_, "scale");
    glGenTextures(1, &picture_);
    glGenFramebuffers(1, &target_);
    glGenVertexArrays(1, &array_);
    glBindVertexArray(array_);
    glGenBuffers(1, &vertices_);
    glGenBuffers(1, &indices_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    constexpr auto stride = static_cast<GLsizei>(sizeof(Canvas::Vertex));
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, stride, Offset(0));
    glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_FALSE, stride, Offset(offsetof(Canvas::Vertex, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, Offset(offsetof(Canvas::Vertex, colour)));
    glVertexAttribPointer(3, 1, GL_FLOAT, GL_FALSE, stride, Offset(offsetof(Canvas::Vertex, grey)));
    for (GLuint i = 0; i < 4; ++i)
        glEnableVertexAttribArray(i);
    glBindVertexArray(0);
}

Screen::~Screen() {
    glDeleteProgram(program_);
    glDeleteTextures(static_cast<GLsizei>(pages_.size()), pages_.data());
    glDeleteTextures(1, &picture_);
    glDeleteFramebuffers(1, &target_);
    glDeleteVertexArrays(1, &array_);
    glDeleteBuffers(1, &vertices_);
    glDeleteBuffers(1, &indices_);
}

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

void Screen::Send(const Canvas& canvas, Atlas& atlas, glm::ivec2 pixels) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    for (const Atlas::Upload& upload : atlas.TakeUploads()) {
        glBindTexture(GL_TEXTURE_2D, Page(upload.page));
        glTexSubImage2D(GL_TEXTURE_2D, 0, upload.x, upload.y, upload.width, upload.height, GL_BGRA,
                        GL_UNSIGNED_BYTE, upload.pixels.data());
    }
    // The last rectangle is the whole screen, for the kept picture, which stands on its head.
    const auto vertices = canvas.Vertices();
    const auto w = static_cast<float>(pixels.x), h = static_cast<float>(pixels.y);
    const std::array<Canvas::Vertex, 4> whole{
        {{0, 0, 1, 0, 1, ~0u, 0}, {w, 0, 1, 1, 1, ~0u, 0}, {w, h, 1, 1, 0, ~0u, 0}, {0, h, 1, 0, 0, ~0u, 0}}};
    const auto size = static_cast<GLsizeiptr>(vertices.size_bytes());
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, size + static_cast<GLsizeiptr>(sizeof whole), nullptr, GL_STREAM_DRAW);
    glBufferSubData(GL_ARRAY_BUFFER, 0, size, vertices.data());
    glBufferSubData(GL_ARRAY_BUFFER, size, sizeof whole, whole.data());
    if (vertices.size() / 4 < room_)
        return;
    room_ = vertices.size() / 2 + 1;
    std::vector<std::uint32_t> indices;
    for (std::uint32_t corner = 0; corner < room_ * 4; corner += 4)
        for (const std::uint32_t next : {0u, 1u, 2u, 0u, 2u, 3u})
            indices.push_back(corner + next);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(),
                 GL_STATIC_DRAW);
}

void Screen::Use(unsigned texture, glm::vec2 texels, glm::ivec2 pixels) {
    glBindTexture(GL_TEXTURE_2D, texture);
    glUniform4f(scale_, 2.f / static_cast<float>(pixels.x), 2.f / static_cast<float>(pixels.y), 1 / texels.x,
                1 / texels.y);
}

int Screen::DrawCalls(const Canvas& canvas, glm::ivec2 pixels) {
    // Smoothing costs a software driver a third of its time, and at rest changes nothing.
    const GLint filter = canvas.IsAtRest() ? GL_NEAREST : GL_LINEAR;
    glEnable(GL_SCISSOR_TEST);
    int calls = 0;
    for (const Canvas::Call& call : canvas.Calls()) {
        const glm::ivec2 at(call.clip.at), size(call.clip.size);
        if (call.first == call.end || size.x <= 0 || size.y <= 0)
            continue;
        if (call.texture != 0) {
            Use(call.texture, {1, 1}, pixels);
        } else {
            Use(Page(call.page), {Atlas::Width * 4, Atlas::Height * 4}, pixels);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
        }
        glScissor(at.x, pixels.y - at.y - size.y, size.x, size.y);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((call.end - call.first) / 4 * 6), GL_UNSIGNED_INT,
                       Offset(call.first / 4 * 6 * 4));
        ++calls;
    }
    glDisable(GL_SCISSOR_TEST);
    return calls;
}

void Screen::Keep(const Canvas& canvas, glm::ivec2 pixels) {
    GLint before = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    glBindTexture(GL_TEXTURE_2D, picture_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, pixels.x, pixels.y, 0, GL_BGRA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target_);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture_, 0);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    DrawCalls(canvas, pixels);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, static_cast<GLuint>(before));
}

int Screen::Draw(const Canvas& canvas, Atlas& atlas, glm::ivec2 pixels) {
    glViewport(0, 0, pixels.x, pixels.y);
    glUseProgram(program_);
    glActiveTexture(GL_TEXTURE0);
    glBindVertexArray(array_);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    int calls = 1;
    const bool isNew = std::exchange(sent_, canvas.Version()) != canvas.Version();
    if (isNew)
        Send(canvas, atlas, pixels);
    if (isNew || canvas.HasTextures()) { // what other pictures show may change in every frame
        calls = DrawCalls(canvas, pixels);
    } else {
        if (std::exchange(kept_, sent_) != sent_)
            Keep(canvas, pixels);
        Use(picture_, {1, 1}, pixels);
        glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, Offset(canvas.Vertices().size() / 4 * 6 * 4));
    }
    glDisable(GL_BLEND);
    glBindVertexArray(0);
    return calls;
}

} // namespace ui
