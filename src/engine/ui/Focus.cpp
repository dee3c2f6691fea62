#include "engine/ui/Focus.h"

#include "engine/ui/Root.h"
#include "engine/ui/objects/Build.h"

#include <glm/geometric.hpp>

namespace ui {

namespace {

constexpr float Outside = 6; ///< points from the button to the outer edge of its frame

/// The farther it lies beside the way, the farther it seems.
float Distance(const Button& from, const Button& to, glm::vec2 way) {
    const glm::vec2 between = to.InRoot().Middle() - from.InRoot().Middle();
    const float ahead = glm::dot(between, way);
    return ahead > 1 ? glm::dot(between, between) / ahead : std::numeric_limits<float>::infinity();
}

} // namespace

void Focus::Move(Root& root, std::vector<Button*> reachable, glm::vec2 way) {
    std::erase_if(reachable, [](const Button* each) { return !each->IsEnabled(); });
    if (reachable.empty())
        return End();
    const auto current = std::ranges::find(reachable, button_.Get());
    if (current == reachable.end()) { // not in a corner, where the settings are
        const auto fromMiddle = [&](const Button* each) {
            return glm::distance(each->InRoot().Middle(), root.InRoot().Middle());
        };
        const auto main = std::ranges::find_if(reachable, &Button::IsMain);
        button_ = main == reachable.end() ? *std::ranges::min_element(reachable, {}, fromMiddle) : *main;
    } else {
        const auto distance = [&](const Button* each) { return Distance(**current, *each, way); };
        if (Button* next = *std::ranges::min_element(reachable, {}, distance); std::isfinite(distance(next)))
            button_ = next;
    }
    if (!frame_) {
        frame_ = &root.Add(MakeKind("picture"));
        frame_->SetIcon("selection");
        frame_->SetOrder(100000);
    }
    Follow();
}

void Focus::Follow() {
    if (!frame_)
        return;
    if (!button_ || !button_->IsOnScreen())
        return End();
    const Rect place = button_->InRoot();
    frame_->SetPosition(place.at - Outside);
    frame_->SetSize(place.size + 2 * Outside);
}

void Focus::End() {
    button_ = nullptr;
    if (frame_)
        frame_->Free();
}

} // namespace ui
