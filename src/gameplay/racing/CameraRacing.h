#pragma once

#include "engine/animation/tweens/Tween.h"
#include "gameplay/shooting/cameras/CameraBase.h"

class RacingCarCtrl;
class RadialBlurEffect;

/// How strongly a blow shakes the picture.
enum class ShakeLevel { NONE, LEVEL_1, LEVEL_2, LEVEL_3 };
constexpr auto NamesOf(ShakeLevel) {
    return std::to_array<std::string_view>({"NONE", "LEVEL_1", "LEVEL_2", "LEVEL_3"});
}

/// Follows the car: along the road like a shadow, sideways and upwards a little late. Hangs on two objects:
/// the upper one follows, the lower one is its stand behind the car; the camera itself only shakes.
class CameraRacing : public CameraBase {
public:
    static inline Ref<CameraRacing> Instance;

    struct ShakeParam {
        ShakeLevel shakeLevel = ShakeLevel::NONE;
        glm::vec3 CameraShakeRotation{0}; ///< degrees about each axis
        float ShakeRotationTime = 0.5f;   ///< seconds
        const FieldList& Fields() const;
    };

    // Authored.
    float SmoothTimeX = 1, SmoothTimeY = 1; ///< shares of the way that it makes up in a second
    std::vector<ShakeParam> shakeParamList; ///< the first one of a level counts
    float maxBlurFactor = 0.015f, minBlurFactor = 0;
    float smoothTimeBlur = 0.5f;         ///< share of the way in a second
    Ref<SceneObject> t_Default, t_Burst; ///< where it stands: as always, and while the nitro burns
    float t_Duration = 0.5f;             ///< seconds from one to the other
    Ease ease2Normal = Ease::QuadOut, ease2Burst = Ease::QuadOut;

    void Init(RacingCarCtrl& car);
    void ShakeRotation(ShakeLevel level); ///< nothing while it still shakes
    void ChangeRadialBlurState(bool on);
    void UpdateCameraTrans(bool burst);

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    const FieldList& Fields() const override;
    CameraType Role() const override { return CameraType::Racing; }

private:
    void Follow(float seconds);
    void EaseBlur(float seconds);

    Ref<RacingCarCtrl> targetCar_;
    Ref<SceneObject> root_, stand_;
    Ref<RadialBlurEffect> radialBlur_;
    Ref<animation::Tween> shake_;
    bool blurs_ = false, isChangeBlurState_ = false;
};
