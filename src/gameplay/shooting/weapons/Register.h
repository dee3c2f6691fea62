#pragma once

/// Names the weapons in hand, their parts and their rockets for content.
void RegisterWeapons();
