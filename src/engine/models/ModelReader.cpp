/*
 * Runs the lines of a model file and passes what they describe to a ModelBuilder. Add first
 * settles the parameters of the model and of those it is like, then runs these files from the most
 * basic one to its own. Run walks through the lines and calls itself for the inside of blocks, and
 * `use` leads back to Add with a new set of names. The names and the matrix describe the
 * surroundings of a line, while the builder is shared by the whole run.
 */
#include "engine/models/ModelReader.h"

namespace models {

namespace {

// What is named here needs an `end`; Run and InsideOf both rely on it.
bool OpensBlock(const TextLine& line) {
    return line.words[0] == "repeat" || line.words[0] == "if" || line.words[0] == "group";
}

// The count includes the keyword itself.
void RequireWords(const TextLine& line, std::size_t count, const char* complaint) {
    if (line.words.size() != count)
        throw ExpressionError(complaint);
}

/// What its parts say throws on with the place of the line.
template <class Step> void AtLine(const TextLine& line, const Step& step) {
    try {
        step();
    } catch (const ExpressionError& error) {
        // An ExpressionError carries no place. The innermost line that is running catches it and
        // adds its own.
        throw FormatError(line.source + ": " + error.what());
    }
}

} // namespace

/// The model's own file and those it is like, the most basic one last.
std::vector<ModelReader::Lines> ModelReader::Family(const std::string& name) {
    std::vector<Lines> all{library_.LinesOf(name)};
    // `like` has an effect only as the first line of a file.
    while (all.back().front().words[0] == "like") {
        const TextLine& line = all.back().front();
        // Nine files are the limit, the model's own included, which also stops models that are
        // like each other.
        if (line.words.size() != 2 || all.size() > 8)
            throw FormatError(line.source + ": write 'like model', and go in no circle");
        all.push_back(library_.LinesOf(line.words[1]));
    }
    return all;
}

void ModelReader::Add(const std::string& name, const Names& given, const glm::mat4& where) {
    Names names = ParametersOf(name, given);
    const std::vector<Lines> family = Family(name);
    // The basis comes first, so that its bones and `let` names are there for the lines of the more
    // special file.
    for (auto source = family.rbegin(); source != family.rend(); ++source)
        Run(*source, names, where);
}

Names ModelReader::ParametersOf(const std::string& name, const Names& given) {
    const std::vector<Lines> family = Family(name);
    // Given values are in place before the `set` lines are read, which only fill gaps.
    Names names = given;
    const std::set<std::string> parameters = SetParameters(family, names);
    for (const auto& [parameter, value] : given) {
        if (!parameters.contains(parameter))
            throw ExpressionError("model '" + name + "' has no parameter '" + parameter + "'");
    }
    // Once set it stays: a parameter `far` in any model used along the way makes simpler variants
    // possible for the whole.
    hasFarVariant_ = hasFarVariant_ || parameters.contains("far");
    // Last, because a name can only be followed when all parameters have their values.
    FollowNames(parameters, names);
    return names;
}

/// `cuff=skin` has the colour of a skin that is set elsewhere. Some parameters are called like a colour: that
/// is meant, then.
void ModelReader::FollowNames(const std::set<std::string>& parameters, Names& names) const {
    // With `cuff=skin` and `skin=rose`, cuff becomes rose. The lookup cannot fail, as
    // SetParameters has given every parameter a value.
    for (auto& [parameter, value] : names)
        if (parameters.contains(value.text) && !library_.colours_.contains(value.text))
            value = names.at(value.text);
}

/// Gives the parameters of a family that `names` lacks their own values. Answers all of them.
std::set<std::string> ModelReader::SetParameters(const std::vector<Lines>& family, Names& names) const {
    std::set<std::string> all;
    // The model's own file comes first, so its value wins over that of a model it is like.
    for (const Lines& source : family) {
        for (const TextLine& line : source) {
            if (line.words[0] == "set")
                AtLine(line, [&] { all.insert(SetParameter(line, names)); });
        }
    }
    return all;
}

const std::string& ModelReader::SetParameter(const TextLine& line, Names& names) const {
    RequireWords(line, 3, "write 'set name value'");
    const std::string& parameter = line.words[1];
    if (LineOptions::IsOption(parameter))
        throw ExpressionError("'" + parameter + "' already means something else");
    // A simpler variant puts its number here, even over a given value. In the full model the
    // file's own value holds.
    if (parameter == "far" && far_ > 0)
        names["far"] = {static_cast<double>(far_), {}};
    // The value may use given parameters and those set before this line.
    if (!names.contains(parameter))
        names[parameter] = Evaluate(line.words[2], names);
    return parameter;
}

void ModelReader::Run(Lines lines, Names& names, const glm::mat4& where) {
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const TextLine& line = lines[i];
        AtLine(line, [&] {
            // Leaves only the step for this line; the loop goes on.
            if (!OpensBlock(line))
                return RunLine(line, names, where);
            const Lines inside = InsideOf(lines.subspan(i));
            RunBlock(line, inside, names, where);
            // Steps over the inside and onto its `end`: a block at 4 with three lines inside moves
            // i to 8, and the loop goes on with 9.
            i += inside.size() + 1;
        });
    }
}

