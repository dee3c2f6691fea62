#pragma once

namespace animation {

/// Names the components of this room for content: Animator, PersonBody, Timeline.
void Register();

} // namespace animation
