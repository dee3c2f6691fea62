#pragma once

namespace picture {

/// Names the components for scenes and templates: ModelRenderer, Camera, Particles, Trail, Outline,
/// OutlineView, Scope, SceneLight, Lamp.
void Register();

} // namespace picture
