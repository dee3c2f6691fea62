/*
 * Starts both animations once; Show later moves the car by the loading value.
 */
#include "screens/common/loading/ActivityLoadingPanel.h"

FIELDS(ActivityLoadingPanel, bg, car)

void ActivityLoadingPanel::OnInit() {
    bg->Animate("ui://UISpine/LoadEffect", "beijing", true);
    bg->SetScale(1.3f);
    car->Animate("ui://UISpine/Car", "run", true);
}
