#pragma once

/// Makes the controls of a fight known, and lets missions and people show their signs on them.
void RegisterHud();
