#pragma once

#include "engine/ui/contents/Text.h"
#include "engine/ui/controls/Slider.h"

/// Values for single objects of the interface; null is no matter.
namespace GameObjectUtil {

/// The signs that are still to come may show others meanwhile.
enum class ScrambleMode { None, All, Uppercase, Lowercase, Numerals };

/// At once, or typed in over `duration` seconds, with markup.
void SetText(ui::Text* target, const std::string& text, bool animated = false, float duration = 0,
             ScrambleMode scramble = ScrambleMode::None);
void SetSliderValue(ui::Slider* slider, float value);
void SetImage(ui::Object* image, const std::string& picture);

} // namespace GameObjectUtil
