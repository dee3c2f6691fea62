#include "screens/fight/briefing/CGPanel.h"

FIELDS(CGPanel, text_desc, show, hide)

namespace {

constexpr double BlackSeconds = 0.5; ///< of game time, when it closes by itself

void Do(const PanelAction& action) {
    if (action)
        std::invoke(PanelAction(action)); // a copy: it may show this window anew
}

} // namespace

void CGPanel::OnAddEvent() {
    hide->isInRealTime = true; // a pause must not leave it over the windows
    EngineNotifications::BlackScreenEnd.Add({this, &CGPanel::HideCurPanel});
}

void CGPanel::OnDestroyed() {
    EngineNotifications::BlackScreenEnd.Remove({this, &CGPanel::HideCurPanel});
    FairyUIBase::OnDestroyed();
}

void CGPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto* item = Payload<CGPanelItem>();
    item_ = item ? *item : CGPanelItem();
    isHiding_ = false;
    Stop(closing_);
    text_desc->SetText(item_.descId.empty() ? "" : TranslateText(item_.descId));
    hide->Stop(false);
    show->Play({this, &CGPanel::AllIsBlack});
    Do(item_.showStart);
}

void CGPanel::AllIsBlack() {
    if (item_.autoClose)
        closing_ = Start(CloseSoon());
    Do(item_.showComplete);
}

Routine CGPanel::CloseSoon() {
    co_await Seconds(BlackSeconds);
    HideCurPanel();
}

void CGPanel::DoHideAnimation() {
    if (std::exchange(isHiding_, true))
        return;
    const CGPanelItem item = item_;
    hide->Play({this, [this, end = item.hideComplete] {
                    Do(end);
                    FairyUIBase::DoHideAnimation();
                }});
    Do(item.hideStart);
}
