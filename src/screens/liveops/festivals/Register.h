#pragma once

/// Makes the windows of the festivals known.
void RegisterFestivalWindows();
