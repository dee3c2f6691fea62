/*
 * Plays music through one source and sounds through two pools, one flat and one placed in the
 * world. A sound's enum value is turned into a clip name, then a source that is not playing is
 * reused, or a new one is made when all are busy. The music and sound switches are read from the
 * preferences at the start and checked before anything new is played. Changes of the mission's
 * state pause or resume what plays and mute placed sounds outside the fight, while each frame
 * moves the fades on.
 */
#include "app/audio/AudioManager.h"

#include "app/ModeRules.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/settings/ConstsHelper.h"
#include "engine/files/Preferences.h"

FIELDS(MusicElement, audioClip, maxVolume, parts)
FIELDS(AudioManager, listener, MusicSource, SoundSource, SoundSource3D, uiMusic, gameMusicList, uiSounds,
       gameSounds)

using namespace ConstsHelper::LocalRecorderKey;

namespace {

constexpr std::string_view ListenerTemplate = "Prefabs/Listener";
// A fade from 0 to a maximum of 0.5 takes five seconds.
constexpr float MusicFadeSpeed = 0.1f; ///< volume a second
constexpr float BehindResult = 0.7f;   ///< volume of a place

/// Nothing for a place behind the end of the list.
template <class Sound> std::string_view NameIn(const std::vector<std::string>& clips, Sound sound) {
    // A negative value becomes a huge index through the cast and so gives an empty name as well.
    const auto index = static_cast<std::size_t>(sound);
    return index < clips.size() ? std::string_view(clips[index]) : std::string_view();
}

// Logs a clip that cannot be found and gives an empty name for it. As the name is looked up before
// the sound switch is checked, the error appears even with sounds off.
template <class Sound> std::string ClipOf(const std::vector<std::string>& clips, Sound sound) {
    const std::string_view clip = NameIn(clips, sound);
    if (sound::Clip::Find(clip))
        return std::string(clip);
    DebugUtil::LogError(std::string(NameOf(sound)) + " null!!!");
    return {};
}

AudioManager::Source FreeSource(std::vector<AudioManager::Source>& pool) {
    // Sources that no longer exist must go first, because the search below dereferences each one
    // that is left.
    std::erase_if(pool, [](const auto& source) { return !source; });
    const auto free = std::ranges::find_if(pool, [](const auto& source) { return !source->IsPlaying(); });
    return free == pool.end() ? AudioManager::Source() : *free;
}

// `source` must not be null. Clip, loop and volume are set before the start, so the sound begins
// with them.
AudioManager::Source Play(AudioManager::Source source, const std::string& clip, bool loop, float volume,
                          double from = 0) {
    source->clip = clip;
    source->loop = loop;
    source->volume = volume;
    source->Play(from);
    return source;
}

} // namespace

void AudioManager::OnCreated() {
    // A listener set in the scene is kept. Otherwise one is cloned from the template as a child of
    // this object. It stays null when there is no template, which GetVolumeRatio and
    // SetListenerEnable allow for.
    if (!listener)
        if (SceneObject* original = GetWorld().templates.Find(ListenerTemplate))
            listener = GetWorld().Clone(*original, &Object()).Get<sound::Listener>();
    // Both switches are on until the player has stored something else.
    music_ = Preferences::Current().GetInt(Music_Key, 1) == 1;
    sound_ = Preferences::Current().GetInt(Sound_Key, 1) == 1;
    Listen(EngineNotifications::MissionStateChanged, &AudioManager::MissionStateChangedCallback);
}

void AudioManager::OnFrame() {
    StepMusic();
    fades_.Step(GetWorld().clock.delta);
}

void AudioManager::StepMusic() {
    if (!musicFadeIn_ || !MusicSource)
        return;
    // The minimum makes the volume land exactly on musicMaxVolume_, so the comparison below then
    // ends the fade.
    MusicSource->volume =
        std::min(MusicSource->volume + MusicFadeSpeed * GetWorld().clock.delta, musicMaxVolume_);
    musicFadeIn_ = MusicSource->volume < musicMaxVolume_;
}

void AudioManager::SetSound(bool on) {
    sound_ = on;
    Preferences::Current().SetInt(Sound_Key, on);
    // Sounds that are playing are silenced, not stopped. New ones are held back by the check of
    // sound_ in the play methods.
    EachSource([on](sound::Source& source) { source.volume = on ? 1.0f : 0.0f; });
}

