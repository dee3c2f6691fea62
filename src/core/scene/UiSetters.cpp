#include "core/scene/UiSetters.h"

#include "core/GameUtil.h"
#include "engine/ui/text/Markup.h"

namespace {

using GameObjectUtil::ScrambleMode;

std::string_view SignsOf(ScrambleMode mode) {
    constexpr std::string_view all = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    switch (mode) {
    case ScrambleMode::None: return "";
    case ScrambleMode::All: return all;
    case ScrambleMode::Uppercase: return all.substr(0, 26);
    case ScrambleMode::Lowercase: return all.substr(26, 26);
    case ScrambleMode::Numerals: return all.substr(52);
    }
    return "";
}

/// Text without markup as single signs.
std::vector<std::string> Signs(std::string_view text) {
    std::vector<std::string> signs;
    for (const char byte : text) {
        if ((byte & 0xC0) != 0x80)
            signs.emplace_back();
        if (!signs.empty())
            signs.back() += byte;
    }
    return signs;
}

/// The stretch with its looks, up to `count` signs, which it takes from the count.
std::string Typed(const ui::TextRun& run, int& count, std::string_view scramble) {
    std::string shown;
    for (const std::string& sign : Signs(run.text)) {
        if (count-- > 0)
            shown += sign;
        else if (!scramble.empty() && sign != " ")
            shown +=
                scramble[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(scramble.size())))];
    }
    if (shown.empty())
        return shown;
    shown = ui::Markup::Escape(shown);
    if (run.isBold)
        shown = "[b]" + shown + "[/b]";
    if (run.size > 0)
        shown = "[size=" + std::to_string(run.size) + "]" + shown + "[/size]";
    if (run.colour) {
        std::array<char, 8> colour{};
        std::snprintf(colour.data(), colour.size(), "#%02X%02X%02X", run.colour->r, run.colour->g,
                      run.colour->b);
        shown = std::string("[color=") + colour.data() + "]" + shown + "[/color]";
    }
    return shown;
}

} // namespace

void GameObjectUtil::SetText(ui::Text* target, const std::string& text, bool animated, float duration,
                             ScrambleMode scramble) {
    if (!target)
        return;
    if (!animated)
        return target->SetText(text);
    target->SetMarkup(true);
    target->SetText("");
    const std::vector<ui::TextRun> runs = ui::Markup::Read(text, false).runs;
    std::size_t length = 0;
    for (const ui::TextRun& run : runs)
        length += Signs(run.text).size();
    const auto show = [=](ui::Tween& tween) {
        std::string typed;
        int count = static_cast<int>(tween.Value());
        for (const ui::TextRun& run : runs)
            typed += Typed(run, count, SignsOf(scramble));
        target->SetText(tween.Share() < 1 ? typed : text);
    };
    ui::Tween::Run(0.f, static_cast<float>(length), duration).For(*target).OnStep({target, show});
}

void GameObjectUtil::SetSliderValue(ui::Slider* slider, float value) {
    if (slider)
        slider->SetValue(value);
}

void GameObjectUtil::SetImage(ui::Object* image, const std::string& picture) {
    if (image)
        image->SetIcon(picture);
}
