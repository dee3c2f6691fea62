/*
 * Shows the icon of a new rank with a sound; a click runs the payload's closeAction, if there is
 * one, before hiding the panel.
 */
#include "screens/pvp/PvpLevelUpPanel.h"

#include "app/audio/AudioManager.h"

FIELDS(PvpLevelUpPanel, icon, GGraph_close)

void PvpLevelUpPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto rank = PayloadOrDefault<PvpLevelUpPanelItem>();
    icon->SetIcon(rank.iconUrl);
    AudioManager::Instance()->PlaySound(UISound::RankUp);
    OnDecision(GGraph_close, [this, rank] {
        if (rank.closeAction)
            rank.closeAction();
        HideCurPanel();
    });
}
