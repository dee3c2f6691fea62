#include "engine/ui/files/ComponentFile.h"

#include "engine/ui/files/Kinds.h"
#include "engine/ui/files/Kit.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <stdexcept>

namespace ui {

namespace {

constexpr std::string_view PlaceLetters = "lrcwtbmh"; // in the order of Key

/// Between spaces; a text in quotes is one word and keeps its quotes.
std::vector<std::string_view> Split(std::string_view line) {
    std::vector<std::string_view> words;
    for (std::size_t at = 0; (at = line.find_first_not_of(" \t\r", at)) != std::string_view::npos;) {
        const std::size_t quote = line[at] == '"' ? line.find('"', at + 1) : at;
        const std::size_t end = std::min(line.find_first_of(" \t\r", quote), line.size());
        words.push_back(line.substr(at, end - at));
        at = end;
    }
    return words;
}

/// Lengths beyond ten thousand are slips of the finger and would only cost memory.
bool ReadNumber(std::string_view text, float& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && std::abs(number) < 10000;
}

float Number(std::string_view text) {
    float number = 0;
    if (!ReadNumber(text, number))
        throw std::invalid_argument("'" + std::string(text) + "' is no number");
    return number;
}

using Property = ComponentFile::Property;
constexpr auto Properties =
    std::to_array<std::pair<std::string_view, Property>>({{"x", Property::X},
                                                          {"y", Property::Y},
                                                          {"scale", Property::Scale},
                                                          {"scaleX", Property::ScaleX},
                                                          {"scaleY", Property::ScaleY},
                                                          {"turn", Property::Turn},
                                                          {"flip", Property::Flip},
                                                          {"alpha", Property::Alpha},
                                                          {"share", Property::Share},
                                                          {"shown", Property::Shown}});

/// Things arrive fast and settle, and leave faster.
constexpr auto Curves = std::to_array<std::pair<std::string_view, Ease>>(
    {{"leave", Ease::QuadIn}, {"even", Ease::Linear}, {"pop", Ease::BackOut}});

template <class Table> auto Look(const Table& table, std::string_view name) {
    const auto found = std::ranges::find(table, name, [](const auto& entry) { return entry.first; });
    return found == table.end() ? nullptr : &found->second;
}

} // namespace

ComponentFile::ComponentFile(Kit& kit, const std::string& file, std::string_view text)
    : name(file), kind("group"), kit_(kit) {
    if (text.empty())
        kit.report("ui/" + name + ".ui: is missing or empty");
    while (!text.empty()) {
        const std::size_t end = std::min(text.find('\n'), text.size());
        ++line_;
        try {
            ReadLine(text.substr(0, end));
        } catch (const std::invalid_argument& problem) {
            Report("", problem.what());
        }
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

void ComponentFile::Report(std::string_view child, const std::string& problem) {
    kit_.report("ui/" + name + ".ui:" + std::to_string(line_) + ": " + std::string(child) +
                (child.empty() ? "" : ": ") + problem);
}

void ComponentFile::ReadLine(std::string_view line) {
    const std::size_t depth = line.find_first_not_of(' ');
    const Words words = Split(line);
    if (words.empty() || words[0].starts_with('#'))
        return;
    if (depth == 0)
        section_ = Section::Children;
    if (depth == 0 && words[0] == "this") {
        const bool hasKind = words.size() > 1 && kinds.contains(words[1]);
        kind = hasKind ? words[1] : "group";
        own = ReadSettings("this", std::span(words).subspan(hasKind ? 2 : 1));
    } else if (words.size() < 2) {
        throw std::invalid_argument("'" + std::string(words[0]) + "' needs a kind beside its name");
    } else if (depth == 0 && words[0] == "controller") {
        section_ = Section::Controller;
        controllers.push_back({std::string(words[1]), {words.begin() + 2, words.end()}, {}});
    } else if (depth == 0 && words[0] == "transition") {
        BeginTransition(words);
    } else if (section_ == Section::Controller) {
        ReadChange(words);
    } else if (section_ == Section::Transition) {
        ReadTracks(words);
    } else {
        ReadChild(depth, words);
    }
}

void ComponentFile::BeginTransition(const Words& words) {
    section_ = Section::Transition;
    Transition& transition = transitions.emplace_back();
    transition.name = words[1];
    for (const std::string_view word : std::span(words).subspan(2)) {
        if (word == "endless")
            transition.isEndless = true;
        else if (word == "realtime")
            transition.isInRealTime = true;
        else if (word == "opens")
            transition.opens = true;
        else
            Report(transition.name, "'" + std::string(word) + "' means nothing to a transition");
    }
}

void ComponentFile::ReadChild(std::size_t depth, const Words& words) {
    while (!depths_.empty() && depths_.back() >= depth)
        depths_.pop_back();
    auto* siblings = &children;
    for (std::size_t i = 0; i < depths_.size(); ++i)
        siblings = &siblings->back().children;
    const bool isInner = words[0].find('.') != std::string_view::npos;
    if (!isInner && std::ranges::find(*siblings, words[0], &Child::name) != siblings->end())
        throw std::invalid_argument("a second child is called '" + std::string(words[0]) + "'");
    Child child{std::string(words[0]), "inner", {}, {}, {}};
    if (!isInner)
        ReadKind(child, words[1]);
    Settings settings = ReadSettings(words[0], std::span(words).subspan(isInner ? 1 : 2));
    child.settings.insert(child.settings.end(), settings.begin(), settings.end());
    siblings->push_back(std::move(child));
    if (!isInner)
        depths_.push_back(depth);
}

/// Of the same package, of Common, or of the package that the word names.
std::string ComponentFile::FindComponent(std::string_view word) const {
    for (const std::string& package :
         {name.substr(0, name.find('/') + 1), std::string("Common/"), std::string()})
        if (std::string found = package + std::string(word); kit_.HasComponent(found))
            return found;
    return {};
}

void ComponentFile::ReadKind(Child& child, std::string_view word) {
    child.kind = word;
    if (kinds.contains(word))
        return;
    if (kit_.pieces.Find(word)) {
        child.settings.push_back({Key::Picture, 0, {}, std::exchange(child.kind, "picture")});
    } else if (child.component = FindComponent(word); !child.component.empty()) {
        child.kind = "component";
    } else {
        Report(child.name, "unknown kind '" + child.kind + "'" + kit_.Suggest(word));
        child.kind = "group";
    }
}

void ComponentFile::ReadChange(const Words& words) {
    Controller& last = controllers.back();
    const auto page = std::ranges::find(last.pages, words[0]);
    if (page == last.pages.end())
        throw std::invalid_argument("'" + last.name + "' has no page '" + std::string(words[0]) + "'");
    last.changes.push_back({static_cast<std::size_t>(page - last.pages.begin()), std::string(words[1]),
                            ReadSettings(words[1], std::span(words).subspan(2))});
}

void ComponentFile::ReadTracks(const Words& words) {
    Track all;
    all.child = words[0];
    all.seconds = kit_.tokens.Seconds("windowIn").value_or(0.2f);
    std::vector<Track> tracks;
    for (const std::string_view word : std::span(words).subspan(1)) {
        const std::size_t equals = word.find('='), arrow = word.find('>');
        const std::string_view key = word.substr(0, equals),
                               value = word.substr(std::min(equals, word.size() - 1) + 1);
        constexpr auto eases = NamesOf(Ease{});
        if (const Property* property = Look(Properties, key); property && equals != word.npos) {
            all.property = *property;
            all.from = Number(value.substr(0, value.find('>')));
            all.to = arrow == word.npos ? all.from : Number(word.substr(arrow + 1));
            tracks.push_back(all);
        } else if (key == "after" && equals != word.npos) {
            all.start = Number(value);
        } else if (key == "label" && equals != word.npos) {
            all.label = value;
        } else if (const Ease* ease = Look(Curves, word)) {
            all.ease = *ease;
        } else if (const auto found = std::ranges::find(eases, word); found != eases.end()) {
            all.ease = static_cast<Ease>(found - eases.begin());
        } else {
            const auto token = kit_.tokens.Seconds(word);
            all.seconds = token ? *token : Number(word);
        }
    }
    if (tracks.empty())
        tracks.emplace_back();
    for (Track& track : tracks) { // what stands later in the line holds for all of it
        const Property property = track.property;
        const float from = track.from, to = track.to;
        track = all;
        track.property = property;
        track.from = from;
        track.to = to;
        if (property == Property::Moment || property == Property::Shown)
            track.seconds = 0;
        transitions.back().tracks.push_back(track);
    }
}

ComponentFile::Settings ComponentFile::ReadSettings(std::string_view child,
                                                    std::span<const std::string_view> words) {
    Settings settings;
    for (const std::string_view word : words)
        try {
            settings.push_back(ReadSetting(word));
        } catch (const std::invalid_argument& problem) {
            Report(child, problem.what());
        }
    return settings;
}

Setting ComponentFile::ReadSetting(std::string_view word) {
    if (word.starts_with('"'))
        return {Key::Text,
                0,
                {},
                std::string(word.substr(1, word.size() - 1 - (word.size() > 1 && word.ends_with('"'))))};
    if (const Setting* known = kit_.Word(word))
        return *known;
    float number = 0;
    if (ReadNumber(word, number))
        return {Key::Size, number};
    if (const std::size_t letter = PlaceLetters.find(word[0]);
        letter != std::string_view::npos && ReadNumber(word.substr(1), number))
        return {static_cast<Key>(letter), number};
    if (const std::size_t equals = word.find('='); equals != std::string_view::npos)
        return ReadValue(word, equals);
    if (kit_.HasText(word))
        return {Key::TextId, 0, {}, std::string(word)};
    if (word.find('.') != word.npos || word.find('_') != word.npos)
        throw std::invalid_argument("there is no text '" + std::string(word) + "'");
    throw std::invalid_argument("unknown word '" + std::string(word) + "'" + kit_.Suggest(word));
}

Setting ComponentFile::ReadValue(std::string_view word, std::size_t equals) {
    const Setting* known = kit_.Word(word.substr(0, equals + 1));
    if (!known)
        return {Key::Page, 0, {}, std::string(word)};
    Setting setting = *known;
    const std::string_view value = word.substr(equals + 1);
    if (setting.key == Key::TextId && !kit_.HasText(value))
        throw std::invalid_argument("there is no text '" + std::string(value) + "'");
    if (setting.key == Key::Item) {
        setting.text = FindComponent(value);
        if (setting.text.empty())
            throw std::invalid_argument("there is no component '" + std::string(value) + "'");
    } else if (setting.key == Key::Turns || setting.key == Key::TextId || setting.key == Key::Picture)
        setting.text = value;
    else if (setting.key == Key::Outline || setting.key == Key::Colour) {
        const auto colour = kit_.tokens.Tone(value);
        if (!colour)
            throw std::invalid_argument("'" + std::string(value) + "' is no colour");
        setting.colour = *colour;
    } else
        setting.number = Number(value);
    return setting;
}

} // namespace ui
