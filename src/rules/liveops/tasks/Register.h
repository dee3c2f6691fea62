#pragma once

/// Names the managers of this room for the start scene.
void RegisterTasks();