void AudioManager::SetMusic(bool on) {
    // Set before UnPauseMusic, which may start uiMusic through PlayMusicFade, and that does
    // nothing while music_ is false.
    music_ = on;
    Preferences::Current().SetInt(Music_Key, on);
    on ? UnPauseMusic() : PauseMusic();
}

// Visits the two pools and passes over sources that are gone. MusicSource is in neither, so the
// music is not touched.
void AudioManager::EachSource(const std::function<void(sound::Source&)>& call) const {
    for (const auto* pool : {&sources2D_, &sources3D_})
        for (const Source& source : *pool)
            if (source)
                call(*source);
}

void AudioManager::PlaySound(UISound sound, bool loop, float volume) {
    PlaySound2D(ClipOf(uiSounds, sound), loop, volume);
}

void AudioManager::PlaySound(GameSound sound, bool loop, float volume) {
    PlaySound2D(ClipOf(gameSounds, sound), loop, volume);
}

// Gives null when sounds are off or the clip is unknown, so a caller that keeps the source must
// check it.
AudioManager::Source AudioManager::PlaySound2D(const std::string& clip, bool loop, float volume) {
    if (!sound_ || !sound::Clip::Find(clip))
        return nullptr;
    const Source free = FreeSource(sources2D_);
    return Play(free ? free : NewFlatSource(), clip, loop, volume);
}

// Called when no source is free, so the pool grows to as many as have to play at once.
AudioManager::Source AudioManager::NewFlatSource() {
    const std::string number = std::to_string(sources2D_.size() + 1);
    // The count of zeros is the comparison itself, 1 or 0: "7" becomes "07", and "12" stays as it
    // is.
    SceneObject& object =
        GetWorld().Create("AudioSource_" + std::string(number.size() < 2, '0') + number, &Object());
    auto& source = object.Add<sound::Source>();
    source.isFlat = true;
    return sources2D_.emplace_back(&source);
}

void AudioManager::PlaySound3D(GameSound sound, glm::vec3 position, bool loop, float volume) {
    PlaySound3D(ClipOf(gameSounds, sound), position, loop, volume);
}

AudioManager::Source AudioManager::PlaySound3D(const std::string& clip, glm::vec3 position, bool loop,
                                               float volume) {
    if (!sound_ || !sound::Clip::Find(clip))
        return nullptr;
    Source source = FreeSource(sources3D_);
    // SoundSource3D serves as the pattern, and the clone gets the same parent. Without a pattern
    // and without a free source nothing is played.
    if (!source && SoundSource3D) {
        const SceneObject& original = SoundSource3D->Object();
        source = GetWorld().Clone(original, original.Parent()).Get<sound::Source>();
        sources3D_.push_back(source);
    }
    if (!source)
        return nullptr;
    source->GetPlace().SetPosition(position);
    // The distance is weighed once, at the start. A sound that goes on is not adjusted here when
    // the listener moves.
    return Play(source, clip, loop, volume * GetVolumeRatio(position));
}

// Plays on a source that the caller brings, without taking one from the pools. The callback is
// handed on only with a fade; without one it is not called.
void AudioManager::PlaySound(Source source, GameSound sound, bool loop, float volume, bool fadeIn,
                             float fadeInSpeed, Action callback) {
    if (!sound_ || !source)
        return;
    source->clip = ClipOf(gameSounds, sound);
    source->loop = loop;
    source->volume = volume;
    if (fadeIn)
        RegisterSoundFadeIn(source, volume, fadeInSpeed, std::move(callback));
    source->Play();
}

// With a fade the source is left to the fade, which also gets the callback. Without one the source
// stops at once and the callback is not called.
void AudioManager::StopSound(Source source, bool fadeOut, float fadeOutSpeed, Action callback) {
    if (fadeOut)
        RegisterSoundFadeOut(source, fadeOutSpeed, std::move(callback));
    else if (source)
        source->Stop();
}

void AudioManager::StopSound(GameSound sound) {
    // Uses NameIn and not ClipOf, so a missing clip is not logged here. Sources are matched by
    // clip name, so any pooled sound with the same clip stops too.
    EachSource([clip = NameIn(gameSounds, sound)](sound::Source& source) {
        if (source.IsPlaying() && source.clip == clip)
            source.Stop();
    });
}

