#include "core/ScopeView.h"

#include "core/settings/ConstsHelper.h"

#include <algorithm>
#include <cmath>

namespace {

/// Half the height of the picture, one metre away.
float HalfHeight(float fieldOfView) { return std::tan(glm::radians(fieldOfView / 2)); }

float ViewAt(float zoom) { return 2 * glm::degrees(std::atan(HalfHeight(ConstsHelper::FOVDefault) / zoom)); }

/// The views of the parts have theirs, and those between them lie between. Beyond the last it falls faster
/// than the view: there a turn of the mouse would move the picture too far.
float SensitivityAt(float view) {
    const auto& views = ConstsHelper::FOVMin;
    const auto& values = ConstsHelper::SensitivityMin;
    if (view <= views.back())
        return values.back() * std::pow(view / views.back(), 2.f);
    const auto next = std::ranges::find_if(views, [view](float each) { return each <= view; });
    const auto i = static_cast<std::size_t>(next - views.begin());
    if (i == 0)
        return values.front();
    return std::lerp(values.at(i), values.at(i - 1), (view - views.at(i)) / (views.at(i - 1) - views.at(i)));
}

} // namespace

ScopeView ScopeView::Of(float zoom, int level) {
    constexpr int best = static_cast<int>(ConstsHelper::FOVMin.size()) - 1;
    const float ofPart = ConstsHelper::FOVMin.at(static_cast<std::size_t>(std::clamp(level, 0, best)));
    const float view = std::min(ofPart, ViewAt(zoom));
    return {view, SensitivityAt(view)};
}

float ScopeView::Zoom() const { return HalfHeight(ConstsHelper::FOVDefault) / HalfHeight(fieldOfView); }
