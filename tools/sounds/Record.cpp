// record FOLDER MISSION..: plays missions and writes what is heard of each into FOLDER, as a WAV file and as
// a list of what begins and ends. Prints how loud it is in LUFS, what is covered by others, and how long
// nothing is heard at all.
#include "sounds/Wav.h"

#include "engine/base/Log.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Source.h"
#include "engine/sound/synth/Loudness.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>
#include <fstream>

namespace {

using sound::Frame;
using sound::Mix;
using sound::Rate;

// That is 0.4 seconds.
constexpr std::size_t Moment = 2 * Rate / 5; ///< frames that one hears as one

// The floor keeps silence finite, at -120 dB.
float Decibels(float factor) { return 20 * std::log10(std::max(factor, 1e-6f)); }

/// Hears each frame of the game, sample by sample, and sees which sources sound.
class Ears : public Component {
public:
    struct Heard {
        std::string clip;
        float volume;
        std::size_t from; ///< frame
    };

    // Takes at most one second of sound per frame. Sources are compared before the new samples are
    // appended, so the length of the recording at that time is the place where this frame's sound
    // begins.
    void OnAfterFrame() override {
        const std::vector<float> next =
            sound::Sounds::Current()->Hear(std::min(1.0, static_cast<double>(GetWorld().clock.realDelta)));
        CompareSources();
        for (std::size_t i = 0; i < next.size(); i += 2)
            all.frames.push_back({next[i], next[i + 1]});
    }

    // Starts the recording anew but keeps sounding_: a source that is already playing is not
    // announced again, though its end will still be listed.
    void Forget() {
        all.frames.clear();
        once.clear();
        list.clear();
    }

    Mix all{{}, false, true};
    std::vector<Heard> once; ///< all that was not repeated
    std::string list;

private:
    // Builds the set of sources that sound now and compares it with that of the last frame. Known
    // ones move over with their first volume and place; what remains in the old set has ended. A
    // clip started again on the same source between two frames is not seen as new.
    void CompareSources() {
        std::map<const sound::Source*, Heard> sounding;
        for (const sound::Source* source : GetWorld().FindAll<sound::Source>()) {
            // A source turned down to zero counts as ended, and begins anew once it is audible.
            if (!source->IsPlaying() || source->volume <= 0)
                continue;
            const auto known = sounding_.find(source);
            // The same source with another clip falls through: the old clip ends and the new one
            // begins.
            if (known != sounding_.end() && known->second.clip == source->clip) {
                sounding.insert(sounding_.extract(known));
                continue;
            }
            sounding[source] = {source->clip, source->volume, all.frames.size()};
            Tell("begins", sounding[source]);
            if (!source->loop)
                once.push_back(sounding[source]);
        }
        // The exchange stores the new set and yields the old one, from which the continuing
        // sources have been extracted, so only ended ones are told.
        for (const auto& [source, heard] : std::exchange(sounding_, std::move(sounding)))
            Tell("  ends", heard);
    }

    void Tell(const char* what, const Heard& heard) {
        // Longer lines are cut at 119 characters, line break included.
        std::array<char, 120> line{};
        // The time is that of the event, not heard.from, so an end is listed when it happens.
        std::snprintf(line.data(), line.size(), "%7.2f %s %s %.2f\n",
                      static_cast<double>(all.frames.size()) / Rate, what, heard.clip.c_str(),
                      static_cast<double>(heard.volume));
        list += line.data();
    }

    std::map<const sound::Source*, Heard> sounding_;
};

// Copies the frames from one place up to another. Both are limited to the end, so a range that
// reaches too far gets shorter or empty; from must not exceed to.
Mix Part(const Mix& mix, std::size_t from, std::size_t to) {
    const auto at = [&](std::size_t i) {
        return mix.frames.begin() + static_cast<std::ptrdiff_t>(std::min(i, mix.frames.size()));
    };
    return {{at(from), at(to)}, false, mix.isStereo};
}

/// How far below all others it stays, at its best moment.
float Cover(const Ears& ears, const Ears::Heard& heard) {
    constexpr float headroom = -3;
    const Mix own = Mix::Of(*sound::Clip::Find(heard.clip));
    float best = -60;
    // Steps a window of 0.4 seconds by 0.1 through the first two seconds at most. The test for 0
    // makes sure that a clip shorter than one window is still measured once.
    for (std::size_t at = 0; at == 0 || at + Moment < std::min<std::size_t>(own.frames.size(), 2 * Rate);
         at += Moment / 4)
        best = std::max(best, Loudness(Part(own, at, at + Moment)) + Decibels(heard.volume) + headroom -
                                  Loudness(Part(ears.all, heard.from + at, heard.from + at + Moment)));
    return best;
}

std::string Covered(const Ears& ears) {
    constexpr float heardBeside = -7;
    std::map<std::string, float> covered;
    for (const Ears::Heard& heard : ears.once)
        if (const float cover = Cover(ears, heard); cover < heardBeside)
            covered[heard.clip] = std::min(covered[heard.clip], cover);
    std::string text;
    for (const auto& [clip, cover] : covered)
        text += " " + clip + " " + std::to_string(std::lround(cover));
    return text;
}

double SecondsOfSilence(const Mix& mix) {
    // Counts frames that are exactly zero, wherever they lie, so this is a sum of pauses and not
    // the longest one. Faint noise does not count.
    return static_cast<double>(std::ranges::count(mix.frames, Frame{})) / Rate;
}

/// Looks on for a while, fires once, takes the first target, and reads the result.
class Listening {
public:
    explicit Listening(std::string mission) : mission_(std::move(mission)) {
        SceneObject& object = ScriptedPlayer::GetWorld().Create("Ears");
        // Without this the listener would be gone when Play loads the mission's scene.
        object.LiveAcrossScenes();
        ears_ = &object.Add<Ears>();
    }

