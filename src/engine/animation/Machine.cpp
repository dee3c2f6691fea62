/*
 * Reads a state machine from text in two passes over the same lines: parameters and states first,
 * then the changes between them. Names are resolved while reading, so what remains are indices
 * into the parameters and states and pointers to clips. The Clips object must therefore outlive
 * the machine. An unknown parameter or state ends the reading with an error, an unknown clip does
 * not.
 */
#include "engine/animation/Machine.h"

#include "engine/models/Expression.h"
#include "engine/models/TextFile.h"

#include <algorithm>

namespace animation {

Machine::Machine(const std::string& folder, const std::string& file, const Clips& clips) {
    const std::vector<models::TextLine> lines = models::ReadLines(folder, file);
    // Runs one pass and adds the line's source to whatever error the reader throws.
    const auto eachLine = [&](const auto& read) {
        for (const models::TextLine& line : lines) {
            try {
                read(line.words);
            } catch (const models::ExpressionError& error) {
                throw models::FormatError(line.source + ": " + error.what());
            }
        }
    };
    eachLine([&](const auto& words) {
        const std::string& word = words[0];
        if (word == "numbers" || word == "flags" || word == "triggers") {
            const Kind kind = word == "numbers" ? Kind::Number : word == "flags" ? Kind::Flag : Kind::Trigger;
            for (std::size_t i = 1; i < words.size(); ++i)
                parameters_.push_back({words[i], kind});
        } else if (word == "state") {
            // Looks up the parameters after `by` and `pace` at once, so these must be declared
            // above the state. Conditions are read in the second pass and may use parameters
            // declared anywhere.
            ReadState(words, clips);
        } else if (word != "to" && word != "any") {
            throw models::ExpressionError("unknown word '" + word + "'");
        }
    });
    if (states_.empty())
        throw models::FormatError(file + " has no state");
    // A change may lead to a state that stands further down.
    State* state = nullptr;
    // No state is added in this pass, so `state` can point into the vector without being left
    // behind by a reallocation. An `any` line does not change it: a `to` below still belongs to
    // the last state above.
    eachLine([&](const auto& words) {
        if (words[0] == "state")
            state = &states_[this->IndexOfState(words[1])];
        if (words[0] == "any")
            anywhere_.push_back(ReadChange(words, 1));
        if (words[0] != "to")
            return;
        if (!state)
            throw models::ExpressionError("'to' stands below a state");
        state->changes.push_back(ReadChange(words, 0));
    });
}

void Machine::ReadState(const std::vector<std::string>& words, const Clips& clips) {
    if (words.size() < 3)
        throw models::ExpressionError("write 'state name clip...', and perhaps 'by number', 'pace number'");
    if (std::ranges::count(states_, words[1], &State::name))
        throw models::ExpressionError("there are two states '" + words[1] + "'");
    // The two -1 mean that no parameter chooses the clip or gives the pace.
    State state{words[1], {}, -1, -1, {}};
    for (std::size_t i = 2; i < words.size(); ++i) {
        if (words[i] == "by" || words[i] == "pace") {
            int& target = words[i] == "by" ? state.variant : state.pace;
            if (++i == words.size())
                throw models::ExpressionError("'" + words[i - 1] + "' needs a number");
            target = IndexOfParameter(words[i]);
        } else {
            // An unknown name is kept as null, so the clips after it keep their numbers for `by`.
            state.clips.push_back(clips.Find(words[i]));
        }
    }
    states_.push_back(state);
}

Machine::Change Machine::ReadChange(const std::vector<std::string>& words, std::size_t first) const {
    // The shortest form has four words: `to`, a state, `if` and one condition. After `any`
    // everything stands one word further on.
    if (words.size() < first + 4 || words[first] != "to" || words[first + 2] != "if")
        throw models::ExpressionError("write 'to state if condition...'");
    Change change{IndexOfState(words[first + 1]), {}};
    for (std::size_t i = first + 3; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word == "blend") {
            if (++i == words.size())
                throw models::ExpressionError("'blend' needs seconds");
            change.blend = static_cast<float>(models::EvaluateNumber(words[i], {}));
        } else if (word == "end") {
            // Index -1 marks the end of the clip; sign and value only fill the places.
            change.conditions.push_back({-1, '=', 0});
        } else if (const std::size_t sign = word.find_first_of("<>=", 1); sign != std::string::npos) {
            // The search starts at the second character, so a name has at least one. `speed>1.5`
            // becomes the parameter `speed`, the sign `>` and the value 1.5.
            change.conditions.push_back(
                {IndexOfParameter(word.substr(0, sign)), word[sign],
                 static_cast<float>(models::EvaluateNumber(word.substr(sign + 1), {}))});
        } else {
            // A bare name is a comparison with zero: `armed` holds when the value is not 0,
            // `!armed` when it is. `substr(negated)` skips the one character of the `!`.
            const bool negated = word[0] == '!';
            change.conditions.push_back({IndexOfParameter(word.substr(negated)), negated ? '=' : '!', 0});
        }
    }
    return change;
}

int Machine::IndexOfParameter(std::string_view name) const {
    // If a name was declared twice, the first one counts.
    const auto found = std::ranges::find(parameters_, name, &Parameter::name);
    if (found == parameters_.end())
        throw models::ExpressionError("there is no number, flag or trigger '" + std::string(name) + "'");
    return static_cast<int>(found - parameters_.begin());
}

std::size_t Machine::IndexOfState(const std::string& name) const {
    const auto found = std::ranges::find(states_, name, &State::name);
    if (found == states_.end())
        throw models::ExpressionError("there is no state '" + name + "'");
    return static_cast<std::size_t>(found - states_.begin());
}

} // namespace animation
