#pragma once

/// Names what stands on the shooting range of the side modes, for content.
void RegisterTargets();
