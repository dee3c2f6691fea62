#pragma once

namespace models {

struct Model;

/// Fills the points, corners and triangles of a model whose faces are complete.
void ShareCorners(Model& model);

} // namespace models
