#pragma once

#include "engine/models/Model.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"

namespace picture {

/// Something that may move: drawn anew in every picture.
struct Thing {
    const models::Model* model;   ///< Lives in a ModelLibrary.
    glm::mat4 where{1};           ///< May scale, but evenly.
    std::vector<glm::mat4> bones; ///< Empty: the model at rest.
    bool outlined = false;        ///< A target of the player.
};

/// One look at the world, told in plain data.
struct View {
    Light light;
    Camera camera;
    std::vector<Thing> things;

    /// Placed against the camera: x right, y up, z forwards. Never cut off by a wall close by.
    std::vector<Thing> inHands;
    float handsFieldOfView = 50; ///< Vertical field of view for what is in the hands.

    /// Shadows fall inside this ball. A small one gives sharp shadows: put it where the player looks.
    glm::vec3 shadowMiddle{0};
    float shadowRadius = 70;

    bool throughScope = false;
    glm::ivec4 area{0}; ///< Left, bottom, width, height in pixels; no width means the whole picture.
};

} // namespace picture
