/*
 * Reads a machine of states, and of the changes between them, from a text file. The constructor
 * goes over the lines twice: ReadNames first collects parameters, states and their clips, then
 * ReadChange and ReadAny resolve the changes against the finished lists. Names are stored as
 * indexes into parameters_ and states_, both of which only grow while reading. open_ and replaces_
 * carry the current state from a `state` line to the variant lines below it.
 */
#include "engine/animation/machines/Machine.h"

#include "engine/models/text/Expression.h"
#include "engine/models/text/TextFile.h"

#include <algorithm>

namespace animation {

namespace {

using Words = std::vector<std::string>;
using Error = models::ExpressionError;

// Digits only, so `-1` and `1.5` do not begin a variant line.
bool IsNumber(const std::string& word) {
    return std::ranges::all_of(word, [](char letter) { return letter >= '0' && letter <= '9'; });
}

const Clip* Known(const Clips& clips, const std::string& name) {
    const Clip* clip = clips.Find(name);
    if (!clip)
        throw Error("there is no clip '" + name + "'");
    return clip;
}

// Cuts off the fraction: 2.9 gives 2.
int Whole(const std::string& word) { return static_cast<int>(models::EvaluateNumber(word, {})); }

} // namespace

// The first line decides: `like other` asks that machine in turn, `clips name` names the file, and
// anything else means clips of the machine's own name. It runs before the constructor, which needs
// the clips already loaded.
std::string Machine::ClipsOf(const std::string& folder, const std::string& name) {
    const Words first = models::ReadLines(folder, name + ".machine")[0].words;
    if (first.size() == 2 && first[0] == "like")
        return ClipsOf(folder, first[1]);
    return first.size() == 2 && first[0] == "clips" ? first[1] : name;
}

Machine::Machine(const std::string& folder, const std::string& file, const Clips& clips) : clips_(clips) {
    std::vector<models::TextLine> lines = models::ReadLines(folder, file);
    // The base's lines come first and the `like` line is dropped, so the lines of this file can
    // reopen states of the base. This goes one level deep: a base that itself begins with `like`
    // is refused by ReadNames as an unknown word.
    if (const Words first = lines[0].words; first.size() == 2 && first[0] == "like") {
        std::vector<models::TextLine> all = models::ReadLines(folder, first[1] + ".machine");
        all.insert(all.end(), lines.begin() + 1, lines.end());
        lines = std::move(all);
    }
    const auto eachLine = [&](const auto& read) {
        for (const models::TextLine& line : lines) {
            try {
                read(line.words);
            } catch (const Error& error) {
                throw models::FormatError(line.source + ": " + error.what());
            }
        }
    };
    eachLine([&](const Words& words) { ReadNames(words); });
    if (states_.empty())
        throw models::FormatError(file + " has no state");
    // The first pass has made sure that a state stands above each `to`, so this is set before it
    // is used. No states are added in this pass, so the pointer holds. Changes below a reopened
    // state go after those it already has.
    State* state = nullptr; // a change may lead to a state that stands further down
    eachLine([&](const Words& words) {
        if (words[0] == "state")
            state = &states_[this->IndexOfState(words[1])];
        if (words[0] == "any")
            anywhere_.push_back(ReadAny(words));
        if (words[0] == "to")
            state->changes.push_back(ReadChange(words, 0));
    });
}

void Machine::ReadNames(const Words& words) {
    const std::string& word = words[0];
    // A state's `by`, `pace` and `lasts` are resolved in this same pass, so their parameters must
    // be declared above it. Conditions are read later and may use parameters from further down.
    if (word == "numbers" || word == "flags" || word == "triggers") {
        const Kind kind = word == "numbers" ? Kind::Number : word == "flags" ? Kind::Flag : Kind::Trigger;
        for (std::size_t i = 1; i < words.size(); ++i)
            parameters_.push_back({words[i], kind});
    } else if (word == "state") {
        ReadState(words);
    } else if (word == "to" || IsNumber(word)) {
        if (states_.empty())
            throw Error("'" + word + "' stands below a state");
        if (word != "to")
            ReadVariant(words);
    } else if (word != "any" && word != "clips") {
        throw Error("unknown word '" + word + "'");
    }
}

void Machine::ReadState(const Words& words) {
    if (words.size() < 2)
        throw Error("write 'state name clip...', and perhaps 'by number', 'pace ground', 'reports 1'");
    // A known name standing alone reopens that state, so that variants and changes can be added to
    // it. With more words it counts as a duplicate.
    const auto found = std::ranges::find(states_, words[1], &State::name);
    if (found != states_.end() && words.size() > 2)
        throw Error("there are two states '" + words[1] + "'");
    // For a new state, found is the end, so this is the index that push_back below will give it.
    open_ = static_cast<std::size_t>(found - states_.begin());
    replaces_ = found != states_.end();
    if (replaces_)
        return;
    State state{words[1]};
    for (std::size_t i = 2; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word != "by" && word != "pace" && word != "lasts" && word != "reports") {
            // Clips in the line are numbered from 1: `state hit left right` gives 1 to left and 2
            // to right. A variant line may not reuse these numbers unless the state was reopened.
            state.clips[static_cast<int>(state.clips.size()) + 1] = Known(clips_, word);
            continue;
        }
        if (++i == words.size())
            throw Error("'" + word + "' needs a value");
        // `lasts` and a `pace` that names a parameter both set state.rate, so the later one in the
        // line wins.
        if (word == "reports")
            state.report = Whole(words[i]);
        else if (word == "pace")
            ReadPace(state, words[i]);
        else if (word == "lasts")
            state.lasts = true, state.rate = IndexOfParameter(words[i]);
        else
            state.variant = IndexOfParameter(words[i]);
    }
    states_.push_back(std::move(state));
}

