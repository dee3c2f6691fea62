/*
 * Turns a model's description and its drawn faces into colliders on child objects. Colliders that
 * the model lists become one child each; the faces it draws are filtered by a predicate, gathered
 * into one triangle list and put into a mesh child. ModelColliders resolves its layer names when
 * it is created and then runs these steps for the model of the renderer on the same object. The
 * triangle lists are cached and shared between objects with the same model.
 */
#include "engine/physics/ModelColliders.h"

#include "engine/models/Bodies.h"
#include "engine/models/ModelLibrary.h"
#include "engine/physics/Colliders.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/Layers.h"
#include "engine/world/World.h"

namespace physics {

FIELDS(ModelColliders, layer, drawn, drawnLayer, water)

namespace {

using models::Model;

// Only faces within 60 degrees of facing up count; the sides and underside of a body of water are
// solid to IsSolid.
bool IsWater(const models::Face& face) {
    return face.matter == models::Matter::Water && face.normal.y > 0.5f;
}
/// And no pane in a glass roof, which looks like it and lets bullets through, too.
bool IsLevelWater(const models::Face& face) { return IsWater(face) && face.normal.y > 0.97f; }
bool IsSolid(const models::Face& face) {
    return !IsWater(face) && !models::IsThread(face.vertices[0], face.vertices[1], face.vertices[2]);
}

/// Whoever floats lies deeper than the water stands.
glm::vec3 BearingPoint(const models::Face& face, glm::vec3 vertex) {
    constexpr float draught = 0.1f;
    return IsWater(face) ? vertex - glm::vec3(0, draught, 0) : vertex;
}

// The cache goes by the model's address, so a model must neither move nor change once it has been
// asked for. A list without any faces is still kept as a pointer that is not null, so such a model
// is not searched again.
MeshCollider::Triangles TrianglesOf(const Model& model, bool (*isWanted)(const models::Face&)) {
    static std::map<std::pair<const Model*, bool (*)(const models::Face&)>, MeshCollider::Triangles>
        known; // models are kept as long as the game runs
    MeshCollider::Triangles& found = known[{&model, isWanted}];
    if (!found) {
        std::vector<glm::vec3> vertices;
        for (const models::Face& face : model.faces)
            for (const glm::vec3 vertex : face.vertices)
                if (isWanted(face))
                    vertices.push_back(BearingPoint(face, vertex));
        found = std::make_shared<const std::vector<glm::vec3>>(std::move(vertices));
    }
    return found;
}

// Returns null and creates no child when there are no triangles, so callers must check before they
// use the result.
SceneObject* AddMesh(SceneObject& object, const MeshCollider::Triangles& triangles, std::string_view tag,
                     int layer) {
    if (triangles->empty())
        return nullptr;
    SceneObject& child = object.GetWorld().Create("Drawn", &object);
    child.tag = tag;
    child.SetLayer(layer);
    child.Add<MeshCollider>().SetTriangles(triangles);
    return &child;
}

int LayerNamed(const std::string& name) {
    const int layer = layers::Find(name);
    if (layer < 0)
        throw std::invalid_argument("there is no layer \"" + name + '"');
    return layer;
}

// Sizes are full extents, so the radius is half of x: a capsule of 0.5 by 1.8 gets radius 0.25 and
// length 1.8. A ball ignores y and z, and any kind not named here becomes a box.
void AddCollider(SceneObject& object, const Model& model, const models::Collider& wanted) {
    using Kind = models::Collider::Kind;
    if (wanted.kind == Kind::Mesh)
        object.Add<MeshCollider>().SetTriangles(TrianglesOf(model, IsSolid));
    else if (wanted.kind == Kind::Ball)
        object.Add<SphereCollider>().SetRadius(wanted.size.x / 2);
    else if (wanted.kind == Kind::Capsule)
        object.Add<CapsuleCollider>().SetSize(wanted.size.x / 2, wanted.size.y);
    else
        object.Add<BoxCollider>().SetSize(wanted.size);
}

} // namespace

void AddColliders(SceneObject& object, const Model& model, int layer, std::optional<int> glassLayer) {
    for (const models::Collider& wanted : model.colliders) {
        SceneObject& child = object.GetWorld().Create("Collider", &object);
        child.tag = wanted.tag;
        child.SetLayer(wanted.tag.empty() ? glassLayer.value_or(layer) : layer);
        child.place.SetLocal({wanted.where.position, wanted.where.rotation, glm::vec3(1)});
        AddCollider(child, model, wanted);
    }
}

SceneObject* AddDrawn(SceneObject& object, const Model& model, std::string_view tag, int layer) {
    return AddMesh(object, TrianglesOf(model, IsSolid), tag, layer);
}

// The renderer must already be there with its model set, or this throws.
void ModelColliders::OnCreated() {
    const auto* renderer = Object().Get<picture::ModelRenderer>();
    if (!renderer || renderer->model.empty())
        throw std::logic_error("there is no model beside it");
    const int wanted = layer.empty() ? Object().Layer() : LayerNamed(layer);
    // Falls back in two steps: to the layer chosen above, which itself falls back to the object's
    // own. Glass follows this one even when nothing drawn is made solid.
    const int shown = drawnLayer.empty() ? wanted : LayerNamed(drawnLayer);
    const Model& model = models::ModelLibrary::Packed().Get(renderer->model, renderer->settings);
    AddColliders(Object(), model, wanted, shown);
    if (!drawn.empty())
        AddDrawn(Object(), model, drawn, shown);
    if (!water.empty())
        if (SceneObject* surface = AddMesh(Object(), TrianglesOf(model, IsLevelWater), "", LayerNamed(water)))
            surface->name = Water;
}

} // namespace physics
