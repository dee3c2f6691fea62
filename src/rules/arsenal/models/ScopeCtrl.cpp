/*
 * Shows one of a scope's two models, chosen once by layer on the first frame, after the base class
 * has run; without both models nothing is switched.
 */
#include "rules/arsenal/models/ScopeCtrl.h"

void ScopeCtrl::OnFirstFrame() {
    WeaponComponetCtrl::OnFirstFrame();
    if (!baseRender || !feedback)
        return;
    baseRender->SetActive(!IsOnDisplay());
    feedback->SetActive(IsOnDisplay());
}
