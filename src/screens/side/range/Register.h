#pragma once

/// Makes the windows of the shooting range known; the first also serves the candy defence.
void RegisterRangeWindows();
