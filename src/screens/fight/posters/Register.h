#pragma once

/// Makes the windows between two chapters known.
void RegisterPosters();
