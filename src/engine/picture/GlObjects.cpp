/*
 * Wraps OpenGL programs, vertex buffers, framebuffers and textures in objects whose constructors
 * create them and whose destructors delete them, so both need the context to be current. Programs
 * take uniforms through Set(), buffers take corners through Fill(), and canvases and maps are
 * drawn into and then copied or sampled. Calls leave what they bind bound, and the next call on
 * that target acts on it.
 */
#include "engine/picture/GlObjects.h"

#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>
#include <string>

namespace picture {

namespace {

// The version line has to come first in a shader, so the defines go between it and the text.
void AddShader(GLuint program, GLenum kind, const char* defines, const char* text) {
    const char* parts[] = {"#version 330 core\n", defines, text};
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 3, parts, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char words[2000];
        glGetShaderInfoLog(shader, sizeof words, nullptr, words);
        throw std::runtime_error(std::string("shader: ") + words);
    }
    glAttachShader(program, shader);
    // An attached shader is only marked here; the driver frees it together with the program.
    glDeleteShader(shader);
}

// Judges the framebuffer that is bound now, so it runs right after the attachments are made.
void RequireComplete(const char* what) {
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
        throw std::runtime_error(std::string("the driver cannot draw into the ") + what);
    }
}

} // namespace

Program::Program(const char* vertexShader, const char* fragmentShader, const char* defines)
    : id_(glCreateProgram()) {
    AddShader(id_, GL_VERTEX_SHADER, defines, vertexShader);
    AddShader(id_, GL_FRAGMENT_SHADER, defines, fragmentShader);
    glLinkProgram(id_);
}

Program::~Program() { glDeleteProgram(id_); }

// Set() writes to the program in use, whichever object it is called on, so Use() must come first.
// A name that the program lacks gives location -1, which OpenGL ignores silently.
void Program::Use() const { glUseProgram(id_); }
void Program::Set(const char* name, const glm::mat4& value) const {
    glUniformMatrix4fv(glGetUniformLocation(id_, name), 1, GL_FALSE, glm::value_ptr(value));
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

CornerBuffer::CornerBuffer(std::initializer_list<Part> layout, std::size_t stride) : stride_(stride) {
    glGenVertexArrays(1, &array_);
    glGenBuffers(1, &buffer_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    // Each attribute remembers the buffer bound at this moment, and the vertex array remembers the
    // attributes. Fill() can therefore replace the data later without describing the layout again.
    for (const Part& part : layout) {
        glEnableVertexAttribArray(part.slot);
        glVertexAttribPointer(part.slot, part.count, part.type, part.share, static_cast<GLsizei>(stride),
                              reinterpret_cast<const void*>(part.offset));
    }
}

CornerBuffer::~CornerBuffer() {
    glDeleteBuffers(1, &buffer_);
    glDeleteVertexArrays(1, &array_);
}

// `count` is in corners, not bytes: 3 corners of 24 bytes reserve 72.
void CornerBuffer::Fill(const void* data, std::size_t count, GLenum usage) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * stride_), data, usage);
}

void CornerBuffer::Bind() const { glBindVertexArray(array_); }

Canvas::Canvas(int width, int height, int samples) : width_(width), height_(height) {
    glGenFramebuffers(1, &frame_);
    glGenRenderbuffers(1, &colour_);
    glGenRenderbuffers(1, &depth_);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glBindRenderbuffer(GL_RENDERBUFFER, colour_);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour_);
    glBindRenderbuffer(GL_RENDERBUFFER, depth_);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
    RequireComplete("picture");
}

Canvas::~Canvas() {
    glDeleteFramebuffers(1, &frame_);
    glDeleteRenderbuffers(1, &colour_);
    glDeleteRenderbuffers(1, &depth_);
}

void Canvas::Bind() const { glBindFramebuffer(GL_FRAMEBUFFER, frame_); }

// The blit merges the samples of each pixel when the target has one sample; for that both
// rectangles must be equal in size. Only colour is copied, and the target stays bound for reading
// and drawing.
void Canvas::CopyTo(GLuint frameBuffer) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frameBuffer);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
}

ShadowMap::ShadowMap(int size) : size_(size) {
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT,
                 nullptr);
    // Depth 1 is the farthest, so whatever falls outside the map compares as lit.
    const float lit[] = {1, 1, 1, 1};
    glTexParameterfv(GL_TEXTURE_2D, GL_TEXTURE_BORDER_COLOR, lit);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_BORDER);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_BORDER);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glGenFramebuffers(1, &frame_);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture_, 0);
    // With no colour attachment, drawing and reading of colour must be off, or the framebuffer
    // counts as incomplete.
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
    RequireComplete("shadow map");
}

ShadowMap::~ShadowMap() {
    glDeleteFramebuffers(1, &frame_);
    glDeleteTextures(1, &texture_);
}

// Leaves its own viewport and framebuffer set, so the caller sets others afterwards. The clear
// works only while depth writes are on.
void ShadowMap::BeginDrawing() const {
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, size_, size_);
    glClear(GL_DEPTH_BUFFER_BIT);
}

// The unit stays active, so later texture calls act on it too.
void ShadowMap::BindTexture(int unit) const {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, texture_);
}

LampMap::LampMap() {
    glGenTextures(1, &texture_);
    // One dark pixel makes the texture usable before the first real map arrives.
    const glm::u8vec2 dark(0);
    Fill(&dark, 1);
}

LampMap::~LampMap() { glDeleteTextures(1, &texture_); }

void LampMap::Fill(const glm::u8vec2* pixels, int size) {
    glBindTexture(GL_TEXTURE_2D, texture_);
    // Rows are packed: 3 pixels take 6 bytes, where the default alignment of 4 would read 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RG8, size, size, 0, GL_RG, GL_UNSIGNED_BYTE, pixels);
    // The default filter wants mipmaps, and without them the texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void LampMap::BindTexture(int unit) const {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, texture_);
}

} // namespace picture
