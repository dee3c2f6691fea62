#pragma once

namespace picture {

class MovingThings;
class Program;
struct View;

/// Draws the lines around outlined things over a view that stands already. `shape` draws plain shapes.
void DrawOutlines(const View& view, const MovingThings& things, const Program& shape);

} // namespace picture
