#pragma once

/// Names what the start scene places of this room.
void RegisterApp();
