#pragma once

#include <map>
#include <string>
#include <vector>

namespace sound {

/// A value that moves: "160>70@0.03>45" starts at 160, is 70 after 0.03 s and 45 when the sound ends.
struct Curve {
    struct Point {
        float time, value;
    };
    std::vector<Point> points;

    bool IsSet() const { return !points.empty(); }
    float At(float time) const;
};

/// One line of a recipe. Seconds, Hertz and decibels.
struct Layer {
    std::string source;
    Curve pitch, low, high, band;
    std::vector<float> starts{0}; ///< together a phrase: they share the chance in their pitch
    std::vector<float> tune;      ///< multiples of the pitch, one for each start
    std::vector<float> vibrato;   ///< rate, depth
    std::vector<float> swell;     ///< rate, depth, phase
    float attack = 0.001f, hold = 0, decay = 0.1f, release = 0.08f, gain = 0, drive = 0, pan = 0, width = 0;
    float amp = 0; ///< like drive, but before the filters: an amplifier and its loudspeaker
    float narrow = 0.7f, bright = 0.5f, vary = 0, every = 0, scatter = 0, over = 1;
    bool held = false; ///< lasts as long as the note, or as the loop
};

/// Also an instrument: its pitches are then multiples of the played note.
struct SoundRecipe {
    std::vector<Layer> layers;
    std::string room;
    float wet = -12, distance = 0, loop = 0, loudness = -20, drive = 0, gain = 0, pan = 0;
    float late = 0; ///< silence before it begins
    bool isStereo = false;
    bool fromRoot = false; ///< an instrument that counts chord tones from the root
    int from = 0;          ///< lowest chord tone of an instrument, 0 for drums
    std::string text;      ///< as written, with all it builds on
};

struct Piece : SoundRecipe {
    using Bar = std::vector<std::string>;
    using Section = std::map<std::string, std::vector<Bar>>; ///< the chords, and each instrument
    std::map<std::string, Section> sections;
    std::vector<std::string> form;
    float tempo = 110, steps = 8, beat = 2, swing = 0; ///< a beat and a bar have so many steps
};

struct Recipes {
    std::map<std::string, SoundRecipe> sounds, instruments;
    std::map<std::string, Piece> pieces;
};

} // namespace sound
