#pragma once

/// Names the road of a race and all that stands on it, for content.
void RegisterRoad();
