/*
 * Wraps the driver's objects in classes that create them in the constructor and delete them in the
 * destructor, so a context must be current at both times. Program compiles and links shaders,
 * VertexBuffer holds geometry, and FrameBuffer, Canvas and ShadowMap are drawn into. A Canvas is
 * painted with several samples and then copied into a plain frame buffer. Frame buffers are bound
 * through BindFrame, and EndPass is called where a pass ends without such a change. Most methods
 * leave their object bound, so later calls must not count on an earlier binding.
 */
#include "engine/picture/driver/GlObjects.h"

#include "engine/picture/driver/DrawingCost.h"
#include "engine/picture/driver/Passes.h"

#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>
#include <string>

namespace picture {

namespace {

/// `tell` gives the driver's words about the culprit: a shader, or the program itself.
[[noreturn]] void Refuse(const char* name, GLuint program, GLuint culprit, PFNGLGETSHADERINFOLOGPROC tell) {
    // The words are fetched before the program goes, because deleting it takes the attached
    // shaders along. It must be deleted here: when a constructor throws, its destructor does not
    // run.
    char words[2000] = "";
    tell(culprit, sizeof words, nullptr, words);
    glDeleteProgram(program);
    throw std::runtime_error(std::string("the graphics driver refuses the shader '") + name + "': " + words);
}

void AddShader(const char* name, GLuint program, GLenum kind, const char* defines, const char* text) {
    // The version has to come before all else in a shader, so `defines` goes behind it and ahead
    // of the text.
    const char* parts[] = {"#version 330 core\n", defines, text};
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 3, parts, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    // Attached even when compiling failed: the shader then outlives glDeleteShader, Refuse can
    // still read its log, and deleting the program frees both.
    glAttachShader(program, shader);
    glDeleteShader(shader); // goes with the program
    if (!good)
        Refuse(name, program, shader, glGetShaderInfoLog);
}

void RequireComplete(const char* what) {
    // Looks at the frame buffer bound for drawing, so the caller must have bound the new one and
    // attached its parts.
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
        throw std::runtime_error(std::string("the driver cannot draw into the ") + what);
    }
}

} // namespace

bool DrawsWithoutCard() {
    // Needs a current context. The driver's name may stand among other words, such as a version,
    // so it is searched for and not compared.
    const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader"},
                               [&](const char* name) { return driver.find(name) != std::string_view::npos; });
}

Program::Program(const char* name, const char* vertexShader, const char* fragmentShader, const char* defines)
    : id_(glCreateProgram()) {
    AddShader(name, id_, GL_VERTEX_SHADER, defines, vertexShader);
    AddShader(name, id_, GL_FRAGMENT_SHADER, defines, fragmentShader);
    glLinkProgram(id_);
    GLint good = 0;
    glGetProgramiv(id_, GL_LINK_STATUS, &good);
    if (!good)
        Refuse(name, id_, id_, glGetProgramInfoLog);
}

Program::~Program() { glDeleteProgram(id_); }

void Program::Use() const { glUseProgram(id_); }
// This and the other Set methods write to the program in use, so Use must come first. A name that
// the linked shaders do not have gives the location -1, which OpenGL ignores without an error.
void Program::Set(const char* name, const glm::mat4& value) const {
    glUniformMatrix4fv(glGetUniformLocation(id_, name), 1, GL_FALSE, glm::value_ptr(value));
}
void Program::Set(const char* name, const glm::mat3& value) const {
    glUniformMatrix3fv(glGetUniformLocation(id_, name), 1, GL_FALSE, glm::value_ptr(value));
}
void Program::Set(const char* name, const glm::vec4& value) const {
    glUniform4fv(glGetUniformLocation(id_, name), 1, glm::value_ptr(value));
}
void Program::Set(const char* name, const glm::vec3& value) const {
    glUniform3fv(glGetUniformLocation(id_, name), 1, glm::value_ptr(value));
}
void Program::Set(const char* name, const glm::vec2& value) const {
    glUniform2fv(glGetUniformLocation(id_, name), 1, glm::value_ptr(value));
}
void Program::Set(const char* name, float value) const {
    glUniform1f(glGetUniformLocation(id_, name), value);
}
void Program::Set(const char* name, int value) const { glUniform1i(glGetUniformLocation(id_, name), value); }

