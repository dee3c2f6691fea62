#include "engine/world/Component.h"

#include "engine/world/World.h"

const FieldList& Component::Fields() const {
    static const FieldList none;
    return none;
}

Place& Component::GetPlace() const { return object_->place; }

World& Component::GetWorld() const { return object_->GetWorld(); }

std::string Component::Describe() const {
    return object_->Describe() + ": " + (type_->name.empty() ? Referable::Describe() : type_->name);
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    if (object_->world_)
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

void Component::After(double gameSeconds, OwnCall call) {
    GetWorld().delays.AfterSeconds(gameSeconds, Guarded(std::move(call)));
}

void Component::AfterFrames(float frames, OwnCall call) {
    GetWorld().delays.AfterFrames(frames, Guarded(std::move(call)));
}

void Component::AfterRealSeconds(double seconds, OwnCall call) {
    GetWorld().delays.AfterRealSeconds(seconds, Guarded(std::move(call)));
}

std::function<void()> Component::Guarded(OwnCall call) {
    return WhileAlive([this, call = std::move(call)] { GetWorld().Try(*this, [&] { call(*this); }); });
}

void Component::Begin() {
    if (stage_ != Stage::Built || !object_->IsActive())
        return;
    stage_ = Stage::Created;
    GetWorld().Enlist(*this);
    try {
        OnCreated();
    } catch (...) {
        GetWorld().ReportCurrentException(Describe());
        SetEnabled(false);
        StopRoutines();
    }
}

void Component::Refresh() {
    if (stage_ == Stage::Built || stage_ == Stage::Ended)
        return;
    const bool objectActive = object_->IsActive(), wasActive = active_;
    active_ = enabled_ && objectActive;
    if (active_ != wasActive)
        GetWorld().Try(*this, [this] { active_ ? OnEnabled() : OnDisabled(); });
    if (!objectActive)
        StopRoutines();
}

/// Whoever was never created has nothing to end.
void Component::End() {
    const Stage before = std::exchange(stage_, Stage::Ended);
    if (before == Stage::Ended || before == Stage::Built)
        return;
    ++GetWorld().endHooks_;
    if (std::exchange(active_, false))
        GetWorld().Try(*this, [this] { OnDisabled(); });
    GetWorld().Try(*this, [this] { OnDestroyed(); });
    --GetWorld().endHooks_;
    StopRoutines();
}
