/*
 * Turns the level and arena files of a content folder into mission templates in a generated
 * folder, along with the files that the catalogue makes of them. Each source gets a stamp, a
 * digest of what its template is made from; if last time's stamps contain it and the template is
 * still there, that is not made again. The sources are read in any case, because the stamps and
 * the catalogue need them. At the end, files that do not belong to this run are removed and the
 * new stamps are written.
 */
#include "levels/Compiler.h"

#include "engine/files/Files.h"
#include "levels/writing/Arena.h"
#include "levels/writing/Catalogue.h"
#include "levels/writing/Draft.h"

#include <fstream>

namespace levels {

namespace {

namespace fs = std::filesystem;

/// Tells whether anything has changed that a template is made from. Ways take a while, and so does the model
/// of a place.
class Origins {
public:
    // What is read here goes into each stamp, so a change to any of it makes all templates anew.
    explicit Origins(const Content& content) : content_(content) {
        // On Linux this path leads to the running program, so a newly built one trusts no old
        // stamp.
        common_ = std::to_string(fs::last_write_time("/proc/self/exe").time_since_epoch().count());
        for (const std::string& file : content.Below("levels", ".doings"))
            common_ += content.Read(file);
        for (const std::string& file : content.Below("templates/Prefabs/VehicleModel", ".json"))
            common_ += content.Read(file);
    }

    /// Not of the things that give cover: they are small.
    std::string StampOf(const Place& place, const std::string& text) {
        return Digest(common_ + text + OfPlace(place));
    }

    std::string StampOf(const Level& level, const std::string& text, const Stock& stock) {
        std::string all = common_ + (level.hasCamera ? "camera" : "") + text + OfPlace(*level.place);
        // These numbers are kept by level id outside the level's own file, so a new value has to
        // change the stamp although the text is the same.
        for (const auto* asked : {&stock.weakest, &stock.healthiest})
            if (const auto found = asked->find(level.id); found != asked->end())
                all += " " + std::to_string(found->second);
        for (const Person& person : level.people)
            all += OfFigure(person.figure);
        // The place brings figures of its own, which are looked up in the vocabulary; their models
        // count like those of the level's people.
        for (const Line& figure : level.place->figures)
            all += OfFigure(stock.vocabulary.FigureOf(figure.text, figure));
        return Digest(all);
    }

private:
    static std::string Digest(const std::string& text) {
        return std::to_string(std::hash<std::string>()(text));
    }

    std::string OfPlace(const Place& place) {
        std::string all = content_.Read("places/" + place.name + ".place") + OfModel(place.model);
        if (!place.surface.empty())
            all += OfModel(place.surface);
        for (const auto& [name, roof] : place.roofs)
            if (!roof.house.empty())
                all += OfModel(roof.house);
        return all;
    }

    // Takes the figure as it has been read, so a change to its settings or ways counts as much as
    // one to its model.
    std::string OfFigure(const Figure& figure) {
        std::string all = figure.name + figure.body + figure.settings + OfModel(figure.model);
        for (const auto& [word, own] : figure.ways)
            all += word + own;
        return all;
    }

    /// With all that it uses.
    const std::string& OfModel(const std::string& name) {
        // The empty entry is made before the models below are read. A model that leads back to
        // itself finds it and stops there, and one used in many places is read once. Entries of a
        // std::map stay put, so `known` is still good after the calls below.
        const auto [known, isNew] = models_.try_emplace(name);
        if (!isNew)
            return known->second;
        // A model without a file counts as empty text.
        const std::string text =
            ReadFile((content_.folder / "models" / (name + ".model")).string()).value_or("");
        std::string all = text;
        // The second word of such a line names the other model. Its digest goes in, so a change
        // deep down reaches everything built on it.
        for (const Line& line : LinesOf(text, name))
            if (line.text.starts_with("use ") || line.text.starts_with("like "))
                all += OfModel(Split(line.text)[1]);
        return known->second = Digest(all);
    }

