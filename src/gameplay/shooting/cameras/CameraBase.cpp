/*
 * Gives the cameras of a mission their common handling of the picture camera on the same object.
 * OnCreated finds that camera, and the first frame settles the type and from it the layers to
 * draw. Without a camera the setters do nothing and the getters give null, 0 or false. A subclass
 * with its own OnFirstFrame has to call this one too.
 */
#include "gameplay/shooting/cameras/CameraBase.h"

#include "app/ModeRules.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/Layers.h"
#include "engine/picture/Camera.h"

FIELDS(CameraBase, type)

namespace {

// One bit for each layer: layers 3 and 5 give 8 + 32 = 40. A layer must be below 32 to fit.
constexpr std::uint32_t Mask(std::initializer_list<LayerType> seen) {
    std::uint32_t mask = 0;
    for (const LayerType layer : seen)
        mask |= 1u << static_cast<int>(layer);
    return mask;
}

using enum LayerType;
constexpr std::uint32_t Mission =
    Mask({Layer_Npc, Layer_Prop, Layer_Vehicle, Layer_Scene, Layer_Particle, Layer_Dead, Layer_Missile});

/// Nothing for a camera that keeps its authored layers.
constexpr std::optional<std::uint32_t> LayersOf(CameraBase::CameraType type) {
    using enum CameraBase::CameraType;
    switch (type) {
    case CG: return Mask({Layer_Scene, Layer_Sky});
    case Player: return Mission;
    case Move: return Mission | Mask({Layer_Player});
    case Weapon: return Mask({Layer_Weapon});
    case CrossHair: return Mask({Layer_CrossHair});
    case Kill:
        return Mask(
            {Layer_Npc, Layer_Weapon, Layer_Prop, Layer_Vehicle, Layer_Scene, Layer_Particle, Layer_Dead});
    case Sky: return Mask({Layer_Sky});
    case Special: return Mask({Layer_Special});
    case Racing: return Mission | Mask({Layer_Building, Layer_Player, Layer_Obstacle, Layer_PlayerJump});
    case None: break;
    }
    return std::nullopt;
}

} // namespace

void CameraBase::OnCreated() { camera_ = Object().Get<picture::Camera>(); }

// An authored type wins; roles are searched only for None. With Player and Kill on one object the
// result is Player, which comes earlier in the enum. The comparison of objects keeps out
// components that belong to another one.
void CameraBase::OnFirstFrame() {
    // Several roles on one object: the one that stands first in the list of types counts.
    if (type == CameraType::None)
        for (const CameraBase* each : Object().GetAll<CameraBase>())
            if (&each->Object() == &Object() && each->Role() != CameraType::None)
                type = type == CameraType::None ? each->Role() : std::min(type, each->Role());
    // Needs the type settled above, as None would leave the mask untouched.
    if (const auto seen = LayersOf(type); seen && camera_)
        camera_->mask = *seen;
}

picture::Camera* CameraBase::GetCamera() const { return camera_.Get(); }

float CameraBase::FieldOfView() const { return camera_ ? camera_->fieldOfView : 0; }

void CameraBase::SetFieldOfView(float degrees) {
    if (camera_)
        camera_->fieldOfView = degrees;
}

void CameraBase::ResetFieldOfView() { SetFieldOfView(ModeRules::Current().fieldOfView); }

void CameraBase::SetCameraDepth(float depth) {
    if (camera_)
        camera_->depth = depth;
}

void CameraBase::SetClippingPanels(float nearest, float farthest) {
    if (!camera_)
        return;
    camera_->nearest = nearest;
    camera_->farthest = farthest;
}

bool CameraBase::IsShowing() const { return camera_ && camera_->IsActive(); }

void CameraBase::SetShowing(bool shows) {
    // Switches the picture only and not this component, so a subclass has to ask IsShowing in its
    // OnFrame.
    if (camera_)
        camera_->SetEnabled(shows);
}

void CameraBase::DrawOverOthers(float depth) {
    SetCameraDepth(depth);
    // The colours drawn earlier stay, but their depth is forgotten, so nothing in them can cover
    // what this camera draws.
    if (camera_)
        camera_->clear = picture::Clear::Depth;
}

void CameraBase::ShowOutlines() {
    if (const HighlightingMgr* outlines = HighlightingMgr::Instance())
        outlines->InitHighlightingEffect(Object(), 0, 1, 1, 0.5f, 0.5f);
}

void CameraBase::LookLike(const CameraBase& other, Space space) {
    const Transform& local = other.GetPlace().Local();
    GetPlace().SetLocal(local);
    // Place and rotation are replaced by those in the world; of the local transform only the scale
    // remains.
    if (space == Space::World)
        GetPlace().SetWorld(other.GetPlace().Position(), other.GetPlace().Rotation());
    SetFieldOfView(other.FieldOfView());
}
