#pragma once

/// Names the manager of gifts for the start scene.
void RegisterShop();
