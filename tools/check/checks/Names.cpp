// Follows the cells and authored fields that content/checks/ lists to what they name.
#include "Check.h"
#include "NameList.h"

#include "data/packing/Sources.h"
#include "data/packing/TextTable.h"
#include "data/tables/Tables.h"
#include "engine/base/Json.h"
#include "engine/bundles/Manifest.h"
#include "engine/files/Preferences.h"
#include "engine/models/ModelLibrary.h"
#include "engine/ui/contents/ModelPictures.h"
#include "main/Game.h"

namespace {

/// Finds the texts at the end of a way such as "moveActions.waypoints.moveAnimId", through all lists.
class FieldFinder : public FieldVisitor {
public:
    // Keeps only a view, so the text of the way must outlive the finder.
    explicit FieldFinder(std::string_view way) : way_(way) {}

    // Reached once the way has led to a text; one way through lists can bring many.
    void Value(std::string& text) override { found.push_back(text); }
    // Takes one step of the way: finds the field named before the first dot, then visits it with
    // the remainder. Records inside that field come back here, until a text ends the way.
    void Record(void* record, const FieldList& fields) override {
        const std::string_view way = way_, name = way.substr(0, way.find('.'));
        const Field* field = fields.Find(name);
        if (!field)
            throw std::invalid_argument("there is no field '" + std::string(name) + "'");
        // Takes off the name and its dot. From "waypoints.moveAnimId" 10 signs go; the last name
        // has no dot, so `min` keeps the cut within the text and leaves nothing.
        way_.remove_prefix(std::min(name.size() + 1, way.size()));
        field->type->visit(*this, field->In(record));
        // The next record of the same list has to start from the same place in the way.
        way_ = way;
    }

    std::vector<std::string> found;

private:
    std::string_view way_;
};

class NameFollower {
public:
    // Gathers the roots of all templates and scenes once, for every rule to search. The roots
    // belong to the world of `game_`; only pointers are kept here.
    explicit NameFollower(Findings& findings) : findings_(findings) {
        ReadJson(manifest_, findings.content.Read("Bundles/Manifest").value_or(""), {"Manifest", ""});
        findings.Each("templates", ".json", [&](const std::string& name) {
            authored_["templates/" + name + ".json"] = &game_.world.templates.Get(name);
        });
        findings.Each("scenes", ".json", [&](const std::string& name) {
            authored_["scenes/" + name + ".json"] = &game_.world.templates.GetScene(name);
        });
    }

    // What a rule throws is reported at the rule's own place, and the next rules are still
    // followed.
    void Follow(const NameRule& rule) try {
        FaultOf(rule.kind, "anything"); // a kind that does not exist is refused also while nothing names one
        rule.isColumn ? FollowColumn(rule) : FollowField(rule);
    } catch (const std::exception& fault) {
        findings_.Report(rule.place, fault.what());
    }

    /// After all rules: a column of plain texts that none of them tells about may name anything.
    void FindForgotten() {
        // Only columns of plain text are asked about. `id` is left out because it names the row
        // itself, and Language because its columns are the texts.
        const Tables known;
        for (const auto& tables : {known.all, known.later})
            for (const AnyTableList* table : tables)
                for (const Field& field : table->Type().fields().All())
                    if (const std::string column =
                            std::string(table->Type().table) + "." + std::string(field.name);
                        field.type == &fieldType<std::string> && field.name != "id" &&
                        table->Type().table != "Language" && !followed_.contains(column))
                        findings_.Report("checks", "no line tells what the column " + column + " names");
    }

    // Relies on the sounds that Ask has gathered. It makes sense only after all rules were
    // followed, else sounds in use would seem unheard.
    void FindUnheard() {
        findings_.Each("sounds", ".sound", [&](const std::string& name) {
            if (!heard_.contains(name))
                throw std::runtime_error("nobody plays it");
        });
    }

private:
    void FollowColumn(const NameRule& rule) {
        // Noted before any file is looked at, so that a column counts as told about even if none
        // of its files is checked in this run.
        followed_.insert(rule.owner + "." + rule.field);
        for (const TextTable& table : FilesOf(rule.owner)) {
            const auto column = std::ranges::find(table.columns, rule.field);
            if (column == table.columns.end())
                throw std::invalid_argument("there is no column '" + rule.field + "'");
            // The column is sought before this, so a wrong name in a rule is found also when the
            // file itself is not checked.
            if (!findings_.Means("tables/" + table.file))
                continue;
            for (std::size_t row = 0; row < table.rows.size(); ++row)
                if (rule.Follows(table.rows[row].front()))
                    Ask(rule, table.rows[row].at(static_cast<std::size_t>(column - table.columns.begin())),
                        "tables/" + table.PlaceOf(row));
        }
    }

