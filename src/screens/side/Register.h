#pragma once

/// Names the windows of the side modes.
void RegisterSideWindows();
