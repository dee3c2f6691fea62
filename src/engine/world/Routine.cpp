#include "engine/world/Routine.h"

#include "engine/world/World.h"

void EndRoutine::operator()(RunningRoutine* routine) const { routine->Handle().destroy(); }

std::suspend_always RunningRoutine::await_transform(const Wait& wait) {
    const Clock& clock = owner_.GetWorld().clock;
    wait_ = wait;
    wait_.seconds += wait.what == Wait::For::RealTime ? clock.realNow : clock.now;
    since_ = clock.frame;
    return {};
}

void RunningRoutine::unhandled_exception() { owner_.GetWorld().ReportCurrentException(owner_.Describe()); }

bool RunningRoutine::IsDue(const Clock& clock, bool frameEnd) const {
    if (frameEnd || wait_.what == Wait::For::FrameEnd)
        return frameEnd && wait_.what == Wait::For::FrameEnd;
    if (since_ == clock.frame)
        return false;
    switch (wait_.what) {
    case Wait::For::GameTime: return wait_.seconds <= clock.now;
    case Wait::For::RealTime: return wait_.seconds <= clock.realNow;
    case Wait::For::Condition: return wait_.test(wait_.capture);
    case Wait::For::Routine: return !wait_.routine;
    default: return true;
    }
}

Ref<RunningRoutine> Routines::Start(Routine routine) {
    const Ref<RunningRoutine> started = routine.running_.get();
    routines_.push_back(std::move(routine.running_));
    Resume(routines_.size() - 1);
    return started;
}

void Routines::Stop(Ref<RunningRoutine> routine) {
    for (std::size_t i = 0; routine && i < routines_.size(); ++i)
        if (routines_[i].get() == routine.Get())
            Stop(i);
}

void Routines::StopAll(const Component& owner) {
    for (std::size_t i = 0; i < routines_.size(); ++i)
        if (routines_[i] && &routines_[i]->owner_ == &owner)
            Stop(i);
}

void Routines::Run(const Clock& clock, bool frameEnd) {
    for (std::size_t i = 0, count = routines_.size(); i < count; ++i)
        if (IsDue(i, clock, frameEnd))
            Resume(i);
    std::erase(routines_, nullptr);
}

/// What a condition throws ends its routine. It may also end its owner.
bool Routines::IsDue(std::size_t index, const Clock& clock, bool frameEnd) {
    try {
        return routines_[index] && routines_[index]->IsDue(clock, frameEnd) && routines_[index];
    } catch (...) {
        if (routines_[index]) {
            routines_[index]->unhandled_exception();
            Stop(index);
        }
        return false;
    }
}

void Routines::Resume(std::size_t index) {
    RunningRoutine& routine = *routines_[index];
    routine.onStack_ = true;
    routine.Handle().resume();
    routine.onStack_ = false;
    if (routine.stopped_ || routine.Handle().done())
        Stop(index);
}

void Routines::Stop(std::size_t index) {
    if (routines_[index]->onStack_)
        routines_[index]->stopped_ = true; // ends at its next wait
    else
        const auto ended = std::move(routines_[index]);
}
