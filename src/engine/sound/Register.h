#pragma once

namespace sound {

/// Names the components for scenes and templates: SoundSource, Listener.
void Register();

} // namespace sound
