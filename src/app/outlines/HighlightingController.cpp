/*
 * Turns three input actions and direct calls into orders to the outline of its own object.
 * OnCreated takes or adds that outline, and the orders need it to be there.
 */
#include "app/outlines/HighlightingController.h"

#include "core/scene/GameObjectUtil.h"
#include "engine/input/Input.h"

using Change = picture::Outline::Change;

void HighlightingController::OnCreated() {
    ho_ = &GameObjectUtil::GetOrCreatComponent<picture::Outline>(Object());
}

void HighlightingController::OnFrame() {
    const input::Input& input = input::Input::Current();
    // At most one of the two switches runs in a frame, as both together would cancel each other.
    if (input.IsPressed("outlineFading"))
        ConstantSwitchFadeEditor();
    else if (input.IsPressed("outlineAtOnce"))
        ConstantSwitchImmediateEditor();
    // Tested apart and last, so hiding wins when it is pressed together with a switch.
    if (input.IsPressed("outlineOff"))
        Hide();
    AfterUpdate();
}

void HighlightingController::Show(glm::vec3 colour) {
    ho_->colour = colour;
    ConstantSwitchFadeEditor();
}

void HighlightingController::Hide() { ho_->Show(false); }
void HighlightingController::ConstantSwitchFadeEditor() { ho_->Show(!ho_->IsShown(), Change::Fading); }
void HighlightingController::ConstantSwitchImmediateEditor() { ho_->Show(!ho_->IsShown()); }
