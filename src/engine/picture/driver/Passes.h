#pragma once

#include <epoxy/gl.h>

#include <array>
#include <cstddef>

namespace picture {

/// A pass is what the driver paints in one go: into one frame buffer, or one layer of it. A driver that draws
/// without a card frees its record of a finished pass while one of its threads may still be leaving it, which
/// damages the heap. So the record is held until many later passes are done.
///
/// One for each context, which is current when it is made. The records that it holds go with the context.
class Passes {
public:
    Passes();
    ~Passes();
    Passes(const Passes&) = delete;
    Passes& operator=(const Passes&) = delete;

private:
    friend void EndPass();

    const bool areHeld_;
    std::array<GLsync, 64> held_{};
    std::size_t next_ = 0;
};

/// To be called where a pass ends and `BindFrame` cannot see it: after a copy between frame buffers, before
/// another layer, and when the window shows its picture. Each one that is missed can crash the game.
void EndPass();

/// In place of glBindFramebuffer: another frame buffer to draw into is another pass.
void BindFrame(GLenum target, GLuint frame);

} // namespace picture
