#include "engine/models/SoftVertices.h"

#include "engine/models/text/Expression.h"

#include <algorithm>
#include <cmath>

namespace models {

namespace {

constexpr std::uint8_t halfMark = 0x80, hemMark = 0x40;

/// The joint that is nearest in height, and on the same side: its own, or one of those that hang on the bone.
std::uint8_t Nearest(const std::vector<Bone>& bones, int bone, glm::vec3 vertex, bool hem) {
    int best = bone;
    float nearest = 1e9f;
    for (int i = 0; i < static_cast<int>(bones.size()); ++i) {
        const Bone& candidate = bones[static_cast<std::size_t>(i)];
        if ((i != bone || hem) && candidate.parent != bone)
            continue;
        const float distance =
            std::abs(candidate.joint.y - vertex.y) + 0.1f * std::abs(candidate.joint.x - vertex.x);
        if (candidate.parent >= 0 && distance < nearest)
            nearest = distance, best = i;
    }
    return static_cast<std::uint8_t>(hem ? best : best + static_cast<int>(bones.size()));
}

} // namespace

SoftVertices::SoftVertices(const Body& body, const std::string& kind)
    : isHem_(kind == "hem"), base_(kind == "base" || kind == "both"), top_(kind == "top" || kind == "both") {
    if (!kind.empty() && !isHem_ && !base_ && !top_)
        throw ExpressionError("'soft' is base, top, both or hem");
    for (const auto& triangle : body) {
        for (const glm::vec3& vertex : triangle) {
            low_ = std::min(low_, vertex.y);
            high_ = std::max(high_, vertex.y);
        }
    }
}

/// A hem goes with the legs, and what lies between it and the waist half as far.
std::uint8_t SoftVertices::Mark(int bone, float height) const {
    const bool isBase = height < low_ + 0.001f;
    const bool isTop = height > high_ - 0.001f;
    const bool isHalf = isHem_ ? !isBase && !isTop : (isBase && base_) || (isTop && top_);
    return static_cast<std::uint8_t>(bone | (isHem_ && isBase ? hemMark : isHalf ? halfMark : 0));
}

void SoftVertices::Bind(Model& model) {
    for (Face& face : model.faces) {
        for (std::size_t i = 0; i < 3; ++i) {
            const std::uint8_t mark = face.bones[i] & (halfMark | hemMark);
            if (mark)
                face.bones[i] =
                    Nearest(model.bones, face.bones[i] & ~mark, face.vertices[i], mark == hemMark);
        }
    }
}

} // namespace models
