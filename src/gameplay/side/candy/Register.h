#pragma once

/// Names the controller of the candy defence, for content.
void RegisterCandyDefence();
