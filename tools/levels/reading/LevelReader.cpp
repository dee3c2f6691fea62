#include "levels/reading/LevelReader.h"

#include "levels/writing/Words.h"

namespace levels {

namespace {

bool TakeStart(std::string& text, const std::string& word) {
    const bool begins = text.starts_with(word + " ");
    if (begins)
        text.erase(0, word.size() + 1);
    return begins;
}

/// Each of a team begins at the next spot of a timetable that goes round.
void BeginLater(std::vector<Step>& steps, std::size_t later) {
    std::vector<std::ptrdiff_t> withSpot;
    for (const Step& step : steps)
        if (step.spot || !step.row.empty())
            withSpot.push_back(&step - steps.data());
    if (!withSpot.empty() && (steps.back().seconds || steps.back().order))
        std::rotate(steps.begin(), steps.begin() + withSpot[later % withSpot.size()], steps.end());
    if (const auto again = std::ranges::find_if(
            steps, [](const Step& step) { return step.order && step.order->form == "again"; });
        again != steps.end())
        std::rotate(again, again + 1, steps.end());
}

} // namespace

Level LevelReader::Read(const std::string& file, std::string_view text) {
    const std::vector<Line> lines = LinesOf(text, file);
    if (lines.size() < 3)
        throw std::runtime_error(file + ":1: a level begins with title, place and briefing");
    level_.id = std::filesystem::path(file).stem();
    level_.hasCamera = stock_.cameraLevels.contains(level_.id);
    ReadHead(lines);
    for (const Line& line : std::span(lines).subspan(3))
        if (!faults_.Attempt([&] { ReadLine(line); }) && !teams_.empty())
            teams_.back().isSound = false;
    for (const Team& team : teams_)
        Cast(team);
    if (level_.Setting("looks *"))
        faults_.Attempt([&] { level_.Looks(); });
    if (!faults_.all.empty())
        throw std::runtime_error(Join(faults_.all, "\n"));
    return std::move(level_);
}

void LevelReader::ReadHead(const std::vector<Line>& lines) {
    level_.title = lines[0], level_.where = lines[1], level_.briefing = lines[2];
    std::vector<std::string> parts = Split(level_.where.text, ',');
    if (parts.size() != 3 || !TakeStart(parts[2], "from"))
        level_.where.Refuse("write place, hour and roof: 'square, noon, from pharmacy'");
    if (!stock_.places.contains(parts[0]))
        level_.where.Refuse("there is no place '" + parts[0] + "'");
    level_.place = &stock_.places.at(parts[0]);
    level_.spots = level_.place->spots;
    level_.hour = parts[1], level_.roof = parts[2];
    if (!stock_.hours.contains(level_.hour))
        faults_.Add(level_.where.source + ": there is no hour '" + level_.hour + "'");
    faults_.Attempt([&] {
        if (!level_.place->roofs.contains(level_.roof))
            level_.where.Refuse(parts[0] + " has no roof '" + level_.roof + "'");
    });
}

void LevelReader::ReadLine(const Line& line) {
    if (answerIndent_ && line.indent <= *answerIndent_)
        answerIndent_.reset();
    if (line.indent == 0) {
        if (const auto setting = Recognise(Settings(), line.text, line))
            level_.settings.push_back(*setting);
        else if (!level_.spots.Read(line, level_.place->height))
            ReadPeople(line);
        return;
    }
    if (teams_.empty())
        line.Refuse("whose line is this?");
    Team& team = teams_.back();
    std::string reason = line.text;
    if (const bool asks = TakeStart(reason, "if"); asks || TakeStart(reason, "when")) {
        team.answers.push_back({Recognise(Reasons(), reason, line).value(), {}});
        const Phrase& known = team.answers.back().reason;
        if (asks != (known.form == "* is down"))
            line.Refuse("write 'if barrier is down' behind the line where he asks, or 'when barrier falls'");
        if (asks && (team.steps.empty() || (!team.steps.back().spot && team.steps.back().row.empty())))
            line.Refuse("where does he ask?");
        if (asks)
            team.steps.back().endings.push_back({line, "asks *", known.values});
        answerIndent_ = line.indent;
    } else {
        const Step step = ReadStep(line);
        (answerIndent_ ? team.answers.back().steps : team.steps).push_back(step);
        if (step.spot)
            taken_.insert(step.spot->name);
    }
}

/// and target Moro, waiter hat=cap by accident, slow  |  7 tourists, steady
void LevelReader::ReadPeople(const Line& line) {
    std::string text = line.text;
    if (!TakeStart(text, "and") || teams_.empty())
        teams_.emplace_back();
    std::vector<Phrase> traits;
    for (const Word<Actor>& role : Roles())
        if (TakeStart(text, std::string(role.form)))
            traits.push_back({line, role.form, {}});
    if (const std::size_t by = text.find(" by accident"); by != std::string::npos && text[by - 1] != ',')
        text.insert(by, ",");
    const std::vector<std::string> parts = Split(text, ',');
    const auto several = Match("# *", parts[0], line);
    if (!several && parts.size() < 2)
        line.Refuse("'" + line.text + "' is no setting, and nobody: people have a name and a figure");
    for (const std::string& part : std::span(parts).subspan(several ? 1 : 2)) {
        const auto trait = Recognise(Traits(), part, line);
        if (!trait)
            line.Refuse("nobody can be '" + part + "'");
        traits.push_back(*trait);
    }
    const Figure figure = stock_.vocabulary.FigureOf(several ? several->Text(1) : parts[1], line);
    if (several && (several->Number() < 1 || several->Number() > 200))
        line.Refuse("between 1 and 200 people fit into a line");
    for (int i = 0; i < (several ? several->Number() : 1); ++i)
        teams_.back().people.push_back(
            {line, several ? figure.name + " " + std::to_string(++counted_[figure.name]) : parts[0], figure,
             traits});
}

Step LevelReader::ReadStep(const Line& line) const {
    Step step{line};
    const std::vector<std::string> parts = Split(line.text, ',');
    for (const std::string& part : std::span(parts).subspan(1)) {
        const auto gait = stock_.vocabulary.doings.find(part);
        if (const auto ending = Recognise(Endings(), part, line))
            step.endings.push_back(*ending);
        else if (gait != stock_.vocabulary.doings.end() && gait->second.IsGait())
            step.gait = part;
        else
            line.Refuse("a line cannot end with '" + part + "'");
    }
    std::string text = parts[0];
    if ((step.order = Recognise(Orders(), text, line)))
        return step;
    if (const auto with = Match("* with *", text, line)) {
        text = with->Text(0), step.held = with->Text(1);
        if (!stock_.vocabulary.held.contains(step.held))
            line.Refuse("nobody can hold '" + step.held + "'");
    }
    if (TakeStart(text, "run"))
        step.gait = "run";
    const std::vector<std::string> halves = Split(text, ':');
    if (halves.size() > 2 || (halves.size() == 2 && !ReadSpot(step, halves[0])))
        line.Refuse(level_.place->name + " has no spot '" + halves[0] + "'");
    if (halves.size() == 2 || !ReadSpot(step, text))
        ReadDoing(step, halves.back());
    return step;
}

bool LevelReader::ReadSpot(Step& step, const std::string& name) const {
    if (const Spot* spot = level_.spots.Find(name))
        step.spot = *spot;
    else if (level_.spots.FindRow(name))
        step.row = name;
    return step.spot || !step.row.empty();
}

void LevelReader::ReadDoing(Step& step, const std::string& said) const {
    if (step.spot && (step.feat = Recognise(Feats(), said, step.line)))
        return;
    const auto timed = Match("* #", said, step.line);
    step.doing = timed ? timed->Text() : said;
    if (!step.spot && step.row.empty() && !stock_.vocabulary.doings.contains(step.doing))
        step.line.Refuse("'" + said + "' is no spot of " + level_.place->name +
                         ", and nothing that people do");
    if (stock_.vocabulary.DoingOf(step.doing, step.line).IsGait())
        step.line.Refuse("'" + step.doing + "' is a gait: write it behind a comma");
    if (timed && timed->Number(1) <= 0)
        step.line.Refuse("nothing is done for " + timed->Text(1) + " seconds");
    if (timed)
        step.seconds = static_cast<float>(timed->Number(1));
}

void LevelReader::Cast(const Team& team) {
    for (std::size_t i = 0; i < team.people.size(); ++i) {
        Person person = team.people[i];
        person.steps = team.steps;
        person.answers = team.answers;
        faults_.Attempt([&] {
            if (std::ranges::count(level_.people, person.name, &Person::name) > 0 ||
                level_.place->things.contains(person.name))
                person.line.Refuse("two are called " + person.name);
            if (!team.isSound) // its lines were named already
                return;
            BeginLater(person.steps, i);
            ChooseSpots(person);
            CheckPerson(person);
        });
        level_.people.push_back(std::move(person));
    }
}

/// A row stands for its next free spot, and for one person always for the same.
void LevelReader::ChooseSpots(Person& person) {
    std::map<std::string, Spot> chosen;
    const auto choose = [&](Step& step) {
        if (step.row.empty())
            return;
        if (!chosen.contains(step.row)) {
            const std::vector<Spot>& row = level_.spots.FindRow(step.row)->spots;
            const auto free =
                std::ranges::find_if(row, [&](const Spot& one) { return !taken_.contains(one.name); });
            if (free == row.end())
                step.line.Refuse("the row " + step.row + " is full");
            taken_.insert(free->name);
            chosen[step.row] = *free;
        }
        step.spot = chosen.at(step.row);
    };
    std::ranges::for_each(person.steps, choose);
    for (Answer& answer : person.answers)
        std::ranges::for_each(answer.steps, choose);
}

void LevelReader::CheckPerson(const Person& person) const {
    if (person.steps.empty() || !person.steps.front().spot)
        person.line.Refuse(person.name + " stands nowhere: his first line needs a spot");
    for (const Answer& answer : person.answers)
        if (answer.steps.empty())
            answer.reason.line.Refuse("and then? The lines of an answer stand further in");
    for (const Person& other : level_.people)
        if (!other.steps.empty() && other.steps.front().spot && other.Home().name == person.Home().name &&
            !person.Home().IsHidden())
            person.line.Refuse(person.name + " and " + other.name + " both begin at " + person.Home().name);
}

} // namespace levels
