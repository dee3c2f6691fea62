/*
 * Loads the light, the quality levels and every effect with the models of its parts, and keeps
 * what each load throws, so that one broken piece does not hide the next.
 */
#include "Checks.h"

#include "engine/models/ModelLibrary.h"
#include "engine/picture/light/Light.h"
#include "engine/picture/painting/Quality.h"
#include "engine/picture/things/Effect.h"

Faults CheckEffects(const Resources& content) {
    Faults faults;
    const auto check = [&](auto&& read) {
        try {
            read();
        } catch (const std::exception& fault) {
            faults.insert(fault.what());
        }
    };
    check([] { picture::Light::Of("noon"); });
    check([] { picture::Quality::Levels(); });
    models::ModelLibrary library((content.Folder() / "models").string());
    for (const std::string& resource : content.Below("effects")) {
        const std::string name = resource.substr(resource.find('/') + 1);
        // Lights and quality lie in the same folder but are no effects, and Find would be asked
        // for them in vain.
        if (name == "lights" || name == "quality" || content.FileOf(resource).extension() != ".json")
            continue;
        // The first part that fails ends its effect, so one run tells at most one fault for each.
        check([&] {
            for (const picture::EffectPart& part : picture::Effect::Find(name)->parts)
                library.Get(part.model, part.settings);
        });
    }
    return faults;
}
