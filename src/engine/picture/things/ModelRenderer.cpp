/*
 * Keeps the shown model in step with the names of model, settings and material. Every change of
 * these through the setters ends in `Show`, which looks the model up before it stores anything.
 */
#include "engine/picture/things/ModelRenderer.h"

#include "engine/models/ModelLibrary.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/Bones.h"
#include "engine/world/SceneObject.h"

namespace picture {

FIELDS(ModelRenderer, model, settings, material, castsShadow, facesCamera)

void ModelRenderer::OnCreated() {
    // Taken out first, so `SetModel` begins with the model's own look. An unknown path then
    // throws, with that look already in place.
    const std::string path = std::exchange(material, "");
    SetModel(std::string(model), std::string(settings));
    if (!path.empty() && !SetMaterial(path))
        throw models::FormatError("there is no material '" + path + "'");
}

void ModelRenderer::OnEnabled() { Active<ModelRenderer>::Add(*this); }
void ModelRenderer::OnDisabled() { Active<ModelRenderer>::Remove(*this); }

void ModelRenderer::SetModel(std::string_view name, std::string_view parameters) {
    Show(std::string(name), std::string(parameters), material);
}

bool ModelRenderer::SetMaterial(std::string_view path) {
    const bool isKnown = models::ModelLibrary::Packed().FindMaterial(path);
    // Also called for an unknown path: the empty name takes away the material that was there
    // before.
    Show(model, settings, isKnown ? std::string(path) : "");
    return isKnown;
}

// Takes its strings by value because callers pass the very members that are overwritten at the
// end.
void ModelRenderer::Show(std::string name, std::string parameters, std::string path) {
    models::ModelLibrary& library = models::ModelLibrary::Packed();
    const std::string* const replaced = library.FindMaterial(path);
    // The material's parameters go behind the model's own: `size=1.2` and `paint=red` become
    // `size=1.2 paint=red`. When `Get` throws, no member has changed yet.
    const models::Model* const found =
        name.empty() ? nullptr : &library.Get(name, replaced ? parameters + " " + *replaced : parameters);
    // Compares the models, not their names: when another name leads to the same model, the version
    // stays.
    if (found != shown_)
        LooksDifferent();
    shown_ = found;
    model = std::move(name);
    settings = std::move(parameters);
    material = std::move(path);
}

bool ModelRenderer::SetColour(std::string_view name, glm::vec4 colour) {
    if (name != "_FresnerColor")
        return Drawable::SetColour(name, colour);
    if (colour != glow_)
        LooksDifferent();
    glow_ = colour;
    return true;
}

Bones* ModelRenderer::FollowedBones() const {
    return shown_ && !shown_->bones.empty() ? Object().GetAbove<Bones>() : nullptr;
}

} // namespace picture
