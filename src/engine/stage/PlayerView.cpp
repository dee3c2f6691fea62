#include "engine/stage/PlayerView.h"

namespace stage {

picture::View LookingAt(const picture::Light& light, glm::vec3 eye, glm::vec3 target, float fieldOfView) {
    picture::View view;
    view.light = light;
    view.camera = picture::Camera::LookingAt(eye, target, fieldOfView);
    view.shadowMiddle = target;
    return view;
}

picture::View ThroughScope(const picture::Light& light, glm::vec3 eye, glm::vec3 target, float fieldOfView) {
    picture::View view = LookingAt(light, eye, target, fieldOfView);
    view.camera.nearest = 5;
    view.throughScope = true;
    view.shadowRadius = 24;
    return view;
}

void HoldRifle(picture::View& view, models::ModelLibrary& library) {
    const models::Placement held{{0.245f, -0.290f, 0.62f}, models::Turned({-6, -12, 0})};
    view.inHands.push_back({&library.Get("hands/aiming"), held.Matrix(), {}});
}

} // namespace stage