void AudioManager::StopAllSound() {
    EachSource([](sound::Source& source) { source.Stop(); });
}

// Looks at the flat pool alone, where interface sounds are played.
bool AudioManager::CheckClipPlaying(UISound sound) const {
    return std::ranges::any_of(sources2D_, [clip = NameIn(uiSounds, sound)](const Source& source) {
        return source && source->IsPlaying() && source->clip == clip;
    });
}

// Loops are turned down and run on silently. Sounds that play once are left to end by themselves.
void AudioManager::PauseSounds() {
    EachSource([](sound::Source& source) {
        if (source.loop && source.IsPlaying())
            source.volume = 0;
    });
}

void AudioManager::UnPauseSounds() {
    EachSource([](sound::Source& source) {
        // Restores the volume but starts nothing: a loop that was stopped stays silent.
        if (source.loop && !source.clip.empty())
            source.volume = 1;
    });
}

float AudioManager::GetVolumeRatio(glm::vec3 position) const {
    if (isMute3D_)
        return 0;
    if (!listener)
        return 1;
    const float distance = glm::distance(listener->GetPlace().Position(), position);
    // Falls by a tenth every 10 units: at 35 the step is 3 and the ratio 0.7. From 90 on it stays
    // at 0.1. The distance is capped before the cast, because a float too large for an int has no
    // defined result.
    const int step = std::min(static_cast<int>(std::min(distance, 1000.0f)) / 10, 9);
    return static_cast<float>(10 - step) / 10;
}

void AudioManager::SetListenerEnable(bool on) {
    if (listener)
        listener->SetEnabled(on);
}

void AudioManager::PlayMusic(const std::string& clip) { PlayMusic(clip, 0); }

void AudioManager::PlayMusic(const std::string& clip, double from) {
    if (!music_ || clip.empty() || !MusicSource)
        return;
    if (!sound::Clip::Find(clip))
        DebugUtil::LogError(clip + " null!!!");
    // Keeps the volume that the source has, so the 0 set by PlayMusicFade survives and the fade
    // can rise from it.
    Play(MusicSource, clip, true, MusicSource->volume, from);
}

void AudioManager::PlayMusicFade(const MusicElement& music) {
    if (!music_ || music.audioClip.empty() || !MusicSource)
        return;
    MusicSource->volume = 0;
    const sound::Clip* clip = sound::Clip::Find(music.audioClip);
    // Each call begins one part further on, whichever music it is. With 4 parts and a clip of 120
    // seconds, successive starts lie 30 seconds apart and wrap around to 0 after 90. `parts` must
    // not be 0, as it divides here.
    const double share = static_cast<double>(musicPart_++ % music.parts) / music.parts;
    PlayMusic(music.audioClip, clip ? share * clip->Seconds() : 0);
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

// Without a clip there is nothing to resume, so the interface music fades in. Otherwise the music
// goes on from where it was paused.
void AudioManager::UnPauseMusic() {
    if (!MusicSource || MusicSource->clip.empty())
        PlayMusicFade(uiMusic);
    else
        MusicSource->Resume();
}

void AudioManager::MissionStateChangedCallback(MissionState, MissionState current) {
    // In a run, Pass counts as fight, so sounds and music go on after a won station.
    const bool isFight =
        current == MissionState::Sniping || (current == MissionState::Pass && ModeRules::Current().isRun);
    const bool isPlayed = isFight || current == MissionState::Briefing;
    const bool isOver = current == MissionState::Pass || current == MissionState::Fail;
    // Placed sounds are muted in the briefing too. GetVolumeRatio reads this when a sound starts,
    // so it does not change one that is already playing.
    isMute3D_ = !isFight;
    // isPlayed is asked first: Pass gives 1 in a run and 0.7 in other modes. Fail gives 0.7, and
    // states that are neither played nor over give 0.
    placeVolume_ = isPlayed ? 1 : isOver ? BehindResult : 0;
    if (!isPlayed) {
        PauseMusic();
        PauseSounds();
        return;
    }
    // Neither resuming the music nor UnPauseSounds looks at the switches, so without these checks
    // a new briefing would bring back what the player has turned off.
    if (music_)
        UnPauseMusic();
    if (sound_)
        UnPauseSounds();
}
