#pragma once

/// Names the player for content, and tells the interface what the player looks through.
void RegisterPlayer();
