#pragma once

/// Names what stands in the scenes of the side modes, for content.
void RegisterSideModes();
