/*
 * Checks the path from a recipe's text to finished sound: reading and its error messages, single
 * layers, loudness and peaks, whole renders, and arranged music. Small recipes are written to a
 * file and read back by Read, while the last tests take the recipes of the real content from Ours.
 * Sound is judged by numbers: Power measures one frequency, and Share builds on it to tell how
 * much of the energy lies in a band.
 */
#include "engine/sound/synth/Check.h"
#include "engine/sound/synth/LayerPlayer.h"
#include "engine/sound/synth/Loudness.h"
#include "engine/sound/synth/Render.h"
#include "engine/sound/synth/recipes/Arranger.h"
#include "engine/sound/synth/recipes/RecipeReader.h"

#include <gtest/gtest.h>

#include <fstream>
#include <numbers>

using namespace sound;

namespace {

/// The power of one frequency, over `count` samples.
double Power(std::span<const float> samples, double hertz) {
    // Compares the samples with a cosine and a sine of the frequency and adds both squares, so the
    // phase of the sound does not matter.
    double real = 0, imaginary = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const double turn = 2 * std::numbers::pi * hertz * static_cast<double>(i) / Rate;
        // Fades the stretch in and out, since hard ends would spread a tone over frequencies that
        // it does not contain.
        const double window = 0.5 - 0.5 * std::cos(2 * std::numbers::pi * static_cast<double>(i) /
                                                   static_cast<double>(samples.size()));
        real += window * samples[i] * std::cos(turn);
        imaginary += window * samples[i] * std::sin(turn);
    }
    return real * real + imaginary * imaginary;
}

/// The part of the energy between two frequencies, of all from 40 Hz to 16 kHz.
double Share(std::span<const float> samples, double low, double high) {
    double inside = 0, all = 0;
    // Steps grow by 3 percent, so each stands for a band as wide as its frequency demands; the
    // factor hertz in each part makes up for that. Silence gives 0 / 0, which is not a number and
    // fails the comparisons in the tests.
    for (double hertz = 40; hertz < 16000; hertz *= 1.03) {
        const double part = hertz * Power(samples, hertz);
        all += part;
        inside += hertz >= low && hertz < high ? part : 0;
    }
    return inside / all;
}

// Power and Share need the samples of one ear side by side, but a mix keeps both ears in each
// frame.
std::vector<float> Left(const Mix& mix) {
    std::vector<float> samples;
    for (const Frame& frame : mix.frames)
        samples.push_back(frame[0]);
    return samples;
}

// Only the left ear gets the tone, which counts for the loudness expected below.
Mix Tone(double hertz, float level, float seconds) {
    Mix mix{{}, true, false};
    for (int i = 0; i < static_cast<int>(seconds * Rate); ++i)
        mix.frames.push_back(
            {level * static_cast<float>(std::sin(2 * std::numbers::pi * hertz * i / Rate)), 0});
    return mix;
}

Recipes Read(const std::string& text) {
    const std::filesystem::path folder =
        testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name();
    std::filesystem::create_directories(folder);
    // The stream is closed at the end of this statement, so the file is complete before it is
    // read. Each call replaces the text of the one before.
    std::ofstream(folder / "t.txt") << text << '\n';
    return ReadRecipes(folder);
}

// Read on first use and then shared by all tests of this program. CONTENT has to be a string
// literal, as it is joined to the path by the compiler.
const Recipes& Ours() {
    static const Recipes recipes = ReadRecipes(CONTENT "/sounds");
    return recipes;
}

} // namespace

TEST(RecipeTest, AMistakeIsNamedWithFileLineAndReason) {
    const std::string band = "instrument harp from c4\n pluck 1\nmusic m tempo 90\n section A\n chords ";
    for (const auto& [text, reason] : std::vector<std::pair<std::string, std::string>>{
             {"sound x\n sine 400 decya 0.1", "t.txt:2: unknown word 'decya'"},
             {"sound x\n pluck", "t.txt:2: 'pluck' needs a value"},
             {"sound x loudness loud", "t.txt:1: 'loud' is not a number"},
             {"sound x\n sine 40O", "t.txt:2: '40O' is not a number"},
             {"sound x\n sine h4", "t.txt:2: 'h4' is not a number"},
             {"sound x\n sine c44", "t.txt:2: 'c44' is not a note"},
             {"sound x\n\nsound x", "t.txt:3: a second 'x'"},
             {"sound x like y", "t.txt:1: no sound is called 'y'"},
             {band + "Dx\n harp 1-------\n form A", "'Dx' is not a known chord"},
             {band + "Dm\n form B", "section 'B' is missing"},
             {band + "Dm\n harp c4:3 d4:3\n form A", "harp, bar 1: 6"},
             {band + "Dm\n lute c4:8", "t.txt:6: unknown word 'lute'"}}) {
        // Getting past Read means that the mistake was accepted. Only the reason has to occur in
        // the message, so the rest of its wording is free.
        try {
            Read(text);
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
        }
    }
}

