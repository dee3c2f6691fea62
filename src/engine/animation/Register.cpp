/*
 * Binds each component type to its name in content; `Body` goes by another name there than in C++.
 */
#include "engine/animation/Register.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Body.h"
#include "engine/animation/Timeline.h"

namespace animation {

void Register() {
    RegisterComponent<Animator>("Animator");
    RegisterComponent<Body>("PersonBody");
    RegisterComponent<Timeline>("Timeline");
}

} // namespace animation
