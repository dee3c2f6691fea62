/*
 * Registers the kill window and the views of the fight signs.
 */
#include "screens/fight/signs/Register.h"

#include "core/PanelName.h"
#include "screens/fight/signs/KillNodePanel.h"
#include "screens/fight/signs/Views.h"

void RegisterFightSigns() {
    RegisterWindow<KillNodePanel>(PanelName::KillNodePanel);
    ui::RegisterView<KillBanner>();
    ui::RegisterView<HurtArrow>();
    ui::RegisterView<PartnerBar>();
    // This view has several files, so it is bound to each in turn.
    for (const char* file : HeadBar::Files)
        ui::RegisterBound<HeadBar>(file);
}