/// `ground`, `speed`, or `1+0.1*level`.
void Machine::ReadPace(State& state, const std::string& word) const {
    // For `1+0.1*level`, plus is 1 and times is 5, which cuts out base `1`, step `0.1` and the
    // parameter `level`.
    const std::size_t plus = word.find('+'), times = word.find('*');
    state.follows = word == "ground";
    if (state.follows)
        return;
    // A missing plus is npos, greater than any position, so `0.1*level` is looked up whole as the
    // name of a parameter, as is a plain `speed`.
    if (times == std::string::npos || plus > times) {
        state.rate = IndexOfParameter(word);
        return;
    }
    state.base = static_cast<float>(models::EvaluateNumber(word.substr(0, plus), {}));
    state.step = static_cast<float>(models::EvaluateNumber(word.substr(plus + 1, times - plus - 1), {}));
    state.rate = IndexOfParameter(word.substr(times + 1));
}

/// A line below a state: `23 shiver`.
void Machine::ReadVariant(const Words& words) {
    if (words.size() != 2)
        throw Error("write a variant as '23 clip'");
    auto& clips = states_[open_].clips;
    // Below a reopened state a variant may overwrite the clip of the same number; elsewhere that
    // is an error.
    if (clips.contains(Whole(words[0])) && !replaces_)
        throw Error("there are two variants " + words[0]);
    clips[Whole(words[0])] = Known(clips_, words[1]);
}

/// `any to stand if end`, or `any but strike to stand if end`.
Machine::Change Machine::ReadAny(const Words& words) const {
    // The `to` stands at word 1, or at word 3 after `but` and the excepted state.
    const bool hasException = words.size() > 2 && words[1] == "but";
    Change change = ReadChange(words, hasException ? 3 : 1);
    if (hasException)
        change.except = static_cast<int>(IndexOfState(words[2]));
    return change;
}

Machine::Change Machine::ReadChange(const Words& words, std::size_t first) const {
    // At least four words from `to` on: the word itself, the state, `if` and one more.
    if (words.size() < first + 4 || words[first] != "to" || words[first + 2] != "if")
        throw Error("write 'to state if condition...'");
    Change change{IndexOfState(words[first + 1]), {}};
    for (std::size_t i = first + 3; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word == "blend") {
            if (++i == words.size())
                throw Error("'blend' needs seconds");
            change.blend = static_cast<float>(models::EvaluateNumber(words[i], {}));
        } else if (word == "end") {
            // -1 marks the end condition, as IndexOfParameter never returns a negative index.
            change.conditions.push_back({-1, '=', 0});
        } else if (const std::size_t sign = word.find_first_of("<>=", 1); sign != std::string::npos) {
            // `speed>0.5` splits into the index of speed, the sign and 0.5. The search starts at
            // the second letter, so the name is never empty.
            change.conditions.push_back(
                {IndexOfParameter(word.substr(0, sign)), word[sign],
                 static_cast<float>(models::EvaluateNumber(word.substr(sign + 1), {}))});
        } else {
            // A bare `alert` is stored as alert not equal to 0, and `!alert` as equal to 0. The
            // bool serves as the number of letters to skip.
            const bool negated = word[0] == '!';
            change.conditions.push_back({IndexOfParameter(word.substr(negated)), negated ? '=' : '!', 0});
        }
    }
    return change;
}

// Numbers, flags and triggers share one list, so if a name is declared twice the first one is
// found.
int Machine::IndexOfParameter(std::string_view name) const {
    const auto found = std::ranges::find(parameters_, name, &Parameter::name);
    if (found == parameters_.end())
        throw Error("there is no number, flag or trigger '" + std::string(name) + "'");
    return static_cast<int>(found - parameters_.begin());
}

std::size_t Machine::IndexOfState(const std::string& name) const {
    const auto found = std::ranges::find(states_, name, &State::name);
    if (found == states_.end())
        throw Error("there is no state '" + name + "'");
    return static_cast<std::size_t>(found - states_.begin());
}

// Follows the order of the states and keeps duplicates; a negative report counts as none.
std::vector<int> Machine::Reports() const {
    std::vector<int> all;
    for (const State& state : states_)
        if (state.report >= 0)
            all.push_back(state.report);
    return all;
}

} // namespace animation
