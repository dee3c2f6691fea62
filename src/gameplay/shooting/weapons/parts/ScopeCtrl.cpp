/*
 * Shows one of two models by layer, once on the first frame, and needs both to be set.
 */
#include "gameplay/shooting/weapons/parts/ScopeCtrl.h"

void ScopeCtrl::OnFirstFrame() {
    if (!baseRender || !feedback)
        return;
    baseRender->SetActive(!IsOnDisplay());
    feedback->SetActive(IsOnDisplay());
}
