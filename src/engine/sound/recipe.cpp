// Reads recipes, and renders single sounds.
#include "engine/sound/sound.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

namespace sound {
namespace {

std::vector<std::string> split(const std::string& text, char mark)
{
    std::vector<std::string> parts;
    std::istringstream in(text);
    for (std::string part; std::getline(in, part, mark);)
        if (!part.empty()) parts.push_back(part);
    return parts;
}

void read(const std::string& word, std::string& value) { value = word; }
void read(const std::string& word, int& value) { value = noteNumber(word); }
void read(const std::string& word, float& value)  // a number, or the frequency of a note
{
    size_t used = 0;
    if (word.find_first_of("abcdefg") == 0) { value = hertz(noteNumber(word)); return; }
    try { value = std::stof(word, &used); } catch (const std::exception&) {}
    if (used == 0 || used != word.size()) throw std::runtime_error("'" + word + "' is not a number");
}
void read(const std::string& word, std::vector<float>& values)
{
    values.clear();
    for (const std::string& part : split(word, ',')) read(part, values.emplace_back());
}
void read(const std::string& word, Curve& curve)
{
    for (const std::string& point : split(word, '>')) {
        const auto parts = split(point, '@');
        auto& [time, value] = curve.points.emplace_back(Curve::Point{-1, 0});
        read(parts.at(0), value);
        if (parts.size() > 1) read(parts[1], time);
    }
}

// The words of the recipes, each with the member that its value goes to. Those of type bool have no value.
template <class Owner> using Words = std::map<std::string, void (*)(Owner&, const std::vector<std::string>&, size_t&)>;
template <class Owner, auto Member>
void set(Owner& owner, const std::vector<std::string>& words, size_t& at)
{
    if constexpr (std::is_same_v<decltype(owner.*Member), bool&>) owner.*Member = true;
    else if (at + 1 < words.size()) read(words[++at], owner.*Member);
    else throw std::runtime_error("'" + words[at] + "' needs a value");
}
using L = Layer;
const Words<L> layerWords = {
    {"low", set<L, &L::low>}, {"high", set<L, &L::high>}, {"band", set<L, &L::band>}, {"narrow", set<L, &L::narrow>},
    {"attack", set<L, &L::attack>}, {"hold", set<L, &L::hold>}, {"decay", set<L, &L::decay>}, {"held", set<L, &L::held>},
    {"release", set<L, &L::release>}, {"gain", set<L, &L::gain>}, {"drive", set<L, &L::drive>}, {"pan", set<L, &L::pan>},
    {"width", set<L, &L::width>}, {"bright", set<L, &L::bright>}, {"vibrato", set<L, &L::vibrato>},
    {"swell", set<L, &L::swell>}, {"at", set<L, &L::starts>}, {"every", set<L, &L::every>}, {"vary", set<L, &L::vary>},
    {"scatter", set<L, &L::scatter>}, {"over", set<L, &L::over>}};
using S = Sound;
const Words<S> soundWords = {
    {"loudness", set<S, &S::loudness>}, {"drive", set<S, &S::drive>}, {"room", set<S, &S::room>}, {"wet", set<S, &S::wet>},
    {"distance", set<S, &S::distance>}, {"loop", set<S, &S::loop>}, {"stereo", set<S, &S::stereo>},
    {"gain", set<S, &S::gain>}, {"pan", set<S, &S::pan>}, {"from", set<S, &S::from>}, {"root", set<S, &S::root>}};
using P = Piece;
const Words<P> pieceWords = {
    {"tempo", set<P, &P::tempo>}, {"steps", set<P, &P::steps>}, {"beat", set<P, &P::beat>}, {"swing", set<P, &P::swing>}};

Layer readLayer(const std::vector<std::string>& words, float loop)
{
    Layer layer;
    layer.source = words[0];
    size_t i = 0;
    if (!isNoise(words[0])) set<L, &L::pitch>(layer, words, i);
    while (++i < words.size()) {
        const auto word = layerWords.find(words[i]);
        if (word == layerWords.end()) throw std::runtime_error("unknown word '" + words[i] + "'");
        word->second(layer, words, i);
    }
    const float seconds = layer.held ? std::max(loop, 1.0f) : layer.attack + layer.hold + layer.decay;
    for (Curve* curve : {&layer.pitch, &layer.low, &layer.high, &layer.band})
        for (size_t k = 0; k < curve->points.size(); ++k)  // points without a time share the length evenly
            if (float& time = curve->points[k].time; time < 0)
                time = k ? seconds * float(k) / float(curve->points.size() - 1) : 0;
    return layer;
}

void readFile(Recipes& recipes, const std::filesystem::path& file)
{
    std::ifstream in(file);
    Sound* sound = nullptr;
    Piece* piece = nullptr;
    Piece::Section* section = nullptr;
    std::set<std::string> begun;  // parts that this section wrote itself
    int count = 0;
    const auto fault = [&](const std::exception& error) {
        return std::runtime_error(file.filename().string() + ":" + std::to_string(count) + ": " + error.what());
    };
    for (std::string text; std::getline(in, text);) try {
        ++count;
        const auto words = split(text[0] == '#' ? "" : text.substr(0, text.find(" # ")), ' ');
        if (words.empty()) continue;
        const std::string& first = words[0];
        if (first == "sound" || first == "instrument" || first == "music") {
            piece = first == "music" ? &recipes.pieces[words.at(1)] : nullptr;
            sound = piece ? piece : first == "sound" ? &recipes.sounds[words.at(1)] : &recipes.instruments[words.at(1)];
            section = nullptr;
            for (size_t i = 2; i < words.size(); ++i) {
                if (const auto word = soundWords.find(words[i]); word != soundWords.end()) word->second(*sound, words, i);
                else if (piece && pieceWords.count(words[i])) pieceWords.at(words[i])(*piece, words, i);
                else throw std::runtime_error("unknown word '" + words[i] + "'");
            }
        } else if (sound && !piece && isSource(first)) {
            sound->layers.push_back(readLayer(words, sound->loop));
        } else if (piece && first == "form") {
            piece->form.assign(words.begin() + 1, words.end());
        } else if (piece && first == "section") {  // "section B from A" starts as a copy
            section = &piece->sections[words.at(1)];
            if (words.size() == 4) *section = piece->sections.at(words[3]);
            begun.clear();
        } else if (section && (first == "chords" || recipes.instruments.count(first))) {
            auto& bars = (*section)[first];
            if (begun.insert(first).second) bars.clear();
            bars.emplace_back();
            for (size_t i = 1; i < words.size(); ++i)
                if (words[i] == "|") bars.emplace_back();
                else bars.back().push_back(words[i]);
        } else {
            throw std::runtime_error("unknown word '" + first + "'");
        }
    } catch (const std::exception& error) {
        throw fault(error);
    }
    try { if (piece) arrange(*piece, recipes); } catch (const std::exception& error) { throw fault(error); }
}

}  // namespace

int noteNumber(const std::string& name)
{
    const size_t letter = std::string("c d ef g a b").find(name.at(0));
    const bool altered = name.size() == 3 && (name[1] == '#' || name[1] == 'b');
    if (letter > 11 || name.size() != (altered ? 3 : 2) || !std::isdigit(name.back()))
        throw std::runtime_error("'" + name + "' is not a note");
    return int(letter) + (altered ? (name[1] == '#' ? 1 : -1) : 0) + 12 * (name.back() - '0' + 1);
}

Recipes readRecipes(const std::filesystem::path& folder)
{
    std::set<std::filesystem::path> files;  // in order of their names: instruments before music
    for (const auto& entry : std::filesystem::directory_iterator(folder)) files.insert(entry.path());
    Recipes recipes;
    for (const auto& file : files) readFile(recipes, file);
    return recipes;
}

Clip render(const Sound& sound, uint32_t take)
{
    Clip clip{{}, sound.loop > 0, sound.stereo};
    clip.frames.resize(size_t(std::lround(sound.loop * rate)));
    for (const Layer& layer : sound.layers) {
        Random random(take = take * 31 + 7);
        const float span = clip.loop ? sound.loop : layer.over;
        const float rounds = layer.every > 0 ? std::round(span / layer.every) : std::max(1.0f, layer.scatter);
        for (float i = 0; i < rounds; ++i)
            for (const float start : layer.starts) {  // scattered ones each have their part of the time: no holes
                const float shift = layer.scatter > 0 ? 0.5f + 0.5f * random.next() : 0;
                const float at = start + (i + shift) * span / rounds, level = layer.scatter > 0 ? 4 * random.next() : 0;
                const Note note{1, sound.loop, take + uint32_t(1000 * (at - layer.starts[0])), clip.frames.size()};
                mix(clip, play(layer, note), size_t(at * rate), layer.gain + level, layer.pan + layer.width * random.next());
            }
    }
    finish(clip, sound);
    return clip;
}

}  // namespace sound
