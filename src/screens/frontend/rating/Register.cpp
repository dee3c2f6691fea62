/*
 * Registers the rating window under its PanelName, so it can be shown.
 */
#include "screens/frontend/rating/Register.h"

#include "core/PanelName.h"
#include "screens/frontend/rating/EvaluationWindow.h"

void RegisterRating() { RegisterWindow<EvaluationWindow>(PanelName::EvaluationWindow); }
