#pragma once

#include "engine/picture/SolidCorners.h"

namespace picture {

class Particles;
class Trail;

/// Adds all particles that fly at this game second.
void AppendCorners(const Particles& particles, double now, std::vector<SolidCorner>& corners);
void AppendCorners(const Trail& trail, double now, std::vector<SolidCorner>& corners);

} // namespace picture
