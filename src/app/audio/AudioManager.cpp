#include "app/audio/AudioManager.h"

#include "app/GameController.h"
#include "core/DebugUtil.h"
#include "core/EngineNotifications.h"
#include "core/scene/GameObjectUtil.h"
#include "core/settings/ConstsHelper.h"
#include "engine/files/Preferences.h"

FIELDS(MusicElement, audioClip, maxVolume)
FIELDS(AudioManager, listener, MusicSource, SoundSource, SoundSource3D, uiMusic, gameMusicList, uiSounds,
       gameSounds)

using namespace ConstsHelper::LocalRecorderKey;

namespace {

constexpr std::string_view ListenerTemplate = "Prefabs/Listener";
constexpr float MusicFadeSpeed = 0.1f; ///< volume a second

bool IsSilenced(const Ref<sound::Source>& source) { return source && source->loop && !source->clip.empty(); }

} // namespace

void AudioManager::OnCreated() {
    if (!listener)
        if (SceneObject* original = GetWorld().templates.Find(ListenerTemplate))
            listener = GetWorld().Clone(*original, &Object()).Get<sound::Listener>();
    music_ = Preferences::Current().GetInt(Music_Key, 1) == 1;
    sound_ = Preferences::Current().GetInt(Sound_Key, 1) == 1;
    EngineNotifications::MissionStateChanged.Add({this, &AudioManager::MissionStateChangedCallback});
}

void AudioManager::OnDestroyed() {
    EngineNotifications::MissionStateChanged.Remove({this, &AudioManager::MissionStateChangedCallback});
}

void AudioManager::OnFrame() {
    StepMusic();
    for (std::size_t i = 0; i < fades_.size(); ++i)
        if (fades_[i].audioSource && fades_[i].fade != SoundElement::Fade::None)
            StepFade(fades_[i]);
}

void AudioManager::StepMusic() {
    if (!musicFadeIn_ || !MusicSource)
        return;
    MusicSource->volume =
        std::min(MusicSource->volume + MusicFadeSpeed * GetWorld().clock.delta, musicMaxVolume_);
    musicFadeIn_ = MusicSource->volume < musicMaxVolume_;
}

/// The end action may begin another fade, so the element is not touched after it.
void AudioManager::StepFade(SoundElement& element) {
    sound::Source& source = *element.audioSource;
    const float step = element.fadeSpeed * GetWorld().clock.delta;
    const bool isIn = element.fade == SoundElement::Fade::In;
    source.volume =
        isIn ? std::min(source.volume + step, element.maxVolume) : std::max(source.volume - step, 0.0f);
    if (source.volume != (isIn ? element.maxVolume : 0))
        return;
    element.fade = SoundElement::Fade::None;
    if (!isIn)
        source.Stop();
    if (const Action callback = std::exchange(element.callback, {}))
        callback();
}

void AudioManager::SetSound(bool on) {
    sound_ = on;
    Preferences::Current().SetInt(Sound_Key, on);
    for (const auto* pool : {&sources2D_, &sources3D_})
        for (const Source& source : *pool)
            if (source)
                source->volume = on ? 1.0f : 0.0f;
}

void AudioManager::SetMusic(bool on) {
    music_ = on;
    Preferences::Current().SetInt(Music_Key, on);
    on ? UnPauseMusic() : PauseMusic();
}

const std::string& AudioManager::ClipOf(const std::vector<std::string>& clips, std::size_t index,
                                        std::string_view name) const {
    static const std::string none;
    if (index < clips.size() && !clips[index].empty())
        return clips[index];
    DebugUtil::LogError(std::string(name) + " null!!!");
    return none;
}

void AudioManager::PlaySound(UISound sound, bool loop, float volume) {
    PlaySound2D(ClipOf(uiSounds, static_cast<std::size_t>(sound), NameOf(sound)), loop, volume);
}

void AudioManager::PlaySound(GameSound sound, bool loop, float volume) {
    PlaySound2D(ClipOf(gameSounds, static_cast<std::size_t>(sound), NameOf(sound)), loop, volume);
}

AudioManager::Source AudioManager::FreeSource(std::vector<Source>& pool) const {
    std::erase_if(pool, [](const Source& source) { return !source; });
    const auto free = std::ranges::find_if(pool, [](const Source& source) { return !source->IsPlaying(); });
    return free == pool.end() ? Source() : *free;
}

AudioManager::Source AudioManager::Play(Source source, const std::string& clip, bool loop, float volume) {
    source->clip = clip;
    source->loop = loop;
    source->volume = volume;
    source->Play();
    return source;
}

AudioManager::Source AudioManager::PlaySound2D(const std::string& clip, bool loop, float volume) {
    if (!sound_ || clip.empty())
        return nullptr;
    Source source = FreeSource(sources2D_);
    if (!source) {
        const std::string number = std::to_string(sources2D_.size() + 1);
        source = &GetWorld()
                      .Create("AudioSource_" + std::string(number.size() < 2, '0') + number, &Object())
                      .Add<sound::Source>();
        source->isFlat = true;
        sources2D_.push_back(source);
    }
    return Play(source, clip, loop, volume);
}

void AudioManager::PlaySound3D(GameSound sound, glm::vec3 position, bool loop, float volume) {
    PlaySound3D(ClipOf(gameSounds, static_cast<std::size_t>(sound), NameOf(sound)), position, loop, volume);
}

