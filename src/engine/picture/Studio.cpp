/*
 * Takes pictures of single objects, such as the interface shows. A clone is stripped to its looks,
 * posed and turned on a table; its vertices are then measured to find the framing, the table is
 * shifted so that the framed point lies where the eye looks, and the renderer draws it into a
 * target. Where the quality has few samples, the picture is drawn at twice the size and averaged
 * down.
 */
#include "engine/picture/Studio.h"

#include "engine/picture/Renderer.h"
#include "engine/picture/light/ContentList.h"
#include "engine/picture/solid/Lens.h"
#include "engine/picture/solid/SolidVertices.h"
#include "engine/picture/things/Bones.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"

namespace picture {

// `margin` is a share of the picture's height; a `top` above 0 chooses the framing of the head.
FIELDS(StudioView, name, size, angles, fieldOfView, margin, top, pose, hides)

namespace {

/// A clone that has nothing but its looks, on a table that turns it to the eye.
class Sitter {
public:
    explicit Sitter(World& world) : stage_(world.Create("Studio")), table_(world.Create("Table", &stage_)) {}
    ~Sitter() { stage_.DestroyNow(); }
    Sitter(const Sitter&) = delete;
    Sitter& operator=(const Sitter&) = delete;

    SceneObject& Seat(const SceneObject& original, const StudioView& view) {
        stage_.SetActive(false); // so that nothing begins
        SceneObject& clone = stage_.GetWorld().Clone(original, &table_);
        // Must happen while the stage is inactive, before the other components could start to act.
        for (Component* component : clone.GetAll<Component>(true))
            if (!dynamic_cast<ModelRenderer*>(component) && !dynamic_cast<Bones*>(component))
                component->DestroyNow();
        // Names that the clone does not have are passed over.
        for (const std::string& name : view.hides)
            if (SceneObject* hidden = clone.Find(name))
                hidden->SetActive(false);
        // The object it was cloned from may have been inactive itself.
        clone.SetActive(true);
        stage_.SetActive(true);
        if (!view.pose.empty())
            for (Bones* bones : clone.GetAll<Bones>())
                bones->Strike(view.pose);
        // Turning the table by the inverse shows what an eye at these angles would see, while the
        // eye itself stays put.
        table_.place.SetRotation(glm::conjugate(Transform::FromAngles(view.angles)));
        return table_;
    }

private:
    // The order matters: the table is created below the stage, so the stage must be initialised
    // first.
    SceneObject &stage_, &table_;
};

bool IsOn(std::string_view bone, const models::Model& model, const models::Vertex& vertex) {
    // A point without a valid bone belongs to none, as in models that have no bones.
    const std::size_t own = model.points[vertex.point].bone;
    return own < model.bones.size() && model.bones[own].name == bone;
}

/// In the world, as they are drawn: all, or what belongs to this bone.
std::vector<SolidVertex> VerticesBelow(const SceneObject& object, std::string_view bone = "") {
    SolidMesh mesh;
    for (const ModelRenderer* renderer : object.GetAll<ModelRenderer>()) {
        if (!renderer->IsActive() || !renderer->Shown())
            continue;
        Bones* const bones = renderer->FollowedBones();
        const std::size_t first = mesh.vertices.size();
        // Left in the space of the model here, and moved into the world below only if kept. The
        // new vertices must match the model's own one for one, since IsOn looks them up by the
        // same index.
        AppendModel(*renderer->Shown(), glm::mat4(1),
                    bones ? bones->MatricesFor(*renderer->Shown()) : nullptr, {}, mesh);
        const Transform& place = (bones ? bones->GetPlace() : renderer->GetPlace()).World();
        std::size_t kept = first;
        for (std::size_t i = first; i < mesh.vertices.size(); ++i)
            if (bone.empty() || IsOn(bone, *renderer->Shown(), renderer->Shown()->vertices[i - first])) {
                // Packs the kept ones to the front. `kept` never passes `i`, so nothing is
                // overwritten before it was read.
                SolidVertex& vertex = mesh.vertices[kept++] = mesh.vertices[i];
                vertex.place = place.ToWorld(vertex.place);
            }
        mesh.vertices.resize(kept);
    }
    // Returning a member of a local would copy it without the move.
    return std::move(mesh.vertices);
}

// Needs at least one vertex.
Box BoxAround(std::span<const SolidVertex> vertices) {
    Box box{vertices.front().place, vertices.front().place};
    for (const SolidVertex& vertex : vertices)
        box.Add(vertex.place);
    return box;
}

/// What comes into the middle of the picture, and the metres between its lower and upper edge there.
struct Framing {
    glm::vec3 middle{0};
    float height = 1;
};

Framing FrameWhole(std::span<const SolidVertex> vertices, const StudioView& view, float aspect) {
    // `margin` has to stay below 0.5, or nothing of the picture is left to use.
    const float slope = std::tan(glm::radians(view.fieldOfView) / 2), used = 1 - 2 * view.margin;
    Framing framing{BoxAround(vertices).Middle(), 0.01f};
    for (const SolidVertex& vertex : vertices) {
        const glm::vec3 at = vertex.place - framing.middle;
        const float aside = std::max(std::abs(at.y), std::abs(at.x) / aspect) / used;
        // At depth z the picture shows height / 2 + z * slope on each side of its middle, which
        // must reach `aside`. With 90 degrees the slope is 1: an `aside` of 1 needs a height of 3
        // when it lies 0.5 nearer than the middle, but 1 when it lies 0.5 behind.
        framing.height = std::max(framing.height, 2 * (aside - at.z * slope)); // what is nearer looks larger
    }
    return framing;
}

/// Centred on the upper half of what is shown: on the head, whatever the arms do, and whatever is held above
/// it.
Framing FrameTop(const SceneObject& sitter, const StudioView& view) {
    std::vector<SolidVertex> vertices = VerticesBelow(sitter, "head");
    // Without a bone named "head" the whole sitter counts.
    if (vertices.empty())
        vertices = VerticesBelow(sitter);
    const float highest = BoxAround(vertices).high.y, height = view.top / (1 - view.margin);
    // The highest vertex passes this test itself, so the box below always has something to
    // enclose.
    std::erase_if(vertices,
                  [&](const SolidVertex& vertex) { return vertex.place.y < highest - view.top / 2; });
    const glm::vec3 middle = BoxAround(vertices).Middle();
    // The lower edge lies `top` below the highest point and the margin goes above it. With a
    // highest point of 1.8, a top of 0.4 and a margin of 0.2, the height is 0.5 and the picture
    // spans 1.4 to 1.9.
    return {{middle.x, highest - view.top + height / 2, middle.z}, height};
}

/// Four pixels become one.
std::vector<std::uint32_t> Halved(const std::vector<std::uint32_t>& large, glm::ivec2 half) {
    const auto width = static_cast<std::size_t>(half.x);
    std::vector<std::uint32_t> small(large.size() / 4);
    for (std::size_t i = 0; i < small.size(); ++i) {
        // A row of the large picture has 2 * width pixels, and each small row covers two of them.
        // With width 3, pixel 4 is row 1, column 1, and starts at 12 + 2 = 14.
        const std::uint32_t *upper = &large[i / width * width * 4 + i % width * 2],
                            *lower = upper + width * 2;
        for (const int shift : {0, 8}) { // two parts of the colour at a time
            // Leaves 8 free bits above each part. Four times 255 is 1020, which needs 10 bits, so
            // the sums never run into each other; the second mask drops what the shift moved
            // across.
            constexpr std::uint32_t parts = 0x00FF00FF;
            std::uint32_t sum = 0;
            for (const std::uint32_t pixel : {upper[0], upper[1], lower[0], lower[1]})
                sum += pixel >> shift & parts;
            small[i] |= (sum >> 2 & parts) << shift;
        }
    }
    return small;
}

/// The picture stays on the screen, so it has smooth edges also where the world cannot afford them.
bool IsDrawnDouble(glm::ivec2 pixels) {
    // Keeps the doubled target within 2048 pixels a side.
    constexpr int largest = 1024;
    const Renderer* const renderer = Renderer::Current();
    return renderer && renderer->GetQuality().samples < 4 && std::max(pixels.x, pixels.y) <= largest;
}

} // namespace

// Gives null for an unknown name; otherwise the pointer leads into the content list, not to a
// copy.
const StudioView* StudioView::Find(std::string_view name) {
    const std::vector<StudioView>& all = ContentList<StudioView>("ui/views");
    const auto found = std::ranges::find(all, name, &StudioView::name);
    return found == all.end() ? nullptr : &*found;
}

std::vector<std::uint32_t> DrawInStudio(World& world, const SceneObject& original, const StudioView& view,
                                        glm::ivec2 pixels) {
    const bool isDouble = IsDrawnDouble(pixels);
    Target target(isDouble ? pixels * 2 : pixels);
    Sitter sitter(world);
    SceneObject& table = sitter.Seat(original, view);
    // With nothing to show, framing and drawing are skipped, as BoxAround could not measure it.
    if (const std::vector<SolidVertex> vertices = VerticesBelow(table); !vertices.empty()) {
        const float aspect = static_cast<float>(pixels.x) / static_cast<float>(pixels.y);
        const Framing framing = view.top > 0 ? FrameTop(table, view) : FrameWhole(vertices, view, aspect);
        // The framing was measured with the table at its first place, so this shift brings its
        // middle to the stage's own, where DrawObject aims.
        table.place.SetPosition(-framing.middle);
        DrawObject(table, target, {framing.height, view.fieldOfView});
    }
    return isDouble ? Halved(target.ReadWithAlpha(), pixels) : target.ReadWithAlpha();
}

} // namespace picture
