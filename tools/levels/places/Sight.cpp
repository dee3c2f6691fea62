/*
 * Tells whether a straight look is free of a model's faces. The constructor keeps pointers to the
 * faces that touch the area, so the model must outlive the Sight and its faces must not move. Grow
 * sorts them into a tree of boxes, and Meets goes down only into boxes that the look crosses.
 */
#include "levels/places/Sight.h"

#include "engine/models/Bodies.h"

namespace levels {

namespace {

constexpr std::size_t FacesOfLeaf = 12;

bool Crosses(const Bounds& box, glm::vec3 from, glm::vec3 way) {
    // Starting with 0 and 1 limits the test to the look itself. A box from 2 to 4 on a look 10
    // long is entered at 0.2 and left at 0.4.
    float enters = 0, leaves = 1;
    for (int axis = 0; axis < 3; ++axis) {
        // Keeps 0 / 0 out of the comparisons when the look runs square to this axis.
        const float step = way[axis] == 0 ? 1e-9f : way[axis];
        const float a = (box.low[axis] - from[axis]) / step, b = (box.high[axis] - from[axis]) / step;
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
    }
    // Equality counts, as the box around a flat face can have no thickness.
    return enters <= leaves;
}

bool Crosses(const models::Face& face, glm::vec3 from, glm::vec3 way) {
    const float share = models::HitDistance(face.vertices[0], face.vertices[1], face.vertices[2], from, way);
    // A face exactly at either end does not hide anything.
    return share > 0 && share < 1;
}

} // namespace

Sight::Sight(const models::Model& model, const Bounds& area) {
    for (const models::Face& face : model.faces)
        if (const Bounds bounds = Bounds::Of(face); glm::all(glm::lessThanEqual(bounds.low, area.high)) &&
                                                    glm::all(glm::lessThanEqual(area.low, bounds.high)))
            faces_.push_back(&face);
    Grow(0, faces_.size());
}

void Sight::Grow(std::size_t begin, std::size_t end) {
    // An index and not a reference, since the calls below let `branches_` grow and may move it.
    const std::size_t index = branches_.size();
    branches_.push_back({{}, begin, end});
    const std::span faces = std::span(faces_).subspan(begin, end - begin);
    Bounds bounds;
    if (faces.size() <= FacesOfLeaf) {
        for (const models::Face* face : faces)
            for (const glm::vec3 vertex : face->vertices)
                bounds.Add(vertex);
    } else {
        Bounds spread; // of some of them
        // There are more than 12 faces here, so the step is at least 1; 100 faces are sampled at
        // every eighth.
        for (std::size_t i = 0; i < faces.size(); i += faces.size() / FacesOfLeaf)
            spread.Add(faces[i]->vertices[0]);
        const glm::vec3 size = spread.high - spread.low;
        const int axis = size.y > std::max(size.x, size.z) ? 1 : size.x > size.z ? 0 : 2;
        // Halving by count and not by position ends the recursion even when all faces lie in one
        // place: 25 become 12 and 13. Only this range is reordered, so finished branches keep
        // their faces.
        std::ranges::nth_element(faces, faces.begin() + std::ssize(faces) / 2, {},
                                 [axis](const models::Face* face) { return face->vertices[0][axis]; });
        Grow(begin, begin + faces.size() / 2);
        // The first half always lands at index + 1. The second is never branch 0, which is the
        // root, so 0 can mark a leaf.
        const std::size_t second = branches_[index].second = branches_.size();
        Grow(begin + faces.size() / 2, end);
        bounds = branches_[index + 1].bounds;
        bounds.Add(branches_[second].bounds.low);
        bounds.Add(branches_[second].bounds.high);
    }
    branches_[index].bounds = bounds;
}

bool Sight::Meets(std::size_t index, glm::vec3 from, glm::vec3 way) const {
    const Branch& branch = branches_[index];
    if (!Crosses(branch.bounds, from, way))
        return false;
    if (branch.second != 0)
        return Meets(index + 1, from, way) || Meets(branch.second, from, way);
    return std::ranges::any_of(std::span(faces_).subspan(branch.begin, branch.end - branch.begin),
                               [&](const models::Face* face) { return Crosses(*face, from, way); });
}

} // namespace levels
