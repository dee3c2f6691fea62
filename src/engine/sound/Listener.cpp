#include "engine/sound/Listener.h"

#include "engine/sound/Sounds.h"
#include "engine/world/SceneObject.h"

namespace sound {

void Listener::OnAfterFrame() {
    if (Sounds* sounds = Sounds::Current())
        sounds->SetListener(GetPlace().World());
}

} // namespace sound
