#pragma once

/// Names the people of missions for content: NpcController.
void RegisterActors();
