/*
 * Puts up the translated text and an empty bar at each showing.
 */
#include "app/loading/LoadingPanel.h"

FIELDS(LoadingPanel, text_loading, bar_load)

void LoadingPanel::DoShowAnimation() {
    text_loading->SetText(TranslateText("loading_all"));
    bar_load->SetValue(0);
}
