/*
 * Collects bones, lamps, spots, colliders and faces into one model, in the order in which the
 * lines arrive. The current bone and its mirrored twin are state: AddBone and StayOn set them, and
 * the bodies that follow are attached to them. AddBody decides how many copies a body gets, and
 * AddFaces brings a copy into the model's space and gives it colour and normals. Finish comes
 * last, once, since it works on all faces and hands the model away.
 */
#include "engine/models/ModelBuilder.h"

#include "engine/models/BodyLine.h"
#include "engine/models/SharedVertices.h"
#include "engine/models/SoftVertices.h"

#include <algorithm>
#include <cmath>

#include <glm/gtc/matrix_transform.hpp>

namespace models {

namespace {

/// Finds the ball around the model.
void Measure(Model& model) {
    // The limits cancel out in a model without faces, which gets the middle 0 and the radius 0.
    glm::vec3 low(1e9f), high(-1e9f);
    for (const Face& face : model.faces) {
        for (const glm::vec3& vertex : face.vertices)
            low = glm::min(low, vertex), high = glm::max(high, vertex);
    }
    // The middle of the bounding box, so the ball holds all vertices but need not be the smallest
    // one.
    model.middle = (low + high) / 2.f;
    for (const Face& face : model.faces) {
        for (const glm::vec3& vertex : face.vertices)
            model.radius = std::max(model.radius, glm::distance(vertex, model.middle));
    }
}

} // namespace

void ModelBuilder::AddBone(const std::string& name, const std::string& parentName,
                           const LineOptions& options) {
    // Looked up before the new bone is added, so a parent has to stand above its children and has
    // the lower index.
    const int parent = parentName == "none" ? -1 : BoneIndex(parentName);
    const glm::vec3 joint = options.Vector("at", glm::vec3(0));
    bone_ = static_cast<int>(model_.bones.size());
    // Without `mirror`, the bodies that follow must not land on the twin of an earlier bone.
    mirrorBone_ = -1;
    model_.bones.push_back({name, parent, joint});
    if (options.Has("mirror")) {
        // The twin hangs on the parent's twin, which was added right behind the parent.
        const bool twinParent = parent >= 0 && model_.bones[static_cast<std::size_t>(parent)].joint.x != 0;
        mirrorBone_ = bone_ + 1;
        model_.bones.push_back(
            {options.Text("mirror"), twinParent ? parent + 1 : parent, joint * glm::vec3(-1, 1, 1)});
    }
}

// Bodies after this go to the named bone alone, even if it was made with a twin.
void ModelBuilder::StayOn(const std::string& bone) {
    bone_ = BoneIndex(bone);
    mirrorBone_ = -1;
}

// If a name occurs twice, the first bone with it is found.
int ModelBuilder::BoneIndex(const std::string& name) const {
    const auto found = std::ranges::find(model_.bones, name, &Bone::name);
    if (found == model_.bones.end())
        throw ExpressionError("there is no bone '" + name + "' above this line");
    return static_cast<int>(found - model_.bones.begin());
}

void ModelBuilder::Add(const std::string& word, const LineOptions& options, const glm::mat4& where) {
    // Only the position counts for a lamp. Like spots and colliders, it is neither mirrored nor
    // tied to a bone.
    if (word == "lamp")
        model_.lamps.push_back({glm::vec3(where * options.Place()[3]), options.Number("reach", 8)});
    else if (word == "collider")
        model_.colliders.push_back(ReadCollider(options, where));
    else if (word == "spot")
        AddSpot(options, where);
    else
        AddBody(ReadBody(word, options, isPlain_), options, where);
}

void ModelBuilder::AddSpot(const LineOptions& options, const glm::mat4& where) {
    RequireCount("spot", options.Count(), 1, 1);
    const glm::mat4 place = where * options.Place();
    // The third column is where +z points, the direction a model looks in.
    const glm::vec3 forward = glm::normalize(glm::vec3(place[2]));
    // Only the turn about the upright axis is kept: looking along +x gives 90 degrees, and a tilt
    // is lost.
    model_.spots.push_back(
        {options.Word(0),
         Placement::Facing(glm::vec3(place[3]), glm::degrees(std::atan2(forward.x, forward.z)))});
}

// The two mirrors differ in their plane. The option flips inside the surrounding group, the twin
// bone flips across the whole model: for a body at x = 1 in a group at x = 2, the first copy lands
// at 1, the second at -3.
void ModelBuilder::AddBody(const Body& body, const LineOptions& options, const glm::mat4& where) {
    const glm::mat4 place = options.Place();
    const glm::mat4 flip = glm::scale(glm::mat4(1), {-1, 1, 1});
    AddFaces(body, options, where * place, bone_);
    if (options.Has("mirror"))
        AddFaces(body, options, where * flip * place, bone_);
    if (mirrorBone_ >= 0)
        AddFaces(body, options, flip * where * place, mirrorBone_);
}

void ModelBuilder::AddFaces(const Body& body, const LineOptions& options, const glm::mat4& where, int bone) {
    // A mirrored matrix reverses the winding of triangles.
    const bool insideOut = glm::determinant(glm::mat3(where)) < 0;
    const SoftVertices soft(body, options.Text("soft"));
    const ModelLibrary::Colour colour = ColourOf(options.Text("colour"), options.Share("colour"));
    const ModelLibrary::Colour shine = options.Has("shine") ? ColourOf(options.Text("shine"), 1) : colour;
    for (std::size_t i = 0; i < body.size(); ++i) {
        Face face;
        for (std::size_t c = 0; c < 3; ++c) {
            face.vertices[c] = glm::vec3(where * glm::vec4(body[i][c], 1));
            // The height is that in the body's own space, before it is placed. Without any bone,
            // index 0 is used.
            face.bones[c] = soft.Mark(std::max(bone, 0), body[i][c].y);
        }
        if (insideOut) {
            std::swap(face.vertices[1], face.vertices[2]);
            // The bones belong to their vertices and have to change places with them.
            std::swap(face.bones[1], face.bones[2]);
        }
        // Taken from the placed vertices, so it stays right under uneven scaling.
        face.normal = glm::normalize(Outwards({face.vertices[0], face.vertices[1], face.vertices[2]}));
        // Without `shine` both colours are the same. The matter comes from the main colour in
        // either case.
        face.colour = i % 2 ? shine.rgb : colour.rgb;
        face.surface = i % 2 ? shine.surface : colour.surface;
        face.matter = colour.matter;
        // Two triangles are a panel or a plate, which lies flat.
        face.shadow = body.size() > 2;
        model_.faces.push_back(face);
    }
}

ModelLibrary::Colour ModelBuilder::ColourOf(const std::string& name, float brightness) const {
    const auto found = library_.colours_.find(name);
    if (found == library_.colours_.end())
        throw ExpressionError(name.empty() ? "the body has no colour" : "there is no colour '" + name + "'");
    // A brightness above 1 could leave the range of a byte: 200 times 1.5 is 300 and is held at
    // 255.
    const glm::vec3 rgb = glm::vec3(found->second.rgb) * brightness;
    return {glm::u8vec3(glm::min(rgb, glm::vec3(255))), found->second.surface, found->second.matter};
}

Model ModelBuilder::Finish() {
    SoftVertices::Bind(model_);
    Measure(model_);
    ShareVertices(model_);
    // A member would be copied without the move; the builder is spent after this.
    return std::move(model_);
}

} // namespace models
