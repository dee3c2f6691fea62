/*
 * Holds geometry that stays put in batches, one for each Add that brings things, and draws,
 * removes or hits it. Add has Cut sort the triangles into lots by layer, place and detail, and
 * Builder copies them lot by lot into the blocks of a batch, whose boxes let Draw and HitDistance
 * skip them. pieces_ remembers which indices belong to a key, so that Remove can blank them. Add
 * and Remove note the boxes they touched in changes_.
 */
#include "engine/picture/solid/StillWorld.h"

#include "engine/models/Bodies.h"
#include "engine/picture/driver/Runs.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace picture {

namespace {

constexpr float blockSize = 32;   ///< Metres: edge of the ground that one block covers.
constexpr float farAway = 300;    ///< Metres from the origin: behind it blocks are larger.
constexpr float coarsePixels = 6; ///< Where a metre has fewer pixels, nobody sees fine details.

/// Nobody sees what looks down to the ground from less than this.
constexpr float gapBelow = 0.02f;

/// Looks down from where only the ground can be.
bool LiesOnTheGround(const SolidMesh& mesh, const std::array<std::uint32_t, 3>& vertices) {
    std::array<glm::vec3, 3> at;
    std::ranges::transform(vertices, at.begin(),
                           [&](std::uint32_t vertex) { return mesh.vertices[vertex].place; });
    return std::ranges::all_of(at, [](glm::vec3 place) { return std::abs(place.y) < gapBelow; }) &&
           models::Outwards(at).y < 0;
}

} // namespace

/// The triangles of one lot lie side by side in their batch, which has the lots in this order.
struct StillWorld::Lot {
    // The order of the fields is the order in the batch. The first four choose the block, distance
    // keeps each of its ranges in one unbroken run, and flat comes last so that casting triangles
    // lead the run: of 30 indices with 18 casting, shadows draw the first 18.
    int layer;
    float size, x, z; ///< of the block
    Distance distance;
    bool flat;

    auto Block() const { return std::tie(layer, size, x, z); }
    auto operator<=>(const Lot&) const = default;
};

struct StillWorld::Triangle {
    std::size_t thing;
    std::array<std::uint32_t, 3> vertices;
};

void StillWorld::Cut(const Thing& thing, std::size_t index, SolidMesh& mesh, Lots& lots) {
    Lots::value_type* last = nullptr; // most neighbours share theirs
    const auto add = [&](const models::Model& model, Distance distance) {
        std::size_t next = mesh.indices.size();
        AppendModel(model, thing.where, nullptr, thing.tint, mesh);
        for (const models::Face& face : model.faces) {
            const std::array<std::uint32_t, 3> vertices{mesh.indices[next], mesh.indices[next + 1],
                                                        mesh.indices[next + 2]};
            // Must come before the skip below, or later faces would read the wrong triangle. This
            // rests on one triangle for each face, in the same order.
            next += 3;
            if (LiesOnTheGround(mesh, vertices))
                continue;
            const glm::vec3 middle = (mesh.vertices[vertices[0]].place + mesh.vertices[vertices[1]].place +
                                      mesh.vertices[vertices[2]].place) /
                                     3.f;
            const float size =
                glm::length(glm::vec2(middle.x, middle.z)) < farAway ? blockSize : blockSize * 16;
            // Floor keeps the two sides of 0 apart: a middle at x 40, z -5 lies in block 1, -1. At
            // x 400 blocks are 512 m wide, and it falls into block 0 along x.
            const Lot lot{thing.layer,
                          size,
                          std::floor(middle.x / size),
                          std::floor(middle.z / size),
                          distance,
                          !(thing.castsShadow && face.shadow)};
            if (!last || last->first != lot)
                last = &*lots.try_emplace(lot).first;
            last->second.push_back({index, vertices});
        }
    };
    // A model without a far version is drawn at any distance.
    add(*thing.model, thing.model->far ? Distance::Near : Distance::Always);
    if (thing.model->far)
        add(*thing.model->far, Distance::Far);
}

