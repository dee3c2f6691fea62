#pragma once

/// Names the manager of the weapons for the start scene.
void RegisterArsenal();
