#include "Checks.h"

#include "engine/models/ModelLibrary.h"
#include "engine/picture/Effect.h"
#include "engine/picture/Light.h"
#include "engine/picture/Quality.h"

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
        if (name == "lights" || name == "quality" || content.FileOf(resource).extension() != ".json")
            continue;
        check([&] {
            for (const picture::EffectPart& part : picture::Effect::Find(name)->parts)
                library.Get(part.model, part.settings);
        });
    }
    return faults;
}
