#include "engine/sound/synth/recipes/Arranger.h"

#include "engine/sound/synth/voices/Units.h"

#include <algorithm>
#include <stdexcept>

namespace sound {
namespace {

using Chord = std::vector<int>; // pitch classes, root first

const std::map<std::string, Chord> Qualities = {
    {"", {0, 4, 7}},         {"m", {0, 3, 7}},     {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
    {"maj7", {0, 4, 7, 11}}, {"m6", {0, 3, 7, 9}}, {"6", {0, 4, 7, 9}},  {"dim", {0, 3, 6}},
    {"m7b5", {0, 3, 6, 10}}, {"sus4", {0, 5, 7}}};
const std::map<std::string, float> Dynamics = {{"pp", -14}, {"p", -9}, {"mp", -6},
                                               {"mf", -3},  {"f", 0},  {"ff", 2}};

/// "Bbmaj7"
Chord ReadChord(const std::string& name) {
    const std::size_t end = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
    const int root = NoteNumber(static_cast<char>(std::tolower(name[0])) + name.substr(1, end - 1) + "4");
    const auto quality = Qualities.find(name.substr(end));
    if (quality == Qualities.end())
        throw std::invalid_argument("'" + name + "' is not a known chord");
    Chord classes = quality->second;
    for (int& interval : classes)
        interval = (root + interval) % 12;
    return classes;
}

/// A bass counts from the root: 1, 3, 5, 7, and 8 for the octave. Others count the tones of the chord
/// upwards.
int ChordTone(const SoundRecipe& instrument, const Chord& chord, int index) {
    int pitch = instrument.from;
    if (instrument.fromRoot) {
        while (pitch % 12 != chord[0])
            ++pitch;
        const auto tone = static_cast<std::size_t>(index) / 2;
        return index == 8 ? pitch + 12 : pitch + (chord.at(tone) - chord[0] + 12) % 12;
    }
    for (;; ++pitch)
        if (std::ranges::find(chord, pitch % 12) != chord.end() && --index == 0)
            return pitch;
}

bool IsPattern(const std::string& word) {
    return word.find_first_not_of("Xxo.-123456789") == std::string::npos;
}

/// One bar of one instrument. Notes: "d5:3" lasts three steps, "d5:3~" trembles, ".:2" is silence.
/// Patterns have a letter for each step: X x o are strokes from loud to soft, of a drum or of the whole
/// chord; digits are chord tones; - lets the last one sound on; . is silence.
class BarReader {
public:
    BarReader(const Piece& piece, const SoundRecipe& instrument, Played note, const Piece::Bar& chords,
              float& dynamic, std::vector<Played>& notes)
        : piece_(piece), instrument_(instrument), note_(std::move(note)), dynamic_(dynamic), notes_(notes) {
        for (const std::string& chord : chords)
            chords_.push_back(ReadChord(chord));
    }

    void Read(const Piece::Bar& words) {
        for (const std::string& word : words) {
            if (const auto dynamic = Dynamics.find(word); dynamic != Dynamics.end())
                dynamic_ = dynamic->second;
            else if (IsPattern(word))
                ReadPattern(word);
            else
                ReadNote(word);
        }
        if (std::abs(step_ - piece_.steps) > 0.01f)
            throw std::invalid_argument(note_.instrument + ", bar " + std::to_string(note_.bar + 1) + ": " +
                                        std::to_string(step_) + " steps");
    }

private:
    void Add(int pitch, float length, float level) {
        note_.step = step_;
        note_.pitch = pitch;
        note_.length = length;
        note_.level = dynamic_ + level;
        notes_.push_back(note_);
    }

    void FindChord() {
        note_.chord =
            chords_.at(static_cast<std::size_t>(step_ / piece_.steps * static_cast<float>(chords_.size())));
    }

    void ReadPattern(const std::string& pattern) {
        for (const char sign : pattern) {
            FindChord();
            if (sign == '-')
                notes_.back().length += 1;
            else if (std::isdigit(sign) != 0)
                Add(ChordTone(instrument_, note_.chord, sign - '0'), 1,
                    std::fmod(step_, piece_.beat) == 0 ? 0 : -2);
            else if (sign != '.')
                Stroke(sign == 'X' ? 0.f : sign == 'o' ? -10.f : -4.f);
            step_ += 1;
        }
    }

    void Stroke(float level) {
        if (instrument_.from == 0)
            Add(0, 1, level);
        else
            for (int tone = 1; tone <= 4; ++tone)
                Add(ChordTone(instrument_, note_.chord, tone), 1, level - 4);
    }

    void ReadNote(const std::string& word) {
        const std::size_t colon = word.find(':');
        const float length = colon == std::string::npos ? 1 : std::stof(word.substr(colon + 1)),
                    end = step_ + length;
        if (word[0] != '.') {
            FindChord();
            note_.isMelody = true;
            Add(NoteNumber(word.substr(0, colon)), length, 0);
            note_.isMelody = false;
            if (word.back() == '~')
                Tremble(length, end);
        }
        step_ = end;
    }

    /// Picked again and again, swelling a little.
    void Tremble(float length, float end) {
        const float stroke = 1 / std::max(1.0f, std::round(60 / piece_.tempo / piece_.beat / 0.085f));
        const int pitch = note_.pitch;
        notes_.back().length = stroke;
        while ((step_ += stroke) < end - 0.01f)
            Add(pitch, stroke, -4 + 3 * std::sin(Tau / 2 * (end - step_) / length));
    }

    const Piece& piece_;
    const SoundRecipe& instrument_;
    Played note_;
    float& dynamic_;
    std::vector<Played>& notes_;
    std::vector<Chord> chords_;
    float step_ = 0;
};

} // namespace

std::vector<Played> Arrange(const Piece& piece, const Recipes& recipes) {
    std::vector<Played> notes;
    std::size_t first = 0;
    for (const std::string& name : piece.form) {
        const auto section = piece.sections.find(name);
        if (section == piece.sections.end() || !section->second.contains("chords"))
            throw std::invalid_argument("section '" + name + "' is missing or has no chords");
        const std::vector<Piece::Bar>& chords = section->second.at("chords");
        for (const auto& [part, bars] : section->second) {
            if (part == "chords")
                continue;
            float dynamic = Dynamics.at("mf");
            for (std::size_t i = 0; i < chords.size(); ++i) { // a short part is repeated
                Played note;
                note.instrument = part;
                note.bar = static_cast<int>(first + i);
                BarReader(piece, recipes.instruments.at(part), note, chords[i], dynamic, notes)
                    .Read(bars[i % bars.size()]);
            }
        }
        first += chords.size();
    }
    return notes;
}

} // namespace sound
