/*
 * Publishes itself as the shared instance on init, then resets itself.
 */
#include "app/dialogs/CommonBgPanel.h"

FIELDS(CommonBgPanel, special)

void CommonBgPanel::OnInit() {
    Instance = this;
    SetReset();
}
