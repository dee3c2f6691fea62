/*
 * Shows the bars that the payload asks for, keeps the caption in step with CGCaption::Shown and
 * brings in the skip button in its time. A show stops the offer of the one before and, if it has a
 * payload, starts its own; hiding with Com_Mask2 stops the offer as well.
 */
#include "screens/fight/briefing/CGMaskPanel.h"

#include "app/ui/payloads/Films.h"
#include "core/FightNews.h"
#include "core/settings/TestNeed.h"
#include "engine/input/Input.h"
#include "gameplay/missions/cutscenes/CGCtrl.h"

FIELDS(CGMaskPanel, Com_Mask1, Com_Mask2, showMask, hideMask, btn_skip, text_caption, caption)

namespace {

/// A click or a key that means "go on".
bool IsAskedToGoOn() {
    const input::Input& input = input::Input::Current();
    return !input.Touches().empty() || input.IsPressed("back") || input.IsPressed("confirm");
}

} // namespace

void CGMaskPanel::OnAddEvent() {
    btn_skip->clicked.Set({this, [] { EngineNotifications::RaisePassCGAction(); }});
}

void CGMaskPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto* item = Payload<CGMaskPanelItem>();
    const CGPanelType type = item ? item->panelType : CGPanelType::None;
    btn_skip->SetVisible(false);
    Stop(offer_);
    if (item)
        offer_ = Start(OfferSkip(item->CGid));
    Com_Mask1->SetVisible(type == CGPanelType::Com_Mask1);
    Com_Mask2->SetVisible(type == CGPanelType::Com_Mask2);
    if (type == CGPanelType::Com_Mask2)
        showMask->Play();
    ShowCaption();
}

Routine CGMaskPanel::OfferSkip(int cutscene) {
    co_await RealSeconds(1);
    // On a test level, or for a cutscene seen before, the button comes right after this second;
    // otherwise it waits for a press.
    if (!TestNeed::Instance()->testLevel && !CGCtrl::WasSeen(cutscene))
        co_await Until(IsAskedToGoOn);
    btn_skip->SetVisible(true);
}

void CGMaskPanel::OnAfterFrame() {
    // Looked at after each frame, but acted on only when the caption has changed, or its
    // transition would start over all the time.
    if (said_ != CGCaption::Shown)
        ShowCaption();
}

void CGMaskPanel::ShowCaption() {
    said_ = CGCaption::Shown;
    if (said_)
        text_caption->SetTextId(said_->text);
    else
        text_caption->SetText("");
    caption->Play();
}

void CGMaskPanel::DoHideAnimation() {
    const auto* item = Payload<CGMaskPanelItem>();
    // Only Com_Mask2 has a closing transition of its own to wait for.
    if (!item || item->panelType != CGPanelType::Com_Mask2)
        return FairyUIBase::DoHideAnimation();
    Stop(offer_);
    btn_skip->SetVisible(false);
    showMask->Stop();
    HideAfter(hideMask);
}
