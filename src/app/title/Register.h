#pragma once

/// Makes the title screen known.
void RegisterTitle();
