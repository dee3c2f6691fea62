#include "engine/world/SceneObject.h"

#include "engine/world/World.h"

namespace {

/// Takes the owner of `item` out of the list; null when it is not there. The young die first: looks from the
/// end.
template <class T> std::unique_ptr<T> TakeOut(std::vector<std::unique_ptr<T>>& list, const T& item) {
    const auto isItem = [&item](const auto& each) { return each.get() == &item; };
    const auto found = std::find_if(list.rbegin(), list.rend(), isItem);
    if (found == list.rend())
        return nullptr;
    std::unique_ptr<T> owner = std::move(*found);
    list.erase(std::next(found).base());
    return owner;
}

} // namespace

World& SceneObject::GetWorld() const {
    if (!world_)
        throw std::logic_error(Describe() + " is a template: clone it first");
    return *world_;
}

std::string SceneObject::Describe() const { return parent_ ? parent_->Describe() + '/' + name : name; }

void SceneObject::SetActive(bool active) {
    GetWorld();
    active_ = active;
    for (Component* component : ComponentsBelow())
        component->Refresh();
}

void SceneObject::SetParent(SceneObject* parent) {
    RequireAlive();
    for (const SceneObject* above = parent; above; above = above->parent_)
        if (above == this)
            throw std::logic_error(Describe() + " cannot stand below itself");
    if (parent)
        parent->RequireAlive();
    GetWorld().Adopt(Release(), parent);
    for (Component* component : ComponentsBelow())
        component->Refresh();
}

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> copy;
    for (const auto& child : children_)
        copy.push_back(child.get());
    return copy;
}

SceneObject* SceneObject::Child(std::string_view childName) const {
    const auto found = std::ranges::find(children_, childName, [](const auto& child) { return child->name; });
    return found != children_.end() ? found->get() : nullptr;
}

template <class Call> void SceneObject::Tell(Call call) {
    std::vector<Component*> copy;
    for (const auto& component : components_)
        copy.push_back(component.get());
    for (Component* component : copy)
        if (component->IsActive())
            GetWorld().Try(*component, [&] { call(*component); });
}

void SceneObject::Send(std::string_view message) {
    Tell([message](Component& component) { component.OnMessage(message); });
}

void SceneObject::Touch(SceneObject& other) {
    Tell([&other](Component& component) { component.OnContact(other); });
}

void SceneObject::Destroy() { GetWorld().DestroyLater({this, &SceneObject::DestroyNow}); }

void SceneObject::DestroyNow() {
    ending_ = true;
    for (Component* component : ComponentsBelow())
        component->End();
    RetireAll();
    GetWorld().Bury(Release());
}

Component& SceneObject::Add(std::unique_ptr<Component> component, const ComponentType& type) {
    RequireAlive();
    Component& added = Attach(std::move(component), type);
    added.Begin();
    added.Refresh();
    return added;
}

Component& SceneObject::Attach(std::unique_ptr<Component> component, const ComponentType& type) {
    component->object_ = this;
    component->type_ = &type;
    return *components_.emplace_back(std::move(component));
}

/// All are created before the first is enabled.
void SceneObject::Awake() {
    const std::vector<Component*> components = ComponentsBelow();
    for (Component* component : components)
        component->Begin();
    for (Component* component : components)
        component->Refresh();
}

std::vector<Component*> SceneObject::ComponentsBelow() const {
    std::vector<Component*> found;
    CollectComponents(found);
    return found;
}

void SceneObject::CollectComponents(std::vector<Component*>& found) const {
    for (const auto& component : components_)
        found.push_back(component.get());
    for (const auto& child : children_)
        child->CollectComponents(found);
}

void SceneObject::RequireAlive() const {
    bool dying = GetWorld().IsEnding();
    for (const SceneObject* each = this; each; each = each->parent_)
        dying |= each->ending_;
    if (dying)
        throw std::logic_error(Describe() + " is being destroyed");
}

void SceneObject::RetireAll() {
    Retire();
    for (const auto& component : components_)
        component->Retire();
    for (const auto& child : children_)
        child->RetireAll();
}

SceneObject::Owned& SceneObject::Siblings() { return parent_ ? parent_->children_ : GetWorld().roots_; }

std::unique_ptr<SceneObject> SceneObject::Release() { return TakeOut(Siblings(), *this); }

std::unique_ptr<Component> SceneObject::Release(const Component& component) {
    return TakeOut(components_, component);
}