TEST(RecipeTest, ASoundCanBuildOnOneThatIsWrittenLater) {
    const Recipes recipes =
        Read("sound far like near distance 90\n white decay 0.2\nsound near loudness -12\n sine 90");
    const SoundRecipe& far = recipes.sounds.at("far");
    // One layer is its own white noise and the other the sine taken from near, which comes later
    // in the text.
    EXPECT_EQ(far.layers.size(), 2u);
    EXPECT_EQ(far.loudness, -12);
    EXPECT_NE(far.text.find("sine 90"), std::string::npos) << "a change of the other must make this one anew";
}

// The same tone in both ears would have twice the power and measure about 3 dB more, near 0.
TEST(LoudnessTest, MeasuresTheTestToneOfTheStandard) { EXPECT_NEAR(Loudness(Tone(997, 1, 5)), -3.01, 0.1); }

TEST(LoudnessTest, FindsAndLimitsPeaksBetweenTheSamples) {
    Mix mix = Tone(Rate / 4.0, 1, 0.1f);
    // Four samples make one turn, each 45 degrees away from a top. A wave that reads 0.7 there
    // rises to 0.7 / 0.707 = 0.99 between the samples, which a search through the samples alone
    // would miss.
    for (std::size_t i = 0; i < mix.frames.size(); ++i)
        mix.frames[i][0] = i % 4 < 2 ? 0.7f : -0.7f; // the same tone, met beside its tops
    EXPECT_NEAR(std::ranges::max(TruePeaks(mix)), 0.99, 0.03);
    Limit(mix, 0.5f);
    EXPECT_LE(std::ranges::max(TruePeaks(mix)), 0.51f);
    // The lower bound catches a limiter that turns the sound down further than it must.
    EXPECT_GT(std::ranges::max(TruePeaks(mix)), 0.45f);
}

TEST(LayerTest, NotesAreInTune) {
    for (const char* source : {"pluck", "vibe", "saw", "sine"})
        for (const double note : {40, 64, 88}) {
            Layer layer;
            layer.source = source;
            // A pitch of 1 leaves the note to the frequency that is handed to the player.
            layer.pitch.points = {{0, 1}};
            layer.decay = 2;
            layer.hold = 1;
            // Note 69 is 440 Hz and twelve notes double it, so note 40 is 82.4 Hz.
            const double wanted = 440 * std::pow(2, (note - 69) / 12);
            const auto samples = LayerPlayer(layer, {static_cast<float>(wanted), 1}).Play();
            // Skips the attack and takes a long stretch, because 8 cents at note 40 are only 0.38
            // Hz and a short one could not tell them apart.
            const auto part = std::span(samples).subspan(4800, 38400);
            const auto at = [&](double cents) { return Power(part, wanted * std::pow(2, cents / 1200)); };
            EXPECT_GT(at(0), std::max(at(-8), at(8))) << source << ' ' << note;
        }
}

TEST(LayerTest, ASoftNoteIsDuller) {
    Layer layer;
    layer.source = "pluck";
    layer.pitch.points = {{0, 220}};
    layer.decay = 1;
    const auto loud = LayerPlayer(layer, {}).Play(), soft = LayerPlayer(layer, {.force = -14}).Play();
    const auto heights = [](const auto& samples) {
        // A share does not depend on the volume, so this compares the colour of the two notes and
        // not their loudness.
        return Share(std::span(samples).first(9600), 1500, 16000);
    };
    EXPECT_LT(heights(soft), 0.85 * heights(loud));
}

TEST(RenderTest, ALoopHasNoSeamAlsoWhenNothingInItFits) {
    // 310.4 Hz makes no whole number of turns in a loop of 1 s, and the wood struck at 0.95 with a
    // decay of 0.4 rings on past the end. Both must still join up with the beginning.
    const Recipes recipes = Read("sound x loop 1\n sine 310.4 held low 900 swell 1.3,0.9\n"
                                 " saw 310.4 held low 900\n pink held low 900\n wood 500 at 0.95 decay 0.4");
    const SoundRecipe& recipe = recipes.sounds.at("x");
    EXPECT_EQ(Faults(Render(recipe), recipe), std::vector<std::string>{});
}

