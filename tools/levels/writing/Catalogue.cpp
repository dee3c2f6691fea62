/*
 * Gathers what goes along with the levels: scenes, rows of tables, plans of bundles and portraits,
 * as a map from paths to contents. The constructor takes in the tables of levels and adds the
 * scenes of the places. Add then fills the cells of one level's row and appends its texts, and
 * Finish turns what has been gathered into files and hands the map away, so it has to come once
 * and last. The free functions before the methods work out their answers from a level or a place
 * and leave this shared state alone.
 */
#include "levels/writing/Catalogue.h"

#include "core/settings/ConstsHelper.h"
#include "levels/reading/Translations.h"

namespace levels {

namespace {

std::string Lower(std::string text) {
    // The letter is taken as unsigned because `std::tolower` is undefined for negative values,
    // which bytes of UTF-8 can be as plain `char`.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

Json PlanOf(const std::string& name, const std::string& resources, bool isIncluded) {
    return {{"Name", name}, {"Included", isIncluded}, {"Content", Json::array({resources})}};
}

/// The story has a bundle for each chapter, the others one for all. The first chapter comes with the game.
Json PlanOfLevel(const std::string& id) {
    // "Main_02_05" gives the bundle "level_main_02" with the content "Main_02_*", which is not
    // included. "Hunt_7" gives "level_hunt_all" with "Hunt_*", which is. A bare "Main" has no
    // chapter and is treated like the others.
    const std::vector<std::string> parts = Split(id, '_');
    const bool isStory = parts[0] == "Main" && parts.size() > 1;
    const std::string start = parts[0] + "_" + (isStory ? parts[1] + "_" : "");
    return PlanOf("level_" + Lower(parts[0]) + "_" + (isStory ? parts[1] : "all"),
                  "templates/Bundles/MissionPrefabs/" + start + "*", !isStory || parts[1] == "01");
}

Json ObjectOf(const std::string& name, std::vector<Json> components) {
    return {{"name", name}, {"layer", "Layer_Scene"}, {"components", std::move(components)}};
}
Json RendererOf(const std::string& model) { return {{"type", "ModelRenderer"}, {"model", model}}; }

/// In cells of a metre around all that the place names, and so high that kerbs shut none.
Json GridOf(const Place& place) {
    const Bounds area = place.Area();
    // Rounded outwards to whole metres, so that the grid covers the whole area with whole cells:
    // from -12.3 to 20.1 becomes -13 to 21, which is 34 long with its middle at 4. A radius of 0.5
    // makes a cell one metre wide.
    const glm::vec3 low = glm::floor(area.low), high = glm::ceil(area.high);
    const Json grid{{"type", "PathController"},
                    {"gridLength", high.x - low.x},
                    {"gridWidth", high.z - low.z},
                    {"nodeRadius", 0.5},
                    {"layerMask", Json::array({"Layer_Collider", "Layer_Building"})}};
    return {{"name", "Grid"},
            {"position", {(low.x + high.x) / 2, place.height + 0.75, (low.z + high.z) / 2}},
            {"components", Json::array({grid})}};
}

Json SoundOf(const Entry& sound) {
    // A sound without `at` is flat and lies at the origin. Its first number is the volume, so an
    // entry must have one.
    Json source{{"type", "PlaceSound"},
                {"clip", sound.name},
                {"loop", true},
                {"playsAtOnce", true},
                {"isFlat", !sound.Has("at")},
                {"isBand", sound.kind == "band"},
                {"volume", Rounded(sound.numbers.front())}};
    if (sound.name == "crowd")
        source["frightened"] = "panic";
    return {{"name", sound.name},
            {"position", ToJson(sound.Has("at") ? sound.Point("at") : glm::vec3(0))},
            {"components", Json::array({source})}};
}

/// Hours without sounds of their own have those of another one.
Json SoundsOf(const Place& place, std::string hour) {
    // Night has its own sounds, snow shares those of noon, and whatever else there is takes those
    // of dusk.
    if (hour != "night")
        hour = hour == "noon" || hour == "snow" ? "noon" : "dusk";
    Json sounds = Json::array();
    for (const Entry& sound : place.sounds) {
        // `at` is the one option that names no hour. An entry with no other option sounds at all
        // hours; one with `at` and `night` has two options and sounds at night alone.
        const bool isAlways = sound.options.size() == (sound.Has("at") ? 1u : 0u);
        if (isAlways || sound.Has(hour))
            sounds.push_back(SoundOf(sound));
    }
    return {{"name", "Sounds"}, {"children", sounds}};
}

Json SitterOf(const Person& person) {
    Json renderer = RendererOf(person.figure.model);
    renderer["settings"] = person.figure.settings;
    return {{"use", "people/" + person.figure.prefab},
            {"name", person.name},
            {"components", Json::array({renderer})}};
}

/// Whom a level is about: those who have to fall, or else those who have to arrive.
std::vector<const Person*> SubjectsOf(const Level& level) {
    std::vector<const Person*> subjects = level.Targets();
    const auto arrives = [](const Step* step) { return FindPhrase(step->endings, "arrives") != nullptr; };
    if (subjects.empty())
        for (const Person& person : level.people)
            if (std::ranges::any_of(person.AllSteps(), arrives))
                subjects.push_back(&person);
    // People on foot come before vehicles, in their old order otherwise. So a vehicle at the front
    // means that no subject is on foot, which AddWanted relies on for the picture.
    std::ranges::stable_partition(subjects, [](const Person* one) { return !one->vehicle; });
    const auto looksElse = [&](const Person* one) {
        const Figure &first = subjects.front()->figure, &figure = one->figure;
        return !one->vehicle && (figure.body != first.body || figure.Look() != first.Look());
    };
    // Moves the first who looks different to the second place and keeps the order of the rest: of
    // A, A, B, C it makes A, B, A, C. The front never differs from itself, so `other` is at least
    // the second. Without subjects the search calls nothing, so `front()` is not reached.
    if (const auto other = std::ranges::find_if(subjects, looksElse); other != subjects.end())
        std::rotate(subjects.begin() + 1, other, other + 1); // one of each on the portrait
    return subjects;
}

/// The second looks over the shoulder of the first.
Json PairOf(const Level& level, const Person& one, const Person& other) {
    Json first = SitterOf(one), second = SitterOf(other);
    first.update({{"position", {0.19, 0, 0.14}}, {"angles", {0, -6, 0}}});
    second.update({{"position", {-0.27, -0.03, -0.14}}, {"angles", {0, 36, 0}}});
    return {{"name", level.id}, {"children", Json::array({first, second})}};
}

bool MustFallByAccident(const Person* target) { return target->Is("by accident"); }

/// With the weakest weapon that a mission allows, into the softest of those who have to fall. None where no
/// bullet can or may do it.
int HitsFor(const Level& level) {
    // A boss of 3 beside an ordinary target gives 1, a boss of 3 beside one who is proof gives 3.
    // If there are targets but each is proof or has to fall by accident, the answer is 0; without
    // targets it is 1.
    std::vector<int> hits;
    for (const Person* target : level.Targets())
        if (!MustFallByAccident(target) && !target->Is("proof")) {
            const Phrase* boss = FindPhrase(target->traits, "boss #");
            hits.push_back(boss ? static_cast<int>(boss->Number()) : 1);
        }
    const int none = level.Targets().empty() ? 1 : 0; // then those who threaten somebody
    return hits.empty() ? none : std::ranges::min(hits);
}

/// Where he does something. Who rides is wherever his vehicle is.
std::vector<glm::vec3> PlacesOf(const Person& person, const Level& level) {
    std::vector<glm::vec3> places;
    if (person.vehicle) {
        for (const auto& [step, pose] : person.Places())
            places.push_back(pose.at);
        return places;
    }
    for (const Step* step : person.AllSteps()) {
        // An exit where he does nothing is no place to aim at, and would only push the zoom up.
        if (!step->spot || (step->spot->kind == Spot::Kind::Exit && step->doing.empty()))
            continue;
        places.push_back(step->spot->at);
        // Aboard, he may be met wherever the vehicle stops. A vehicle answers from the branch
        // above, so this goes no deeper.
        if (const Person* vehicle = level.Find(step->spot->vehicle))
            std::ranges::copy(PlacesOf(*vehicle, level), std::back_inserter(places));
    }
    return places;
}

/// With which the farthest of those who have to fall, or else of those who threaten somebody, is an eighth of
/// the picture's height.
float ZoomFor(const Level& level) {
    constexpr float share = 0.12f, tall = 1.8f; // metres
    const bool hasTargets = !level.Targets().empty();
    float farthest = 0;
    for (const Person& person : level.people)
        if (hasTargets ? person.IsTarget() : person.IsEnemy())
            for (const glm::vec3 place : PlacesOf(person, level))
                farthest = std::max(farthest, glm::distance(level.View().eye, place));
    // Twice the distance times the tangent of half the angle is the height that the picture shows
    // there without zoom. If that is 60 m, a man of 1.8 m needs 0.12 * 60 / 1.8 = 4 to fill his
    // share. With nobody to measure, the zoom is 0.
    const float zoom = share * 2 * farthest * std::tan(glm::radians(ConstsHelper::FOVDefault / 2)) / tall;
    // Up to the next tenth, so that he does not get smaller than his share: 3.41 becomes 3.5.
    return std::ceil(10 * zoom) / 10;
}

// Makes a line of a phrase, so that it can be translated like one and keeps its source.
Line SaidIn(const Phrase& phrase) { return {phrase.line.source, 0, phrase.Text()}; }

} // namespace

Json SceneOf(const Place& place, const std::string& hour) {
    const Json light{{"type", "SceneLight"}, {"time", hour}};
    Json solid = Solid();
    solid["water"] = "Layer_Scene";
    Json children = Json::array({{{"name", "Light"}, {"components", Json::array({light})}},
                                 ObjectOf("Place", {RendererOf(place.model), solid}),
                                 GridOf(place),
                                 SoundsOf(place, hour)});
    if (!place.surface.empty())
        children.push_back(ObjectOf("Surface", {RendererOf(place.surface)}));
    if (!place.scenery.empty()) {
        children.push_back(ObjectOf("Scenery", {RendererOf(place.scenery)}));
        // The id goes to the object that was pushed last, so this has to stay right behind the
        // push. The controller below refers to it as "@scenery".
        children.back()["id"] = "scenery";
        const Json detail{{"type", "ScenePerformanceController"}, {"extralObjs", "@scenery"}};
        children.push_back({{"name", "Detail"}, {"components", Json::array({detail})}});
    }
    return {{"children", children}};
}

Catalogue::Catalogue(const Stock& stock) : stock_(stock) {
    // The first row that is not empty names the columns, and SetCell looks them up there. A file
    // without such a row gets no entry, so SetCell finds a front row in each.
    for (const std::string& file : stock.content.FilesOfTable("Level"))
        for (const std::string& row : Split(stock.content.Read(file), '\n'))
            if (!row.empty())
                levelRows_[file].push_back(Split(row, '\t'));
    // Every hour of every place gets its scene, whether a level plays then or not.
    for (const auto& [name, place] : stock.places)
        for (const std::string& hour : place.hours)
            AddScene(place, hour);
}

void Catalogue::Add(const Level& level, const std::vector<Line>& texts) {
    SetCell(level, "scene", level.place->SceneAt(level.hour));
    // Does nothing when the constructor has added this scene already.
    AddScene(*level.place, level.hour);
    const Json plan = PlanOfLevel(level.id);
    // Levels of one chapter have the same plan under the same name, so it is kept once.
    bundles_[plan["Name"]] = plan;

    Translations translations(texts);
    texts_ += translations.Row(level.id + "_name", level.title, untranslated);
    texts_ += translations.Row(level.id + "_title", level.title, untranslated);
    // Kept by itself because CheckAccident reads the translations out of this row.
    const std::string briefing = translations.Row(level.id + "_desc", level.briefing, untranslated);
    texts_ += briefing;
    if (const Phrase* tip = level.Setting("tip *"))
        texts_ += translations.Row(level.id + "_tip", SaidIn(*tip), untranslated);
    // An empty id goes into the cell when the level has nobody to show.
    SetCell(level, "wantedManId", AddWanted(level, translations));
    SetCell(level, "hits", std::to_string(HitsFor(level)));
    // Written by way of JSON, since `std::to_string` would make 4.500000 of 4.5.
    SetCell(level, "zoom", Json(Rounded(ZoomFor(level))).dump());
    // Stands behind the last call of Row, those in AddWanted included, so that no text is still to
    // be asked for.
    translations.NameUnused(untranslated);
    // The first line of the row, cut at its tabs: the id, then one cell for each language.
    if (std::ranges::any_of(level.Targets(), MustFallByAccident))
        CheckAccident(level, Split(briefing.substr(0, briefing.find('\n')), '\t'));
}

/// Who shoots at such a target has lost, so no briefing may keep it to itself.
void Catalogue::CheckAccident(const Level& level, const std::vector<std::string>& briefing) const {
    std::vector<std::string> silent;
    for (const Line& line : stock_.content.Lines("glossary/accident.words")) {
        // Without a colon the whole line is looked up as a language; the test below then refuses
        // it before the words are cut out behind the colon.
        const std::size_t colon = line.text.find(": ");
        const auto language = std::ranges::find(Translations::Languages, line.text.substr(0, colon));
        if (colon == std::string::npos || language == std::end(Translations::Languages))
            line.Refuse("write a language and its words: 'DE: aussehen | verunglücken'");
        // Languages have the same order here as in the row, and the 1 steps over the id. `at`
        // throws if the row is too short.
        const std::string& text =
            briefing.at(1 + static_cast<std::size_t>(language - std::begin(Translations::Languages)));
        // A language without a text is passed over. One of the words is enough, and it may be part
        // of a longer one, so a stem will do; capitals have to agree.
        if (!text.empty() &&
            std::ranges::none_of(Split(line.text.substr(colon + 2), '|'), [&](const std::string& words) {
                return text.find(words) != std::string::npos;
            }))
            silent.push_back(line.text.substr(0, colon));
    }
    if (!silent.empty())
        level.briefing.Refuse("a target has to fall by accident, and the briefing does not say so in " +
                              Join(silent, " ") + ": glossary/accident.words has the words");
}

void Catalogue::SetCell(const Level& level, const std::string& column, const std::string& value) {
    for (auto& [file, rows] : levelRows_) {
        // Where the column is missing, the index is the number of columns, so a row of that length
        // does not match and the search goes on in the next file.
        const auto index =
            static_cast<std::size_t>(std::ranges::find(rows.front(), column) - rows.front().begin());
        // Sets the cell of the first row that has this id and reaches as far as the column, then
        // leaves. The refusal below is for when no file has one.
        for (std::vector<std::string>& row : rows)
            if (row.front() == level.id && index < row.size())
                return void(row[index] = value);
    }
    level.title.Refuse("the table Level has no row " + level.id);
}

/// Answers the id of the row.
std::string Catalogue::AddWanted(const Level& level, Translations& translations) {
    // The level names a row that exists elsewhere, so neither texts nor a portrait are written for
    // it.
    if (const Phrase* own = level.Setting("wanted #"))
        return own->Text();
    const std::vector<const Person*> subjects = SubjectsOf(level);
    if (subjects.empty())
        return "";
    const Person& first = *subjects.front();
    const Phrase *called = level.Setting("called *"), *job = level.Setting("job *");
    // Without a job the row points to the name for both, so that no cell refers to a text that was
    // not written.
    const std::string name = "wanted_" + level.id + "_name",
                      occupation = job ? "wanted_" + level.id + "_job" : name;
    texts_ += translations.Row(name, called ? SaidIn(*called) : Line{first.line.source, 0, first.name},
                               untranslated);
    if (job)
        texts_ += translations.Row(occupation, SaidIn(*job), untranslated);
    std::string picture = "model://photo/Prefabs/VehicleModel/";
    // A vehicle is shown by the model of its kind and needs no portrait file.
    if (first.vehicle) {
        picture += first.vehicle->kind->model;
    } else {
        // Two are shown only under a common name, and only if the second is on foot too. Otherwise
        // the first stands alone.
        const bool isPair = called && subjects.size() > 1 && !subjects[1]->vehicle;
        files_["templates/portraits/" + level.id + ".json"] =
            (isPair ? PairOf(level, first, *subjects[1]) : SitterOf(first)).dump() + "\n";
        picture = (isPair ? "model://pair/portraits/" : "model://portrait/portraits/") + level.id;
    }
    // Nine cells, most of them empty. They must fit the header that Finish takes from the other
    // WantedMan table.
    wanted_ += Join({level.id, name, "", occupation, "", "", "", "", picture}, "\t") + "\n";
    return level.id;
}

void Catalogue::AddScene(const Place& place, const std::string& hour) {
    const std::string name = place.SceneAt(hour), file = "scenes/" + name + ".json",
                      bundle = "scene_" + Lower(name);
    // The file stands for the whole scene: if it is there, so are its row and its bundle, and a
    // second call must not add the row again.
    if (files_.contains(file))
        return;
    files_[file] = SceneOf(place, hour).dump(1) + "\n";
    scenes_ += Join({name, name, bundle}, "\t") + "\n";
    bundles_[bundle] = PlanOf(bundle, "scenes/" + name, name.starts_with("Chapter1_"));
}

Catalogue::Files Catalogue::Finish() {
    // Each table of levels goes back under its own path, header included, with the cells that
    // SetCell has changed. Empty lines were dropped on reading.
    for (const auto& [file, rows] : levelRows_)
        for (const std::vector<std::string>& row : rows)
            files_[file] += Join(row, "\t") + "\n";
    std::string languages = "id";
    for (const std::string_view language : Translations::Languages)
        languages.append("\t").append(language);
    files_["tables/Language/written.tsv"] = languages + "\n" + texts_;
    // The header is copied from the first file of the same table, so there must be one, and the
    // cells joined in AddWanted and AddScene have to follow its columns.
    for (const auto& [table, rows] : {std::pair("WantedMan", &wanted_), {"Scene", &scenes_}}) {
        const std::string other = stock_.content.Read(stock_.content.FilesOfTable(table).at(0));
        files_["tables/" + std::string(table) + "/written.tsv"] =
            other.substr(0, other.find('\n') + 1) + *rows;
    }
    Json plans = Json::array();
    for (const auto& [name, plan] : bundles_)
        plans.push_back(plan);
    files_["bundles/written.json"] = Json{{"Bundles", plans}}.dump(1) + "\n";
    // The map is moved out, so nothing may be added or finished afterwards.
    return std::move(files_);
}

} // namespace levels
