/*
 * Delays the release of the driver's records by setting a fence at each end of a pass. This
 * happens only where the driver draws without a card; elsewhere EndPass returns at once.
 */
#include "engine/picture/driver/Passes.h"

#include "engine/picture/driver/GlObjects.h"

namespace picture {

namespace {
Passes* current = nullptr;
} // namespace

Passes::Passes() : areHeld_(DrawsWithoutCard()) { current = this; }

Passes::~Passes() { current = nullptr; }

void EndPass() {
    if (!current || !current->areHeld_)
        return;
    // The 64 places are used in a ring: the 65th pass deletes the fence of the first. Places not
    // used yet are null, which glDeleteSync ignores.
    GLsync& oldest = current->held_[current->next_++ % current->held_.size()];
    glDeleteSync(oldest);
    oldest = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
}

void BindFrame(GLenum target, GLuint frame) {
    GLint drawn = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn); // deleting one has changed it, too
    // Binding for reading only, or the same frame again, ends no pass.
    if (target != GL_READ_FRAMEBUFFER && frame != static_cast<GLuint>(drawn))
        EndPass();
    glBindFramebuffer(target, frame);
}

} // namespace picture
