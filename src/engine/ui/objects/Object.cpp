#include "engine/ui/objects/Object.h"

#include "engine/ui/files/Kit.h"
#include "engine/ui/objects/Group.h"
#include "engine/ui/objects/Shown.h"
#include "engine/world/World.h"

#include <bit>

namespace ui {

namespace {

/// Compares bits, because `Unset` differs from itself.
bool IsSame(const Box& a, const Box& b) {
    using Bits = std::array<std::uint32_t, sizeof(Box) / sizeof(float)>;
    return std::bit_cast<Bits>(a) == std::bit_cast<Bits>(b);
}

} // namespace

std::string Object::Describe() const {
    std::string way = name, best = name;
    for (const Object* each = this; each; each = each->parent_) {
        const auto* group = dynamic_cast<const Group*>(each);
        if (group && group->File())
            best = "ui/" + group->File()->name + ".ui" + (each == this ? "" : ": " + way);
        if (each != this)
            way = each->name + '.' + way;
    }
    return best;
}

// --- Place

void Object::Settle() const {
    auto* top = const_cast<Object*>(this);
    while (top->parent_)
        top = top->parent_;
    if (top->settled_ == changes)
        return;
    top->settled_ = changes;
    top->Arrange(rootSize);
}

glm::vec2 Object::Position() const {
    Settle();
    return rect_.at + offset_ + (isAnchored_ ? pose_.pivot * rect_.size : glm::vec2(0));
}

glm::vec2 Object::Size() const {
    Settle();
    return rect_.size;
}

void Object::SetPosition(glm::vec2 position) {
    const auto stand = [&](Span& span, float at, float length) {
        const bool isStretched = !std::isnan(span.near) && !std::isnan(span.far);
        span = {at, Unset, Unset, isStretched ? length : span.length};
    };
    const Box before = place_;
    const bool isStretched = !std::isnan(place_.x.far) || !std::isnan(place_.y.far);
    const glm::vec2 size = isStretched ? Size() : rect_.size;
    stand(place_.x, position.x, size.x);
    stand(place_.y, position.y, size.y);
    if (std::exchange(offset_, {0, 0}) != glm::vec2(0) || !IsSame(before, place_))
        Changed();
}

void Object::SetSize(glm::vec2 size) {
    const auto resize = [](Span& span, float length) {
        if (!std::isnan(span.near))
            span.far = Unset;
        span.length = length;
    };
    const Box before = place_;
    resize(place_.x, size.x);
    resize(place_.y, size.y);
    if (!IsSame(before, place_))
        Changed();
}

void Object::Fill() {
    place_ = Box::Whole();
    Changed();
}

void Object::SetPivot(glm::vec2 share, bool isAnchor) {
    pose_.pivot = share;
    isAnchored_ = isAnchor;
    Changed();
}

void Object::Arrange(glm::vec2 room) {
    const glm::vec2 natural = Natural();
    const Span::Place x = place_.x.In(room.x, natural.x), y = place_.y.In(room.y, natural.y);
    rect_ = {{x.start, y.start}, {x.length, y.length}};
    if (isAnchored_)
        rect_.at -= pose_.pivot * rect_.size;
}

// --- Looks

void Object::SetVisible(bool isVisible) {
    if (std::exchange(isVisible_, isVisible) == isVisible)
        return;
    Changed();
    if (scene_ && (parent_ || !isVisible))
        scene_->SetActive(isVisible);
}

bool Object::IsInRealTime() const { return isInRealTime_ || (parent_ && parent_->IsInRealTime()); }

bool Object::IsOnScreen() const {
    const Object* top = this;
    for (; top->isVisible_ && top->parent_; top = top->parent_) {
    }
    return top->isVisible_ && top->isRoot_;
}

/// Windows set many things in every frame. What stays as it is must not cost a new picture.
template <class T> void Object::Change(T& value, const T& next) {
    if (std::exchange(value, next) != next)
        Changed();
}

void Object::SetAlpha(float alpha) { Change(alpha_, std::clamp(alpha, 0.f, 1.f)); }
void Object::SetScale(glm::vec2 scale) { Change(pose_.scale, scale); }
void Object::SetTurn(float degrees) { Change(pose_.turn, degrees); }
void Object::SetFlip(float degrees) { Change(pose_.flip, degrees); }
void Object::SetGreyed(bool isGrey) { Change(isGrey_, isGrey); }

void Object::SetTextId(const std::string& textId) {
    if (!textId.empty() && !Kit::Current().HasText(textId))
        Kit::Current().report(Describe() + ": there is no text '" + textId + "'");
    Take({Key::TextId, 0, {}, textId});
}

void Object::Take(const Setting& setting) {
    if (!Apply(setting))
        Kit::Current().report(Describe() + ": has no place for '" + setting.text + "'");
}

bool Object::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Fill: place_ = Box::Whole(); break;
    case Key::Shown: SetVisible(setting.number != 0); break;
    case Key::Alpha: SetAlpha(setting.number); break;
    case Key::Turn: SetTurn(setting.number); break;
    case Key::Scale: SetScale(setting.number); break;
    case Key::Grey: SetGreyed(setting.number != 0); break;
    case Key::Opaque: isOpaque_ = setting.number != 0; break;
    case Key::RealTime: isInRealTime_ = setting.number != 0; break;
    case Key::Untouched: isTouchable_ = setting.number == 0; break;
    default:
        if (setting.key > Key::Height)
            return false;
        place_.Set(setting.key, setting.number);
    }
    Changed();
    return true;
}

