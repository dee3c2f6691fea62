#pragma once

/// Names the manager of the festivals, for content.
void RegisterFestivals();
