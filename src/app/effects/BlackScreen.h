#pragma once

#include "engine/base/Curve.h"
#include "engine/picture/overlays/ImageEffect.h"

/// Fades the picture of its camera to black and back, along curves over time. Two fades at once both write.
class BlackScreen : public picture::ImageEffect {
public:
    using Action = std::function<void()>;

    static inline Ref<BlackScreen> Instance; ///< the one made last

    Curve curve2Black, curve2White;               ///< from 0 to 1
    float speed2Black = 0.5f, speed2White = 0.5f; ///< a second
    float waitInterval = 2.5f;                    ///< seconds of black, when it goes back by itself

    /// `start` runs when all is black. With `timer` the picture comes back by itself, else when the game
    /// raises BlackScreenEnd; `end` runs before that.
    void Play(Action start, Action end, bool timer);
    void Test(); ///< for developers: there and back, and says so in the log

    void OnCreated() override;
    void OnFrame() override;
    void OnImage(picture::Image& image) override;
    const FieldList& Fields() const override;

private:
    void EndBlack();
    Routine Fade(bool toBlack, Action complete);

    float darkPercent_ = 0, waited_ = 0;
    bool waits_ = false;
    Action endCallback_;
};
