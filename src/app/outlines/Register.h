#pragma once

/// Names the components that scenes place for outlines.
void RegisterOutlines();
