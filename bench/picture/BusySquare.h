#pragma once

#include "engine/picture/Camera.h"
#include "engine/world/World.h"

/// A square with 60 people who walk and talk, 40 houses and props, and a player on a roof.
class BusySquare {
public:
    explicit BusySquare(World& world);

    enum class Look { Plain, Hip, Scope };
    void Show(Look look);
    void MovePeople(); ///< before each frame

private:
    void AddHouses();
    void AddPeople();
    void AddCameras();

    World& world_;
    SceneObject* people_;
    SceneObject* eye_;
    Ref<picture::Camera> player_, weapon_, sky_;
};
