#include "engine/sound/Register.h"

#include "engine/sound/Listener.h"
#include "engine/sound/Source.h"
#include "engine/world/ComponentType.h"

namespace sound {

void Register() {
    RegisterComponent<Source>("SoundSource");
    RegisterComponent<Listener>("Listener");
}

} // namespace sound
