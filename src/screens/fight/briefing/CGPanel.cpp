/*
 * Covers the screen in black and calls the actions of the payload as the cover comes and goes. It
 * closes on BlackScreenEnd or, with autoClose, by itself soon after all is black.
 */
#include "screens/fight/briefing/CGPanel.h"

#include "core/FightNews.h"

FIELDS(CGPanel, text_desc, show, hide)

namespace {

constexpr double BlackSeconds = 0.5; ///< of game time, when it closes by itself

void Do(const PanelAction& action) {
    if (action)
        std::invoke(PanelAction(action)); // a copy: it may show this window anew
}

} // namespace

void CGPanel::OnAddEvent() { Listen(EngineNotifications::BlackScreenEnd, &CGPanel::HideCurPanel); }

void CGPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    item_ = PayloadOrDefault<CGPanelItem>();
    // A countdown left from the last show would close this one too early.
    Stop(closing_);
    text_desc->SetText(TranslateText(item_.descId));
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
    // hideComplete is copied, as item_ may belong to another show by then.
    if (HideAfter(hide, [end = item_.hideComplete] { Do(end); }))
        Do(item_.hideStart);
}
