#pragma once

/// Names the window of a fight with the camera.
void RegisterPhotoHud();
