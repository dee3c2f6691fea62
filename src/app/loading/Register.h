#pragma once

/// Names the controller of a scene without a mission.
void RegisterLoading();
