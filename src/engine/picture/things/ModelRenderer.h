#pragma once

#include "engine/picture/things/Drawable.h"

namespace models {
struct Model;
}

namespace picture {

class Bones;

/// Shows a model of `content/models`. What stands still is sent to the graphics card once, so thousands of
/// them cost little; what moves, changes its colours or has bones is sent anew in each frame that shows it.
class ModelRenderer : public Drawable {
public:
    std::string model;    ///< as in `street/lamp`; empty shows nothing
    std::string settings; ///< parameters of the model, as in `paint=teal size=1.2`
    std::string material; ///< see SetMaterial
    bool castsShadow = true;
    bool facesCamera = false; ///< its front always turns to the eye: signs that everybody can read

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

    /// Throws models::FormatError and then goes on showing what it showed.
    void SetModel(std::string_view name, std::string_view parameters = "");
    /// Replaces parameters of the model by those that `content/models/materials.txt` lists under this path.
    /// False when there is no such material; then the model keeps its own look.
    bool SetMaterial(std::string_view path);
    /// Also knows `_FresnerColor`, a glow that lies over the model's own colours as strongly as its alpha
    /// says.
    bool SetColour(std::string_view name, glm::vec4 colour) override;
    glm::vec4 Glow() const { return glow_; }

    const models::Model* Shown() const { return shown_; } ///< null when there is none
    Bones* FollowedBones() const;

private:
    void Show(std::string name, std::string parameters, std::string path);

    const models::Model* shown_ = nullptr;
    glm::vec4 glow_{0};
};

} // namespace picture
