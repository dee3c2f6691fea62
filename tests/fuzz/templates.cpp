/*
 * Loads the input as an object template, clones it into a fresh world and steps that world once.
 * The Gate component offers the reader fields of several kinds, and the seeds show references,
 * nested children and a template that builds on another.
 */
#include "Seeds.h"
#include "engine/world/World.h"

namespace {

class Gate : public Component {
public:
    float width = 0;
    std::string title;
    std::vector<int> prices;
    glm::vec3 way{0};
    Ref<Gate> next;
    std::vector<Ref<SceneObject>> guards;
    const FieldList& Fields() const override;
};
FIELDS(Gate, width, title, prices, way, next, guards)

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    // Done once and before any world exists, since the templates name this component by its
    // string.
    RegisterComponent<Gate>("Gate");
    Seed(*count, *words,
         {{"whole", R"({"name": "Root", "id": "r", "tag": "T", "layer": 3, "angles": [0, 90, 0],
             "components": [{"type": "Gate", "width": 2.5, "title": "Ä", "prices": [1, 2], "way": [0, 1, 0],
                             "next": "@r/Child", "guards": ["@c", [1, 2, 3], "res:fuzz"]}],
             "children": [{"id": "c", "name": "Child", "active": false, "components": [{"type": "Gate"}]}]})"},
          {"used", R"({"use": "gate", "name": "Other", "children": [{"name": "Post", "scale": [2, 2, 2]}],
                       "components": [{"type": "Gate", "enabled": false}]})"}});
    return 0;
}

/// What is read can be cloned and stepped; what is not leaves nothing behind.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    World world;
    // The second seed says "use": "gate", so each new world needs this template before the input
    // is loaded.
    world.templates.Load("gate", R"({"name": "Gate", "components": [{"type": "Gate", "width": 1}],
                                     "children": [{"name": "Post"}]})");
    try {
        world.Clone(world.templates.Load("fuzz", {data, size}));
        world.Step(0.02);
    } catch (const std::invalid_argument&) { // no such template
    } catch (const ContentError&) {
    }
    return 0;
}
