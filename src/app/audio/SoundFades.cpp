/*
 * Moves the volumes of sources towards a target, a little with each Step. In and Out both hand an
 * element to Register, which keeps one per source; when the volume reaches maxVolume, which is 0
 * for a fade out, the element goes idle and its end action runs.
 */
#include "app/audio/SoundFades.h"

void SoundFades::In(Source source, float maxVolume, float speed, Action end) {
    if (source)
        source->volume = 0;
    Register({source, maxVolume, speed, SoundElement::Fade::In, std::move(end)});
}

void SoundFades::Out(Source source, float speed, Action end) {
    Register({source, 0, speed, SoundElement::Fade::Out, std::move(end)});
}

/// Places of sources that are gone are used again.
void SoundFades::Register(SoundElement element) {
    if (!element.audioSource)
        return;
    auto place = std::ranges::find(elements_, element.audioSource, &SoundElement::audioSource);
    if (place == elements_.end())
        place = std::ranges::find_if(elements_, [](const SoundElement& each) { return !each.audioSource; });
    if (place == elements_.end())
        elements_.push_back(std::move(element));
    else
        *place = std::move(element);
}

/// End actions may begin other fades.
void SoundFades::Step(float seconds) {
    // Counts by index because an end action may register a fade and make the vector grow, which
    // would invalidate iterators.
    for (std::size_t i = 0; i < elements_.size(); ++i)
        if (elements_[i].audioSource && elements_[i].fade != SoundElement::Fade::None)
            Step(elements_[i], seconds);
}

/// The element is not touched after its end action, which may have moved it.
void SoundFades::Step(SoundElement& element, float seconds) {
    sound::Source& source = *element.audioSource;
    const float step = element.fadeSpeed * seconds;
    const bool isIn = element.fade == SoundElement::Fade::In;
    source.volume =
        isIn ? std::min(source.volume + step, element.maxVolume) : std::max(source.volume - step, 0.0f);
    // Exact comparison works because min and max land on the target itself: 0.95 + 0.1 becomes 1.
    if (source.volume != element.maxVolume)
        return;
    element.fade = SoundElement::Fade::None;
    if (!isIn)
        source.Stop();
    if (const Action callback = std::exchange(element.callback, {}))
        callback();
}
