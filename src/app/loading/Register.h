#pragma once

/// Names the loading windows, and the component that opens the menus.
void RegisterLoading();
