// Pieces of music: chords, melodies and rhythms become notes, notes become a clip.
#include "engine/sound/sound.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>

namespace sound {
namespace {

const std::map<std::string, std::vector<int>> qualities = {
    {"", {0, 4, 7}}, {"m", {0, 3, 7}}, {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}}, {"maj7", {0, 4, 7, 11}},
    {"m6", {0, 3, 7, 9}}, {"6", {0, 4, 7, 9}}, {"dim", {0, 3, 6}}, {"m7b5", {0, 3, 6, 10}}, {"sus4", {0, 5, 7}}};
const std::map<std::string, float> dynamics = {{"pp", -14}, {"p", -9}, {"mp", -6}, {"mf", -3}, {"f", 0}, {"ff", 2}};

std::vector<int> readChord(const std::string& name)  // "Bbmaj7" gives pitch classes, root first
{
    const size_t end = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
    const int root = noteNumber(char(std::tolower(name[0])) + name.substr(1, end - 1) + "4");
    const auto quality = qualities.find(name.substr(end));
    if (quality == qualities.end()) throw std::runtime_error("'" + name + "' is not a known chord");
    std::vector<int> classes = quality->second;
    for (int& interval : classes) interval = (root + interval) % 12;
    return classes;
}

// A bass counts from the root: 1, 3, 5, 7, and 8 for the octave. Others count the tones of the chord upwards.
int chordTone(const Sound& instrument, const std::vector<int>& chord, int index)
{
    int pitch = instrument.from;
    while (instrument.root && pitch % 12 != chord[0]) ++pitch;
    if (instrument.root) return index == 8 ? pitch + 12 : pitch + (chord.at(size_t(index) / 2) - chord[0] + 12) % 12;
    for (;; ++pitch)
        if (std::find(chord.begin(), chord.end(), pitch % 12) != chord.end() && --index == 0) return pitch;
}

// One bar of one instrument. Notes: "d5:3" lasts three steps, "d5:3~" trembles, ".:2" is silence.
// Patterns have a letter for each step: X x o are strokes from loud to soft, of a drum or of the whole chord;
// digits are chord tones; - lets the last one sound on; . is silence.
void readBar(const std::vector<std::string>& words, const Piece& piece, const Sound& instrument, Played note,
             const std::vector<std::vector<int>>& chords, float& dynamic, std::vector<Played>& out)
{
    float step = 0;
    const auto add = [&](int pitch, float length, float level) {
        note.step = step; note.pitch = pitch; note.length = length; note.level = dynamic + level;
        out.push_back(note);
    };
    const auto isPattern = [](const std::string& word) { return word.find_first_not_of("Xxo.-123456789") == std::string::npos; };
    for (const std::string& word : words) {
        if (dynamics.count(word)) { dynamic = dynamics.at(word); continue; }
        for (size_t i = 0; isPattern(word) && i < word.size(); ++i, ++step) {
            const float stroke = word[i] == 'X' ? 0 : word[i] == 'o' ? -10.0f : -4.0f;
            note.chord = chords.at(size_t(step / piece.steps * float(chords.size())));
            if (word[i] == '-') out.back().length += 1;
            else if (std::isdigit(word[i]))
                add(chordTone(instrument, note.chord, word[i] - '0'), 1, std::fmod(step, piece.beat) == 0 ? 0 : -2.0f);
            else if (word[i] != '.')
                for (int tone = 1; tone <= (instrument.from ? 4 : 1); ++tone)
                    add(instrument.from ? chordTone(instrument, note.chord, tone) : 0, 1, stroke - (instrument.from ? 4 : 0));
        }
        if (isPattern(word)) continue;
        const size_t colon = word.find(':');
        const float length = colon == std::string::npos ? 1 : std::stof(word.substr(colon + 1)), end = step + length;
        if (word[0] != '.') {
            note.chord = chords.at(size_t(step / piece.steps * float(chords.size())));
            note.written = true;
            add(noteNumber(word.substr(0, colon)), length, 0);
            note.written = false;
            const float stroke = 1 / std::max(1.0f, std::round(60 / piece.tempo / piece.beat / 0.085f));
            if (word.back() == '~') {  // picked again and again, swelling a little
                out.back().length = stroke;
                while ((step += stroke) < end - 0.01f)
                    add(note.pitch, stroke, -4 + 3 * std::sin(tau / 2 * (end - step) / length));
            }
        }
        step = end;
    }
    if (std::abs(step - piece.steps) > 0.01f)
        throw std::runtime_error(note.instrument + ", bar " + std::to_string(note.bar + 1) + ": "
                                 + std::to_string(step) + " steps");
}

}  // namespace

std::vector<Played> arrange(const Piece& piece, const Recipes& recipes)
{
    std::vector<Played> notes;
    int first = 0;
    for (const std::string& name : piece.form) {
        if (!piece.sections.count(name) || !piece.sections.at(name).count("chords"))
            throw std::runtime_error("section '" + name + "' is missing or has no chords");
        const Piece::Section& section = piece.sections.at(name);
        const auto& bars = section.at("chords");
        for (const auto& [part, texts] : section) {
            float dynamic = dynamics.at("mf");
            for (size_t i = 0; i < bars.size() && part != "chords"; ++i) {  // a short part is repeated
                std::vector<std::vector<int>> chords;
                for (const std::string& chord : bars[i]) chords.push_back(readChord(chord));
                Played note;
                note.instrument = part; note.bar = first + int(i);
                readBar(texts[i % texts.size()], piece, recipes.instruments.at(part), note, chords, dynamic, notes);
            }
        }
        first += int(bars.size());
    }
    return notes;
}

Clip render(const Piece& piece, const Recipes& recipes)
{
    const float stepSeconds = 60 / piece.tempo / piece.beat;
    float steps = 0;
    for (const std::string& name : piece.form) steps += piece.steps * float(piece.sections.at(name).at("chords").size());
    Clip clip{{}, true, true};
    clip.frames.resize(size_t(steps * stepSeconds * rate));

    std::map<std::tuple<std::string, int, int, int>, std::vector<float>> known;  // notes come back in three takes
    Random human(5);
    Played last;
    float strum = 0;
    int take = 0;
    for (const Played& note : arrange(piece, recipes)) {
        const Sound& instrument = recipes.instruments.at(note.instrument);
        strum = note.instrument == last.instrument && note.bar == last.bar && note.step == last.step ? strum + 0.011f : 0;
        last = note;
        auto& samples = known[{note.instrument, note.pitch, int(note.length * 12), take = (take + 1) % 3}];
        if (samples.empty())
            for (const Layer& layer : instrument.layers)
                for (const float start : layer.starts) {
                    const size_t delay = size_t(start * rate);
                    const float pitch = note.pitch ? hertz(note.pitch) : 1;
                    const auto more = play(layer, {pitch, note.length * stepSeconds, uint32_t(known.size() + delay)});
                    samples.resize(std::max(samples.size(), delay + more.size()));
                    for (size_t k = 0; k < more.size(); ++k) samples[delay + k] += more[k] * factor(layer.gain);
                }
        const float step = float(note.bar) * piece.steps + note.step + (std::fmod(note.step, 2.0f) == 1 ? piece.swing : 0);
        const float at = step * stepSeconds + strum + 0.003f * (1 + human.next());
        mix(clip, samples, size_t(at * rate), instrument.gain + note.level + human.next(), instrument.pan);
    }
    finish(clip, piece);
    return clip;
}

}  // namespace sound
