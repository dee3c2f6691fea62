#include "engine/ui/contents/Holder.h"

#include "engine/picture/Target.h"
#include "engine/ui/files/Kit.h"
#include "engine/world/SceneObject.h"

#include <glm/common.hpp>

namespace ui {

namespace {

std::vector<Ref<Holder>> onScreen;

} // namespace

Holder::Holder() = default;
Holder::~Holder() = default;

void Holder::Hold(SceneObject& object) {
    held_ = &object;
    Changed();
}

SceneObject* Holder::Held() const { return held_.Get(); }

void Holder::Release() {
    held_ = nullptr;
    Changed();
}

void Holder::DrawOwn(Canvas& canvas, const Frame& frame) {
    const glm::ivec2 pixels = glm::clamp(glm::ivec2(glm::round(rect_.size * frame.sharp)), 0, 4096);
    if (!held_ || pixels.x <= 0 || pixels.y <= 0)
        return;
    if (!target_ || target_->Size() != pixels)
        target_ = std::make_unique<picture::Target>(pixels);
    onScreen.emplace_back(this);
    texture_ = target_->TextureId();
    if (texture_ != 0)
        canvas.AddTexture(frame, {{0, 0}, rect_.size}, texture_);
}

void Holder::ForgetAll() { onScreen.clear(); }

void Holder::DrawAll() {
    for (const Ref<Holder>& holder : onScreen)
        if (holder && holder->held_ && holder->held_->IsActive()) {
            picture::DrawObject(*holder->held_, *holder->target_, {holder->height, holder->fieldOfView});
            if (holder->target_->TextureId() != holder->texture_)
                Changed(); // it has its texture only from its first drawing on
        }
}

} // namespace ui