    void FollowField(const NameRule& rule) {
        const auto type = ComponentTypes().find(rule.owner);
        if (type == ComponentTypes().end())
            throw std::invalid_argument("there is no component '" + rule.owner + "'");
        // Made only to learn the type that belongs to the name in the rule.
        const std::unique_ptr<Component> blank = type->second->create();
        const Component& sample = *blank;
        for (const auto& [file, root] : authored_)
            for (Component* component : root->GetAll<Component>(true))
                if (typeid(*component) == typeid(sample)) {
                    // A new finder for each component, so that the values found are reported at
                    // the right object.
                    FieldFinder finder(rule.field);
                    finder.Record(RecordView(*component).address, component->Fields());
                    for (const std::string& value : finder.found)
                        Ask(rule, value, file + ": " + component->Object().Describe() + ": ");
                }
    }

    void Ask(const NameRule& rule, const std::string& value, const std::string& place) {
        // One value may hold several names, and the rule knows how to part them.
        for (const std::string& name : rule.NamesIn(value)) {
            // Noted whether or not the sound exists; FindUnheard asks only about those that do.
            if (rule.kind == "sound")
                heard_.insert(name);
            if (const std::string fault = FaultOf(rule.kind, name); !fault.empty())
                findings_.faults.insert(place + rule.field + ": " + fault);
        }
    }

    // Gives an empty text when the name is good. A picture may be a model picture itself or
    // resolve to one, and those have their own test; all other names need only exist.
    std::string FaultOf(const std::string& kind, const std::string& name) {
        if (kind == "picture") {
            const std::string meant = ui::ModelPictures::Is(name) ? name : game_.kit.Resolve(name);
            if (ui::ModelPictures::Is(meant))
                return ui::ModelPictures::FaultOf(meant);
        }
        return Exists(kind, name) ? "" : "there is no " + kind + " '" + name + "'";
    }

    bool Exists(const std::string& kind, const std::string& name) {
        // These kinds are folders of the content, named in the plural: "sound" and "click" lead to
        // "sounds/click".
        if (kind == "template" || kind == "scene" || kind == "sound" || kind == "model")
            return !findings_.content.FileOf(kind + "s/" + name).empty();
        // For columns whose text names nothing. The rule still marks the column as told about, so
        // FindForgotten keeps silent.
        if (kind == "nothing")
            return true;
        if (kind == "material")
            return models::ModelLibrary::Packed().FindMaterial(name) != nullptr;
        if (kind == "picture")
            return !game_.kit.Resolve(name).empty();
        if (kind == "bundle")
            return manifest_.Get(name) != nullptr;
        if (kind == "text")
            return HasRow("Language", name);
        // Any other kind is taken for the name of a table. FilesOf throws if there is none, and
        // that is how Follow refuses an unknown kind.
        return HasRow(kind, name);
    }

    // A table may be spread over several files, and a row in any of them will do.
    bool HasRow(const std::string& table, const std::string& id) {
        return std::ranges::any_of(FilesOf(table), [&](const TextTable& file) {
            return std::ranges::any_of(file.rows, [&](const auto& row) { return row.front() == id; });
        });
    }

    // Reads a table at its first use and keeps it. FollowColumn walks through one table while Ask
    // may add others here; that works because a std::map does not move its entries when it grows.
    const std::vector<TextTable>& FilesOf(const std::string& table) {
        std::vector<TextTable>& files = tables_[table];
        if (files.empty())
            files = TextTable::ReadFiles(SourcesFolder() / "tables", table);
        if (files.empty())
            throw std::invalid_argument("'" + table + "' is no table and no kind of content");
        return files;
    }

    Findings& findings_;
    // Members are built in this order, so the preferences are there before the game starts and go
    // after it ends.
    const Preferences preferences_;
    // Owns the world that the pointers in `authored_` lead into, so it has to live as long as they
    // are used.
    Game game_{1, "Empty"};
    Manifest manifest_;
    std::map<std::string, const SceneObject*> authored_; ///< by file
    std::map<std::string, std::vector<TextTable>> tables_;
    std::set<std::string> followed_; ///< columns: "Level.scene"
    std::set<std::string> heard_;    ///< sounds that something names
};

// The rules come first, because both searches afterwards look for what no rule has touched.
const Check namesCheck("Names", [](Findings& findings) {
    NameFollower follower(findings);
    for (const NameRule& rule : ReadNameRules(findings))
        follower.Follow(rule);
    if (findings.Means("checks"))
        follower.FindForgotten();
    // Only a run over everything can tell that nothing plays a sound.
    if (findings.MeansAll())
        follower.FindUnheard();
});

} // namespace
