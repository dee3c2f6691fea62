#include "engine/ui/objects/Group.h"

#include "engine/ui/files/Kit.h"
#include "engine/ui/objects/Build.h"

namespace ui {

Group::Group() = default;
Group::~Group() = default;

const FieldList& Group::Fields() const {
    static const FieldList none;
    return none;
}

void Group::Report(const std::string& problem) const { Kit::Current().report(Describe() + ": " + problem); }

// --- Children

void Group::Attach(std::unique_ptr<Object> child) {
    child->parent_ = this;
    Object& added = *child;
    const auto above =
        std::ranges::upper_bound(children_, child->order_, {}, [](const auto& each) { return each->order_; });
    children_.insert(above, std::move(child));
    added.MoveScene();
    Changed();
}

std::unique_ptr<Object> Group::Release(Object& child) {
    const auto own = std::ranges::find(children_, &child, &std::unique_ptr<Object>::get);
    std::unique_ptr<Object> released = std::move(*own);
    children_.erase(own);
    return released;
}

void Group::Adopt(Object& child) {
    if (child.parent_ && !child.isFreed_)
        Attach(child.parent_->Release(child));
}

int Group::IndexOf(const Object& child) const {
    const auto found = std::ranges::find(children_, &child, &std::unique_ptr<Object>::get);
    return found == children_.end() ? -1 : static_cast<int>(found - children_.begin());
}

void Group::Clear() {
    while (!children_.empty() && !children_.back()->isFreed_) // after Free they stay until the frame ends
        children_.back()->Free();
}

void Group::Leave() {
    if (isFreed_)
        return;
    std::vector<Object*> all; // their hooks may free others; the memory lasts until the frame ends
    for (const auto& child : children_)
        all.push_back(child.get());
    for (Object* child : all)
        child->Leave();
    for (const auto& controller : controllers_)
        controller->Leave();
    for (const auto& transition : transitions_)
        transition->Leave();
    Object::Leave();
}

std::string Group::GetText() const {
    const Object* title = Find("title");
    return title ? title->GetText() : "";
}
std::string Group::GetIcon() const {
    const Object* icon = Find("icon");
    return icon ? icon->GetIcon() : "";
}

// --- Names

namespace {

/// In the nearest depth that has the name. Two there are a trap for whoever names them.
Object* FindNear(const Group& from, std::string_view name, bool (*isInline)(const Group&),
                 const std::function<void()>& reportTwins) {
    std::vector<const Group*> level{&from};
    while (!level.empty()) {
        Object* found = nullptr;
        std::vector<const Group*> next;
        for (const Group* group : level)
            for (const auto& child : group->Children()) {
                if (child->name == name) {
                    if (found && group != &from)
                        reportTwins();
                    found = found ? found : child.get();
                }
                if (const auto* inner = dynamic_cast<const Group*>(child.get()); inner && isInline(*inner))
                    next.push_back(inner);
            }
        if (found)
            return found;
        level = std::move(next);
    }
    return nullptr;
}

template <class T> T* FindPart(const std::vector<std::unique_ptr<T>>& parts, std::string_view name) {
    const auto found =
        std::ranges::find(parts, name, [](const auto& part) -> std::string_view { return part->name; });
    return found == parts.end() ? nullptr : found->get();
}

} // namespace

Object* Group::Find(std::string_view path) const {
    const std::size_t dot = path.find('.');
    const std::string_view first = path.substr(0, dot);
    Object* found = FindNear(
        *this, first, [](const Group& group) { return group.isInline_; },
        [&] {
            Report("two children are called '" + std::string(first) +
                   "': write the name of a group and a dot before it");
        });
    if (dot == path.npos || !found)
        return found;
    const auto* group = dynamic_cast<const Group*>(found);
    return group ? group->Find(path.substr(dot + 1)) : nullptr;
}

template <class T, class Own> T* Group::FindOwn(std::string_view path, Own own) const {
    if (const std::size_t dot = path.rfind('.'); dot != path.npos) {
        const auto* group = dynamic_cast<const Group*>(Find(path.substr(0, dot)));
        return group ? group->FindOwn<T>(path.substr(dot + 1), own) : nullptr;
    }
    if (T* found = FindPart(own(*this), path))
        return found;
    for (const auto& child : children_) // what a loader has loaded
        if (const auto* group = dynamic_cast<const Group*>(child.get()); group && group->isInline_)
            if (T* found = group->FindOwn<T>(path, own))
                return found;
    return nullptr;
}

Controller* Group::FindController(std::string_view path) const {
    return FindOwn<Controller>(
        path, [](const Group& group) -> const auto& { return group.controllers_; });
}
Transition* Group::FindTransition(std::string_view path) const {
    return FindOwn<Transition>(
        path, [](const Group& group) -> const auto& { return group.transitions_; });
}

Part& Group::Missing(std::string_view path, std::unique_ptr<Part> substitute, bool isOfOtherKind) {
    Report(std::string(path) +
           (isOfOtherKind ? ": is of another kind than the code expects: "
                          : ": is missing, but the code names it: ") +
           substitute->Referable::Describe());
    const Part& wanted = *substitute;
    for (const auto& each : missing_)
        if (Part& known = *each; known.name == path && typeid(known) == typeid(wanted))
            return known;
    substitute->name = path;
    return *missing_.emplace_back(std::move(substitute));
}

// --- On the screen

float Group::Zoom() const {
    return isZoomed_ && natural_.y > 0 && rect_.size.y > 0 ? rect_.size.y / natural_.y : 1;
}

glm::vec2 Group::Natural() const {
    const bool isScaled = isZoomed_ && !std::isnan(place_.y.length) && natural_.y > 0;
    return natural_ * (isScaled ? place_.y.length / natural_.y : 1);
}

void Group::Arrange(glm::vec2 room) {
    if (hug_ > 0) {
        natural_.x = 0;
        ArrangeChildren({room.x, natural_.y});
    }
    Object::Arrange(room);
    const Rect fitted = Fitted(fit_, natural_, rect_.size);
    rect_ = {rect_.at + fitted.at, fitted.size};
    const glm::vec2 inside = rect_.size / Zoom();
    ArrangeChildren(inside);
    float down = 0, up = 0; // what hangs at the lower edge rises into the rest
    for (const auto& child : children_)
        if (child->isVisible_) {
            const Span& place = child->place_.y;
            float& way = std::isnan(place.near) && !std::isnan(place.far) ? up : down;
            way = std::max(way, child->growth_);
        }
    const float more = down + up;
    growth_ = grows_ ? more : 0;
    if (more <= 0 || (!std::isnan(place_.y.near) && !std::isnan(place_.y.far) && !grows_))
        return;
    Span taller = place_.y;
    taller.length = rect_.size.y + more;
    if (!std::isnan(taller.near))
        taller.far = Unset;
    const Span::Place y = taller.In(room.y, 0);
    rect_ = {{rect_.at.x, y.start}, {rect_.size.x, y.length}};
    ArrangeChildren({inside.x, y.length});
}

void Group::ArrangeChildren(glm::vec2 room) {
    for (const auto& child : children_)
        child->Arrange(room);
    if (isRow_)
        ArrangeRow(room);
}

/// One after the other. What shows nothing takes no room, what has both edges is ground behind the row, texts
/// shrink into what is left, and a group without a width takes all of that.
void Group::ArrangeRow(glm::vec2 room) {
    const float most = room.x - 2 * hug_;
    std::vector<Object*> row;
    float used = -gap_;
    Object* rest = nullptr;
    for (const auto& child : children_) {
        const auto* group = dynamic_cast<Group*>(child.get());
        if (group && group->isRow_ && group->hug_ <= 0 && std::isnan(child->place_.x.length))
            rest = child.get();
        else if (!child->TakesRoom() || !std::isnan(child->place_.x.far))
            continue;
        row.push_back(child.get());
        used += gap_ + (child.get() == rest ? 0 : child->rect_.size.x);
    }
    for (Object* child : row)
        if (child->GivesWay() && used > most) {
            const float others = used - child->rect_.size.x;
            child->Arrange({std::max(0.f, most - others), room.y});
            used = others + child->rect_.size.x;
        }
    if (rest) {
        rest->place_.x.length = std::max(0.f, most - used);
        rest->Arrange(room);
        rest->place_.x.length = Unset;
        used = most;
    }
    if (hug_ > 0)
        natural_.x = row.empty() ? 0 : used + 2 * hug_;
    float x = hug_ + (hug_ > 0 ? 0 : align_ * (most - used));
    for (Object* child : row) {
        child->rect_.at.x = x;
        x += child->rect_.size.x + gap_;
    }
}

bool Group::IsInSight(const Object& child) const {
    const glm::vec2 from = child.rect_.at, to = child.rect_.End(), room = rect_.size / Zoom();
    return child.isVisible_ && (!clips_ || (from.y < room.y && to.y > 0 && from.x < room.x && to.x > 0));
}

bool Group::FindGround(const Frame& outside) {
    const Frame frame = Inside(outside);
    for (ground_ = children_.size(); ground_-- > 0;)
        if (IsInSight(*children_[ground_]) && children_[ground_]->FindGround(frame))
            return !clips_; // of what it clips it hides all the same
    ground_ = 0;
    return false;
}

void Group::Draw(Canvas& canvas, const Frame& outside) {
    const Frame frame = Inside(outside);
    if (frame.alpha <= 0)
        return;
    DrawOwn(canvas, frame);
    if (clips_)
        canvas.Clip(frame, rect_.size / Zoom());
    for (std::size_t i = ground_; i < children_.size(); ++i)
        if (IsInSight(*children_[i]))
            children_[i]->Draw(canvas, frame);
    if (clips_)
        canvas.Unclip();
}

Object* Group::Hit(glm::vec2 pixel, const Frame& outside) {
    const Frame frame = Inside(outside);
    if (!isVisible_ || !isTouchable_ || (clips_ && !Covers(frame, pixel)))
        return nullptr;
    for (std::size_t i = children_.size(); i-- > 0;)
        if (IsInSight(*children_[i]))
            if (Object* hit = children_[i]->Hit(pixel, frame))
                return hit;
    return Object::Hit(pixel, outside);
}

} // namespace ui
