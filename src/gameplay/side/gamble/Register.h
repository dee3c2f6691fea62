#pragma once

/// Names the boards of the gamble and their places, for content.
void RegisterBoards();
