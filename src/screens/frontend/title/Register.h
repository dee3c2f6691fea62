#pragma once

/// Makes the title screen known, and the component that opens the menus.
void RegisterTitle();