/// Puts triangles into a batch, lot by lot, so that each block has its own vertices side by side.
class StillWorld::Builder {
public:
    Builder(Batch& batch, const SolidMesh& from) : batch_(batch), from_(from), moved_(from.vertices.size()) {
        batch_.mesh.vertices.reserve(from.vertices.size());
        batch_.mesh.indices.reserve(from.indices.size());
    }

    void Begin(int layer) {
        // The box starts inside out, so the first vertex added sets both corners.
        batch_.blocks.push_back({layer, {}, {}, {}, {glm::vec3(1e9f), glm::vec3(-1e9f)}});
        firstVertex_ = batch_.mesh.vertices.size();
    }
    void Add(const Triangle& triangle, const Lot& lot) {
        Block& block = batch_.blocks.back();
        Range& range = lot.distance == Distance::Near     ? block.near
                       : lot.distance == Distance::Always ? block.always
                                                          : block.far;
        if (range.all == 0)
            range.first = batch_.mesh.indices.size();
        range.all += 3;
        range.casting += lot.flat ? 0 : 3;
        for (const std::uint32_t vertex : triangle.vertices)
            batch_.mesh.indices.push_back(Move(vertex));
    }

private:
    std::uint32_t Move(std::uint32_t vertex) {
        std::vector<SolidVertex>& vertices = batch_.mesh.vertices;
        std::uint32_t& moved = moved_[vertex];
        // An earlier copy counts only if it lies in this block: with firstVertex_ at 500, one at
        // 320 is copied again. 0 stands for not moved yet, so the vertex that lands there gets a
        // second copy when it is used again.
        if (moved < firstVertex_ || moved >= vertices.size() || moved == 0) {
            const SolidVertex& own = from_.vertices[vertex];
            moved = static_cast<std::uint32_t>(vertices.size());
            vertices.push_back(own);
            batch_.blocks.back().box.Add(own.place);
        }
        return moved;
    }

    Batch& batch_;
    const SolidMesh& from_;
    std::vector<std::uint32_t> moved_; ///< where a vertex went last
    std::size_t firstVertex_ = 0;
};

void StillWorld::Add(std::span<const Thing> things) {
    if (things.empty())
        return;
    SolidMesh mesh;
    Lots lots;
    for (std::size_t i = 0; i < things.size(); ++i) {
        Cut(things[i], i, mesh, lots);
        for (models::Lamp lamp : things[i].model->lamps) {
            lamp.at = glm::vec3(things[i].where * glm::vec4(lamp.at, 1));
            lamps_[things[i].key].push_back(lamp);
        }
    }
    // Pieces keep pointers to their batch, so batches_ must be a container that leaves its
    // elements in place.
    Batch& batch = batches_.emplace_back();
    Builder builder(batch, mesh);
    const Lot* before = nullptr;
    Key key = nullptr;
    std::vector<Piece>* pieces = nullptr; // of this key
    for (const auto& [lot, triangles] : lots) {
        if (!before || before->Block() != lot.Block())
            builder.Begin(lot.layer);
        before = &lot;
        for (const Triangle& triangle : triangles) {
            // A piece ends when the key changes, not when the lot does: triangles of A, A, B, A
            // make three pieces. Testing pieces as well covers a first key that is null.
            if (const Key own = things[triangle.thing].key; !pieces || own != key) {
                key = own;
                pieces = &pieces_[key];
                pieces->push_back({&batch, batch.mesh.indices.size(), 0});
                ++batch.pieces;
            }
            pieces->back().count += 3;
            builder.Add(triangle, lot);
        }
    }
    batch.buffer.Fill(batch.mesh.vertices.data(), batch.mesh.vertices.size(), GL_STATIC_DRAW);
    batch.buffer.FillIndices(batch.mesh.indices, GL_STATIC_DRAW);
    // A key has no pieces if all its triangles lay on the ground.
    for (const Thing& thing : things)
        if (const auto own = pieces_.find(thing.key); own != pieces_.end() && !changes_.IsEverywhere())
            changes_.Add(BoxOf(own->second));
}

