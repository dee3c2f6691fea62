#include "engine/ui/Root.h"

#include "engine/picture/Renderer.h"
#include "engine/ui/contents/Holder.h"
#include "engine/ui/contents/ModelPictures.h"
#include "engine/ui/controls/Register.h"
#include "engine/ui/files/Kit.h"
#include "engine/world/World.h"

namespace ui {

namespace {

Root* current = nullptr;

} // namespace

Root::Root(World& world, input::Input& input) : world_(world), input_(input) {
    name = "Root";
    isRoot_ = true;
    current = this;
    RegisterKinds();
    Resize(picture::ScreenSize());
    world_.readInput.Add({this, &Root::ReadInput});
    world_.draw.Add({this, &Root::EndFrame});
}

Root::~Root() {
    Leave();
    gone.clear();
    current = nullptr;
}

Root& Root::Current() {
    if (!current)
        throw std::logic_error("there is no root for the windows");
    return *current;
}
bool Root::Exists() { return current != nullptr; }

void Root::Resize(glm::ivec2 pixels) {
    pixels = glm::max(pixels, 1);
    if (std::exchange(pixels_, pixels) == pixels)
        return;
    const glm::vec2 size(pixels);
    const float scale = std::min(size.x / 1280, size.y / 720);
    rootSize = size / scale;
    screenFrame = {.toScreen = glm::mat3(scale, 0, 0, 0, scale, 0, 0, 0, 1), .sharp = scale};
    place_ = {{0, Unset, Unset, rootSize.x}, {0, Unset, Unset, rootSize.y}};
    Changed();
    screenResized.Raise();
}

const Canvas& Root::Collect() {
    if (collected_ == changes)
        return canvas_;
    Settle();
    hidesWorld_ = FindGround(screenFrame);
    Atlas& atlas = Kit::Current().atlas;
    // A full atlas begins anew, and the frame with it: each time in another order, and where room is scarce
    // not every order finds it.
    constexpr int MostTries = 6;
    for (int tries = 1; tries <= MostTries; ++tries) {
        const int generation = atlas.Generation();
        canvas_.Begin(pixels_);
        Holder::ForgetAll();
        ModelPictures::ForgetWanted();
        atlas.ForgetWanted();
        Draw(canvas_, screenFrame);
        if (generation == atlas.Generation())
            break;
        if (tries == MostTries)
            Kit::Current().report("the pictures of one screen do not fit into the atlas");
    }
    collected_ = changes;
    return canvas_;
}

void Root::BeginDrawing() {
    if (!screen_)
        screen_ = std::make_unique<Screen>();
    world_.draw.Add({this, &Root::DrawWindows});
    if (picture::Renderer* const renderer = picture::Renderer::Current())
        renderer->isHidden = [self = Ref<Root>(this)] { return self && self->HidesWorld(); };
}

void Root::PauseDrawing() {
    world_.draw.Remove({this, &Root::DrawWindows});
    if (picture::Renderer* const renderer = picture::Renderer::Current())
        renderer->isHidden = [] { return true; };
}

bool Root::HidesWorld() {
    Resize(picture::ScreenSize());
    Collect();
    return hidesWorld_;
}

void Root::DrawWindows() {
    Resize(picture::ScreenSize());
    Collect();
    Atlas& atlas = Kit::Current().atlas;
    if (atlas.Receive())
        Changed();
    if (ModelPictures::DrawWanted())
        Changed();
    Holder::DrawAll();
    drawCalls_ = screen_->Draw(Collect(), atlas, pixels_);
}

void Root::EndFrame() { gone.clear(); }

} // namespace ui
