#include "engine/ui/Kit.h"

#include "engine/base/Json.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/ComponentFile.h"
#include "engine/ui/Font.h"
#include "engine/ui/Objects.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <numeric>
#include <sstream>

namespace ui {

namespace {

std::uint8_t Byte(std::string_view hex) {
    return static_cast<std::uint8_t>(std::stoi(std::string(hex), nullptr, 16));
}

Colour FromHex(std::string_view hex, float alpha = 1) {
    return {Byte(hex.substr(1, 2)), Byte(hex.substr(3, 2)), Byte(hex.substr(5, 2)),
            static_cast<std::uint8_t>(std::lround(alpha * 255))};
}

std::uint8_t Mix(std::uint8_t from, std::uint8_t to, float share) {
    return static_cast<std::uint8_t>(
        std::lround(static_cast<float>(from) + static_cast<float>(to - from) * share));
}

/// How many letters differ, at most by one typing slip each.
std::size_t Distance(std::string_view a, std::string_view b) {
    std::vector<std::size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0u);
    for (std::size_t i = 0; i < a.size(); ++i) {
        std::size_t diagonal = std::exchange(row[0], i + 1);
        for (std::size_t j = 0; j < b.size(); ++j)
            diagonal = std::exchange(
                row[j + 1], std::min({row[j + 1] + 1, row[j] + 1, diagonal + (a[i] != b[j] ? 1u : 0u)}));
    }
    return row.back();
}

template <class Map> auto Look(const Map& map, std::string_view name) {
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

} // namespace

std::map<std::string, std::unique_ptr<Group> (*)(), std::less<>>& Classes() {
    static std::map<std::string, std::unique_ptr<Group> (*)(), std::less<>> classes;
    return classes;
}

Kit::Kit(std::string contentFolder)
    : report([](const std::string& problem) { std::cerr << problem << '\n'; }),
      folder_(std::move(contentFolder)) {
    // clang-format off
    words_ = {
        {"fill", {Key::Fill}}, {"shown", {Key::Shown, 1}}, {"hidden", {Key::Shown, 0}}, {"alpha=", {Key::Alpha}},
        {"opaque", {Key::Opaque, 1}}, {"clip", {Key::Clip, 1}}, {"zoom", {Key::Zoom, 1}}, {"main", {Key::Main, 1}},
        {"bold", {Key::Bold, 1}}, {"wrap", {Key::Wrap, 1}}, {"grow", {Key::Grow, 1}}, {"spacing=", {Key::Spacing}},
        {"centre", {Key::Align, 0.5f}}, {"right", {Key::Align, 1}}, {"row", {Key::Row, 1}}, {"gap=", {Key::Gap}},
        {"hug=", {Key::Hug}}, {"pressed", {Key::Pressed, 1}}, {"share=", {Key::Share}}, {"white", {Key::Colour}},
        {"turns=", {Key::Turns}}, {"item=", {Key::Item}}, {"columns=", {Key::Columns}}, {"sample=", {Key::Sample}}};
    // clang-format on
    ReadPieces();
    ReadTokens();
    ReadTexts();
    atlas_ = std::make_unique<Atlas>(*this);
    font_ = std::make_unique<Font>(*atlas_);
}

Kit::~Kit() = default;

std::string Kit::ReadFile(const std::string& path) const {
    std::ifstream file(folder_ + '/' + path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

void Kit::ReadPieces() {
    for (const char* folder : {"art/kit", "art/icons", "art/icons/weapons"})
        for (const auto& entry : std::filesystem::directory_iterator(folder_ + '/' + folder))
            if (entry.path().extension() == ".svg")
                pieces_[entry.path().stem()] = {
                    std::string(folder) + "/" + entry.path().filename().string(),
                    std::string_view(folder).ends_with("weapons") ? glm::vec2(256, 96) : glm::vec2(64)};
    const auto sizes = ParseJson(ReadFile("art/kit/kit.json"), {"kit.json", ""});
    for (const auto& [name, entry] : sizes.items()) {
        if (!entry.is_object())
            continue;
        Piece& piece = pieces_[name];
        piece.size = {entry["size"][0], entry["size"][1]};
        if (const auto insets = entry.find("insets"); insets != entry.end())
            piece.insets = {(*insets)[0], (*insets)[1], (*insets)[2], (*insets)[3]};
        piece.keepHeight = entry.value("keepHeight", false);
    }
    for (const auto& [name, piece] : pieces_)
        words_[name] = {Key::Picture, 0, {}, name};
}

void Kit::ReadTokens() {
    const auto tokens = ParseJson(ReadFile("ui/tokens.json"), {"tokens.json", ""});
    for (const auto& [name, hex] : tokens["colour"].items())
        colours_[name] = FromHex(hex.get<std::string>());
    for (const auto& [name, value] : tokens["role"].items())
        colours_.try_emplace(name, Tone(value.get<std::string>()));
    for (const auto& [name, value] : tokens["scrim"].items())
        colours_["scrim-" + name] = FromHex(value[0].get<std::string>(), value[1]);
    for (const char* light : {"lit", "shade"})
        colours_[light] = FromHex(tokens["light"][light][0].get<std::string>());
    colours_["shadow"] = FromHex(tokens["shadow"]["colour"].get<std::string>());
    for (const auto& name : tokens["glyphIcons"])
        pieces_[name.get<std::string>()].takesColour = true;
    for (const auto& [name, value] : tokens["seconds"].items())
        seconds_[name] = value;
    textRules = {tokens["text"]["lineHeight"], tokens["text"]["shrinkTo"], tokens["text"]["least"]};
    // A word has one meaning. Pictures come first, then sizes of text, then colours.
    for (const auto& [name, value] : tokens["text"].items())
        if (value.is_number() && value > 8)
            words_.try_emplace(name, Setting{Key::Size, value});
    for (const auto& [name, colour] : colours_)
        words_.try_emplace(name, Setting{Key::Colour, 0, colour});
}

void Kit::ReadTexts() {
    std::istringstream table(ReadFile("ui/texts.tsv"));
    for (std::string line; std::getline(table, line);) {
        std::istringstream cells(line);
        std::string id;
        std::getline(cells, id, '\t');
        auto& texts = languages_.empty() ? languages_ : texts_[id];
        for (std::string cell; std::getline(cells, cell, '\t');)
            texts.push_back(cell);
        if (texts.size() != languages_.size())
            report("ui/texts.tsv: " + id + ": has " + std::to_string(texts.size()) + " texts for " +
                   std::to_string(languages_.size()) + " languages");
    }
}

const Setting* Kit::Word(std::string_view word) const { return Look(words_, word); }
const Piece* Kit::FindPiece(std::string_view name) const { return Look(pieces_, name); }

float Kit::Seconds(std::string_view name) const {
    const float* found = Look(seconds_, name);
    return found ? *found : Unset;
}

std::string Kit::Suggest(std::string_view unknown) const {
    const auto nearest = std::ranges::min_element(
        words_, {}, [&](const auto& entry) { return Distance(entry.first, unknown); });
    return Distance(nearest->first, unknown) <= 2 ? " (did you mean '" + nearest->first + "'?)" : "";
}

Colour Kit::Tone(std::string_view tone) const {
    if (tone.starts_with('#'))
        return FromHex(tone);
    std::istringstream words{std::string(tone)};
    std::string from, to;
    float percent = 0;
    words >> from >> percent >> to;
    const Colour base = colours_.find(from)->second;
    if (to.empty())
        return base;
    const Colour other = colours_.find(to)->second;
    return {Mix(base.r, other.r, percent / 100), Mix(base.g, other.g, percent / 100),
            Mix(base.b, other.b, percent / 100), base.a};
}

void Kit::SetLanguage(std::string_view language) {
    const auto found = std::ranges::find(languages_, language);
    if (found == languages_.end())
        return report("ui/texts.tsv: has no language '" + std::string(language) + "'");
    language_ = static_cast<std::size_t>(found - languages_.begin());
    Changed();
}

const std::string& Kit::Say(const std::string& textId) const {
    const auto found = texts_.find(textId);
    return found != texts_.end() && language_ < found->second.size() ? found->second[language_] : textId;
}

const ComponentFile& Kit::File(const std::string& name) {
    auto& file = files_[name];
    if (!file)
        file = std::make_unique<ComponentFile>(*this, name, ReadFile("ui/" + name + ".ui"));
    return *file;
}

void Kit::Define(const std::string& name, std::string_view text) {
    files_[name] = std::make_unique<ComponentFile>(*this, name, text);
}

std::unique_ptr<Group> Kit::Build(const std::string& name) {
    if (std::ranges::find(building_, name) != building_.end()) {
        report("ui/" + name + ".ui: stands inside itself");
        return std::make_unique<Group>();
    }
    building_.push_back(name);
    const auto type = Classes().find(name);
    const ComponentFile& file = File(name);
    std::unique_ptr<Group> group;
    if (type != Classes().end())
        group = type->second();
    else if (std::ranges::find(file.pages, "touch", &ComponentFile::Pages::name) != file.pages.end())
        group = std::make_unique<Button>();
    else
        group = std::make_unique<Group>();
    group->Read(*this, file);
    building_.pop_back();
    return group;
}

} // namespace ui
