#pragma once

#include "engine/ui/objects/Object.h"

namespace picture {
class Target;
}

namespace ui {

/// A window into a little space of its own: shows a scene object and everything below it, models and particle
/// effects, in the holder's place among its neighbours, with its own light and depth. It holds without
/// owning: what it held goes on living when the holder is freed, and the holder is empty when that dies. Keep
/// the object on a layer that no camera draws.
class Holder : public Object {
public:
    float height = 2;       ///< metres that fit between the lower and the upper edge, at the object's place
    float fieldOfView = 20; ///< degrees; 0 draws without perspective

    Holder();
    ~Holder() override;
    void Hold(SceneObject& object);
    void Release();
    SceneObject* Held() const;

    // For the root: draws what the holders on the screen show, before the windows themselves.
    static void DrawAll();
    static void ForgetAll(); ///< the screen is collected anew

protected:
    void DrawOwn(Canvas& canvas, const Frame& frame) override;

private:
    Ref<SceneObject> held_;
    std::unique_ptr<picture::Target> target_;
    unsigned texture_ = 0; ///< as the windows show it
};

} // namespace ui
