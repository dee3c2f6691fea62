/*
 * Fills three posters from the mission in the payload and lets the end of the animation lead on.
 * When the mission or one of the three persons is missing, it goes on at once. Either way Next
 * runs the payload's close action, if there is one, and hides the window.
 */
#include "screens/fight/posters/ChapterStartPanel.h"

#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/progress/MissionsManager.h"

FIELDS(ChapterStartPanel, com_info1, com_info2, com_info3, show)

void ChapterStartPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    if (ShowPosters(PayloadOrDefault<ChapterStartPanelItem>()))
        show->Play({this, &ChapterStartPanel::Next});
    else
        Next();
}

bool ChapterStartPanel::ShowPosters(const ChapterStartPanelItem& item) const {
    if (!item.missionEntity)
        return false;
    const auto ids = MissionsManager::GetMissionPhotoUrl(item.missionEntity->wantedManId);
    const std::array posters{&com_info1, &com_info2, &com_info3};
    for (std::size_t i = 0; i < posters.size(); ++i) {
        const WantedManEntity* person = ConfigManager::Instance()->GetWantedManEntity(ids[i]);
        if (!person)
            return false;
        posters[i]->Show(*person);
    }
    // Replaces the first poster only now, so all three persons must be found even then.
    if (item.isMax)
        com_info1.ShowUnknown();
    return true;
}

void ChapterStartPanel::Next() {
    if (const PanelAction next = PayloadOrDefault<ChapterStartPanelItem>().closeAction)
        next();
    HideCurPanel();
}