/// The lines between the first one, which opens a block, and its end.
ModelReader::Lines ModelReader::InsideOf(Lines block) {
    int depth = 0;
    for (std::size_t i = 0; i < block.size(); ++i) {
        depth += OpensBlock(block[i]) ? 1 : block[i].words[0] == "end" ? -1 : 0;
        if (depth == 0)
            return block.subspan(1, i - 1);
    }
    throw ExpressionError("'" + block.front().words[0] + "' has no 'end'");
}

void ModelReader::RunBlock(const TextLine& head, Lines inside, Names& names, const glm::mat4& where) {
    if (head.words[0] == "group") {
        const LineOptions options(head, 1, names);
        // Only the matrix is limited to the group; names set by `let` inside remain known after
        // it.
        Run(inside, names, where * options.Place());
    } else if (head.words[0] == "if") {
        RequireWords(head, 2, "write the condition of 'if' without blanks");
        if (EvaluateNumber(head.words[1], names) != 0)
            Run(inside, names, where);
    } else {
        RequireWords(head, 3, "write 'repeat name times'");
        // Fractions are cut off, and zero or less runs the block not at all.
        const int times = static_cast<int>(EvaluateNumber(head.words[2], names));
        for (int i = 0; i < times; ++i) {
            // Counts from 0 and is set anew in every round, whatever the block did to it.
            names[head.words[1]] = {static_cast<double>(i), {}};
            Run(inside, names, where);
        }
        names.erase(head.words[1]);
    }
}

void ModelReader::RunLine(const TextLine& line, Names& names, const glm::mat4& where) {
    const std::string& word = line.words[0];
    if (word == "set" || word == "like")
        return; // read before all others
    if (word == "bone") {
        if (line.words.size() < 3)
            throw ExpressionError("write 'bone name parent at x y z'; the first one has the parent 'none'");
        builder_.AddBone(line.words[1], line.words[2], LineOptions(line, 3, names));
    } else if (word == "on") {
        RequireWords(line, 2, "write 'on bone'");
        builder_.StayOn(line.words[1]);
    } else if (word == "let") {
        RequireWords(line, 3, "write 'let name value'");
        // Unlike `set`, this replaces an earlier value and is worked out when its turn comes, so
        // it can use the counter of a `repeat`.
        names[line.words[1]] = Evaluate(line.words[2], names);
    } else if (word == "use") {
        UseModel(line, names, where);
    } else {
        // Words not known here end up in ReadBody, which refuses them; this also catches an `end`
        // without a block.
        builder_.Add(word, LineOptions(line, 1, names), where);
    }
}

void ModelReader::UseModel(const TextLine& line, const Names& names, const glm::mat4& where) {
    if (line.words.size() < 2)
        throw ExpressionError("'use' needs the name of a model");
    // Counts how deeply `use` is nested, as a circle would otherwise never end.
    if (depth_ > 8)
        throw ExpressionError("the models use each other in a circle");
    TextLine rest = line;
    Names given;
    // Takes the settings out of the copied line, so that only options are left for LineOptions. A
    // word like `a==b` is a comparison and stays.
    std::erase_if(rest.words, [&](const std::string& word) {
        const std::size_t equals = word.find('=');
        if (equals == std::string::npos || word.compare(equals, 2, "==") == 0)
            return false;
        // Worked out with the names of the using model, as the used one sees nothing but the
        // results.
        given[word.substr(0, equals)] = Evaluate(word.substr(equals + 1), names);
        return true;
    });
    ++depth_;
    // The builder is the same, so the bodies of the used model hang on the current bone until it
    // names another.
    Add(line.words[1], given, where * LineOptions(rest, 2, names).Place());
    --depth_;
}

} // namespace models
