#pragma once

#include <functional>

/// Calls that come later, once. Each runs although whoever asked for it is gone, in the next scene too, and
/// none can be taken back: capture Refs, and ask them. What a call throws is logged. What is of no use
/// without its starter belongs to `Component::After`.
struct CoroutineHelper {
    using Call = std::function<void()>;
    using conditionCall = std::function<bool()>;

    /// With 1 in the next frame; a part of a frame counts as a whole one. Zero or less, here and below: at
    /// once, before this returns.
    static void StartYieldWaitFramesCallback(float count, Call callback);
    static void StartYieldWaitSecondsCallback(float time, Call callback); ///< of game time
    static void StartYieldWaitRealTimeSecondsCallback(float time, Call callback);
    static void StartYieldWaitFrameEndCallback(Call callback); ///< when this frame is drawn

    /// From the next frame on, once a frame: does `cancelCallback` and ends when `CancelCondition` holds,
    /// does `callback` and ends when `CallCondition` holds or is empty, and does `excuteCallback` otherwise.
    static void StartYieldWaitConditionCallback(conditionCall CallCondition, conditionCall CancelCondition,
                                                Call callback, Call cancelCallback, Call excuteCallback);

    /// At once; what it throws is logged. Nothing when it is empty.
    static void Callback(const Call& callback);
};
