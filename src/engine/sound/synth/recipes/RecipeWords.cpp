#include "engine/sound/synth/recipes/RecipeWords.h"

#include "engine/base/Words.h"
#include "engine/sound/synth/voices/Units.h"

#include <sstream>
#include <stdexcept>

namespace sound {
namespace {

void Read(const std::string& word, std::string& value) { value = word; }
void Read(const std::string& word, int& value) { value = NoteNumber(word); }

/// A number, or the frequency of a note.
void Read(const std::string& word, float& value) {
    if (word.find_first_of("abcdefg") == 0) {
        value = Hertz(NoteNumber(word));
        return;
    }
    std::istringstream in(word);
    if (!(in >> value) || in.peek() != EOF)
        throw std::invalid_argument("'" + word + "' is not a number");
}

void Read(const std::string& word, std::vector<float>& values) {
    values.clear();
    for (const std::string& part : WordsOf(word, ','))
        Read(part, values.emplace_back());
}

void Read(const std::string& word, Curve& curve) {
    curve.points.clear();
    for (const std::string& point : WordsOf(word, '>')) {
        const auto parts = WordsOf(point, '@');
        if (parts.empty() || parts.size() > 2)
            throw std::invalid_argument("'" + word + "' is not a curve");
        Curve::Point& added = curve.points.emplace_back(Curve::Point{-1, 0});
        Read(parts[0], added.value);
        if (parts.size() == 2)
            Read(parts[1], added.time);
    }
}

/// Points without a time share the length evenly.
void SpreadPoints(Curve& curve, float seconds) {
    const float steps = std::max(1.0f, static_cast<float>(curve.points.size()) - 1);
    for (std::size_t i = 0; i < curve.points.size(); ++i)
        if (float& time = curve.points[i].time; time < 0)
            time = seconds * static_cast<float>(i) / steps;
}

bool IsNoise(const std::string& source) { return source == "white" || source == "pink" || source == "brown"; }

/// Takes the value behind the word at `at`, if it has one.
template <class Owner> using Word = void (*)(Owner&, std::span<const std::string> words, std::size_t& at);
template <class Owner> using Words = std::map<std::string, Word<Owner>>;

template <class Owner, auto Member>
void Set(Owner& owner, std::span<const std::string> words, std::size_t& at) {
    if constexpr (std::is_same_v<decltype(owner.*Member), bool&>)
        owner.*Member = true;
    else if (at + 1 < words.size())
        Read(words[++at], owner.*Member);
    else
        throw std::invalid_argument("'" + words[at] + "' needs a value");
}

using L = Layer;
const Words<L> LayerWords = {
    {"low", Set<L, &L::low>},         {"high", Set<L, &L::high>},     {"band", Set<L, &L::band>},
    {"narrow", Set<L, &L::narrow>},   {"attack", Set<L, &L::attack>}, {"hold", Set<L, &L::hold>},
    {"decay", Set<L, &L::decay>},     {"held", Set<L, &L::held>},     {"release", Set<L, &L::release>},
    {"gain", Set<L, &L::gain>},       {"drive", Set<L, &L::drive>},   {"amp", Set<L, &L::amp>},
    {"pan", Set<L, &L::pan>},         {"width", Set<L, &L::width>},   {"bright", Set<L, &L::bright>},
    {"vibrato", Set<L, &L::vibrato>}, {"swell", Set<L, &L::swell>},   {"at", Set<L, &L::starts>},
    {"tune", Set<L, &L::tune>},       {"every", Set<L, &L::every>},   {"vary", Set<L, &L::vary>},
    {"scatter", Set<L, &L::scatter>}, {"over", Set<L, &L::over>}};
using S = SoundRecipe;
const Words<S> SoundWords = {
    {"loudness", Set<S, &S::loudness>}, {"drive", Set<S, &S::drive>},       {"room", Set<S, &S::room>},
    {"wet", Set<S, &S::wet>},           {"distance", Set<S, &S::distance>}, {"loop", Set<S, &S::loop>},
    {"stereo", Set<S, &S::isStereo>},   {"gain", Set<S, &S::gain>},         {"pan", Set<S, &S::pan>},
    {"from", Set<S, &S::from>},         {"root", Set<S, &S::fromRoot>},     {"late", Set<S, &S::late>}};
using P = Piece;
const Words<P> PieceWords = {{"tempo", Set<P, &P::tempo>},
                             {"steps", Set<P, &P::steps>},
                             {"beat", Set<P, &P::beat>},
                             {"swing", Set<P, &P::swing>}};

template <class Owner>
bool Take(const Words<Owner>& known, Owner& owner, std::span<const std::string> words, std::size_t& at) {
    const auto found = known.find(words[at]);
    if (found != known.end())
        found->second(owner, words, at);
    return found != known.end();
}

[[noreturn]] void Refuse(const std::string& word) {
    throw std::invalid_argument("unknown word '" + word + "'");
}

} // namespace

void ReadWords(SoundRecipe& sound, std::span<const std::string> words) {
    for (std::size_t at = 0; at < words.size(); ++at)
        if (!Take(SoundWords, sound, words, at))
            Refuse(words[at]);
}

void ReadWords(Piece& piece, std::span<const std::string> words) {
    for (std::size_t at = 0; at < words.size(); ++at)
        if (!Take(PieceWords, piece, words, at) && !Take<SoundRecipe>(SoundWords, piece, words, at))
            Refuse(words[at]);
}

Layer ReadLayer(std::span<const std::string> words, float loop) {
    Layer layer;
    layer.source = words[0];
    std::size_t at = 0;
    if (!IsNoise(layer.source))
        Set<L, &L::pitch>(layer, words, at);
    while (++at < words.size())
        if (!Take(LayerWords, layer, words, at))
            Refuse(words[at]);
    if (!layer.tune.empty() && layer.tune.size() != layer.starts.size())
        throw std::invalid_argument("'tune' needs a value for each start");
    const float seconds = layer.held ? std::max(loop, 1.0f) : layer.attack + layer.hold + layer.decay;
    for (Curve* curve : {&layer.pitch, &layer.low, &layer.high, &layer.band})
        SpreadPoints(*curve, seconds);
    return layer;
}

} // namespace sound
