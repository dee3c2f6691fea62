#pragma once

/// Names the managers of the windows, which stand in the start scene.
void RegisterUi();
