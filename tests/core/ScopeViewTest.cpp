/*
 * Checks the field of view and mouse sensitivity that ScopeView::Of derives from a zoom and a
 * part's level, against worked figures and across a sweep of zooms.
 */
#include "core/ScopeView.h"
#include "core/settings/ConstsHelper.h"

#include <gtest/gtest.h>

namespace {

TEST(ScopeView, ShowsWhatItsFigureSaysAndNeverLessThanItsPart) {
    struct Case {
        float zoom;
        int level;
        float degrees;
    };
    // 8 × 5.93 and 15.5 × 3.06 both make about 47.4. At zoom 3.5 that would give 13.5 degrees, yet
    // levels 4 and 9 expect 10 and 5, so the level caps the angle.
    for (const Case& each : std::vector<Case>{
             {8, 0, 5.93f}, {15.5f, 5, 3.06f}, {1, 0, 30}, {0, 0, 30}, {3.5f, 4, 10}, {3.5f, 9, 5}}) {
        EXPECT_NEAR(ScopeView::Of(each.zoom, each.level).fieldOfView, each.degrees, 0.01f) << each.zoom;
    }
    EXPECT_NEAR(ScopeView::Of(15.5f, 5).Zoom(), 15.5f, 0.001f);
}

TEST(ScopeView, ATurnOfTheMouseMovesThePictureAboutAsFarAtAnyZoom) {
    const auto shift = [](const ScopeView& view) { return view.sensitivity / view.fieldOfView; };
    float last = ConstsHelper::SensitivityMax;
    for (float zoom = 2; zoom <= 16; zoom += 0.5f) {
        const ScopeView view = ScopeView::Of(zoom, 0);
        EXPECT_NEAR(shift(view) / shift(ScopeView::Of(4, 0)), 1, 0.45f) << zoom;
        EXPECT_LT(view.sensitivity, last) << zoom;
        last = view.sensitivity;
    }
    for (std::size_t level = 0; level < ConstsHelper::FOVMin.size(); ++level)
        EXPECT_FLOAT_EQ(ScopeView::Of(1, static_cast<int>(level)).sensitivity,
                        ConstsHelper::SensitivityMin[level]);
}

} // namespace
