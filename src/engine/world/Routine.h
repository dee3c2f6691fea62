#pragma once

#include "engine/base/Ref.h"

#include <algorithm>
#include <array>
#include <bit>
#include <coroutine>
#include <memory>
#include <ranges>
#include <utility>
#include <vector>

class Component;
class RunningRoutine;
struct Clock;

/// What a routine waits for. Plain bytes on purpose: g++ 12 copies what stands in a `co_await` carelessly and
/// destroys it twice. It gives no value, because `if (co_await ...)` crashes there too.
struct Wait {
    enum class For { Frame, FrameEnd, GameTime, RealTime, Condition, Routine };
    using Capture = std::array<std::byte, 32>;

    For what = For::Frame;
    double seconds = 0;
    Ref<RunningRoutine> routine{};
    bool (*test)(const Capture&) = nullptr;
    Capture capture{};
};

/// No wait but FrameEnd ends in the frame in which it began.
inline Wait NextFrame() { return {}; }
/// Until the picture of this frame is drawn.
inline Wait FrameEnd() { return {.what = Wait::For::FrameEnd}; }
inline Wait Seconds(double gameSeconds) { return {.what = Wait::For::GameTime, .seconds = gameSeconds}; }
inline Wait RealSeconds(double seconds) { return {.what = Wait::For::RealTime, .seconds = seconds}; }
/// Asks once a frame. The condition may capture `this`, Refs and numbers, up to 32 bytes.
template <class Condition> Wait Until(Condition condition) {
    static_assert(std::is_trivially_copyable_v<Condition> && sizeof(Condition) <= sizeof(Wait::Capture),
                  "a condition captures `this`, Refs and numbers, up to 32 bytes");
    using Bytes = std::array<std::byte, sizeof(Condition)>;
    Wait wait{.what = Wait::For::Condition};
    std::ranges::copy(std::bit_cast<Bytes>(condition), wait.capture.begin());
    wait.test = [](const Wait::Capture& capture) {
        Bytes bytes{};
        std::copy_n(capture.begin(), bytes.size(), bytes.begin());
        return static_cast<bool>(std::bit_cast<Condition>(bytes)());
    };
    return wait;
}
/// Until the other routine has ended or was stopped: `co_await Finished(Start(Reload()));`
inline Wait Finished(Ref<RunningRoutine> routine) { return {.what = Wait::For::Routine, .routine = routine}; }

struct EndRoutine {
    void operator()(RunningRoutine* routine) const;
};

/// A member function of a component that takes its time: `Routine Patrol() { ... co_await Seconds(2); ... }`.
/// Does nothing until `Start(Patrol())`. Lambdas, free functions and reference parameters do not compile,
/// because what they refer to is gone after the first wait.
class [[nodiscard]] Routine {
public:
    explicit Routine(RunningRoutine& routine) : running_(&routine) {}

private:
    friend class Routines;
    std::unique_ptr<RunningRoutine, EndRoutine> running_;
};

/// A routine on its way. Keep it as Ref<RunningRoutine>, which reads empty once it has ended.
class RunningRoutine : public Referable {
public:
    // What the compiler asks of a coroutine's promise. g++ 12 hands the owner over as an rvalue.
    template <class Owner, class... Arguments>
    explicit RunningRoutine(Owner&& owner, const Arguments&...) : owner_(owner) {}
    Routine get_return_object() { return Routine(*this); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always await_transform(const Wait& wait);
    void return_void() {}
    void unhandled_exception();

private:
    friend class Routines;
    friend struct EndRoutine;

    std::coroutine_handle<RunningRoutine> Handle() {
        return std::coroutine_handle<RunningRoutine>::from_promise(*this);
    }
    bool IsDue(const Clock& clock, bool frameEnd) const;

    Component& owner_; ///< outlives this: its end stops the routine
    Wait wait_;
    std::uint64_t since_ = 0; ///< frame in which the wait began
    bool onStack_ = false;
    bool stopped_ = false;
};

/// All routines of a world, in the order of their start.
class Routines {
public:
    /// Runs to the first wait before it returns.
    Ref<RunningRoutine> Start(Routine routine);
    void Stop(Ref<RunningRoutine> routine);
    void StopAll(const Component& owner);
    void Run(const Clock& clock, bool frameEnd);

private:
    bool IsDue(std::size_t index, const Clock& clock, bool frameEnd);
    void Resume(std::size_t index);
    void Stop(std::size_t index);

    std::vector<std::unique_ptr<RunningRoutine, EndRoutine>> routines_; ///< null where one has ended
};

template <class T>
concept LastsThroughWaits =
    !std::is_reference_v<T> && !std::ranges::borrowed_range<T> && !std::is_convertible_v<T, const Referable*>;

template <class Owner, class... Arguments> struct std::coroutine_traits<Routine, Owner, Arguments...> {
    static_assert(std::is_base_of_v<Component, std::remove_cvref_t<Owner>>,
                  "a routine is a member function of a component");
    static_assert((LastsThroughWaits<Arguments> && ...),
                  "a routine takes values and Refs: a reference would dangle after the first wait");
    using promise_type = RunningRoutine;
};
