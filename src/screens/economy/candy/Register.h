#pragma once

/// Names the windows in which candy is spent.
void RegisterCandyShop();
