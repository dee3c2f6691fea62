#pragma once

/// Makes the window of settings known.
void RegisterSettings();