TEST(RenderTest, FaultsAreFound) {
    const Recipes recipes = Read("sound x loudness -20");
    const SoundRecipe& recipe = recipes.sounds.at("x");
    const auto faults = [&](const Mix& mix) {
        const auto found = Faults(mix, recipe);
        return found.empty() ? "" : found[0];
    };
    // A level of 0.141 is -17 dB and a sine in one ear measures 3 less, so this tone meets the
    // wanted -20. The next two miss it by being too strong and too weak.
    EXPECT_EQ(faults(Tone(1000, 0.141f, 1)), "");
    EXPECT_NE(faults(Tone(1000, 1, 1)).find("peaks"), std::string::npos);
    EXPECT_NE(faults(Tone(1000, 0.05f, 1)).find("loud"), std::string::npos);
    // A quarter of a turn is left over after 1 s, so the end stands at the top of the wave while
    // the beginning is at 0.
    EXPECT_NE(faults(Tone(1000.25, 0.141f, 1)).find("seam"), std::string::npos);
}

TEST(OurSoundsTest, AShotIsACrackThenABodyThenThePlace) {
    for (const char* name : {"shot_crowd", "shot_square", "shot_sniper", "shot_long", "shot_heavy"}) {
        const std::vector<float> samples = Left(Render(Ours().sounds.at(name)));
        // The sound must last at least until from + seconds, here up to 0.9 s, as subspan does not
        // shorten what it is asked for.
        const auto part = [&](double from, double seconds) {
            return std::span(samples).subspan(static_cast<std::size_t>(from * Rate),
                                              static_cast<std::size_t>(seconds * Rate));
        };
        EXPECT_GT(Share(part(0, 0.01), 1500, 16000), 0.3) << name;
        EXPECT_GT(Share(part(0.02, 0.2), 40, 220), 0.3) << name;
        EXPECT_GT(std::ranges::max(part(0.6, 0.3)), 0.002f) << name;
    }
}

/// They give back little below 200 Hz.
TEST(OurSoundsTest, WhatAPlayerMustHearIsHeardOnSmallLoudspeakers) {
    for (const char* name : {"shot_square", "shot_sniper", "shot_long", "shot_heavy", "HitNpc", "HitItem",
                             "YoutongBomb", "PropHitGround"}) {
        const std::vector<float> samples = Left(Render(Ours().sounds.at(name)));
        // Some of these sounds may be shorter than a quarter of a second, and first must not ask
        // for more than there is.
        const auto beginning = std::span(samples).first(std::min<std::size_t>(samples.size(), Rate / 4));
        EXPECT_GT(Share(beginning, 200, 6000), 0.2) << name;
    }
}

TEST(OurSoundsTest, MelodiesFitTheirChords) {
    for (const auto& [name, piece] : Ours().pieces) {
        // Kept apart by instrument, so that the next note in a list is the next one of the same
        // melody.
        std::map<std::string, std::vector<Played>> melodies;
        for (const Played& note : Arrange(piece, Ours()))
            if (note.isMelody)
                melodies[note.instrument].push_back(note);
        const auto fits = [](const Played& note) {
            // Chords hold tones without their octave: pitch 64 is looked up as 64 % 12 = 4.
            return std::ranges::find(note.chord, note.pitch % 12) != note.chord.end();
        };
        for (const auto& [instrument, notes] : melodies)
            for (std::size_t i = 0; i < notes.size(); ++i) {
                const bool isStrong = notes[i].step == 0 || notes[i].step == piece.steps / 2;
                // A strong note may miss the chord if it moves by at most two semitones to one
                // that fits. Over the tones 0, 4 and 7, pitch 65 passes when 64 follows. The last
                // note has no successor and must fit by itself.
                const bool leans = i + 1 < notes.size() &&
                                   std::abs(notes[i + 1].pitch - notes[i].pitch) <= 2 &&
                                   fits(notes[i + 1]); // steps on to a tone of the chord
                EXPECT_TRUE(!isStrong || fits(notes[i]) || leans)
                    << name << ", " << instrument << ", bar " << notes[i].bar + 1 << ", step "
                    << notes[i].step;
            }
    }
}
