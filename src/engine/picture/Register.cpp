#include "engine/picture/Register.h"

#include "engine/picture/Camera.h"
#include "engine/picture/ModelRenderer.h"
#include "engine/picture/Outline.h"
#include "engine/picture/Particles.h"
#include "engine/picture/SceneLight.h"
#include "engine/picture/Scope.h"
#include "engine/picture/Trail.h"
#include "engine/world/ComponentType.h"

namespace picture {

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
}

} // namespace picture
