#pragma once

/// Names what drives in a race, for content.
void RegisterRacing();
