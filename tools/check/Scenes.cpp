#include "Checks.h"

#include "engine/world/World.h"

Faults CheckScenes(const Resources& content) {
    World world;
    world.templates.readFile = [&](const std::string& file) { return content.Read(file); };
    Faults faults;
    const auto check = [&](std::string_view folder, auto&& read) {
        for (const std::string& name : content.Below(folder))
            try {
                read(name.substr(folder.size() + 1));
            } catch (const std::exception& fault) {
                faults.insert(fault.what());
            }
    };
    check("templates", [&](const std::string& path) { world.templates.Get(path); });
    check("scenes", [&](const std::string& name) { world.templates.GetScene(name); });
    return faults;
}
