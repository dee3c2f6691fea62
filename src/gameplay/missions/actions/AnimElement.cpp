#include "gameplay/missions/actions/AnimElement.h"

#include "core/GameUtil.h"

FIELDS(AnimElement::AnimParam, once, id, duration)
FIELDS(AnimElement, mode, time, animParams)

int AnimElement::GetFirstAnimIndex() const {
    return mode == Mode::RandomPlay ? GameUtil::GetRandom(0, static_cast<int>(animParams.size())) : 0;
}

int AnimElement::GetNextAnimIndex(int index) const {
    const int count = static_cast<int>(animParams.size());
    if (mode == Mode::RandomPlay)
        return GameUtil::GetRandom(0, count);
    for (int step = 1; step <= count; ++step) {
        const int next = (index + step) % count;
        if (animParams[static_cast<std::size_t>(next)].Able)
            return next;
    }
    return -1;
}

bool AnimPlayback::Step(AnimElement& element, IBehaviorAble& actor, float seconds) {
    timer += seconds;
    if (timer >= element.time || index < 0) {
        *this = {};
        return false;
    }
    if (timerAnim > 0) {
        timerAnim -= seconds;
        return true;
    }
    AnimElement::AnimParam& current = element.animParams.at(static_cast<std::size_t>(index));
    if (current.once)
        current.Able = false;
    actor.ChangeAnim(current.id);
    timerAnim = current.duration;
    index = element.GetNextAnimIndex(index);
    return true;
}
