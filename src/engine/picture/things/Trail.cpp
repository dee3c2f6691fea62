#include "engine/picture/things/Trail.h"

#include "engine/picture/things/Active.h"
#include "engine/world/SmoothMotion.h"
#include "engine/world/World.h"

namespace picture {

FIELDS(Trail, time, width, colour)

void Trail::OnEnabled() {
    Active<Trail>::Add(*this);
    Clear();
}

void Trail::OnDisabled() { Active<Trail>::Remove(*this); }

void Trail::OnAfterFrame() {
    const double now = GetWorld().clock.now;
    const glm::vec3 place = SmoothMotion::Shown(Object()).position;
    if (points_.empty() || glm::distance(points_.back().place, place) > 0.01f)
        points_.push_back({place, now});
    while (!points_.empty() && points_.front().time < now - time)
        points_.pop_front();
}

} // namespace picture
