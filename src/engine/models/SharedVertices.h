#pragma once

namespace models {

struct Model;

/// Fills the points, vertices and triangles of a model whose faces are complete.
void ShareVertices(Model& model);

} // namespace models
