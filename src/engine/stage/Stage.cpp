#include "engine/stage/Stage.h"

namespace stage {

namespace {

constexpr float reachOfColliders = 250; ///< Metres around the origin; hills need none.

} // namespace

void AddColliders(physics::Physics& physics, const physics::Layers& layers, const models::Model& world) {
    physics::ColliderInfo ground;
    ground.shape.size = {1000, 2, 1000};
    ground.placement.position = {0, -1, 0};
    ground.layer = layers["ground"];
    physics.Add(ground);
    physics::ColliderInfo things;
    things.shape.kind = physics::Shape::Kind::Mesh;
    for (const models::Face& face : world.faces) {
        if (face.shadow && glm::length(face.corners[0]) < reachOfColliders)
            things.shape.triangles.insert(things.shape.triangles.end(), std::begin(face.corners),
                                          std::end(face.corners));
    }
    things.layer = layers["building"];
    if (!things.shape.triangles.empty())
        physics.Add(things);
}

Stage::Stage(Content& all, const std::string& name)
    : content(all), world(content.library.Get(name)), physics(content.layers) {
    AddColliders(physics, content.layers, world);
}

Person& Stage::Add(const Guest& guest) {
    const int number = static_cast<int>(people.size()) + 1;
    const float height = guest.height > 0 ? guest.height : 1.70f + 0.03f * static_cast<float>(number * 5 % 6);
    people.push_back(std::make_unique<Person>(
        content, physics, Person::Setup{"people/" + guest.who, guest.clothes, number, guest.where, height}));
    Person& person = *people.back();
    person.animator.Choose(guest.clip);
    person.animator.Set("speed", guest.speed);
    person.Frame(0);
    return person;
}

void Stage::AddThing(const std::string& model, const Placement& where, const std::string& settings) {
    things_.push_back({&content.library.Get(model, settings), where.Matrix(), {}});
}

void Stage::Live(float seconds) {
    for (; seconds > 0; seconds -= physics::Physics::stepSeconds) {
        for (auto& person : people)
            person->Frame(physics::Physics::stepSeconds);
        physics.Step();
        for (auto& person : people)
            person->AfterStep();
    }
}

void Stage::Show(picture::View& view) const {
    view.things.insert(view.things.end(), things_.begin(), things_.end());
    for (const auto& person : people)
        person->Show(view);
}

} // namespace stage
