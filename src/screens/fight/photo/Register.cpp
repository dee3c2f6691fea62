/*
 * Ties the camera window's class to its panel name.
 */
#include "screens/fight/photo/Register.h"

#include "core/PanelName.h"
#include "screens/fight/photo/CameraFightPanel.h"

void RegisterPhotoHud() { RegisterWindow<CameraFightPanel>(PanelName::CameraFightPanel); }
