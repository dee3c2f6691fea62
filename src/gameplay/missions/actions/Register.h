#pragma once

/// Names the scripts of levels for content: Move, Spline.
void RegisterActions();
