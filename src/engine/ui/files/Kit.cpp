#include "engine/ui/files/Kit.h"

#include "engine/base/Log.h"
#include "engine/ui/files/ComponentFile.h"

#include <filesystem>
#include <fstream>
#include <numeric>
#include <sstream>
#include <stdexcept>

namespace ui {

namespace {

Kit* current = nullptr;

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

template <class Map> auto LookUp(const Map& map, std::string_view name) {
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

/// Every fault once: a list would repeat those of its cell.
void LogOnce(const std::string& problem) {
    static std::set<std::string> known;
    if (known.insert(problem).second)
        Log::Error(problem);
}

std::string ReadWhole(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

} // namespace

Kit::Kit(std::string contentFolder)
    : report(LogOnce), folder_(std::move(contentFolder)), tokens(ReadWhole(folder_ + "/ui/tokens.json")),
      pieces(folder_, tokens), atlas(pieces), font(atlas) {
    textRules = {tokens.lineHeight, tokens.shrinkTo, tokens.leastSize};
    ReadWords();
    const std::filesystem::path root = folder_ + "/ui";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.path().extension() == ".ui")
            components_.insert(entry.path().lexically_relative(root).replace_extension().string());
    ReadIds();
    SetTextSource({});
    current = this;
}

Kit::~Kit() {
    if (current == this)
        current = nullptr;
}

Kit& Kit::Current() {
    if (!current)
        throw std::logic_error("there is no kit for the windows");
    return *current;
}

void Kit::ReadWords() {
    // clang-format off
    words_ = {
        {"fill", {Key::Fill}}, {"shown", {Key::Shown, 1}}, {"hidden", {Key::Shown, 0}}, {"alpha=", {Key::Alpha}},
        {"turn=", {Key::Turn}}, {"scale=", {Key::Scale}}, {"grey", {Key::Grey, 1}},
        {"opaque", {Key::Opaque, 1}}, {"untouched", {Key::Untouched, 1}}, {"crop", {Key::Clip, 1}},
        {"realtime", {Key::RealTime, 1}},
        {"zoom", {Key::Zoom, 1}}, {"main", {Key::Main, 1}}, {"escape", {Key::Back, 1}}, {"switch", {Key::Switch, 1}}, {"upwards", {Key::Upwards, 1}}, {"fit", {Key::Fit, 1}}, {"cover", {Key::Fit, 2}}, {"fit=", {Key::Fit}},
        {"bold", {Key::Bold, 1}}, {"wrap", {Key::Wrap, 1}}, {"grow", {Key::Grow, 1}}, {"spacing=", {Key::Spacing}},
        {"outline=", {Key::Outline}}, {"markup", {Key::Markup, 1}}, {"most=", {Key::Most}}, {"text=", {Key::TextId}},
        {"size=", {Key::Size}}, {"colour=", {Key::Colour}}, {"picture=", {Key::Picture}},
        {"left", {Key::Align, 0}}, {"centre", {Key::Align, 0.5f}}, {"right", {Key::Align, 1}},
        {"row", {Key::Row, 1}}, {"gap=", {Key::Gap}}, {"hug=", {Key::Hug}}, {"pressed", {Key::Pressed, 1}},
        {"share=", {Key::Share}}, {"white", {Key::Colour}}, {"turns=", {Key::Turns}}, {"item=", {Key::Item}},
        {"columns=", {Key::Columns}}, {"sideways", {Key::Sideways, 1}}, {"sample=", {Key::Sample}},
        {"value=", {Key::Value}}, {"full=", {Key::Full}}, {"round", {Key::Ring, 1}}};
    // clang-format on
    // A word has one meaning. Pictures come first, then sizes of text, then colours.
    for (const std::string& name : pieces.Names())
        if (!words_.try_emplace(name, Setting{Key::Picture, 0, {}, name}).second)
            report("art: " + name + ".svg has the name of a word of component files");
    for (const auto& [name, size] : tokens.TextSizes())
        words_.try_emplace(name, Setting{Key::Size, size});
    for (const auto& [name, colour] : tokens.Colours())
        words_.try_emplace(name, Setting{Key::Colour, 0, colour});
}

void Kit::ReadIds() {
    std::istringstream lines(pieces.Read("ui/ids.txt"));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string id, name;
        if (words >> id >> name && !id.starts_with('#'))
            ids_[id] = name;
    }
}

const Setting* Kit::Word(std::string_view word) const { return LookUp(words_, word); }

std::string Kit::Suggest(std::string_view unknown) const {
    const auto nearest = std::ranges::min_element(
        words_, {}, [&](const auto& entry) { return Distance(entry.first, unknown); });
    return Distance(nearest->first, unknown) <= 2 ? " (did you mean '" + nearest->first + "'?)" : "";
}

void Kit::SetTextSource(TextSource source) {
    texts_ = std::move(source);
    if (texts_.languages.empty())
        texts_.languages = {"EN"};
    if (std::ranges::find(texts_.languages, language_) == texts_.languages.end())
        language_ = std::ranges::count(texts_.languages, "EN") > 0 ? "EN" : texts_.languages.front();
    Changed();
}

void Kit::SetLanguage(const std::string& language) {
    if (std::ranges::find(texts_.languages, language) == texts_.languages.end())
        return report("there are no texts in the language '" + language + "'");
    language_ = language;
    Changed();
}

bool Kit::HasText(std::string_view id) const { return texts_.find && texts_.find(id, language_); }

std::string Kit::Say(std::string_view id) const {
    const std::string* found = texts_.find ? texts_.find(id, language_) : nullptr;
    return found ? *found : std::string(id);
}

std::shared_ptr<const ComponentFile> Kit::File(const std::string& name) {
    auto& file = files_[name];
    if (!file)
        file = std::make_shared<ComponentFile>(*this, name, pieces.Read("ui/" + name + ".ui"));
    return file;
}

void Kit::Define(const std::string& name, std::string_view text) {
    components_.insert(name);
    files_[name] = std::make_shared<ComponentFile>(*this, name, text);
}

void Kit::Forget(std::string_view package) {
    std::erase_if(files_,
                  [&](const auto& entry) { return entry.first.starts_with(std::string(package) + '/'); });
}

std::string Kit::Resolve(std::string_view address) const {
    constexpr std::string_view scheme = "ui://";
    if (address.starts_with(scheme))
        address.remove_prefix(scheme.size());
    if (const std::string* known = LookUp(ids_, address))
        return *known;
    if (HasComponent(address) || pieces.Find(address))
        return std::string(address);
    // Pictures of the kit are in no package, and found in each.
    const std::string package(address.substr(0, address.find('/') + 1));
    const std::string_view item = address.substr(package.size());
    const std::string* folder = LookUp(ids_, package + "*");
    const auto first = components_.lower_bound(package);
    const bool isPackage = folder || (first != components_.end() && first->starts_with(package));
    if (isPackage && pieces.Find(item))
        return std::string(item);
    // A folder of models: the item takes the place of the star.
    const std::size_t star =
        folder && folder->starts_with("model://") ? folder->find('*') : std::string::npos;
    return star == std::string::npos ? "" : std::string(*folder).replace(star, 1, item);
}

} // namespace ui
