/*
 * Shows the poster of the person in the payload, or an unknown one when there is none, with a hit
 * sound at three hooks of the animation. The button stops the animation, runs the payload's close
 * action if it has one, and hides the window.
 */
#include "screens/fight/posters/ChapterOverPanel.h"

#include "app/audio/AudioManager.h"
#include "app/ui/payloads/Films.h"

FIELDS(ChapterOverPanel, com_info, btn_next, show, hide)

void ChapterOverPanel::OnAddEvent() {
    OnDecision(btn_next, &ChapterOverPanel::Next);
    for (const char* hole : {"target1", "target2", "target3"})
        show->SetHook(hole, [] { AudioManager::Instance()->PlaySound(GameSound::HitNpc); });
}

void ChapterOverPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    if (const WantedManEntity* person = PayloadOrDefault<ChapterOverPanelItem>().manEntity)
        com_info.Show(*person);
    else
        com_info.ShowUnknown();
}

void ChapterOverPanel::Next() {
    show->Stop(false);
    if (const PanelAction next = PayloadOrDefault<ChapterOverPanelItem>().closeAction)
        next();
    HideCurPanel();
}
