#pragma once

#include "engine/picture/solid/SolidVertices.h"

namespace picture {

class Particles;
class Trail;

/// Adds all particles that fly at this game second.
void AppendFlying(const Particles& particles, double now, SolidMesh& mesh);
void AppendFlying(const Trail& trail, glm::vec3 eye, double now, SolidMesh& mesh);

} // namespace picture
