#include "engine/world/Component.h"

#include "engine/world/World.h"

const FieldList& Component::Fields() const {
    static const FieldList none;
    return none;
}

World& Component::GetWorld() const { return object_->GetWorld(); }

std::string Component::Describe() const {
    return object_->Describe() + ": " + (type_->name.empty() ? Referable::Describe() : type_->name);
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    Refresh();
}

void Component::Destroy() { GetWorld().DestroyLater({this, &Component::DestroyNow}); }

void Component::DestroyNow() {
    End();
    Retire();
    GetWorld().Bury(object_->Release(*this));
}

Ref<RunningRoutine> Component::Start(Routine routine) {
    if (stage_ == Stage::Ended || !object_->IsActive())
        return nullptr;
    hasRoutines_ = true;
    return GetWorld().routines.Start(std::move(routine));
}

void Component::Stop(Ref<RunningRoutine> routine) { GetWorld().routines.Stop(routine); }

void Component::StopRoutines() {
    if (std::exchange(hasRoutines_, false))
        GetWorld().routines.StopAll(*this);
}

void Component::Begin() {
    if (stage_ != Stage::Built)
        return;
    stage_ = Stage::Created;
    GetWorld().Enlist(*this);
    GetWorld().Try(*this, [this] { OnCreated(); });
}

void Component::Refresh() {
    if (stage_ == Stage::Built || stage_ == Stage::Ended)
        return;
    const bool objectActive = object_->IsActive();
    if (std::exchange(active_, enabled_ && objectActive) != active_)
        GetWorld().Try(*this, [this] { active_ ? OnEnabled() : OnDisabled(); });
    if (!objectActive)
        StopRoutines();
}

void Component::End() {
    if (std::exchange(stage_, Stage::Ended) == Stage::Ended)
        return;
    if (std::exchange(active_, false))
        GetWorld().Try(*this, [this] { OnDisabled(); });
    GetWorld().Try(*this, [this] { OnDestroyed(); });
    StopRoutines();
}

std::map<std::string, const ComponentType*, std::less<>>& ComponentTypes() {
    static std::map<std::string, const ComponentType*, std::less<>> types;
    return types;
}
