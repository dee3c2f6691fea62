#include "gameplay/actors/held/LooseThing.h"

#include "engine/models/Model.h"
#include "engine/physics/Body.h"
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
    isFlat_ = size[axes[0]] < thin * size[axes[1]];
    axis_[isFlat_ ? axes[0] : axes[2]] = 1;
}

void LooseThing::OnPhysicsStep() {
    constexpr float landed = 0.6f, latest = 3; // seconds: later it may lean as it does
    constexpr float enough = 0.9f;             // cosine of the angle that is left
    constexpr float firm = 1.2f;               // newton metres for a kilogram,
    constexpr float topples = 60;              // and no more once it turns so many degrees a second
    auto* body = Object().Get<physics::Body>();
    loose_ += static_cast<float>(Clock::PhysicsStep);
    if (!body || axis_ == glm::vec3(0) || loose_ < landed || loose_ > latest)
        return;
    const glm::vec3 axis = GetPlace().Rotation() * axis_, level(axis.x, 0, axis.z);
    const glm::vec3 wanted = isFlat_                      ? glm::vec3(0, axis.y < 0 ? -1 : 1, 0)
                             : glm::length(level) > 1e-3f ? Normal(level)
                                                          : glm::vec3(1, 0, 0);
    if (glm::dot(axis, wanted) > enough || glm::length(body->Spin()) > topples)
        return;
    const glm::vec3 turn = Normal(glm::cross(axis, wanted)) * firm * body->Mass();
    body->PushTurn(glm::conjugate(GetPlace().Rotation()) * turn);
}
