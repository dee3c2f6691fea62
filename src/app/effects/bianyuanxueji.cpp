/*
 * Hides the splats at creation; each call then shows one hidden splat and hides it again after
 * HideTime.
 */
#include "app/effects/bianyuanxueji.h"

#include "core/CoroutineHelper.h"

FIELDS(bianyuanxueji, bloodList, HideTime)

void bianyuanxueji::OnCreated() {
    for (const Ref<SceneObject>& splat : bloodList)
        splat->SetActive(false);
}

void bianyuanxueji::ShowBlood() {
    const auto hidden =
        std::ranges::find_if(bloodList, [](const auto& splat) { return splat && !splat->IsActiveItself(); });
    if (hidden == bloodList.end())
        return;
    (*hidden)->SetActive(true);
    // The callback holds the splat and not this component, and tests it because it may be gone by
    // then.
    CoroutineHelper::StartYieldWaitRealTimeSecondsCallback(HideTime, [splat = *hidden] {
        if (splat)
            splat->SetActive(false);
    });
}
