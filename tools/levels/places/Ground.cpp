/*
 * Turns the colliders and faces of a model into a map of where people can walk, and finds ways
 * across it. The area is cut into square cells, and a cell holds a chain of tiles, one for each
 * floor found there. Building has a fixed order: floors are laid, knees measured, tiles blocked by
 * what stands on them, and the rest joined into islands. A tile's island number carries the state:
 * 0 is free and not yet numbered, -1 is blocked, and more than 0 names its island. Questions
 * afterwards look up tiles by cell and height, and a way exists where both ends share an island.
 */
#include "levels/places/Ground.h"

#include <queue>
#include <utility>

namespace levels {

namespace {

constexpr float CellSize = 0.5f;
// In metres above the floor. What stays below the knee is stepped over, and what begins at the
// head or higher is walked under.
constexpr float Knee = 0.4f, Head = 1.8f;
constexpr float Stride = 0.45f;   ///< up or down, from a cell to the next
constexpr float Elbow = 0.15f;    ///< kept free around a cell
constexpr int ReachOfSpot = 4;    ///< cells between a spot and the free floor from which it is reached
constexpr int SmallestIsland = 8; ///< cells; less is a gap between things

// The three bits of i choose the corner: 5 is 101 in binary and gives (0.5, -0.5, 0.5) of the
// size.
Bounds BoundsOf(const models::Collider& box) {
    Bounds bounds;
    for (int i = 0; i < 8; ++i)
        bounds.Add(box.where * (box.size * (glm::vec3(i & 1, i >> 1 & 1, i >> 2) - 0.5f)));
    return bounds;
}

/// The heights at which the upright line through a point enters and leaves the box.
std::optional<glm::vec2> Pierce(const models::Collider& box, glm::vec3 point) {
    const models::Placement inverse = box.where.Inverse();
    // The line starts at height 0 and its direction keeps the length 1 when turned, so the
    // distances found along it are heights in the world. An upright box 2 high with its middle at
    // 3 has start.y = -3, and gives 2 and 4.
    const glm::vec3 start = inverse * glm::vec3(point.x, 0, point.z),
                    up = inverse.rotation * glm::vec3(0, 1, 0);
    glm::vec2 span(-1e9f, 1e9f);
    for (int axis = 0; axis < 3; ++axis) {
        const float half = box.size[axis] / 2;
        // The line runs along this pair of sides. Either it passes outside them and misses the
        // box, or they set no limit; dividing by a number near 0 would spoil the span.
        if (std::abs(up[axis]) < 1e-4f) {
            if (std::abs(start[axis]) > half + 1e-3f)
                return std::nullopt;
            continue;
        }
        const float a = (-half - start[axis]) / up[axis], b = (half - start[axis]) / up[axis];
        span = {std::max(span.x, std::min(a, b)), std::min(span.y, std::max(a, b))};
    }
    return span.x <= span.y ? std::optional(span) : std::nullopt;
}

/// Cuts the face down by the six sides of the box.
bool Touches(const models::Face& face, glm::vec3 low, glm::vec3 high) {
    // Each side can add one corner to a convex shape, so a triangle cut six times has at most
    // nine, and twelve places are enough.
    std::array<glm::vec3, 12> rest{face.vertices[0], face.vertices[1], face.vertices[2]}, cut;
    std::size_t count = 3;
    for (int side = 0; side < 6 && count > 0; ++side) {
        const int axis = side / 2;
        // Distance from the side, positive within the box. Even sides are the low ones, odd sides
        // the high ones.
        const auto inside = [&](glm::vec3 p) {
            return side % 2 ? high[axis] - p[axis] : p[axis] - low[axis];
        };
        std::size_t kept = 0;
        for (std::size_t i = 0; i < count && kept + 2 <= cut.size(); ++i) {
            const glm::vec3 next = rest[(i + 1) % count];
            const float a = inside(rest[i]), b = inside(next);
            // A corner exactly on the side is kept, so a face that merely touches the box counts.
            // Where an edge crosses, the cut is in proportion: distances 1 and -3 cut it at a
            // quarter.
            if (a >= 0)
                cut[kept++] = rest[i];
            if ((a < 0) != (b < 0))
                cut[kept++] = glm::mix(rest[i], next, a / (a - b));
        }
        rest = cut;
        count = kept;
    }
    return count > 0;
}

} // namespace

Bounds Bounds::Of(const models::Face& face) {
    Bounds bounds;
    for (const glm::vec3 vertex : face.vertices)
        bounds.Add(vertex);
    return bounds;
}

Ground::Ground(const models::Model& model, const Bounds& area) : corner_(glm::floor(area.low)) {
    size_ = CellOf(area.high) + 1;
    first_.assign(static_cast<std::size_t>(size_.x * size_.y), -1);
    // The loops cannot change places. Knees need all floors laid, blocking needs the knees, and
    // islands must be numbered last, because a face blocks only tiles that still have 0.
    for (const models::Collider& box : model.colliders)
        if (box.kind == models::Collider::Kind::Box && box.tag == "Tag_Ground")
            Lay(box);
    MeasureKnees();
    // Ground boxes take part too, so a deck whose underside is less than 1.8 above a lower floor
    // blocks that floor.
    for (const models::Collider& box : model.colliders)
        if (box.kind == models::Collider::Kind::Box)
            Block(box);
    for (const models::Face& face : model.faces)
        Block(face);
    FindIslands();
}

// The y of a cell counts along the world's z. Rounding goes down and not towards 0, so a point
// just outside the low edge gets -1 and not cell 0.
glm::ivec2 Ground::CellOf(glm::vec3 point) const {
    return glm::floor(glm::vec2(point.x - corner_.x, point.z - corner_.z) / CellSize);
}

// Outside the grid it answers -1, just as for a cell without floor, so callers need no check of
// their own.
int Ground::FirstIn(glm::ivec2 cell) const {
    const bool isInside = cell.x >= 0 && cell.y >= 0 && cell.x < size_.x && cell.y < size_.y;
    return isInside ? first_[cell.y * size_.x + cell.x] : -1;
}

// Hands over the head of the chain by reference, which lets Lay put a new tile in front. Bounds
// that lie wholly outside the grid leave low above high, and nothing is called.
template <class Call> void Ground::EachCell(const Bounds& bounds, Call call) {
    const glm::ivec2 low = glm::max(CellOf(bounds.low - Elbow), 0);
    const glm::ivec2 high = glm::min(CellOf(bounds.high + Elbow), size_ - 1);
    for (int z = low.y; z <= high.y; ++z)
        for (int x = low.x; x <= high.x; ++x)
            call(first_[z * size_.x + x], corner_ + (glm::vec3(x, 0, z) + 0.5f) * CellSize);
}

void Ground::Lay(const models::Collider& box) {
    EachCell(BoundsOf(box), [&](int& first, glm::vec3 middle) {
        const auto span = Pierce(box, middle);
        if (!span)
            return;
        // Tops within a stride are one floor, and the higher wins: 0 and 0.1 become one tile at
        // 0.1, while 3 gets a tile of its own.
        for (int i = first; i >= 0; i = tiles_[i].above)
            if (float& height = tiles_[i].middle.y; std::abs(height - span->y) <= Stride)
                return void(height = std::max(height, span->y));
        // A new tile goes in front, so the chain follows the order of laying and not the height.
        // Links are indexes because the vector moves its tiles when it grows.
        tiles_.push_back({{middle.x, span->y, middle.z}, 0, first});
        first = static_cast<int>(tiles_.size()) - 1;
    });
}

void Ground::Block(const models::Collider& box) {
    const Bounds bounds = BoundsOf(box);
    EachCell(bounds, [&](int first, glm::vec3 middle) {
        for (int i = first; i >= 0; i = tiles_[i].above) {
            const float floor = tiles_[i].middle.y, knee = tiles_[i].knee;
            // Looks along the line through the middle of the cell. With the floor at 0 and the
            // knee at 0.4, a box from 0 to 0.3 or from 1.9 to 2.5 leaves the tile free, and one
            // from 1 to 2 blocks it.
            const auto span = bounds.high.y > knee ? Pierce(box, middle) : std::nullopt;
            if (span && span->y > knee && span->x < floor + Head)
                tiles_[i].island = -1;
        }
    });
}

void Ground::Block(const models::Face& face) {
    // 0.25 and 0.15 make 0.4, so the space that must be free of faces is 0.8 wide. Its neighbours'
    // spaces overlap with it.
    constexpr float half = CellSize / 2 + Elbow;
    const Bounds bounds = Bounds::Of(face);
    EachCell(bounds, [&](int first, glm::vec3) {
        for (int i = first; i >= 0; i = tiles_[i].above) {
            Tile& tile = tiles_[i];
            // The cheap comparisons of height come first and spare most faces the cutting.
            if (tile.island == 0 && bounds.high.y > tile.knee && bounds.low.y < tile.middle.y + Head &&
                Touches(face, tile.middle + glm::vec3(-half, tile.knee - tile.middle.y, -half),
                        tile.middle + glm::vec3(half, Head, half)))
                tile.island = -1;
        }
    });
}

// Skips blocked tiles and takes the first in the chain within a stride of the height, which need
// not be the nearest.
int Ground::TileAt(glm::ivec2 cell, float height) const {
    for (int i = FirstIn(cell); i >= 0; i = tiles_[i].above)
        if (tiles_[i].island >= 0 && std::abs(tiles_[i].middle.y - height) <= Stride)
            return i;
    return -1;
}

template <class Call> void Ground::EachNeighbour(int tile, Call call) const {
    const glm::vec3 middle = tiles_[tile].middle;
    const glm::ivec2 cell = CellOf(middle);
    const auto beside = [&](int x, int z) { return TileAt(cell + glm::ivec2(x, z), middle.y); };
    const std::array along{beside(-1, 0), beside(1, 0)}, across{beside(0, -1), beside(0, 1)};
    for (const int next : {along[0], along[1], across[0], across[1]})
        if (next >= 0)
            call(next, CellSize);
    // A diagonal step needs both cells beside it free, or the way would cut across a blocked
    // corner. It costs about the root of two: 0.71 metres against 0.5.
    for (int x = 0; x < 2; ++x)
        for (int z = 0; z < 2; ++z)
            if (const int next = along[x] >= 0 && across[z] >= 0 ? beside(2 * x - 1, 2 * z - 1) : -1;
                next >= 0)
                call(next, CellSize * 1.42f);
}

/// On stairs it counts from the next step.
void Ground::MeasureKnees() {
    for (Tile& tile : tiles_) {
        const glm::ivec2 cell = CellOf(tile.middle);
        tile.knee = tile.middle.y + Knee;
        // On steps of 0.2 a tile at 1.0 has a neighbour at 1.2, so its knee is 1.6 and not 1.4.
        // Must run while no tile is blocked, since TileAt would not find blocked neighbours.
        for (const glm::ivec2 beside : {glm::ivec2(-1, 0), {1, 0}, {0, -1}, {0, 1}})
            if (const int next = TileAt(cell + beside, tile.middle.y); next >= 0)
                tile.knee = std::max(tile.knee, tiles_[next].middle.y + Knee);
    }
}

void Ground::FindIslands() {
    for (int start = 0; start < std::ssize(tiles_); ++start) {
        if (tiles_[start].island != 0)
            continue;
        std::vector<int> found{start};
        tiles_[start].island = start + 1;
        // The list grows while it is walked, so it goes by index. A tile enters it when its number
        // was still 0, hence once.
        for (std::size_t i = 0; i < found.size(); ++i)
            EachNeighbour(found[i], [&](int next, float) {
                if (std::exchange(tiles_[next].island, start + 1) == 0)
                    found.push_back(next);
            });
        if (found.size() < SmallestIsland)
            for (const int tile : found)
                tiles_[tile].island = -1;
    }
}

// Looks in the point's own cell first, then takes the nearest middle in the 9 by 9 cells around
// it, up to about 2 metres to each side. The height must still be within a stride.
int Ground::TileNear(glm::vec3 point) const {
    int best = TileAt(CellOf(point), point.y);
    if (best >= 0)
        return best;
    const auto distance = [&](int tile) { return glm::distance(tiles_[tile].middle, point); };
    for (int z = -ReachOfSpot; z <= ReachOfSpot; ++z)
        for (int x = -ReachOfSpot; x <= ReachOfSpot; ++x)
            if (const int tile = TileAt(CellOf(point) + glm::ivec2(x, z), point.y);
                tile >= 0 && (best < 0 || distance(tile) < distance(best)))
                best = tile;
    return best;
}

std::optional<glm::vec3> Ground::Floor(glm::vec3 point) const {
    const int tile = TileAt(CellOf(point), point.y);
    return tile < 0 ? std::nullopt : std::optional(glm::vec3(point.x, tiles_[tile].middle.y, point.z));
}

// Tries the heights 0, 0.45 and 0.9 above the deck. An empty answer has two meanings: floor is
// already in reach of the deck itself, or none was found at any of these heights.
std::optional<glm::vec3> Ground::Shore(glm::vec3 deck) const {
    constexpr float highest = 1.3f;
    for (float up = 0; up <= highest; up += Stride)
        if (const int tile = TileNear(deck + glm::vec3(0, up, 0)); tile >= 0)
            return up == 0 ? std::nullopt : std::optional(tiles_[tile].middle);
    return std::nullopt;
}

bool Ground::IsOpen(glm::vec3 from, glm::vec3 to) const {
    constexpr float overStairs = 0.25f; // that feet may be off
    // Points lie less than a quarter of a metre apart: 1 metre gives 5 steps and 6 points. The
    // added one also keeps the division below from being by 0 when both ends are the same.
    const int steps = static_cast<int>(glm::distance(from, to) / (CellSize / 2)) + 1;
    for (int i = 0; i <= steps; ++i) {
        const glm::vec3 point = glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps));
        const int tile = TileAt(CellOf(point), point.y);
        if (tile < 0 || std::abs(tiles_[tile].middle.y - point.y) > overStairs)
            return false;
    }
    return true;
}

