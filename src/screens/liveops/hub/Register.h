#pragma once

/// Makes the event hub and the window about its modes known.
void RegisterEventHub();
