#include "engine/ui/objects/Build.h"

#include "engine/ui/files/Kit.h"
#include "engine/ui/objects/Button.h"
#include "engine/ui/objects/Holder.h"
#include "engine/ui/objects/List.h"
#include "engine/ui/objects/Loader.h"
#include "engine/ui/objects/Picture.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/objects/TextInput.h"

namespace ui {

namespace {

template <class T> std::unique_ptr<Object> Make() { return std::make_unique<T>(); }

const std::map<std::string, std::unique_ptr<Object> (*)(), std::less<>> kinds{
    {"group", Make<Group>},          {"row", Make<Group>},       {"text", Make<Text>},
    {"flat", Make<Picture>},         {"picture", Make<Picture>}, {"button", Make<Button>},
    {"progress", Make<ProgressBar>}, {"slider", Make<Slider>},   {"list", Make<List>},
    {"scroll", Make<Scroll>},        {"loader", Make<Loader>},   {"input", Make<TextInput>},
    {"holder", Make<Holder>}};

std::vector<std::string> building; ///< components under construction, to find rings

} // namespace

std::unique_ptr<Object> MakeKind(std::string_view kind) {
    const auto make = kinds.find(kind);
    std::unique_ptr<Object> made = make == kinds.end() ? std::make_unique<Group>() : make->second();
    if (kind == "row")
        made->Apply({Key::Row, 1});
    else if (kind == "picture")
        made->Apply({Key::Picture});
    else if (kind == "text" || kind == "input")
        made->Apply(*Kit::Current().Word("paper"));
    return made;
}

std::unique_ptr<Group> Build(std::string_view address) {
    Kit& kit = Kit::Current();
    std::string name = kit.Resolve(address);
    if (!kit.HasComponent(name))
        name = address;
    if (std::ranges::find(building, name) != building.end()) {
        kit.report("ui/" + name + ".ui: stands inside itself");
        return std::make_unique<Group>();
    }
    building.push_back(name);
    const std::shared_ptr<const ComponentFile> file = kit.File(name);
    const auto type = Classes().find(name);
    std::unique_ptr<Group> group;
    if (type != Classes().end())
        group = type->second();
    else
        group.reset(dynamic_cast<Group*>(MakeKind(file->kind).release()));
    if (!group)
        group = std::make_unique<Group>();
    group->Read(file);
    building.pop_back();
    return group;
}

std::map<std::string, std::unique_ptr<Group> (*)(), std::less<>>& Classes() {
    static std::map<std::string, std::unique_ptr<Group> (*)(), std::less<>> classes;
    return classes;
}

std::multimap<std::string, void (*)(Group&), std::less<>>& BoundRecords() {
    static std::multimap<std::string, void (*)(Group&), std::less<>> records;
    return records;
}

} // namespace ui
