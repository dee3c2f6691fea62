/*
 * Divides the depth buffer among views, handing out slices from the last view, at depth 0, to the
 * first. There must be at least one view.
 */
#include "engine/picture/painting/DepthSlices.h"

#include <algorithm>
#include <bit>

namespace picture {

namespace {

constexpr double frontSlice = 0.03; ///< Share of the depth buffer for views of few layers, like the weapon.

} // namespace

std::vector<DepthSlice> SliceDepth(std::span<const View> views) {
    std::vector<double> sizes(views.size(), frontSlice);
    // Layers count double, so the sky only decides between views of equally many layers.
    const auto largest = std::ranges::max_element(views, {}, [](const View& view) {
        return std::popcount(view.mask) * 2 + (view.clear == Clear::Sky ? 1 : 0);
    });
    // With three views this is 0.94, beside two slices of 0.03.
    sizes[static_cast<std::size_t>(largest - views.begin())] =
        1 - frontSlice * static_cast<double>(views.size() - 1);
    std::vector<DepthSlice> slices(views.size());
    double near = 0;
    for (std::size_t i = views.size(); i-- > 0;) {
        slices[i] = {near, near + sizes[i]};
        near += sizes[i];
    }
    // Such a view shares the depth of the one before it, so their things can hide each other.
    for (std::size_t i = 1; i < views.size(); ++i)
        if (views[i].clear == Clear::Nothing)
            slices[i] = slices[i - 1];
    return slices;
}

} // namespace picture
