#pragma once

/// Ends a program in the middle of its writing, as a kill or a power cut does.
namespace Writes {

/// Counts from now on what all threads write into files, renaming included. The write with that number stops
/// half-way, and the program with it; 0 lets it live.
void Count(int fatal = 0);
int Counted();
void Forget(); ///< nothing reaches a file from now on, and nobody notices; for a program that ends by `_exit`

} // namespace Writes
