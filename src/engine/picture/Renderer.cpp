/*
 * Turns the active cameras into pictures, once for each target and last for the window. Each pass
 * sorts its cameras by depth, makes views of them, lets the painter draw these into one shared
 * canvas and copies the result to its destination. Photos and single objects take the same path
 * through Begin, CanvasOf, Draw and CopyTo, in this order. The canvas is kept between passes and
 * only grows until the quality changes.
 */
#include "engine/picture/Renderer.h"

#include "engine/picture/Camera.h"
#include "engine/picture/driver/DrawingCost.h"
#include "engine/picture/driver/Passes.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/painting/Painter.h"
#include "engine/picture/things/Active.h"
#include "engine/world/World.h"

#include <bit>

namespace picture {

namespace {

Renderer* current = nullptr;

// The last active SceneLight wins; a world without one gets the light named "noon".
const Light& CurrentLight() {
    const SceneLight* const chosen = Active<SceneLight>::Last();
    return chosen ? chosen->Shown() : Light::Of("noon");
}

View ViewOf(const Camera& camera, glm::ivec2 size) {
    View view(camera.Object(), camera.GetLens(), size);
    view.mask = camera.mask;
    view.clear = camera.clear;
    view.background = camera.background;
    return view;
}

/// The view of most layers: what it looks at has the sharpest shadows.
const View* MainOf(std::span<const View> views) {
    // Counts the layers as set bits: a mask of 0b0111 beats 0b1000, though its number is smaller.
    // Among equals the first view wins, which is the one of lowest depth. No views give null, and
    // so no shadows.
    const auto most =
        std::ranges::max_element(views, {}, [](const View& view) { return std::popcount(view.mask); });
    return most == views.end() ? nullptr : &*most;
}

} // namespace

Renderer::Renderer(World& world, const Quality& quality, std::function<glm::ivec2()> windowSize)
    : world_(world), quality_(quality), windowSize_(std::move(windowSize)), isSoftware_(DrawsWithoutCard()),
      painter_(std::make_unique<Painter>(quality)) {
    current = this;
    Rehearse();
    if (windowSize_)
        SetScreenSize(windowSize_());
    world.draw.Add({this, &Renderer::Draw});
}

Renderer::~Renderer() {
    Retire(); // targets ask whether their driver still lives
    current = nullptr;
}

Renderer* Renderer::Current() { return current; }
int Renderer::DrawCalls() const { return drawCalls_; }
std::size_t Renderer::Triangles() const { return triangles_; }

void Renderer::SetQuality(const Quality& quality) {
    quality_ = quality;
    canvas_.reset(); // before other things take their memory
    whole_.reset();
    painter_->SetQuality(quality);
    Rehearse();
}

// The canvas of 8 by 8 pixels is thrown away afterwards, but has the samples of the real one. So
// this must run again whenever the quality changes.
void Renderer::Rehearse() { painter_->Rehearse(Canvas(glm::ivec2(8), quality_.samples)); }

void Renderer::Draw() {
    if (windowSize_)
        SetScreenSize(windowSize_());
    // Starts the count anew, so that both numbers read at the end cover this frame alone.
    sentToDriver = {};
    std::vector<Target*> targets;
    std::vector<const Camera*> cameras;
    for (const Ref<Camera>& each : Active<Camera>::all) {
        if (!each)
            continue;
        cameras.push_back(each.Get());
        if (each->target && std::ranges::find(targets, each->target.get()) == targets.end())
            targets.push_back(each->target.get());
    }
    // The window then gets an empty list below and is merely cleared to black.
    if (isHidden && isHidden())
        std::erase_if(cameras, [](const Camera* camera) { return !camera->target; });
    targets.push_back(nullptr); // the window comes last
    // Once before the first target, so that the targets of a frame show the same settled scene.
    painter_->scene.Settle();
    for (Target* target : targets) {
        std::vector<const Camera*> own;
        std::ranges::copy_if(cameras, std::back_inserter(own),
                             [&](const Camera* camera) { return camera->target.get() == target; });
        Draw(std::move(own), target);
    }
    drawCalls_ = sentToDriver.drawCalls;
    triangles_ = sentToDriver.triangles;
}

void Renderer::DrawPhoto(std::vector<const Camera*> cameras, Target& target) {
    painter_->scene.Settle();
    Draw(std::move(cameras), &target);
}

/// Of the world's picture in the window. Through a scope only the square around it costs anything.
float Renderer::WorldScale(std::span<const Camera* const> cameras) const {
    // Only drawing by the processor has a limit of pixels; 0 switches it off.
    if (!isSoftware_ || quality_.softwarePixels == 0)
        return quality_.scale;
    const glm::vec2 size = glm::vec2(ScreenSize()) * quality_.scale;
    const bool isRound =
        std::ranges::any_of(cameras, [](const Camera* camera) { return ScopeOf(camera->Object()); });
    const float pixels = isRound ? size.y * size.y : size.x * size.y;
    // The root turns a share of the area into a share of each edge. With a scale of 1, a window of
    // 1920 x 1080 and 518400 allowed pixels, a quarter of the area remains, so the factor is 0.5
    // and the picture 960 x 540. Through a scope 1080 x 1080 counts, and the factor rises to 2/3.
    // The cap of 1 keeps small windows from being drawn larger than the quality asks.
    return quality_.scale * std::min(1.f, std::sqrt(static_cast<float>(quality_.softwarePixels) / pixels));
}

void Renderer::Draw(std::vector<const Camera*> cameras, Target* target) {
    // Cameras of equal depth keep the order in which they came.
    std::ranges::stable_sort(cameras, {}, &Camera::depth);
    glm::vec2 size(target ? target->Size() : ScreenSize());
    if (!target)
        size *= WorldScale(cameras);
    std::vector<View> views;
    views.reserve(cameras.size());
    for (const Camera* camera : cameras)
        views.push_back(ViewOf(*camera, glm::max(glm::ivec2(size), glm::ivec2(1))));
    if (views.empty()) { // the interface alone
        BindFrame(GL_FRAMEBUFFER, 0);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        return;
    }
    // The views of one pass share their size, so the first can speak for the canvas.
    painter_->Begin(views, MainOf(views), CurrentLight(), world_.clock.now);
    const Canvas& canvas = CanvasOf(views.front().size);
    painter_->Draw(views, canvas);
    CopyTo(canvas, target);
}

void Renderer::Draw(const SceneObject& object, Target& target, const ObjectView& look) {
    Lens lens;
    lens.fieldOfView = look.fieldOfView;
    lens.height = look.fieldOfView > 0 ? 0 : look.height;
    // The distance at which `height` just fills the field of view: 2 metres at 90 degrees give 1
    // metre. Without a field of view the picture is parallel and distance changes no sizes, so ten
    // heights merely leave room in front of the object.
    const float away = look.fieldOfView > 0 ? look.height / 2 / std::tan(glm::radians(look.fieldOfView) / 2)
                                            : look.height * 10;
    // The eye looks at the parent's place, not at the object's own: moving the object below its
    // parent shifts it in the picture.
    const Transform middle = object.Parent() ? object.Parent()->place.World() : Transform();
    lens.eye = middle.position - middle.Forward() * away;
    lens.rotation = middle.rotation;
    lens.nearest = away * 0.1f;
    lens.farthest = away * 10;
    const View view(lens, target.Size());
    painter_->Begin(object, view, world_.clock.now);
    const Canvas& canvas = CanvasOf(target.Size());
    painter_->Draw({&view, 1}, canvas);
    CopyTo(canvas, &target);
}

const Canvas& Renderer::CanvasOf(glm::ivec2 size) {
    // Grows each edge by itself: room for 800 x 600 that is asked for 640 x 700 becomes 800 x 700.
    // Smaller pictures use a part of it, so targets of different sizes don't make a new canvas
    // each time.
    const glm::ivec2 room = canvas_ ? glm::max(canvas_->Room(), size) : size;
    if (!canvas_ || canvas_->Room() != room) {
        canvas_.reset(); // before the next one takes its memory
        canvas_ = std::make_unique<Canvas>(room, quality_.samples);
        ++canvasesMade_;
    }
    canvas_->SetSize(size);
    return *canvas_;
}

/// A world that was drawn smaller is stretched over the whole window.
void Renderer::CopyTo(const Canvas& canvas, Target* target) {
    const glm::ivec2 from = canvas.Size(), to = target ? target->Size() : ScreenSize();
    const GLuint frame = target ? target->Prepare(*this) : 0;
    if (from == to) {
        canvas.CopyTo(frame);
    } else {
        // OpenGL does not stretch while it merges several samples into one, so the picture is
        // first copied at its own size and then stretched from there.
        if (!whole_ || whole_->Size() != from)
            whole_ = std::make_unique<FrameBuffer>(from);
        canvas.CopyTo(whole_->Frame());
        BindFrame(GL_READ_FRAMEBUFFER, whole_->Frame());
        BindFrame(GL_DRAW_FRAMEBUFFER, frame);
        glBlitFramebuffer(0, 0, from.x, from.y, 0, 0, to.x, to.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
        EndPass();
    }
    // Whatever draws next, such as the interface, finds the window and its full size set.
    BindFrame(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, ScreenSize().x, ScreenSize().y);
}

} // namespace picture
