#pragma once

/// Makes the status bar known.
void RegisterStatusBar();
