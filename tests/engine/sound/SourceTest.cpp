/*
 * Checks sources both by their state and by the samples that reach the ears. Each test gets packed
 * sounds in a folder of its own, a world and one source. Tests about state alone run without a
 * Sounds object; the others make one that plays into memory and draw sound from it with Hear.
 * Playing, stepping the world and hearing are separate acts, and their order decides what a test
 * observes.
 */
#include "engine/sound/Source.h"

#include "engine/base/Log.h"
#include "engine/files/Resources.h"
#include "engine/sound/Listener.h"
#include "engine/sound/Sounds.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

#include <fstream>
#include <numbers>
#include <thread>

using namespace sound;

namespace {

std::vector<std::int16_t> Tone(int seconds) {
    std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds) * Rate);
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] = static_cast<std::int16_t>(
            20000 * std::sin(2 * std::numbers::pi * 440 * static_cast<double>(i) / Rate));
    return samples;
}

/// Packed content with a beep of half a second and two songs of 40 seconds.
std::filesystem::path MakeContent() {
    // Named after the running test, so that tests running side by side do not share files.
    const std::filesystem::path folder =
        testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name();
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder / "sounds");
    const std::vector<std::int16_t> tone = Tone(40);
    // Half of Rate is half a second of samples, a length that the first test relies on.
    Clip::Write(folder / "sounds/Beep.sound", std::span(tone).first(Rate / 2), 1, 7);
    Clip::Write(folder / "sounds/Song.sound", tone, 1, 7);
    Clip::Write(folder / "sounds/Other song.sound", tone, 1, 7);
    std::ofstream(folder / "sounds/Broken.sound") << "SND1 and nothing else";
    return folder;
}

struct SourceTest : testing::Test {
    // Content comes first, so the files are there before any source plays.
    Resources content{MakeContent()};
    World world;
    Source& source = world.Create("Radio").Add<Source>();

    void SetUp() override { source.clip = "Beep"; }
    void TearDown() override { std::filesystem::remove_all(content.Folder()); }
};

struct Ears {
    double left = 0, right = 0;
};
// Adds up the energy of the next 0.1 s for each ear; left and right samples take turns. Every call
// moves the output on, so a call whose result is dropped still matters: it uses up the sound in
// which a change is under way.
Ears Hear(Sounds& sounds) {
    Ears ears;
    const std::vector<float> heard = sounds.Hear(0.1);
    for (std::size_t i = 0; i < heard.size(); i += 2) {
        ears.left += heard[i] * heard[i];
        ears.right += heard[i + 1] * heard[i + 1];
    }
    return ears;
}

} // namespace