AudioManager::Source AudioManager::PlaySound3D(const std::string& clip, glm::vec3 position, bool loop,
                                               float volume) {
    if (!sound_ || clip.empty())
        return nullptr;
    Source source = FreeSource(sources3D_);
    if (!source && SoundSource3D)
        sources3D_.push_back(source = GetWorld()
                                          .Clone(SoundSource3D->Object(), SoundSource3D->Object().Parent())
                                          .Get<sound::Source>());
    if (!source)
        return nullptr;
    source->GetPlace().SetPosition(position);
    return Play(source, clip, loop, volume * GetVolumeRatio(position));
}

void AudioManager::PlaySound(Source source, GameSound sound, bool loop, float volume, bool fadeIn,
                             float fadeInSpeed, Action callback) {
    if (!sound_ || !source)
        return;
    source->clip = ClipOf(gameSounds, static_cast<std::size_t>(sound), NameOf(sound));
    source->loop = loop;
    source->volume = volume;
    if (fadeIn)
        RegisterSoundFadeIn(source, volume, fadeInSpeed, std::move(callback));
    source->Play();
}

void AudioManager::StopSound(Source source, bool fadeOut, float fadeOutSpeed, Action callback) {
    if (fadeOut)
        RegisterSoundFadeOut(source, fadeOutSpeed, std::move(callback));
    else if (source)
        source->Stop();
}

void AudioManager::StopSound(GameSound sound) {
    const std::string& clip = ClipOf(gameSounds, static_cast<std::size_t>(sound), NameOf(sound));
    for (const auto* pool : {&sources2D_, &sources3D_})
        for (const Source& source : *pool)
            if (source && source->IsPlaying() && source->clip == clip)
                source->Stop();
}

void AudioManager::StopAllSound() {
    for (const auto* pool : {&sources2D_, &sources3D_})
        for (const Source& source : *pool)
            if (source)
                source->Stop();
}

bool AudioManager::CheckClipPlaying(UISound sound) const {
    const auto index = static_cast<std::size_t>(sound);
    return index < uiSounds.size() && std::ranges::any_of(sources2D_, [&](const Source& source) {
               return source && source->IsPlaying() && source->clip == uiSounds[index];
           });
}

void AudioManager::PauseSounds() {
    for (const auto* pool : {&sources2D_, &sources3D_})
        for (const Source& source : *pool)
            if (IsSilenced(source) && source->IsPlaying())
                source->volume = 0;
}

void AudioManager::UnPauseSounds() {
    for (const auto* pool : {&sources2D_, &sources3D_})
        for (const Source& source : *pool)
            if (IsSilenced(source))
                source->volume = 1;
}

float AudioManager::GetVolumeRatio(glm::vec3 position) const {
    if (isMute3D_)
        return 0;
    if (!listener)
        return 1;
    const float distance = glm::distance(listener->GetPlace().Position(), position);
    const int step = std::min(static_cast<int>(std::min(distance, 1000.0f)) / 10, 9);
    return static_cast<float>(10 - step) / 10;
}

void AudioManager::PlayMusicFade(const MusicElement& music) {
    if (!music_ || music.audioClip.empty() || !MusicSource)
        return;
    Play(MusicSource, music.audioClip, true, 0);
    musicMaxVolume_ = music.maxVolume;
    musicFadeIn_ = true;
}

void AudioManager::StopMusic() {
    if (MusicSource && MusicSource->IsPlaying())
        MusicSource->Stop();
}

void AudioManager::PauseMusic() {
    if (MusicSource && MusicSource->IsPlaying())
        MusicSource->Pause();
}

void AudioManager::UnPauseMusic() {
    if (!MusicSource || MusicSource->clip.empty())
        PlayMusicFade(uiMusic);
    else
        MusicSource->Resume();
}

void AudioManager::RegisterSoundFadeIn(Source source, float maxVolume, float fadeInSpeed, Action callback) {
    if (source)
        source->volume = 0;
    Register({source, maxVolume, fadeInSpeed, SoundElement::Fade::In, std::move(callback)});
}

void AudioManager::RegisterSoundFadeOut(Source source, float fadeOutSpeed, Action callback) {
    Register({source, 0, fadeOutSpeed, SoundElement::Fade::Out, std::move(callback)});
}

/// A source has one fade; places of sources that are gone are used again.
void AudioManager::Register(SoundElement element) {
    if (!element.audioSource)
        return;
    auto place = std::ranges::find(fades_, element.audioSource, &SoundElement::audioSource);
    if (place == fades_.end())
        place = std::ranges::find_if(fades_, [](const SoundElement& each) { return !each.audioSource; });
    if (place == fades_.end())
        fades_.push_back(std::move(element));
    else
        *place = std::move(element);
}

void AudioManager::MissionStateChangedCallback(MissionState, MissionState current) {
    const bool isAgent = EngineNotifications::currentMode() == MissionType::Agent;
    const bool isFight = current == MissionState::Sniping || (isAgent && current == MissionState::Pass);
    isMute3D_ = !isFight;
    if (!isFight && current != MissionState::Briefing) {
        PauseMusic();
        PauseSounds();
        return;
    }
    if (music_)
        UnPauseMusic();
    if (sound_)
        UnPauseSounds();
}