// --- On the screen

Frame Object::Inside(const Frame& outside) const {
    Frame inner = outside.Inside({rect_.at + offset_, rect_.size}, pose_, Zoom());
    inner.alpha *= alpha_;
    inner.isGrey |= isGrey_;
    return inner;
}

Frame Object::OnScreen() const {
    Settle();
    return Inside(parent_ ? parent_->OnScreen() : screenFrame);
}

Rect Object::InRoot() const {
    const glm::vec2 from = ToRoot(), to = ToRoot(rect_.size / Zoom());
    return {from, to - from};
}
glm::vec2 Object::ToRoot(glm::vec2 point) const { return screenFrame.FromScreen(ToScreen(point)); }
glm::vec2 Object::FromRoot(glm::vec2 point) const { return FromScreen(screenFrame.ToScreen(point)); }

void Object::Draw(Canvas& canvas, const Frame& outside) {
    if (const Frame frame = Inside(outside); frame.alpha > 0)
        DrawOwn(canvas, frame);
}

bool Object::Covers(const Frame& frame, glm::vec2 pixel) const {
    return Rect{{0, 0}, rect_.size / Zoom()}.Has(frame.FromScreen(pixel));
}

/// Whoever waits for touches catches them, also when its file forgot to say `opaque`.
Object* Object::Hit(glm::vec2 pixel, const Frame& outside) {
    const bool catches = isOpaque_ || gestures_ || clicked.HasActions() || touchBegan.HasActions() ||
                         touchMoved.HasActions() || touchEnded.HasActions();
    return isVisible_ && isTouchable_ && catches && Covers(Inside(outside), pixel) ? this : nullptr;
}

// --- Among the others

void Object::SetOrder(int order) {
    order_ = order;
    ToFront();
}

void Object::ToFront() {
    if (parent_)
        parent_->Attach(parent_->Release(*this));
}

void Object::Free() {
    if (isFreed_)
        return;
    if (parent_)
        gone.push_back(parent_->Release(*this));
    parent_ = nullptr;
    Leave();
    Changed();
}

void Object::Leave() {
    if (std::exchange(isFreed_, true))
        return;
    if (scene_)
        scene_->DestroyNow();
    Retire();
}

// --- Tweens

Tween& Object::MoveTo(glm::vec2 position, float seconds) {
    return Tween::Run(Position(), position, seconds).For(*this).OnStep({this, [this](Tween& tween) {
                                                                            SetPosition(tween.Value2());
                                                                        }});
}
Tween& Object::ScaleTo(glm::vec2 scale, float seconds) {
    return Tween::Run(Scale(), scale, seconds).For(*this).OnStep({this, [this](Tween& tween) {
                                                                      SetScale(tween.Value2());
                                                                  }});
}
Tween& Object::TurnTo(float degrees, float seconds) {
    return Tween::Run(Turn(), degrees, seconds).For(*this).OnStep({this, [this](Tween& tween) {
                                                                       SetTurn(tween.Value());
                                                                   }});
}
Tween& Object::FadeTo(float alpha, float seconds) {
    return Tween::Run(Alpha(), alpha, seconds).For(*this).OnStep({this, [this](Tween& tween) {
                                                                      SetAlpha(tween.Value());
                                                                  }});
}

// --- The scene object

SceneObject& Object::Scene() {
    if (scene_)
        return *scene_;
    SceneObject* above = parent_ ? &parent_->Scene() : nullptr;
    SceneObject& made = World::Current().Create(name, above);
    if (!above)
        made.LiveAcrossScenes();
    made.Add<Shown>().object = this;
    scene_ = &made;
    made.SetActive(isVisible_ && (parent_ || isRoot_) && !isFreed_);
    return made;
}

void Object::MoveScene() {
    if (!scene_)
        return;
    if (parent_)
        scene_->SetParent(&parent_->Scene(), Keep::Local);
    scene_->SetActive(isVisible_ && parent_);
}

} // namespace ui
