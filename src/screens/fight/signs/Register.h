#pragma once

/// Makes the window of kill banners known.
void RegisterFightSigns();
