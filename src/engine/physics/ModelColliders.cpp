#include "engine/physics/ModelColliders.h"

#include "engine/models/ModelLibrary.h"
#include "engine/physics/Colliders.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/Layers.h"
#include "engine/world/World.h"

namespace physics {

FIELDS(ModelColliders, layer)

namespace {

using models::Model;

/// Everything that casts a shadow: what lies flat on a wall or on the ground is no obstacle.
MeshCollider::Triangles TrianglesOf(const Model& model) {
    static std::map<const Model*, MeshCollider::Triangles> known; // models are kept as long as the game runs
    MeshCollider::Triangles& found = known[&model];
    if (!found) {
        std::vector<glm::vec3> vertices;
        for (const models::Face& face : model.faces) {
            if (face.shadow)
                vertices.insert(vertices.end(), std::begin(face.vertices), std::end(face.vertices));
        }
        found = std::make_shared<const std::vector<glm::vec3>>(std::move(vertices));
    }
    return found;
}

void AddCollider(SceneObject& object, const Model& model, const models::Collider& wanted) {
    using Kind = models::Collider::Kind;
    if (wanted.kind == Kind::Mesh)
        object.Add<MeshCollider>().SetTriangles(TrianglesOf(model));
    else if (wanted.kind == Kind::Ball)
        object.Add<SphereCollider>().SetRadius(wanted.size.x / 2);
    else if (wanted.kind == Kind::Capsule)
        object.Add<CapsuleCollider>().SetSize(wanted.size.x / 2, wanted.size.y);
    else
        object.Add<BoxCollider>().SetSize(wanted.size);
}

} // namespace

void AddColliders(SceneObject& object, const Model& model, int layer) {
    for (const models::Collider& wanted : model.colliders) {
        SceneObject& child = object.GetWorld().Create("Collider", &object);
        child.tag = wanted.tag;
        child.SetLayer(layer);
        child.place.SetLocal({wanted.where.position, wanted.where.rotation, glm::vec3(1)});
        AddCollider(child, model, wanted);
    }
}

void ModelColliders::OnCreated() {
    const auto* renderer = Object().Get<picture::ModelRenderer>();
    if (!renderer || renderer->model.empty())
        throw std::logic_error("there is no model beside it");
    const int wanted = layer.empty() ? Object().Layer() : layers::Find(layer);
    if (wanted < 0)
        throw std::invalid_argument("there is no layer \"" + layer + '"');
    AddColliders(Object(), models::ModelLibrary::Packed().Get(renderer->model, renderer->settings), wanted);
}

} // namespace physics