    const Content& content_;
    std::string common_;
    std::map<std::string, std::string> models_;
};

/// Leaves a file alone that is as it should be, so that the packer does too.
void Put(const fs::path& file, const std::string& bytes) {
    // A missing file gives an empty optional, which equals no text, so even an empty file gets
    // written.
    if (ReadFile(file.string()) == bytes)
        return;
    fs::create_directories(file.parent_path());
    // Flushed before the test, as an error may show only when the buffer is written out.
    if (!(std::ofstream(file, std::ios::binary) << bytes).flush())
        throw std::runtime_error(file.string() + ": cannot be written");
}

// Paths are compared as they are spelled, so `kept` has to be built from the same `folder`.
void RemoveOthers(const fs::path& folder, const std::set<fs::path>& kept) {
    // Gathered first, because removing files while the iterator walks through them may upset its
    // way.
    std::vector<fs::path> old;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && !kept.contains(entry.path()))
            old.push_back(entry.path());
    for (const fs::path& file : old)
        fs::remove(file);
}

} // namespace

Report Compile(const fs::path& content, const fs::path& generated) {
    Report report;
    Stock stock(content, report.faults);
    if (!report.faults.all.empty()) // every level would repeat them in other words
        return report;
    Catalogue catalogue(stock);
    Origins origins(stock.content);
    // Lies beside the generated folder and not in it, where RemoveOthers would take it for a
    // leftover: "out" gets "out.stamps".
    const fs::path stampsFile = generated.string() + ".stamps";
    const std::string oldStamps = ReadFile(stampsFile.string()).value_or("");
    std::string stamps;
    std::set<fs::path> kept;
    // A level that fails on the way adds no stamp, so it is tried again next time even if nothing
    // changes.
    for (const std::string& file : stock.content.Below("levels", ".level"))
        report.faults.Attempt([&] {
            const std::string text = stock.content.Read(file),
                              texts = fs::path(file).replace_extension(".texts");
            const Level level = stock.Read(file, text);
            const fs::path written = generated / "templates/Bundles/MissionPrefabs" / (level.id + ".json");
            // Two levels with one id would write the same file, and the later one would win.
            if (!kept.insert(written).second)
                level.title.Refuse("two levels are called " + level.id);
            // An attempt of its own, so that a fault in the texts does not keep the template from
            // being made.
            report.faults.Attempt([&] {
                catalogue.Add(level, LinesOf(ReadFile((content / texts).string()).value_or(""), texts));
            });
            // The line break closes the number, so that a stamp ending in 12 is not found in one
            // ending in 123.
            const std::string stamp = level.id + " " + origins.StampOf(level, text, stock) + "\n";
            // The stamp tells only about the sources, so a template that somebody deleted has to
            // be asked for separately.
            if (oldStamps.find(stamp) == std::string::npos || !fs::exists(written)) {
                Put(written, TemplateOf(level, stock).dump() + "\n");
                ++report.written;
            }
            // Added for unchanged levels too, since the stamps file is written anew as a whole.
            stamps += stamp;
        });
    for (const std::string& file : stock.content.Below("arenas", ".arena"))
        report.faults.Attempt([&] {
            const std::string text = stock.content.Read(file);
            Arena arena = Arena::Read(file, LinesOf(text, file), stock);
            // Needed even if the template is up to date: the catalogue starts empty in each run.
            catalogue.AddScene(*arena.place, arena.hour);
            const fs::path written = generated / "templates/Bundles/MissionPrefabs" / (arena.id + ".json");
            kept.insert(written);
            const std::string stamp = arena.id + " " + origins.StampOf(*arena.place, text) + "\n";
            if (oldStamps.find(stamp) == std::string::npos || !fs::exists(written)) {
                // Done only for a template that is to be written, and before Template is called.
                arena.FindViews(stock);
                Put(written, arena.Template().dump() + "\n");
            }
            stamps += stamp;
        });
    // Comes after all levels and arenas have been added. These files have no stamps, and Put
    // leaves alone the ones that are the same.
    for (const auto& [file, bytes] : catalogue.Finish()) {
        Put(generated / file, bytes);
        kept.insert(generated / file);
    }
    RemoveOthers(generated, kept);
    // Comes last: a run that breaks off earlier leaves the old stamps, and changed sources still
    // count as changed.
    Put(stampsFile, stamps);
    report.untranslated = catalogue.untranslated;
    return report;
}

} // namespace levels