// The vertex array remembers the layout together with the buffer that is bound while each part is
// described. So both are bound before the loop, and Bind alone brings everything back for drawing.
VertexBuffer::VertexBuffer(std::initializer_list<Part> layout, std::size_t stride) : stride_(stride) {
    glGenVertexArrays(1, &array_);
    glGenBuffers(1, &buffer_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    for (const Part& part : layout) {
        glEnableVertexAttribArray(part.slot);
        glVertexAttribPointer(part.slot, part.count, part.type, part.share, static_cast<GLsizei>(stride),
                              reinterpret_cast<const void*>(part.offset));
    }
}

VertexBuffer::~VertexBuffer() {
    // Without FillIndices there is no index buffer, and OpenGL skips the name 0.
    glDeleteBuffers(1, &indices_);
    glDeleteBuffers(1, &buffer_);
    glDeleteVertexArrays(1, &array_);
}

// `count` is in vertices and is multiplied by the stride. The old storage is replaced as a whole,
// so the size may change from call to call.
void VertexBuffer::Fill(const void* data, std::size_t count, GLenum usage) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * stride_), data, usage);
}

void VertexBuffer::FillIndices(std::span<const std::uint32_t> indices, GLenum usage) {
    if (!indices_)
        glGenBuffers(1, &indices_);
    Bind(); // indices belong to their array
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(),
                 usage);
}

// `first` counts indices, not bytes: 300 begins at byte 1200. Bind brings the index buffer along
// with its array. The new ones must fit inside what FillIndices made, since this call cannot
// enlarge the buffer.
void VertexBuffer::ReplaceIndices(std::size_t first, std::span<const std::uint32_t> indices) {
    Bind();
    glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLintptr>(first * sizeof(std::uint32_t)),
                    static_cast<GLsizeiptr>(indices.size_bytes()), indices.data());
}

void VertexBuffer::Bind() const { glBindVertexArray(array_); }

// Ignores indices and takes each three vertices in order as a triangle: 36 are counted as one call
// with 12 triangles.
void VertexBuffer::Draw(std::size_t vertices) const {
    Bind();
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(vertices));
    sentToDriver.Count(vertices);
}

FrameBuffer::FrameBuffer(glm::ivec2 size) : size_(size) {
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // The default filter expects smaller copies of the texture. There are none, and without this
    // line the texture would be incomplete and read as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glGenFramebuffers(1, &frame_);
    BindFrame(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
    RequireComplete("texture");
}

FrameBuffer::~FrameBuffer() {
    // A texture of 0 means there is nothing here to delete.
    if (!texture_)
        return;
    glDeleteFramebuffers(1, &frame_);
    glDeleteTextures(1, &texture_);
}

void FrameBuffer::Bind() const {
    BindFrame(GL_FRAMEBUFFER, frame_);
    // The viewport does not belong to the frame buffer in OpenGL, so it has to be set again with
    // each binding.
    glViewport(0, 0, size_.x, size_.y);
}

void FrameBuffer::BindTexture(int unit) const {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, texture_);
}

// `room_` is what the storage holds and `size_` the part in use, from the lower left corner. At
// first they are the same.
Canvas::Canvas(glm::ivec2 room, int samples) : room_(room), size_(room) {
    glGenFramebuffers(1, &frame_);
    glGenRenderbuffers(1, &colour_);
    glGenRenderbuffers(1, &depth_);
    BindFrame(GL_FRAMEBUFFER, frame_);
    glBindRenderbuffer(GL_RENDERBUFFER, colour_);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, room.x, room.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour_);
    glBindRenderbuffer(GL_RENDERBUFFER, depth_);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, room.x, room.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
    RequireComplete("picture");
}

Canvas::~Canvas() {
    glDeleteFramebuffers(1, &frame_);
    glDeleteRenderbuffers(1, &colour_);
    glDeleteRenderbuffers(1, &depth_);
}