    // Each measurement looks back from the end of the recording, so it must directly follow the
    // run it describes. Forget comes after loading, so that sounds of the loading do not enter the
    // results.
    void Play() {
        player_.LoadMission(mission_);
        ears_->Forget();
        player_.AwaitFight();
        player_.Run(12);
        place_ = Since(8 * Rate, true);
        // Without a weapon nothing is fired, yet the moment is measured all the same to fill its
        // column.
        if (MissionCtrl::Weapon())
            player_.Press("MouseLeft");
        player_.Run(2);
        shot_ = Since(2 * Rate, false);
        player_.Run(4);
        End();
        player_.Run(14);
        result_ = Since(4 * Rate, true);
    }

    void Report(const std::filesystem::path& folder) const {
        const float peak = Decibels(std::ranges::max(TruePeaks(ears_->all)));
        std::printf("%-14s %7.1f %7.1f %7.1f %7.1f %7.1f  %s\n", mission_.c_str(), Value(place_),
                    Value(shot_), Value(result_), Value(peak), SecondsOfSilence(ears_->all),
                    Covered(*ears_).c_str());
        // Shows each line as soon as its mission is done, even when the output goes to a file or
        // pipe.
        std::fflush(stdout);
        WriteWav(folder / (mission_ + ".wav"), ears_->all.Samples(), 2);
        std::ofstream(folder / (mission_ + ".txt")) << ears_->list;
    }

private:
    static double Value(float number) { return static_cast<double>(number); }

    /// Of the last frames: the mean, or else the loudest moment.
    float Since(std::size_t frames, bool isMean) const {
        // The inner minimum prevents an unsigned underflow: if only 3 seconds exist and 8 are
        // asked for, the part begins at 0.
        const std::size_t count = ears_->all.frames.size();
        Mix part = Part(ears_->all, count - std::min(count, frames), count);
        part.isLoop = isMean;
        return Loudness(part);
    }

    /// One who never shows himself is spared.
    void End() try {
        if (const NpcController* target = FirstTarget())
            return player_.Shoot(target->Name());
        player_.Win();
    } catch (const std::runtime_error&) {
        player_.Win();
    }

    static const NpcController* FirstTarget() {
        // The first in list order that still exists, lives and passes CheckTarget; the caller gets
        // a borrowed pointer.
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
            if (npc && npc->IsAlive() && MissionCtrl::Current()->CheckTarget(*npc))
                return npc.Get();
        return nullptr;
    }

    const std::string mission_;
    // Constructed before the constructor's body runs, which then puts the listener into the world.
    ScriptedPlayer player_{{.save = "passed up to 10-30"}};
    Ref<Ears> ears_;
    float place_ = 0, shot_ = 0, result_ = 0;
};

} // namespace

int main(int count, char** words) try {
    if (count < 3)
        throw std::invalid_argument("record FOLDER MISSION..");
    std::filesystem::create_directories(words[1]);
    std::printf("%-14s %7s %7s %7s %7s %7s  %s\n", "", "place", "shot", "result", "peak", "silent",
                "covered, dB");
    for (int i = 2; i < count; ++i) {
        // Every mission gets its own output in memory. Declared before the listening, it is also
        // destroyed after it.
        sound::Sounds speakers(sound::Sounds::Output::Memory);
        Listening listening(words[i]);
        try {
            listening.Play();
        } catch (const std::runtime_error& error) {
            // A failed mission does not stop the others. What was recorded until then is still
            // reported, and levels not yet measured stay 0.
            std::printf("%s: %s\n", words[i], error.what());
        }
        listening.Report(words[1]);
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
