/*
 * Ties the two windows with chapter posters to their panel names, one call for each.
 */
#include "screens/fight/posters/Register.h"

#include "core/PanelName.h"
#include "screens/fight/posters/ChapterOverPanel.h"
#include "screens/fight/posters/ChapterStartPanel.h"

void RegisterPosters() {
    RegisterWindow<ChapterOverPanel>(PanelName::ChapterOverPanel);
    RegisterWindow<ChapterStartPanel>(PanelName::ChapterStartPanel);
}