void Canvas::Bind() const {
    BindFrame(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, size_.x, size_.y);
}

void Canvas::Clear(GLbitfield parts) const {
    (size_ == room_ ? glDisable : glEnable)(GL_SCISSOR_TEST);
    // glClear heeds the scissor but not the viewport. If 1280 x 720 of a room of 1920 x 1080 are
    // in use, only that corner is cleared. The test is switched off afterwards, or it would cut
    // later drawing.
    glScissor(0, 0, size_.x, size_.y);
    glClear(parts);
    glDisable(GL_SCISSOR_TEST);
}

void Canvas::CopyTo(GLuint frameBuffer) const {
    BindFrame(GL_READ_FRAMEBUFFER, frame_);
    BindFrame(GL_DRAW_FRAMEBUFFER, frameBuffer);
    // Copying merges the samples of each pixel into one colour. OpenGL demands equal rectangles
    // for that, so nothing can be scaled here.
    glBlitFramebuffer(0, 0, size_.x, size_.y, 0, 0, size_.x, size_.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    EndPass();
}

ShadowMap::ShadowMap(int size, int layers) : size_(size) {
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_DEPTH_COMPONENT24, size, size, layers, 0, GL_DEPTH_COMPONENT,
                 GL_UNSIGNED_INT, nullptr);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // A lookup compares a given depth with the stored one and answers how much of it passes. With
    // the linear filter, neighbouring results are blended, which softens the edge of a shadow.
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glGenFramebuffers(1, &frame_);
    // New storage has undefined contents, so each layer is cleared once before it can be read.
    for (int layer = 0; layer < layers; ++layer) {
        BeginDrawing(layer);
        Clear();
    }
    RequireComplete("shadow map");
}

ShadowMap::~ShadowMap() {
    glDeleteFramebuffers(1, &frame_);
    glDeleteTextures(1, &texture_);
}

void ShadowMap::BeginDrawing(int layer) const {
    // Changing the layer keeps the same frame buffer, which BindFrame would not notice as a new
    // pass.
    EndPass();
    BindFrame(GL_FRAMEBUFFER, frame_);
    glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, texture_, 0, layer);
    // There is no colour attachment, so drawing and reading of colours are switched off for this
    // frame buffer.
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
    glViewport(0, 0, size_, size_);
}

// Reaches just the layer that BeginDrawing attached last.
void ShadowMap::Clear() const { glClear(GL_DEPTH_BUFFER_BIT); }

// `layer` names only the source. The copy lands in whatever is bound for drawing, so BeginDrawing
// with the wanted layer must come first.
void ShadowMap::CopyLayer(const ShadowMap& from, int layer, const Rectangle& area) const {
    if (area.IsEmpty())
        return;
    BindFrame(GL_READ_FRAMEBUFFER, from.frame_);
    glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, from.texture_, 0, layer);
    const glm::ivec2 low = area.low, high = area.high;
    // Source and goal are the same rectangle, and depth may only be copied with GL_NEAREST.
    glBlitFramebuffer(low.x, low.y, high.x, high.y, low.x, low.y, high.x, high.y, GL_DEPTH_BUFFER_BIT,
                      GL_NEAREST);
    EndPass();
}

void ShadowMap::BindTexture(int unit) const {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
}

LampTexture::LampTexture() {
    glGenTextures(1, &texture_);
    // One dark pixel makes the texture complete, so that it can be bound before the first real
    // Fill.
    const glm::u8vec2 dark(0);
    Fill(&dark, 1);
}

LampTexture::~LampTexture() { glDeleteTextures(1, &texture_); }

void LampTexture::Fill(const glm::u8vec2* pixels, int size) {
    glBindTexture(GL_TEXTURE_2D, texture_);
    // A pixel has two bytes, so a row of 3 takes 6, while the default alignment would expect 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RG8, size, size, 0, GL_RG, GL_UNSIGNED_BYTE, pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void LampTexture::BindTexture(int unit) const {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, texture_);
}

} // namespace picture
