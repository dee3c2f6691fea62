#pragma once

#include "engine/picture/overlays/ImageEffect.h"

/// Blurs the picture of its camera away from a middle.
class RadialBlurEffect : public picture::ImageEffect {
public:
    float blurFactor = 1;
    float lerpFactor = 0.5f;    ///< share of the blurred picture
    int downSampleFactor = 2;   ///< halvings of the blurred copy
    glm::vec2 blurCenter{0.5f}; ///< in shares of the picture

    void OnImage(picture::Image& image) override {
        image.BlurRadially(blurFactor, lerpFactor, blurCenter, downSampleFactor);
    }
    const FieldList& Fields() const override;
};
