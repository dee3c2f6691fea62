#pragma once

/// Makes the windows of this room known.
void RegisterGearWindows();
