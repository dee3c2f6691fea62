/*
 * Pairs component types with the names that stand for them in text, one call for each pair.
 */
#include "engine/picture/Register.h"

#include "engine/picture/Camera.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/picture/things/Outline.h"
#include "engine/picture/things/Particles.h"
#include "engine/picture/things/Trail.h"
#include "engine/world/SmoothMotion.h"

namespace picture {

// A name in quotes does not follow when its class is renamed, so names that scenes already use
// stay valid.
void Register() {
    RegisterComponent<ModelRenderer>("ModelRenderer");
    RegisterComponent<Camera>("Camera");
    RegisterComponent<Particles>("Particles");
    RegisterComponent<Trail>("Trail");
    RegisterComponent<Outline>("Outline");
    RegisterComponent<OutlineView>("OutlineView");
    RegisterComponent<Scope>("Scope");
    RegisterComponent<SceneLight>("SceneLight");
    RegisterComponent<Lamp>("Lamp");
    // Declared in engine/world, yet named here with the rest.
    RegisterComponent<SmoothMotion>("SmoothMotion");
}

} // namespace picture
