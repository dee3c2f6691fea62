/*
 * Fills title, description and photo label from the current mission, and hides the whole view when
 * the title is empty.
 */
#include "screens/fight/briefing/MissionInfo.h"

#include "app/ui/Texts.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS(MissionInfo, text_title, text_desc, lab_com)

void MissionInfo::Show() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    // With no current mission a default Info takes its place, so the lines below need no null
    // check.
    const MissionCtrl::Info info = mission ? mission->GetInfo() : MissionCtrl::Info();
    self->SetVisible(!info.title.empty());
    text_title->SetText(Texts::Say(info.title));
    text_desc->SetText(Texts::Say(info.desc));
    lab_com->SetVisible(!info.photo.empty());
    if (lab_com->IsVisible()) {
        lab_com->SetIcon(info.photo);
        const std::string remark = Texts::Say(info.remark);
        lab_com->SetText(Texts::Say(info.caption) +
                         (remark.empty() ? "" : "\n[size=17]" + remark + "[/size]"));
    }
}
