#pragma once

#include "engine/stage/Person.h"

#include <memory>

namespace stage {

/// Somebody who is asked to a stage.
struct Guest {
    std::string who; ///< A model of `people/`.
    Placement where;
    std::string clip = "waiting"; ///< One of the variants in `person.machine`, standing or walking.
    float speed = 0;              ///< Metres a second.
    float height = 0;             ///< Metres; 0 leaves it to chance.
    std::string clothes{};        ///< Settings of the model, as in `jacket=olive`.
};

/// A place and the people who live there, moved by physics steps. Same calls, same result.
class Stage {
public:
    /// `name` is a model of a whole place, as in `land/square`.
    Stage(Content& content, const std::string& name);

    Content& content;
    const models::Model& world;
    physics::Physics physics;
    std::vector<std::unique_ptr<Person>> people;

    Person& Add(const Guest& guest);
    void AddThing(const std::string& model, const Placement& where, const std::string& settings = "");

    void Live(float seconds);
    void Show(picture::View& view) const;

private:
    std::vector<picture::Thing> things_;
};

/// Ground at height 0, and everything of a place that casts a shadow.
void AddColliders(physics::Physics& physics, const physics::Layers& layers, const models::Model& world);

} // namespace stage
