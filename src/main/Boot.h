#pragma once

/// Brings up tables, saves and managers, in the one order that works. Runs inside the created hook of
/// GameController. Throws TableError when a table cannot be loaded: the game must not go on then, or it would
/// overwrite progress with nothing.
void BootGame();
