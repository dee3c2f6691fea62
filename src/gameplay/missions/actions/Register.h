#pragma once

/// Names the scripts of levels for content, and the grid on which people flee.
void RegisterActions();
