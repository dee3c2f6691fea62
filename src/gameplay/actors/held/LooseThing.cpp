#include "gameplay/actors/held/LooseThing.h"

#include "engine/models/Model.h"
#include "engine/physics/Body.h"
#include "engine/physics/Colliders.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/Clock.h"

void LooseThing::OnCreated() {
    const auto* renderer = Object().Get<picture::ModelRenderer>();
    const models::Model* model = renderer ? renderer->Shown() : nullptr;
    if (!model || model->points.empty())
        return;
    glm::vec3 low = model->points.front().place, high = low;
    for (const models::Point& point : model->points)
        low = glm::min(low, point.place), high = glm::max(high, point.place);
    constexpr float thin = 0.7f; // times as wide as its next side: thicker, and it rolls
    const glm::vec3 size = high - low;
    std::array<int, 3> axes{0, 1, 2};
    std::ranges::sort(axes, {}, [&](int axis) { return size[axis]; });
    const auto [least, middle, most] = axes;
    isFlat_ = size[least] < thin * size[middle];
    const bool isBroad = size[most] - size[middle] < size[middle] - size[least]; // as an open umbrella
    axis_[isFlat_ || isBroad ? least : most] = 1;
    leans_ = !isFlat_ && isBroad ? 50 : 25; // on its rim
}

void LooseThing::OnPhysicsStep() {
    constexpr float landed = 0.6f, latest = 4;   // seconds: later it may lean as it does
    constexpr float slowest = 60, fastest = 240; // degrees a second
    auto* body = Object().Get<physics::Body>();
    loose_ += static_cast<float>(Clock::PhysicsStep);
    if (body)
        LieClose(*body);
    if (!body || axis_ == glm::vec3(0) || loose_ < landed || loose_ > latest)
        return;
    const glm::vec3 axis = GetPlace().Rotation() * axis_, level(axis.x, 0, axis.z);
    const glm::vec3 wanted = isFlat_                      ? glm::vec3(0, axis.y < 0 ? -1 : 1, 0)
                             : glm::length(level) > 1e-3f ? Normal(level)
                                                          : glm::vec3(1, 0, 0);
    const float angle = glm::degrees(std::acos(glm::clamp(glm::dot(axis, wanted), -1.f, 1.f)));
    if (angle > leans_)
        body->SetSpin(Normal(glm::cross(axis, wanted)) * glm::clamp(4 * angle, slowest, fastest));
}

/// A telephone is thinner than what keeps it from falling through the ground, and lay above its shadow.
void LooseThing::LieClose(const physics::Body& body) {
    constexpr float slow = 0.5f;    // metres a second
    constexpr float rests = 0.2f;   // seconds: longer than it hangs in the air
    constexpr float close = 0.004f; // metres
    if (still_ > rests)
        return;
    still_ = glm::length(body.Speed()) < slow ? still_ + static_cast<float>(Clock::PhysicsStep) : 0;
    if (still_ > rests)
        for (physics::MeshCollider* collider : Object().GetAll<physics::MeshCollider>())
            collider->SetMargin(close);
}
