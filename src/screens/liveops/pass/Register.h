#pragma once

/// Makes the window of the pass known.
void RegisterPassWindow();