// Expects at least one piece, else the box stays inside out.
Box StillWorld::BoxOf(std::span<const Piece> pieces) {
    Box box{glm::vec3(1e9f), glm::vec3(-1e9f)};
    for (const Piece& piece : pieces)
        for (std::size_t i = piece.first; i < piece.first + piece.count; ++i)
            box.Add(piece.batch->PlaceOf(i));
    return box;
}

/// Its triangles shrink to points; the driver throws those away.
void StillWorld::Remove(Key key) {
    // Comes before the lookup, as a thing may have lamps but no triangles.
    lamps_.erase(key);
    const auto found = pieces_.find(key);
    if (found == pieces_.end())
        return;
    // The box must be taken while the indices still lead to the real places.
    if (!changes_.IsEverywhere())
        changes_.Add(BoxOf(found->second));
    for (const Piece& piece : found->second) {
        --piece.batch->pieces;
        const auto indices = std::span(piece.batch->mesh.indices).subspan(piece.first, piece.count);
        // Overwriting instead of erasing keeps the positions in other pieces and ranges valid. The
        // memory goes once the batch has lost its last piece.
        std::ranges::fill(indices, 0);
        piece.batch->buffer.ReplaceIndices(piece.first, indices);
    }
    pieces_.erase(found);
    batches_.remove_if([](const Batch& batch) { return batch.pieces == 0; });
}

void StillWorld::Draw(const Frustum& frustum, std::uint32_t mask, float pixelsAtOneMetre, Faces faces) {
    static Runs runs; // kept to save its memory
    // Blocks may be reordered here, as pieces refer to indices and not to blocks.
    for (Batch& batch : batches_) {
        // Near ones first: what they hide costs nothing.
        std::ranges::sort(batch.blocks, {},
                          [&](const Block& block) { return frustum.Depth(block.box.Middle()); });
        for (const Block& block : batch.blocks) {
            if (!(mask >> block.layer & 1) || !frustum.Touches(block.box))
                continue;
            // Measured to the near side of the ball around the block. With 600 pixels at one
            // metre, blocks more than 100 m away use the far models.
            const float away = std::max(frustum.Depth(block.box.Middle()) - block.box.Radius(), 0.1f);
            const bool isFar = pixelsAtOneMetre < coarsePixels * away;
            const auto add = [&](const Range& range) {
                runs.Add(range.first, faces == Faces::All ? range.all : range.casting);
            };
            if (!isFar)
                add(block.near);
            add(block.always);
            if (isFar)
                add(block.far);
        }
        // Drawn batch by batch, as the ranges count within the batch's own buffer.
        faces == Faces::All ? runs.DrawInHalves(batch.buffer) : runs.Draw(batch.buffer);
    }
}

float StillWorld::HitDistance(glm::vec3 origin, glm::vec3 direction, std::uint32_t mask, float most) const {
    for (const Batch& batch : batches_) {
        for (const Block& block : batch.blocks) {
            if (!(mask >> block.layer & 1) || !block.box.IsMet(origin, direction, most))
                continue;
            // The far models are left out, so hits follow the detailed shape at any distance.
            for (const Range* range : {&block.near, &block.always}) {
                for (std::size_t i = range->first; i < range->first + range->all; i += 3) {
                    const float distance = models::HitDistance(batch.PlaceOf(i), batch.PlaceOf(i + 1),
                                                               batch.PlaceOf(i + 2), origin, direction);
                    // Each hit shortens the ray, so boxes beyond it are skipped from then on.
                    // Without a hit the given limit comes back.
                    if (distance > 0 && distance < most)
                        most = distance;
                }
            }
        }
    }
    return most;
}

std::vector<models::Lamp> StillWorld::Lamps() const {
    std::vector<models::Lamp> all;
    // Their places are in the world already, as Add moved them there.
    for (const auto& [key, lamps] : lamps_)
        all.insert(all.end(), lamps.begin(), lamps.end());
    return all;
}

} // namespace picture
