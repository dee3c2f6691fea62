#include "engine/picture/MovingThings.h"

#include <algorithm>
#include <cmath>

namespace picture {

namespace {

constexpr float farVariantSize = 56; ///< Pixels: things that are smaller are drawn with fewer faces.
/// Metres: in wider shadow maps nobody sees that a shadow has fewer faces than who casts it.
constexpr float coarseShadowRadius = 20;

/// Sorted so that what is seen and what casts shadows are one range each.
enum Group { SeenOnly, SeenInSun, InSunOnly };

struct Part {
    Group group;
    const Thing* thing;
    const models::Model* model;
};

void AddParts(const Thing& thing, bool isFar, bool hasCoarseShadow, bool isSeen, bool isInSun,
              std::vector<Part>& parts) {
    const models::Model* const far = thing.model->far ? thing.model->far : thing.model;
    const models::Model* const shown = isFar ? far : thing.model;
    const models::Model* const casting = isFar || hasCoarseShadow ? far : thing.model;
    if (isSeen && isInSun && shown == casting) {
        parts.push_back({SeenInSun, &thing, shown});
        return;
    }
    if (isSeen)
        parts.push_back({SeenOnly, &thing, shown});
    if (isInSun)
        parts.push_back({InSunOnly, &thing, casting});
}

} // namespace

MovingThings::MovingThings() : buffer_(solidLayout, sizeof(SolidCorner)) {}

void MovingThings::Gather(const View& view, const Frustum& seen, const Frustum& sunlit, int height) {
    const float pixelsAtOneMetre =
        static_cast<float>(height) / (2 * std::tan(glm::radians(view.camera.fieldOfView) / 2));
    const bool hasCoarseShadows = view.shadowRadius > coarseShadowRadius;
    std::vector<Part> parts;
    for (const Thing& thing : view.things) {
        // Who has fallen from a roof is no longer where it stood.
        const glm::mat4 where = thing.bones.empty() ? thing.where : thing.where * thing.bones[0];
        const glm::vec3 middle(where * glm::vec4(thing.model->middle, 1));
        const float radius = thing.model->radius * 1.3f; // Arms and legs reach out of the model at rest.
        const float size =
            thing.model->radius * 2 * pixelsAtOneMetre / glm::distance(view.camera.eye, middle);
        const bool isFar = size < farVariantSize;
        AddParts(thing, isFar, hasCoarseShadows, seen.Touches(middle, radius), sunlit.Touches(middle, radius),
                 parts);
    }
    std::ranges::stable_sort(parts, {}, &Part::group);

    corners_.clear();
    outlined_.clear();
    std::size_t ends[3] = {0, 0, 0};
    for (const auto& [group, thing, model] : parts) {
        const std::size_t first = corners_.size();
        AppendCorners(*model, thing->where, thing->bones, corners_);
        if (thing->outlined && group != InSunOnly)
            outlined_.push_back({first, corners_.size() - first});
        for (int later = group; later <= InSunOnly; ++later)
            ends[later] = corners_.size();
    }
    seen_ = {0, ends[SeenInSun]};
    casting_ = {ends[SeenOnly], ends[InSunOnly] - ends[SeenOnly]};
    inHands_.first = corners_.size();
    for (const Thing& thing : view.inHands)
        AppendCorners(*thing.model, view.camera.ToWorld() * thing.where, thing.bones, corners_);
    inHands_.count = corners_.size() - inHands_.first;
    buffer_.Fill(corners_.data(), corners_.size(), GL_STREAM_DRAW);
}

void MovingThings::Draw(Range range) const {
    buffer_.Bind();
    glDrawArrays(GL_TRIANGLES, static_cast<GLint>(range.first), static_cast<GLsizei>(range.count));
}

} // namespace picture
