#pragma once

#include "engine/world/SceneObject.h"

namespace picture {
class Camera;
}

/// One of the cameras of a mission. Its type says which layers it draws, and the order of all cameras is
/// fixed: sky 0; sniper view and moving player 1; weapon and speech bubbles 2; kill and death 3; cutscene 4.
class CameraBase : public Component {
public:
    enum class CameraType { None, CG, Player, Weapon, CrossHair, Kill, Sky, Special, Move, Racing };

    CameraType type = CameraType::None; ///< `None` becomes the role of the component in the first frame

    picture::Camera* GetCamera() const; ///< the one beside it, or null
    float FieldOfView() const;          ///< vertical, in degrees; 0 without a camera
    void SetFieldOfView(float degrees);
    void ResetFieldOfView(); ///< to that of a lowered scope
    void SetCameraDepth(float depth);
    void SetClippingPanels(float nearest, float farthest);
    bool IsShowing() const; ///< active, with its camera switched on
    void SetShowing(bool shows);

    void OnCreated() override;
    void OnFirstFrame() override; ///< finds its type and sets the layers that it draws
    const FieldList& Fields() const override;

    /// What a camera of this class is for. `None` keeps the authored layers.
    virtual CameraType Role() const { return CameraType::None; }

protected:
    void DrawOverOthers(float depth); ///< what was drawn before it stays behind its picture
    void ShowOutlines();
    /// Takes over its zoom and where it is: in the world, or as both are seen from the same parent.
    void LookLike(const CameraBase& other, Space space);

private:
    Ref<picture::Camera> camera_;
};

constexpr auto NamesOf(CameraBase::CameraType) {
    return std::to_array<std::string_view>(
        {"None", "CG", "Player", "Weapon", "CrossHair", "Kill", "Sky", "Special", "Move", "Racing"});
}
