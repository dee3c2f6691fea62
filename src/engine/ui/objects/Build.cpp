#include "engine/ui/objects/Build.h"

#include "engine/ui/files/Kinds.h"
#include "engine/ui/files/Kit.h"

namespace ui {

namespace {

std::vector<std::string> building; ///< components under construction, to find rings

/// Of the class that was registered for it, or of the kind that its file names.
std::unique_ptr<Group> Make(const ComponentFile& file) {
    if (const auto type = Classes().find(file.name); type != Classes().end())
        return type->second();
    std::unique_ptr<Object> made = MakeKind(file.kind);
    if (auto* group = dynamic_cast<Group*>(made.get())) {
        static_cast<void>(made.release());
        return std::unique_ptr<Group>(group);
    }
    Kit::Current().report("ui/" + file.name + ".ui: a component cannot be of the kind '" + file.kind + "'");
    return std::make_unique<Group>();
}

} // namespace

std::unique_ptr<Object> MakeKind(std::string_view kind) {
    const auto make = kinds.find(kind);
    return make == kinds.end() ? std::make_unique<Group>() : make->second();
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
    std::unique_ptr<Group> group = Make(*file);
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
