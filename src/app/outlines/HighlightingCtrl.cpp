/*
 * Passes an order on to the outline only when it changes something, with isShow_ as the record of
 * the last one. Init must come first, because Show and Hide do nothing without an outline.
 */
#include "app/outlines/HighlightingCtrl.h"

#include "app/outlines/HighlightingMgr.h"
#include "core/scene/GameObjectUtil.h"

void HighlightingCtrl::Init(std::optional<glm::vec3> colour) {
    outline_ = &GameObjectUtil::GetOrCreatComponent<picture::Outline>(Object());
    if (colour)
        outline_->colour = *colour;
}

void HighlightingCtrl::Show(bool fading) {
    using Change = picture::Outline::Change;
    // outline_ is tested before the exchange, so a call ahead of Init leaves isShow_ false and a
    // later one still works.
    if (outline_ && !std::exchange(isShow_, true))
        outline_->Show(true, fading ? Change::Fading : Change::AtOnce);
}

void HighlightingCtrl::Show(glm::vec3 colour) {
    if (!outline_ || std::exchange(isShow_, true))
        return;
    outline_->colour = colour;
    outline_->Show(true);
}

void HighlightingCtrl::Hide() {
    if (outline_ && std::exchange(isShow_, false))
        outline_->Show(false);
}

void HighlightingCtrl::SwitchEditor() {
    if (isShow_)
        return Hide();
    Init(HighlightingMgr::Instance()->scenePropColor);
    Show(true);
}