std::optional<Way> Ground::Between(glm::vec3 from, glm::vec3 to) const {
    if (IsOpen(from, to))
        return Way{from, to};
    const int start = TileNear(from), end = TileNear(to);
    if (start < 0 || end < 0 || tiles_[start].island != tiles_[end].island)
        return std::nullopt;
    // Kept by tiles and not by points, so different points over the same two tiles share one
    // search. An empty way means not searched yet, as a finished one holds at least the last tile.
    // The way back has its own entry.
    Way& middle = searched_[{start, end}];
    if (middle.empty())
        middle = Tightened(Search(start, end));
    Way way{from};
    way.insert(way.end(), middle.begin(), middle.end());
    way.push_back(to);
    // Tightened once more, because the true ends may see past the first or last tiles of the
    // stored middle.
    return Tightened(way);
}

/// Prefers what lies nearer to the end a little, which spares most of the search in an open square.
Way Ground::Search(int start, int end) const {
    constexpr float haste = 1.3f;
    struct Reached {
        float metres;
        int from;
    };
    // The first way to reach a tile stays, even if a shorter one turns up later, so the result is
    // good but not surely the shortest. Start and end must share an island, or at() throws below
    // when the end was never reached.
    std::unordered_map<int, Reached> reached{{start, {0, -1}}};
    std::priority_queue<std::pair<float, int>, std::vector<std::pair<float, int>>, std::greater<>> open;
    for (open.emplace(0, start); !open.empty() && open.top().second != end;) {
        const int tile = open.top().second;
        open.pop();
        const float before = reached.at(tile).metres;
        EachNeighbour(tile, [&](int next, float step) {
            if (reached.try_emplace(next, Reached{before + step, tile}).second)
                open.emplace(before + step + haste * glm::distance(tiles_[next].middle, tiles_[end].middle),
                             next);
        });
    }
    Way way;
    // The start has -1 as the tile it came from, which ends the walk back.
    for (int tile = end; tile >= 0; tile = reached.at(tile).from)
        way.push_back(tiles_[tile].middle);
    std::ranges::reverse(way);
    return way;
}

Way Ground::Tightened(const Way& way) const {
    Way corners{way.front()};
    // Drops a point when the last kept corner sees the one after it. In A B C D, B goes if A sees
    // C, and C stays if A does not see D. The way must not be empty, and both its ends stay.
    for (std::size_t i = 1; i < way.size(); ++i)
        if (i + 1 == way.size() || !IsOpen(corners.back(), way[i + 1]))
            corners.push_back(way[i]);
    return corners;
}

} // namespace levels
