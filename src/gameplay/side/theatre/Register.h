#pragma once

/// Names what stands in a theatre of windows, for content.
void RegisterTheatre();
