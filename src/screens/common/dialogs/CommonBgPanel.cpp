/*
 * Publishes the panel as Instance and starts on page 0.
 */
#include "screens/common/dialogs/CommonBgPanel.h"

FIELDS(CommonBgPanel, special)

void CommonBgPanel::OnInit() {
    Instance = this;
    SetReset();
}
