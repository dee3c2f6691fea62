/*
 * Finds the ball around an object's shown models and places a camera that sees all of it. Around
 * measures the ball, and AddCamera turns it into an eye position wherever the order gives none.
 */
#include "Subject.h"

#include "engine/models/Model.h"
#include "engine/picture/Camera.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/picture/things/Outline.h"
#include "engine/world/World.h"

Subject Subject::Around(const SceneObject& object) {
    // The bounds start inside out, so the first point replaces both. If no model is shown they
    // stay that way, and the object's position with a radius of 2.5 is used.
    glm::vec3 low(1e9f), high(-1e9f);
    for (const auto* renderer : object.GetAll<picture::ModelRenderer>()) {
        if (!renderer->Shown())
            continue;
        for (const models::Point& point : renderer->Shown()->points) {
            const glm::vec3 at = renderer->GetPlace().World().ToWorld(point.place);
            low = glm::min(low, at);
            high = glm::max(high, at);
        }
    }
    return low.x > high.x ? Subject{object.place.Position(), 2.5f}
                          : Subject{(low + high) / 2.f, glm::distance(low, high) / 2};
}

void Subject::AddCamera(World& world, const Order& order) const {
    SceneObject& object = world.Create("Picture");
    auto& camera = object.Add<picture::Camera>();
    camera.fieldOfView = order.lens;
    camera.depth = 1000; // over all others
    // The ball just touches the edges of the view at radius / sin(lens / 2): radius 24 and lens 45
    // give 24 / 0.383, about 63. The lower limit keeps the eye off the middle.
    const float away = std::max(radius, 0.1f) / std::sin(glm::radians(order.lens) / 2);
    const glm::vec3 to = order.to.value_or(middle);
    object.place.SetPosition(order.from.value_or(to + glm::normalize(glm::vec3(-0.5f, 0.35f, -1)) * away));
    object.place.LookAt(to);
    if (order.scope)
        object.Add<picture::Scope>();
    object.Add<picture::OutlineView>();
}
