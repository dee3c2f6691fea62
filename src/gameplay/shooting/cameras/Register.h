#pragma once

/// Names the cameras of missions for content.
void RegisterCameras();
