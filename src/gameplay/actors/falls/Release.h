#pragma once

#include "engine/physics/Ragdoll.h"

/// Puts somebody who gives way clear of what he stands in, which would hold him upright: on the nearer side
/// of a closed door, or on top of the coal or the bench in which he rides up to his knees.
void Release(physics::Ragdoll& doll);
