/*
 * Builds three fixed moods of light. Each starts from a default Light and overwrites some fields,
 * so what a mood leaves out keeps the default. Directions are normalised here; colours are shares
 * from 0 to 1, though a sun may go above.
 */
#include "engine/picture/Light.h"

namespace picture {

namespace {

// 0x4F93C2 gives 79, 147 and 194, thus about 0.31, 0.58 and 0.76. The top part is not masked, so
// `hex` must not exceed 0xFFFFFF.
glm::vec3 Rgb(unsigned hex) { return glm::vec3(hex >> 16, hex >> 8 & 255, hex & 255) / 255.f; }

} // namespace

Light Light::Noon() {
    Light light;
    light.towardsSun = glm::normalize(glm::vec3(-0.66f, 0.62f, -0.42f));
    light.sun = {0.68f, 0.56f, 0.28f};
    light.above = {0.54f, 0.58f, 0.74f};
    light.below = {0.54f, 0.47f, 0.48f};
    light.wrap = 0.14f;
    light.skyTop = Rgb(0x4F93C2);
    light.skyMiddle = Rgb(0xA9CBD3);
    light.horizon = Rgb(0xFADDB4);
    light.hazeDistance = 750;
    light.hazeMost = 0.72f;
    light.lit = 0.12f;
    return light;
}

Light Light::Dusk() {
    Light light;
    light.towardsSun = glm::normalize(glm::vec3(-0.66f, 0.27f, 0.52f));
    light.sun = {1.08f, 0.66f, 0.27f};
    light.above = {0.58f, 0.52f, 0.62f};
    light.below = {0.36f, 0.30f, 0.46f};
    light.wrap = 0.12f;
    light.skyTop = Rgb(0x3F6497);
    light.skyMiddle = Rgb(0xE09C98);
    light.horizon = Rgb(0xFFC792);
    light.disc = Rgb(0xFFF3D2);
    // The disc has its own direction: it stands about 8 degrees high, while the light falls from
    // about 18.
    light.towardsDisc = glm::normalize(glm::vec3(-0.41f, 0.14f, 0.90f));
    light.hazeDistance = 580;
    light.hazeMost = 0.78f;
    light.lamps = {0.30f, 0.20f, 0.08f};
    return light;
}

Light Light::Night() {
    Light light;
    light.towardsSun = glm::normalize(glm::vec3(-0.60f, 0.56f, -0.30f));
    light.sun = {0.12f, 0.17f, 0.26f};
    light.above = {0.19f, 0.25f, 0.42f};
    light.below = {0.12f, 0.14f, 0.27f};
    light.wrap = 0.05f;
    light.disc = Rgb(0xE4ECF7);
    light.towardsDisc = glm::normalize(glm::vec3(0.10f, 0.205f, 0.97f));
    light.discSize = 1.1f;
    light.skyTop = Rgb(0x0E1A33);
    light.skyMiddle = Rgb(0x24395E);
    light.horizon = Rgb(0x4A6285);
    light.hazeDistance = 700;
    light.hazeMost = 0.6f;
    light.lamps = {1.0f, 0.74f, 0.30f};
    return light;
}

} // namespace picture
