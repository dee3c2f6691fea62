#pragma once

/// Makes the windows that end or interrupt a fight known.
void RegisterResults();
