// Particle effects, hours and quality levels.
#include "Check.h"

#include "engine/models/ModelLibrary.h"
#include "engine/picture/light/Light.h"
#include "engine/picture/painting/Quality.h"
#include "engine/picture/things/Effect.h"

namespace {

// Loading is the test here and the results are dropped. Two names in the folder are no effects and
// have readers of their own; of an effect, each part's model is fetched with the settings of that
// part.
const Check effectsCheck("Effects", [](Findings& findings) {
    findings.Each("effects", ".json", [](const std::string& name) {
        if (name == "lights")
            picture::Light::Of("noon");
        else if (name == "quality")
            picture::Quality::Levels();
        else
            for (const picture::EffectPart& part : picture::Effect::Find(name)->parts)
                models::ModelLibrary::Packed().Get(part.model, part.settings);
    });
});

} // namespace
