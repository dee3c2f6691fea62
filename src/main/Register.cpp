#include "main/Register.h"

#include "core/scene/Register.h"
#include "engine/animation/Register.h"
#include "engine/files/Resources.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Register.h"
#include "engine/picture/Register.h"
#include "engine/sound/Register.h"
#include "services/Register.h"

void RegisterEverything() {
    RegisterCore();
    physics::ReadLayerRules(Resources::Packed().Read("layers").value_or(""), "layers.txt");
    animation::Register();
    physics::Register();
    picture::Register();
    sound::Register();
    RegisterServices();
}
