#pragma once

#include "engine/physics/Ragdoll.h"

/// The lid of a hatch that stands open near him will close, and goes through him: it would throw him about.
void PassThroughLids(physics::Ragdoll& doll);
