#pragma once

/// Makes the hub known.
void RegisterHome();
