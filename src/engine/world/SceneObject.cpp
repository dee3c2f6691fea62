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

void SceneObject::SetLayer(int layer) {
    layer_ = layer;
    place.Touch(); // whoever keeps things by layer looks at what moved
}

void SceneObject::SetLayerBelow(int layer) {
    SetLayer(layer);
    for (const auto& child : children_)
        child->SetLayerBelow(layer);
}

void SceneObject::SetActive(bool active) {
    GetWorld();
    if (std::exchange(active_, active) != active && !ending_)
        Awake();
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    RequireAlive();
    for (const SceneObject* above = parent; above; above = above->parent_)
        if (above == this)
            throw std::logic_error(Describe() + " cannot stand below itself");
    if (parent)
        parent->RequireAlive();
    const Transform world = place.World();
    Scene& home = HomeScene();
    std::unique_ptr<SceneObject> self = Release();
    scene_ = &home;
    GetWorld().Adopt(std::move(self), parent);
    if (keep == Keep::World)
        place.SetLocal(parent ? world.SeenFrom(parent->place.World()) : world);
    Awake();
}

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> copy;
    copy.reserve(children_.size());
    for (const auto& child : children_)
        copy.push_back(child.get());
    return copy;
}

SceneObject* SceneObject::Child(std::string_view path) const {
    const std::size_t end = std::min(path.find('/'), path.size());
    const auto found = std::ranges::find(children_, path.substr(0, end),
                                         [](const auto& child) { return std::string_view(child->name); });
    if (found == children_.end())
        return nullptr;
    return end == path.size() ? found->get() : (*found)->Child(path.substr(end + 1));
}

SceneObject* SceneObject::Find(std::string_view wanted) {
    if (name == wanted)
        return this;
    for (const auto& child : children_)
        if (SceneObject* found = child->Find(wanted))
            return found;
    return nullptr;
}

void SceneObject::LiveAcrossScenes() {
    if (parent_)
        return parent_->LiveAcrossScenes();
    RequireAlive();
    std::unique_ptr<SceneObject> self = Release();
    scene_ = &GetWorld().scenes.lasting_;
    Siblings().push_back(std::move(self));
}

template <class Call> void SceneObject::Tell(Call call) {
    std::vector<Component*> copy;
    for (const auto& component : components_)
        copy.push_back(component.get());
    for (Component* component : copy)
        if (component->IsActive())
            GetWorld().Try(*component, [&] { call(*component); });
}

bool SceneObject::Send(std::string_view message, std::string_view value) {
    bool known = false;
    Tell([&](Component& component) { known |= component.OnMessage(message, value); });
    return known;
}

void SceneObject::Touch(const Contact& contact) {
    Tell([&contact](Component& component) { component.OnContact(contact); });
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

/// All that can begin are created before the first is enabled.
void SceneObject::Awake() {
    const std::vector<Component*> components = ComponentsBelow();
    for (Component* component : components)
        component->Begin();
    for (Component* component : components)
        component->Refresh();
}

void SceneObject::Walk(const std::function<void(Component&)>& visit, bool inactive) const {
    if (!inactive && !active_)
        return;
    for (const auto& component : components_)
        visit(*component);
    for (const auto& child : children_)
        child->Walk(visit, inactive);
}

std::vector<Component*> SceneObject::ComponentsBelow() const {
    std::vector<Component*> found;
    Walk([&found](Component& component) { found.push_back(&component); }, true);
    return found;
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

Scene& SceneObject::HomeScene() const { return parent_ ? parent_->HomeScene() : *scene_; }

SceneObject::Owned& SceneObject::Siblings() { return parent_ ? parent_->children_ : scene_->roots; }

std::unique_ptr<SceneObject> SceneObject::Release() { return TakeOut(Siblings(), *this); }

std::unique_ptr<Component> SceneObject::Release(const Component& component) {
    return TakeOut(components_, component);
}
