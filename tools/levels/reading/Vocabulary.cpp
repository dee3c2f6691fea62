/*
 * Reads the words that levels may use for doings, figures and vehicles, and resolves them later.
 * Bodies are read first, then doings, then figures, because a figure line looks up both. A figure
 * may also build on another, which must have been read before it. Looking up a figure gives a
 * copy, so what one line adds to its look does not reach the stored one.
 */
#include "levels/reading/Vocabulary.h"

#include "engine/base/Numbers.h"

#include <nlohmann/json.hpp>

namespace levels {

namespace {

/// Joints and colliders hang on these.
constexpr std::string_view partsOfBuild[]{"girth", "shoulders", "belly"};

bool IsOfBuild(std::string_view parameter) {
    return std::ranges::find(partsOfBuild, parameter) != std::end(partsOfBuild);
}
// In a spoken figure, the first word with one of these signs ends the name and begins the look:
// "waiter hat=cap" is the figure "waiter" with one setting.
bool IsWorn(const std::string& word) { return word.find_first_of("=/") != std::string::npos; }

std::string ModelOfTemplate(const Content& content, const std::string& name) {
    const auto file = nlohmann::json::parse(content.Read("templates/" + name + ".json"), nullptr, true, true);
    // The nearest template that shows a model wins; the one it uses is asked only if it shows none
    // itself. "person" is left when the whole chain names no model.
    for (const nlohmann::json& component : file.value("components", nlohmann::json::array()))
        if (component.value("type", "") == "ModelRenderer" && component.contains("model"))
            return component["model"];
    return file.contains("use") ? ModelOfTemplate(content, file["use"]) : "person";
}

} // namespace

void Figure::Wear(const std::string& word) {
    // A new model keeps the settings gathered so far. A setting is appended even if its parameter
    // is there already.
    if (word.find('=') == std::string::npos)
        model = word;
    else
        settings += (settings.empty() ? "" : " ") + word;
}

std::string Figure::Look() const {
    // The model is named only where it differs from the body's. An unchanged body without settings
    // thus gives an empty look.
    return model == bodyModel ? settings : settings.empty() ? model : model + " " + settings;
}

Vocabulary::Vocabulary(const Content& content, Faults& faults)
    : vehicles(VehicleKind::ReadAll(content)), content_(content) {
    for (const std::string& file : content.FilesOfTable("Npc"))
        for (const std::string& row : Split(content.Read(file), '\n'))
            if (const auto cells = Split(row, '\t'); cells.size() > 2)
                prefabs_[cells[0]] = cells[2];
    for (const std::string& file : content.Below("levels", ".doings"))
        for (const Line& line : content.Lines(file))
            faults.Attempt([&] { ReadDoing(line); });
    for (const std::string& file : content.Below("levels", ".figures"))
        for (const Line& line : content.Lines(file))
            faults.Attempt([&] { ReadFigure(line); });
}

/// read 126, seated 2106, for errand
void Vocabulary::ReadDoing(const Line& line) {
    const std::vector<std::string> parts = Split(line.text, ',');
    // Things are tried first and go to `held`, so they never become doings. Their number stays
    // text, as it names a row.
    if (const auto thing = Match("thing * #", line.text, line))
        return void(held[thing->Text()] = thing->Text(1));
    const auto head = Match("* #", parts[0], line);
    if (!head)
        line.Refuse("write a word and the number of its animation");
    // "read 126, seated 2106, for errand" gives the animation 126, the seated one 2106 and the use
    // "errand". Parts may come in any order, and `for` and `told by` may be repeated.
    Doing doing{static_cast<int>(head->Number(1))};
    for (const std::string& part : std::span(parts).subspan(1)) {
        if (const auto seated = Match("seated #", part, line))
            doing.seated = static_cast<int>(seated->Number());
        else if (const auto speed = Match("speed #", part, line))
            doing.speed = speed->Number();
        else if (Match("on a rope", part, line))
            doing.isOnRope = true;
        else if (const auto use = Match("for *", part, line))
            doing.uses.push_back(use->Text());
        else if (const auto teller = Match("told by *", part, line))
            doing.tellers.push_back(teller->Text());
        else
            line.Refuse("what is '" + part + "'?");
    }
    if (!doings.emplace(head->Text(), doing).second)
        line.Refuse("'" + head->Text() + "' stands there twice");
}

/// man in a cap, men in caps: 208 hat=cap, walk as stroll
void Vocabulary::ReadFigure(const Line& line) {
    const std::vector<std::string> halves = Split(line.text, ':');
    const std::vector<std::string> parts = Split(halves.back(), ','), look = Split(parts[0]);
    if (halves.size() != 2 || look.empty())
        line.Refuse("write a name, a colon, and a body or another figure");
    // A number in front means a body from the table, and the loop below puts on the rest of the
    // words. Otherwise FigureOf takes the whole part and has already put on its look, so doing it
    // again would double the settings.
    Figure figure = ReadNumber<int>(look[0]) ? BodyOf(look[0], line) : FigureOf(parts[0], line);
    if (ReadNumber<int>(look[0]))
        for (const std::string& word : std::span(look).subspan(1))
            figure.Wear(word);
    CheckBuild(figure, line);
    for (const std::string& part : std::span(parts).subspan(1)) {
        const auto way = Match("* as *", part, line);
        // Both words must be known doings, and a gait may replace only a gait. Gaits are the
        // animations of the hundreds 2 and 8: 208 is one, 126 is not.
        if (!way || DoingOf(way->Text(0), line).IsGait() != DoingOf(way->Text(1), line).IsGait())
            line.Refuse("what is '" + part + "'? Write 'walk as stroll' or 'wait as guard'");
        figure.ways[way->Text(0)] = way->Text(1);
    }
    const std::vector<std::string> names = Split(halves[0], ',');
    figure.name = names[0];
    figure.line = line;
    // Each name gets a copy, but all copies carry the first name: "men in caps" finds a figure
    // called "man in a cap".
    for (const std::string& name : names)
        if (!figures_.emplace(name, figure).second)
            line.Refuse("two figures are called " + name);
}

Figure Vocabulary::BodyOf(const std::string& id, const Line& line) const {
    if (!prefabs_.contains(id))
        line.Refuse("the table Npc has no body " + id);
    const std::string model = ModelOfTemplate(content_, "people/" + prefabs_.at(id));
    // Model and body model start out equal; Look() and CheckBuild() tell a changed model by their
    // difference.
    return {line, "", id, prefabs_.at(id), model, model, "", {}};
}

const Figure* Vocabulary::Find(const std::vector<std::string>& words) const {
    auto found = figures_.find(Join(words, " "));
    // Each try takes the final s from one word of the original, so "waiters" finds "waiter".
    // Plurals that change two words, or change otherwise, as "men" does, need a name of their own
    // in the figure's line.
    for (std::size_t i = 0; i < words.size() && found == figures_.end(); ++i)
        if (std::vector<std::string> single = words; single[i].ends_with('s')) {
            single[i].pop_back();
            found = figures_.find(Join(single, " "));
        }
    return found == figures_.end() ? nullptr : &found->second;
}

Figure Vocabulary::FigureOf(const std::string& said, const Line& line) const {
    const std::vector<std::string> words = Split(said);
    const auto worn = std::ranges::find_if(words, IsWorn);
    const Figure* known = Find({words.begin(), worn});
    if (!known)
        line.Refuse("there is no figure '" + Join({words.begin(), worn}, " ") + "'");
    Figure figure = *known;
    // A figure without additions keeps the line that defined it, and was checked there. With
    // additions it takes the asking line, so that later faults point to where the look was
    // written.
    if (worn == words.end())
        return figure;
    for (const std::string& word : std::span(worn, words.end()))
        figure.Wear(word);
    figure.line = line;
    CheckBuild(figure, line);
    return figure;
}

std::map<std::string, double> Vocabulary::BuildOf(const std::string& model) const {
    std::map<std::string, double> build;
    for (const Line& line : content_.Lines("models/" + model + ".model")) {
        if (line.text.starts_with("like "))
            build = BuildOf(Split(line.text)[1]);
        else if (const auto set =
                     line.text.starts_with("set ") ? Match("set * #", line.text, line) : std::nullopt;
                 set && IsOfBuild(set->Text()))
            build[set->Text()] = set->Number(1);
    }
    return build;
}

void Vocabulary::CheckBuild(const Figure& figure, const Line& line) const {
    // Settings are checked even when the model is the body's own: `belly=2` would change the build
    // without changing the model.
    for (const std::string& word : Split(figure.settings))
        if (IsOfBuild(word.substr(0, word.find('='))))
            line.Refuse("a look leaves the build as its body has it, and '" + word + "' changes it");
    if (figure.model == figure.bodyModel)
        return;
    if (!std::filesystem::exists(content_.folder / ("models/" + figure.model + ".model")))
        line.Refuse("there is no model " + figure.model);
    // The maps must be equal: a part that only one of the two models sets counts as a change,
    // whatever its value.
    if (BuildOf(figure.model) != BuildOf(figure.bodyModel))
        line.Refuse(figure.model + " changes the build of body " + figure.body);
}

const VehicleKind* Vocabulary::FindVehicle(const std::string& said) const {
    const auto found = vehicles.find(said);
    // The exact name goes first, so a vehicle whose own name ends in s is found before the s is
    // taken off. Null means that neither form is known.
    if (found != vehicles.end())
        return &found->second;
    return said.ends_with('s') ? FindVehicle(said.substr(0, said.size() - 1)) : nullptr;
}

const Doing& Vocabulary::DoingOf(const std::string& word, const Line& line) const {
    const auto found = doings.find(word);
    if (found == doings.end())
        line.Refuse("nobody knows how to '" + word + "'");
    return found->second;
}

std::vector<std::string> Vocabulary::DoingsFor(const std::string& use) const {
    std::vector<std::string> words;
    // The words come in alphabetical order, that of the map, and the list is empty when no doing
    // has this use.
    for (const auto& [word, doing] : doings)
        if (std::ranges::find(doing.uses, use) != doing.uses.end())
            words.push_back(word);
    return words;
}

} // namespace levels
