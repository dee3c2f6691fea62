#include "core/CoroutineHelper.h"

#include "core/DebugUtil.h"
#include "engine/world/World.h"

namespace {

CoroutineHelper::Call Guarded(CoroutineHelper::Call callback) {
    return [callback = std::move(callback)] { CoroutineHelper::Callback(callback); };
}

struct Condition {
    CoroutineHelper::conditionCall isMet, isCancelled;
    CoroutineHelper::Call callback, cancelCallback, excuteCallback;
};

void Await(const std::shared_ptr<const Condition>& condition) {
    World::Current().delays.AfterFrames(1, [condition] {
        if (condition->isCancelled && condition->isCancelled())
            return CoroutineHelper::Callback(condition->cancelCallback);
        if (!condition->isMet || condition->isMet())
            return CoroutineHelper::Callback(condition->callback);
        if (condition->excuteCallback)
            condition->excuteCallback();
        Await(condition);
    });
}

} // namespace

void CoroutineHelper::StartYieldWaitFramesCallback(float count, Call callback) {
    World::Current().delays.AfterFrames(count, Guarded(std::move(callback)));
}

void CoroutineHelper::StartYieldWaitSecondsCallback(float time, Call callback) {
    World::Current().delays.AfterSeconds(time, Guarded(std::move(callback)));
}

void CoroutineHelper::StartYieldWaitRealTimeSecondsCallback(float time, Call callback) {
    World::Current().delays.AfterRealSeconds(time, Guarded(std::move(callback)));
}

void CoroutineHelper::StartYieldWaitFrameEndCallback(Call callback) {
    World::Current().delays.AtFrameEnd(Guarded(std::move(callback)));
}

void CoroutineHelper::StartYieldWaitConditionCallback(conditionCall CallCondition,
                                                      conditionCall CancelCondition, Call callback,
                                                      Call cancelCallback, Call excuteCallback) {
    Await(std::make_shared<Condition>(Condition{std::move(CallCondition), std::move(CancelCondition),
                                                std::move(callback), std::move(cancelCallback),
                                                std::move(excuteCallback)}));
}

void CoroutineHelper::Callback(const Call& callback) {
    try {
        if (callback)
            callback();
    } catch (const std::exception& error) {
        DebugUtil::LogError(std::string("a delayed call: ") + error.what());
    } catch (...) {
        DebugUtil::LogError("a delayed call threw something that is no exception");
    }
}
