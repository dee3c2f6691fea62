#pragma once

/// Names the components with which scenes and templates show effects.
void RegisterEffects();
