/*
 * Builds a number out of one model per digit, centred on its object, and replaces the digits of
 * the number before.
 */
#include "gameplay/side/gamble/PaintedNumber.h"

#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"

FIELDS(PaintedNumber, widest)

void PaintedNumber::Show(int number) {
    constexpr float digitWidth = 0.22f;
    for (SceneObject* digit : Object().Children())
        digit->DestroyNow();
    const std::string digits = std::to_string(number);
    const float width = digitWidth * static_cast<float>(digits.size());
    // With widest 1, three digits take 0.66 and keep scale 1, while six take 1.32 and shrink to
    // about 0.76.
    GetPlace().SetLocalScale(glm::vec3(std::min(1.f, widest / width)));
    float left = width / 2; // as seen by whoever looks at it
    // Two digits start at 0.22, so their middles lie at 0.11 and -0.11.
    for (const char digit : digits) {
        SceneObject& object = GetWorld().Create("Digit", &Object());
        object.SetLayer(Object().Layer());
        object.place.SetLocal({.position = {left - digitWidth / 2, 0, 0}});
        object.Add<picture::ModelRenderer>().SetModel("fair/digit", std::string("digit=") + digit);
        left -= digitWidth;
    }
}