TEST_F(SourceTest, EndsInRealTimeAlsoWhereNobodyHearsIt) {
    // With the clock at a standstill, only real time can bring the beep to its end. It plays 0.4
    // s, the paused second does not count, and 0.2 s more make 0.6, past its length of 0.5.
    world.clock.scale = 0;
    source.Play();
    world.Run(0.4);
    EXPECT_TRUE(source.IsPlaying());
    source.Pause();
    world.Run(1);
    EXPECT_FALSE(source.IsPlaying());
    source.Resume();
    EXPECT_TRUE(source.IsPlaying());
    world.Run(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source.loop = true;
    source.Play();
    world.Run(5);
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SourceTest, AMissingSoundIsSilentAndABrokenOneIsNamed) {
    LogWatch log;
    source.clip = "Nothing";
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    // A file that does not exist is no error, while one that cannot be read is.
    EXPECT_TRUE(log.Errors().empty());
    source.clip = "Broken";
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_TRUE(log.Has("Broken.sound: not a sound"));
}

TEST_F(SourceTest, IsHeardFromWhereItStandsAndEquallyLoudFromAfar) {
    Sounds sounds(Sounds::Output::Memory);
    SceneObject& player = world.Create("Player");
    player.Add<Listener>();
    player.place.SetAngles({0, 90, 0}); // looks along +x: what stands at +z is on the left
    source.Object().place.SetPosition({0, 0, 20});
    source.loop = true;
    source.Play();
    world.Step(0.02);
    const Ears near = Hear(sounds);
    EXPECT_GT(near.left, 2 * near.right);
    EXPECT_LT(near.left, 1000 * near.right) << "the other ear hears nothing";

    source.Object().place.SetPosition({0, 0, 2000});
    world.Step(0.02);
    Hear(sounds); // on the way there
    // A hundred times the distance may change the loudness by a tenth at most.
    EXPECT_NEAR(Hear(sounds).left / near.left, 1, 0.1);

    source.isFlat = true;
    world.Step(0.02);
    Hear(sounds);
    const Ears flat = Hear(sounds);
    EXPECT_NEAR(flat.left, flat.right, 0.01 * flat.left);

    world.Pause(true);
    // The first stretch after a pause may still hold the end of the sound, so only the second must
    // be silent.
    Hear(sounds);
    EXPECT_EQ(Hear(sounds).left, 0);
    world.Pause(false);
    EXPECT_GT(Hear(sounds).left, 0);
    source.Stop();
}

TEST_F(SourceTest, MusicIsReadInTheBackgroundAndObeysBeforeItSounds) {
    Sounds sounds(Sounds::Output::Memory);
    source.clip = "Song";
    source.Play();
    source.Pause();
    Source& other = world.Create("Player").Add<Source>();
    other.clip = "Song";
    other.Play();
    // Reading takes an unknown time on another thread, so this waits for the first sound but gives
    // up after 1000 rounds of 5 ms or more.
    for (int i = 0; i < 1000 && Hear(sounds).left == 0; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        world.Step(0.005);
    }
    EXPECT_GT(Hear(sounds).left, 0);
    world.Step(0.02);
    other.Stop();
    Hear(sounds);
    // Both sources share one song and the first was paused before it had been read. Once the other
    // stops, any sound left would come from the paused one.
    EXPECT_EQ(Hear(sounds).left, 0) << "the paused one plays";
    source.Resume();
    world.Step(0.02);
    EXPECT_GT(Hear(sounds).left, 0);
    source.Stop();
}

TEST_F(SourceTest, APieceThatIsStillAwaitedIsNotForgottenForAnother) {
    Sounds sounds(Sounds::Output::Memory);
    source.clip = "Song";
    source.Play();
    Hear(sounds); // it has been read, and begins with the next frame
    Source& other = world.Create("Player").Add<Source>();
    other.clip = "Other song";
    other.Play();
    // Asking for another song and dropping it at once must not push out the first, which has been
    // read but has not begun.
    other.Stop();
    world.Step(0.02);
    EXPECT_GT(Hear(sounds).left, 0);
    source.Stop();
}

TEST_F(SourceTest, EqualSoundsInOneFrameFollowEachOther) {
    Sounds sounds(Sounds::Output::Memory);
    source.Play();
    // The energy of one beep's beginning, against which the pair is measured.
    const double alone = Hear(sounds).left;
    source.Stop();
    Hear(sounds);
    source.Play();
    Source& other = world.Create("Other").Add<Source>();
    other.clip = source.clip;
    other.Play();
    // No frame has passed since both were started, so only one may sound yet; the step below lets
    // the second begin.
    EXPECT_NEAR(Hear(sounds).left, alone, 0.01 * alone);
    world.Step(0.02);
    EXPECT_NE(Hear(sounds).left, alone) << "the second one never comes";
}

TEST_F(SourceTest, WhatEndsOrPausesDoesNotClick) {
    Sounds sounds(Sounds::Output::Memory);
    source.loop = true;
    for (void (Source::*end)() : {&Source::Pause, &Source::Stop}) {
        source.Play();
        // 440 Hz for 0.0733 s is 32.25 turns, so the end falls near the top of a wave, where a
        // sudden cut would make the largest jump.
        std::vector<float> heard = sounds.Hear(0.0733);
        (source.*end)();
        std::ranges::copy(sounds.Hear(0.1), std::back_inserter(heard));
        float sharpest = 0;
        // Steps by two to compare neighbouring samples of the same ear.
        for (std::size_t i = 2; i < heard.size(); i += 2)
            sharpest = std::max(sharpest, std::abs(heard[i] - heard[i - 2]));
        EXPECT_LT(sharpest, 0.04f);
        EXPECT_EQ(heard.back(), 0);
    }
}
