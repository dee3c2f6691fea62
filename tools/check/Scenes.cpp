/*
 * Loads every template and scene into one world and requires that no two actors in the same one
 * share a name. What loading or the name check throws becomes a fault, and the next file is still
 * read.
 */
#include "Checks.h"

#include "app/IBehaviorAble.h"
#include "engine/world/World.h"

namespace {

/// A shot tells actors apart by their names.
void CheckNames(const SceneObject& root, const std::string& file) {
    std::set<std::string> names;
    // Sleeping actors count too. The first double name throws, so a file with several tells one at
    // a time.
    for (const IBehaviorAble* actor : root.GetAll<IBehaviorAble>(true))
        if (!names.insert(actor->Name()).second)
            throw std::invalid_argument(file + ": two actors are called '" + actor->Name() + "'");
}

} // namespace

Faults CheckScenes(const Resources& content) {
    World world;
    // Must be set before the first Get, so that templates, and those they use, come from the
    // content under check.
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
    check("templates", [&](const std::string& path) { CheckNames(world.templates.Get(path), path); });
    check("scenes", [&](const std::string& name) { CheckNames(world.templates.GetScene(name), name); });
    return faults;
}
