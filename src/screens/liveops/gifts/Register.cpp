/*
 * Registers the mail and gift windows under their panel names, and the class of a mail row under
 * its UI path.
 */
#include "screens/liveops/gifts/Register.h"

#include "core/PanelName.h"
#include "screens/liveops/gifts/ChrisDaySevenPanel.h"
#include "screens/liveops/gifts/DaySevenPanel.h"
#include "screens/liveops/gifts/MailListItem.h"
#include "screens/liveops/gifts/MailWindows.h"

void RegisterGiftWindows() {
    // MailWindows casts its rows to MailListItem and relies on this.
    ui::RegisterClass<MailListItem>("UI/Com_mailpart");
    RegisterWindow<MailWindows>(PanelName::MailWindows);
    RegisterWindow<DaySevenPanel>(PanelName::DaySevenPanel);
    RegisterWindow<ChrisDaySevenPanel>(PanelName::ChrisDaySevenPanel);
}
