#pragma once

#include "app/audio/SoundFades.h"
#include "core/Sounds.h"
#include "core/TSingleton.h"
#include "core/Types.h"
#include "engine/sound/Listener.h"
#include "engine/sound/Source.h"

struct MusicElement {
    std::string audioClip;
    float maxVolume = 1;
    int parts = 1; ///< equally long; each time the next one begins
    const FieldList& Fields() const;
};

/// Every sound and the music. Sounds that play at once have sources of their own, which are used again. In
/// the room a sound grows softer in ten steps of 10 metres from the listener. Clips are resources in
/// `sounds`; one that is missing is named in the log and heard as silence. The two switches last.
class AudioManager : public TSingleton<AudioManager> {
public:
    using Action = std::function<void()>;
    using Source = Ref<sound::Source>;

    // Authored.
    Ref<sound::Listener> listener; ///< without one, that of the template "Prefabs/Listener"
    Source MusicSource, SoundSource;
    Source SoundSource3D; ///< what sources in the room are cloned from
    MusicElement uiMusic;
    std::vector<MusicElement> gameMusicList; ///< by night, by day, candy defence, racing
    std::vector<std::string> uiSounds;       ///< clips in the order of UISound
    std::vector<std::string> gameSounds;     ///< in the order of GameSound

    bool Sound() const { return sound_; }
    void SetSound(bool on);
    bool Music() const { return music_; }
    void SetMusic(bool on);

    void PlaySound(UISound sound, bool loop = false, float volume = 1);
    void PlaySound(GameSound sound, bool loop = false, float volume = 1);
    /// Null when the switch is off or there is no clip.
    Source PlaySound2D(const std::string& clip, bool loop = false, float volume = 1);
    void PlaySound3D(GameSound sound, glm::vec3 position, bool loop = false, float volume = 1);
    Source PlaySound3D(const std::string& clip, glm::vec3 position, bool loop = false, float volume = 1);
    /// On a source of the caller's own; with a speed (volume a second) it fades in.
    void PlaySound(Source source, GameSound sound, bool loop, float volume, bool fadeIn = false,
                   float fadeInSpeed = 1, Action callback = {});
    void StopSound(Source source, bool fadeOut = false, float fadeOutSpeed = 1, Action callback = {});
    void StopSound(GameSound sound);
    void StopAllSound();
    bool CheckClipPlaying(UISound sound) const;
    void PauseSounds();   ///< silences what loops
    void UnPauseSounds(); ///< brings it back
    float GetVolumeRatio(glm::vec3 position) const;
    float PlaceVolume() const { return sound_ ? placeVolume_ : 0; } ///< of what a place sounds like

    void PlayMusic(const std::string& clip); ///< as loud as the last one
    void PlayMusicFade(const MusicElement& music);
    void StopMusic();
    void PauseMusic();
    void UnPauseMusic(); ///< where it was paused; the music of the menus when there was none

    void SetListenerEnable(bool on); ///< off: the ears stay where they are

    void RegisterSoundFadeIn(Source source, float maxVolume, float fadeInSpeed, Action callback = {}) {
        fades_.In(source, maxVolume, fadeInSpeed, std::move(callback));
    }
    void RegisterSoundFadeOut(Source source, float fadeOutSpeed, Action callback = {}) {
        fades_.Out(source, fadeOutSpeed, std::move(callback));
    }

    void OnCreated() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void EachSource(const std::function<void(sound::Source&)>& call) const; ///< of both pools
    Source NewFlatSource();
    void StepMusic();
    void PlayMusic(const std::string& clip, double from);

    std::vector<Source> sources2D_, sources3D_;
    SoundFades fades_;
    float musicMaxVolume_ = 1;
    int musicPart_ = 0;
    bool musicFadeIn_ = false;
    bool isMute3D_ = false;
    float placeVolume_ = 0;
    bool sound_ = true, music_ = true;
};
