#pragma once

/// Names what stands on the shooting range, for content.
void RegisterRange();
