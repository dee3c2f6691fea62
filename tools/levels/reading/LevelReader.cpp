/*
 * Turns the text of a level file into a Level. The head comes first, then each line goes by its
 * indent: at the margin it is a setting, a spot or people, further in it belongs to the latest
 * team. Only after the last line are the teams cast, in the order of the file, into persons with
 * spots and seats of their own. On the way, taken_ holds the spots given away, counted_ the
 * numbers used in names and answerIndent_ the answer still open. Faults are gathered and thrown
 * together, and a sound level is moved out, so a reader is good for one Read.
 */
#include "levels/reading/LevelReader.h"

#include "levels/writing/Words.h"

namespace levels {

namespace {

// Cuts the word and the blank behind it off the text, or leaves the text alone. The blank is
// needed: 'runner' does not start with 'run', and a bare 'run' is not taken either.
bool TakeStart(std::string& text, const std::string& word) {
    const bool begins = text.starts_with(word + " ");
    if (begins)
        text.erase(0, word.size() + 1);
    return begins;
}

/// Each of a team begins at the next spot of a timetable that goes round.
void BeginLater(std::vector<Step>& steps, std::size_t later) {
    std::vector<std::ptrdiff_t> withSpot;
    // A row counts like a spot, for it becomes one when the team is cast.
    for (const Step& step : steps)
        if (step.spot || !step.row.empty())
            withSpot.push_back(&step - steps.data());
    // Whole turns keep the lines behind a spot with it, and the first line still has a place. With
    // gate, wait 5, kiosk the spots are at 0 and 2, so later 3 gives 3 % 2 = 1 and the order
    // kiosk, gate, wait 5.
    if (!withSpot.empty() && (steps.back().seconds || steps.back().order))
        std::rotate(steps.begin(), steps.begin() + withSpot[later % withSpot.size()], steps.end());
    // The turn may have carried 'again' into the middle, and it has to stay last: gate, kiosk,
    // again turned by one is kiosk, again, gate, and becomes kiosk, gate, again.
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
    // Not within Attempt: without a place no later line can be understood, so this fault ends the
    // reading at once.
    ReadHead(lines);
    // A fault in one line does not stop the others from being read. The team is marked, so that
    // Cast draws no further faults from a timetable with gaps.
    for (const Line& line : std::span(lines).subspan(3))
        if (!faults_.Attempt([&] { ReadLine(line); }) && !teams_.empty())
            teams_.back().isSound = false;
    // Waits for the last line, because a row may only give away spots that no line anywhere in the
    // file has named.
    for (const Team& team : teams_)
        Cast(team);
    // Asks about all the level's enemies, so everybody has to be cast before.
    for (Person& person : level_.people)
        HurryHome(person);
    // The result is dropped; the call is there to have an unknown spot reported with the other
    // faults.
    if (level_.Setting("looks *"))
        faults_.Attempt([&] { level_.Looks(); });
    if (!faults_.all.empty())
        throw std::runtime_error(Join(faults_.all, "\n"));
    return std::move(level_);
}

void LevelReader::ReadHead(const std::vector<Line>& lines) {
    level_.title = lines[0], level_.where = lines[1], level_.briefing = lines[2];
    std::vector<std::string> parts = Split(level_.where.text, ',');
    // The test also cuts: 'from pharmacy' leaves 'pharmacy' in parts[2], which is used as the roof
    // below.
    if (parts.size() != 3 || !TakeStart(parts[2], "from"))
        level_.where.Refuse("write place, hour and roof: 'square, noon, from pharmacy'");
    if (!stock_.places.contains(parts[0]))
        level_.where.Refuse("there is no place '" + parts[0] + "'");
    level_.place = &stock_.places.at(parts[0]);
    // The level's own spots and those on its vehicles are added to these later.
    level_.spots = level_.place->spots;
    level_.hour = parts[1], level_.roof = parts[2];
    // Unlike a wrong place, a wrong hour or roof is only noted, and the lines below are still
    // read.
    if (!stock_.hours.contains(level_.hour))
        faults_.Add(level_.where.source + ": there is no hour '" + level_.hour + "'");
    faults_.Attempt([&] {
        if (!level_.place->roofs.contains(level_.roof))
            level_.where.Refuse(parts[0] + " has no roof '" + level_.roof + "'");
    });
}

void LevelReader::ReadLine(const Line& line) {
    // An answer ends at the first line that stands no further in than its 'when'. With 'when' at
    // 4, lines at 8 are its steps, and the next one at 4 belongs to the timetable again.
    if (answerIndent_ && line.indent <= *answerIndent_)
        answerIndent_.reset();
    if (line.indent == 0) {
        // The order decides: what is neither a setting nor a spot has to be people, and ReadPeople
        // refuses the rest.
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
        // Only '* is down' is something to ask about on the spot, so it goes with 'if' and every
        // other reason with 'when'.
        if (asks != (known.form == "* is down"))
            line.Refuse("write 'if barrier is down' behind the line where he asks, or 'when barrier falls'");
        // He asks at the latest line of his timetable, which therefore needs a spot or a row.
        if (asks && (team.steps.empty() || (!team.steps.back().spot && team.steps.back().row.empty())))
            line.Refuse("where does he ask?");
        // Person::AsksAt finds the line again by this ending.
        if (asks)
            team.steps.back().endings.push_back({line, "asks *", known.values});
        answerIndent_ = line.indent;
    } else {
        const Step step = ReadStep(line);
        (answerIndent_ ? team.answers.back().steps : team.steps).push_back(step);
        // Keeps the rows from giving this spot to somebody else. A row itself is not entered here,
        // for its spot is chosen when the team is cast.
        if (step.spot)
            taken_.insert(step.spot->name);
    }
}

/// and target Moro, waiter hat=cap by accident, slow  |  7 tourists, steady
void LevelReader::ReadPeople(const Line& line) {
    std::string text = line.text;
    const bool isBeside = TakeStart(text, "beside");
    // The order matters: Driven looks at the last team, so there has to be one.
    if (isBeside && (teams_.empty() || teams_.back().people.empty() || Driven()))
        line.Refuse("beside whom?");
    // 'and' adds to the latest team, which shares one timetable; without it a new team begins.
    if (!isBeside && (!TakeStart(text, "and") || teams_.empty()))
        teams_.emplace_back();
    std::vector<Phrase> traits;
    if (isBeside)
        traits.push_back({line, "beside", {}});
    // The largest wave is cast: 'waves 3 of 2 to 5 guards, steady' keeps its numbers as a trait
    // and goes on as '5 guards, steady'.
    if (const auto waves = Match("waves # of # to # *", Split(text, ',').front(), line)) {
        traits.push_back(*waves);
        // Without a comma find gives npos, and the whole text is replaced.
        const std::size_t comma = std::min(text.find(','), text.size());
        text.replace(0, comma, waves->Text(2) + " " + waves->Text(3));
    }
    for (const Word<Actor>& role : Roles())
        if (TakeStart(text, std::string(role.form)))
            traits.push_back({line, role.form, {}});
    // Makes a trait of its own out of it: 'waiter hat=cap by accident' becomes 'waiter hat=cap, by
    // accident'. After a comma there is nothing to do.
    if (const std::size_t by = text.find(" by accident"); by != std::string::npos && text[by - 1] != ',')
        text.insert(by, ",");
    const std::vector<std::string> parts = Split(text, ',');
    // '7 tourists, steady' has its traits from part 1 on. 'Moro, waiter, slow' has a name and a
    // figure first, so there they begin at part 2.
    const auto several = Match("# *", parts[0], line);
    if (!several && parts.size() < 2)
        line.Refuse("'" + line.text + "' is no setting, and nobody: people have a name and a figure");
    for (const std::string& part : std::span(parts).subspan(several ? 1 : 2)) {
        const auto trait = Recognise(Traits(), part, line);
        if (!trait)
            line.Refuse("nobody can be '" + part + "'");
        traits.push_back(*trait);
    }
    const std::string kind = several ? several->Text(1) : parts[1];
    if (auto vehicle = ReadVehicle(kind, line)) {
        for (int i = 0; i < (several ? several->Number() : 1); ++i) {
            Person person{
                line, parts[0], {line, vehicle->kind->name, vehicle->kind->row, "", "", "", "", {}}, traits};
            // The count runs on through the whole file, so a second line of vans does not begin at
            // van 1 again.
            if (several)
                person.name = vehicle->kind->name + " " + std::to_string(++counted_[vehicle->kind->name]);
            person.vehicle = vehicle;
            AddVehicle(person);
            // Makes a chain: of '2 wagon behind Tug' the first is pulled by Tug and the second by
            // wagon 1.
            if (!vehicle->ahead.empty())
                vehicle->ahead = person.name;
        }
        return;
    }
    const Figure figure = stock_.vocabulary.FigureOf(kind, line);
    if (several && (several->Number() < 1 || several->Number() > 200))
        line.Refuse("between 1 and 200 people fit into a line");
    for (int i = 0; i < (several ? several->Number() : 1); ++i)
        teams_.back().people.push_back(
            {line, several ? figure.name + " " + std::to_string(++counted_[figure.name]) : parts[0], figure,
             traits});
}

/// van on quay road  |  boat behind Tug  |  machine sluice at crest 2
std::optional<Vehicle> LevelReader::ReadVehicle(const std::string& said, const Line& line) const {
    Vehicle vehicle;
    // Sets vehicle.kind on the way, even to null, so a form that does not fit leaves nothing
    // behind for the next.
    const auto isKind = [&](const std::optional<Phrase>& phrase) {
        return phrase && (vehicle.kind = stock_.vocabulary.FindVehicle(phrase->Text()));
    };
    if (const auto standing = Match("machine * at *", said, line)) {
        if (!isKind(standing))
            line.Refuse("there is no machine '" + standing->Text() + "'");
        const Spot& spot = level_.SpotCalled(standing->Text(1), line);
        // The road stays null, and by that the rest of the code knows a machine. A spot without a
        // facing gives yaw 0.
        vehicle.stands = {spot.at, spot.facing.value_or(0)};
        return vehicle;
    }
    // If the first word is no vehicle, this is not a fault: the text may still describe a figure,
    // and the caller tries that.
    if (const auto driving = Match("* on *", said, line); isKind(driving)) {
        const auto road = level_.spots.Roads().find(driving->Text(1));
        if (road == level_.spots.Roads().end())
            line.Refuse(level_.place->name + " has no road '" + driving->Text(1) + "'");
        vehicle.road = road->second;
        return vehicle;
    }
    if (const auto pulled = Match("* behind *", said, line); isKind(pulled)) {
        vehicle.ahead = pulled->Text(1);
        // Searches the teams, because nobody is in the level's people until the casting. What
        // pulls must therefore stand further up, and must have a road, which a machine has not.
        for (const Team& team : teams_)
            for (const Person& person : team.people)
                if (person.name == vehicle.ahead && person.vehicle)
                    vehicle.road = person.vehicle->road;
        if (!vehicle.road)
            line.Refuse("no vehicle called '" + vehicle.ahead + "' drives ahead");
        return vehicle;
    }
    return std::nullopt;
}

/// From here on people can ride on it.
void LevelReader::AddVehicle(Person person) {
    const auto add = [&](const std::string& name, std::vector<Spot> spots) {
        for (Spot& spot : spots)
            spot.vehicle = person.name;
        level_.spots.AddAll(name, std::move(spots), person.line);
    };
    // The bare name is a spot too: 'Tug: ride' means some seat, and TakeSeat finds out which.
    add(person.name, {Spot()});
    for (const auto& [name, spots] : person.vehicle->kind->spots)
        add(person.name + " " + name, spots);
    // Comes last, since add still reads the person that is moved away here.
    teams_.back().people.push_back(std::move(person));
}

Step LevelReader::ReadStep(const Line& line) const {
    Step step{line};
    const std::vector<std::string> parts = Split(line.text, ',');
    for (const std::string& part : std::span(parts).subspan(1)) {
        const auto gait = stock_.vocabulary.doings.find(part);
        // Endings are tried before gaits. Whatever is neither is refused, so a misspelt ending
        // does not get lost.
        if (const auto ending = Recognise(Endings(), part, line))
            step.endings.push_back(*ending);
        else if (gait != stock_.vocabulary.doings.end() && gait->second.IsGait())
            step.gait = part;
        else
            line.Refuse("a line cannot end with '" + part + "'");
    }
    std::string text = parts[0];
    // An order takes the place of spot and doing, so nothing else is read; the endings are already
    // in the step.
    if ((step.order = Recognise(Orders(), text, line)))
        return step;
    // Cut off before the colon is looked for: 'table 2: serve 6 with folder' leaves 'table 2:
    // serve 6' and folder in his hand.
    if (const auto with = Match("* with *", text, line)) {
        text = with->Text(0), step.held = with->Text(1);
        if (!stock_.vocabulary.held.contains(step.held))
            line.Refuse("nobody can hold '" + step.held + "'");
    }
    if (TakeStart(text, "run"))
        step.gait = "run";
    const std::vector<std::string> halves = Split(text, ':');
    // With a colon the first half must be a place, and ReadSpot enters it into the step while it
    // is being tested.
    if (halves.size() > 2 || (halves.size() == 2 && !ReadSpot(step, halves[0])))
        line.Refuse(level_.place->name + " has no spot '" + halves[0] + "'");
    // Without a colon the text is a place if there is one of that name, and then he only goes
    // there. Otherwise it is something to do where he is.
    if (halves.size() == 2 || !ReadSpot(step, text))
        ReadDoing(step, halves.back());
    return step;
}

const Vehicle* LevelReader::Driven() const {
    const std::vector<Person>& team = teams_.back().people;
    // The first of a team speaks for all of it. Needs at least one team.
    return team.empty() || !team.front().vehicle ? nullptr : &*team.front().vehicle;
}

bool LevelReader::ReadSpot(Step& step, const std::string& name) const {
    if (const Vehicle* vehicle = Driven()) {
        const Road* road = vehicle->road.get();
        // For a vehicle a place is a mark on its own road, never a spot of the level. A machine
        // has no road, so its lines can name none.
        if (road && road->marks.contains(name))
            step.spot = Spot{name, road->At(road->marks.at(name))};
        return step.spot.has_value();
    }
    // A single spot goes before a row of the same name. Of a row only the name is kept, as each
    // person gets his own spot from it.
    if (const Spot* spot = level_.spots.Find(name))
        step.spot = *spot;
    else if (level_.spots.FindRow(name))
        step.row = name;
    return step.spot || !step.row.empty();
}

void LevelReader::ReadDoing(Step& step, const std::string& said) const {
    // A feat needs a place. Without one the same words are read as something to do.
    if ((step.spot || !step.row.empty()) && (step.feat = Recognise(Feats(), said, step.line)))
        return;
    // 'serve 6' gives serve and 6 seconds; 'serve' alone leaves seconds empty and lasts until
    // something calls.
    const auto timed = Match("* #", said, step.line);
    step.doing = timed ? timed->Text() : said;
    const Vehicle* vehicle = Driven();
    if (vehicle && !vehicle->kind->doings.contains(step.doing))
        step.line.Refuse("'" + said + "' is no point of its road, and nothing that a " + vehicle->kind->name +
                         " does");
    // Without a place the word may as well be a misspelt spot, so the message names both.
    if (!vehicle && !step.spot && step.row.empty() && !stock_.vocabulary.doings.contains(step.doing))
        step.line.Refuse("'" + said + "' is no spot of " + level_.place->name +
                         ", and nothing that people do");
    if (!vehicle && stock_.vocabulary.DoingOf(step.doing, step.line).IsGait())
        step.line.Refuse("'" + step.doing + "' is a gait: write it behind a comma");
    if (timed && timed->Number(1) <= 0)
        step.line.Refuse("nothing is done for " + timed->Text(1) + " seconds");
    if (timed)
        step.seconds = static_cast<float>(timed->Number(1));
}

void LevelReader::Cast(const Team& team) {
    // An index and not a pointer, because people grows in this loop and may move.
    std::size_t leaders = 0, leader = 0; // the latter among all people
    for (const Person& member : team.people) {
        Person person = member;
        const bool isBeside = person.Is("beside");
        if (!isBeside)
            leader = level_.people.size(), ++leaders;
        person.steps = team.steps;
        person.answers = team.answers;
        faults_.Attempt([&] {
            if (std::ranges::count(level_.people, person.name, &Person::name) > 0 ||
                level_.place->things.contains(person.name))
                person.line.Refuse("two are called " + person.name);
            if (!team.isSound) // its lines were named already
                return;
            if (person.vehicle)
                return CastVehicle(person);
            if (isBeside) {
                // The leader is already in the list, turned and with his spots chosen. The first
                // beside him gets 1, the next 2.
                Accompany(person, level_.people.at(leader), static_cast<int>(level_.people.size() - leader));
            } else {
                // The first leader begins at the first spot, the second at the next. Those in
                // waves all begin with the first.
                BeginLater(person.steps, person.ComesInWaves() ? 0 : leaders - 1);
                ChooseSpots(person);
            }
            // Before he joins the list, or he would be found to begin where he himself begins.
            CheckPerson(person);
        });
        // Also after a fault: the leader's index has to stay right, and others may still look him
        // up by name.
        level_.people.push_back(std::move(person));
    }
}

/// He does the same a step aside, but makes no calls of his own.
void LevelReader::Accompany(Person& person, const Person& leader, int companion) {
    std::map<std::string, Spot> chosen;
    const auto follow = [&](Step& step) {
        // What is called, reached or photographed counts for the leader alone.
        std::erase_if(step.endings, [](const Phrase& ending) {
            return ending.form == "call *" || ending.form == "arrives" || ending.form.starts_with("picture");
        });
        if (!step.spot || step.spot->IsHidden())
            return;
        if (!step.spot->vehicle.empty()) {
            // Goes back from the leader's seat to the vehicle as a whole, so that TakeSeat finds
            // another one. He rides even if the leader drives.
            step.spot = *level_.spots.Find(step.spot->vehicle);
            step.doing = "ride";
            return TakeSeat(step, chosen);
        }
        // The new name keeps CheckPerson from seeing two people who begin at one spot.
        step.spot->name += ", beside " + std::to_string(companion);
        step.spot->aside = companion;
    };
    // Replaces the team's steps by the leader's, whose rows have already become spots.
    person.steps = leader.steps;
    person.answers = leader.answers;
    std::ranges::for_each(person.steps, follow);
    for (Answer& answer : person.answers)
        std::ranges::for_each(answer.steps, follow);
}

/// What is pulled does the same one length later.
void LevelReader::CastVehicle(Person& person) {
    Vehicle& vehicle = *person.vehicle;
    // For a vehicle that nobody pulls, ahead is empty and this finds nobody.
    if (const Person* ahead = level_.Find(vehicle.ahead)) {
        constexpr float rope = 0.8f;
        person.steps = ahead->steps;
        person.answers.insert(person.answers.begin(), ahead->answers.begin(), ahead->answers.end());
        // From middle to middle: behind a tug of 6 m a wagon of 4 m has (6 + 4) / 2 + 0.8 = 5.8. A
        // second such wagon adds 4.8 and is 10.6 behind.
        vehicle.behind =
            ahead->vehicle->behind + (ahead->vehicle->kind->size.z + vehicle.kind->size.z) / 2 + rope;
        for (Step& step : person.steps)
            step.endings.clear();
        for (Answer& answer : person.answers)
            for (Step& step : answer.steps)
                step.endings.clear();
        // When the one in front falls, it stays where it is.
        Step stay{person.line};
        stay.doing = "wait";
        person.answers.push_back({{person.line, "* falls", {vehicle.ahead}}, {stay}});
    }
    if (person.steps.empty())
        person.line.Refuse(person.name + " has no timetable: 'customs: wait' leaves it there");
    // A machine's lines name no place, but Home needs one. Vehicle::At takes stands for a machine,
    // so this name is never sought on a road.
    if (!vehicle.road)
        person.steps.front().spot = Spot{person.name + " itself", vehicle.stands.at};
    if (!person.steps.front().spot)
        person.line.Refuse(person.name + " stands nowhere: its first line needs a point of its road");
}

/// Aboard of a vehicle. `chosen` are those that he has had before.
void LevelReader::TakeSeat(Step& step, std::map<std::string, Spot>& chosen) {
    const Person& vehicle = *level_.Find(step.spot->vehicle);
    // Places would be empty, and front needs an entry.
    if (vehicle.steps.empty()) // its faults were named already
        return;
    if (step.doing.empty())
        step.doing = "ride";
    // Only the bare vehicle stands for a seat to be chosen; a named spot aboard is kept. Wheel and
    // seat are remembered apart, so one person can drive and later ride, and returns to the same
    // seat each time.
    if (step.spot->name == vehicle.name) {
        const std::string seat = step.spot->name + (step.doing == "drive" ? ", the wheel" : ", a seat");
        if (!chosen.contains(seat))
            chosen[seat] = SeatFor(step);
        step.spot = chosen.at(seat);
    }
    // Where the vehicle begins, since everything aboard is placed by its first line.
    const Pose pose = vehicle.Places().front().second;
    step.spot->at = pose.ToWorld(step.spot->within);
    const std::vector<glm::vec3>& exits = vehicle.vehicle->kind->exits;
    // Without exits he comes from the middle of the vehicle.
    step.spot->from = pose.ToWorld(exits.empty() ? glm::vec3(0) : exits.front());
}

/// Beside the driver, then on the model's other seats.
Spot LevelReader::SeatFor(const Step& step) {
    constexpr float beside = 0.84f;
    const VehicleKind& kind = *level_.Find(step.spot->vehicle)->vehicle->kind;
    Spot seat = *step.spot;
    seat.kind = Spot::Kind::Seat;
    seat.facing = 0;
    seat.within = kind.wheel;
    seat.name += " wheel";
    if (step.doing == "drive")
        return seat;
    std::vector<Spot> seats{seat};
    // The first seat lies beside the wheel: with the wheel at x = -0.42 it is at 0.42. The model's
    // own follow from seat 2 on.
    seats.front().within.x += beside;
    if (const auto more = kind.spots.find("seat"); more != kind.spots.end())
        seats.insert(seats.end(), more->second.begin(), more->second.end());
    for (std::size_t i = 0; i < seats.size(); ++i) {
        seat.name = step.spot->name + " seat " + std::to_string(i + 1);
        seat.within = seats[i].within;
        // Tests and takes in one step, as insert tells whether the name was new.
        if (taken_.insert(seat.name).second)
            return seat;
    }
    step.line.Refuse(step.spot->name + " has no more seats");
}

/// A row stands for its next free spot, and for one person always for the same.
void LevelReader::ChooseSpots(Person& person) {
    std::map<std::string, Spot> chosen;
    const auto choose = [&](Step& step) {
        if (step.spot && !step.spot->vehicle.empty())
            return TakeSeat(step, chosen);
        if (step.row.empty())
            return;
        if (!chosen.contains(step.row)) {
            const std::vector<Spot>& row = level_.spots.FindRow(step.row)->spots;
            // The first free one in the order of the row, so people fill it as they stand in the
            // file.
            const auto free =
                std::ranges::find_if(row, [&](const Spot& one) { return !taken_.contains(one.name); });
            if (free == row.end())
                step.line.Refuse("the row " + step.row + " is full");
            taken_.insert(free->name);
            chosen[step.row] = *free;
        }
        step.spot = chosen.at(step.row);
        // A row may be aboard a vehicle, and then its spot still has to be placed in the world.
        if (!step.spot->vehicle.empty())
            TakeSeat(step, chosen);
    };
    // Timetable and answers share chosen, so an answer that names the row brings him back to his
    // own spot.
    std::ranges::for_each(person.steps, choose);
    for (Answer& answer : person.answers)
        std::ranges::for_each(answer.steps, choose);
}

/// Whoever still has to arrive when nobody is left to shoot at shows it, and goes straight there.
void LevelReader::HurryHome(Person& person) const {
    const auto arrives = [](const Step& step) { return FindPhrase(step.endings, "arrives") != nullptr; };
    const auto isKnown = [&](const Answer& answer) { return std::ranges::any_of(answer.steps, arrives); };
    const auto isPerson = [](const Person& one) { return one.IsEnemy() && !one.vehicle; };
    // With waves, or an enemy vehicle, no such ending is added.
    const auto cannotFall = [](const Person& one) {
        return one.ComesInWaves() || (one.IsEnemy() && one.vehicle);
    };
    const auto last = std::ranges::find_if(person.steps, arrives);
    // Also left alone is whoever has an answer that already arrives, and a level without enemies
    // on foot. The test against end has to come before last is used.
    if (person.vehicle || last == person.steps.end() || !last->spot ||
        std::ranges::any_of(person.answers, isKnown) || std::ranges::none_of(level_.people, isPerson) ||
        std::ranges::any_of(level_.people, cannotFall))
        return;
    // Two lines: one second of cheering with a heart, then a run to the spot of his first line
    // that arrives. Both keep that line as their source.
    Step shows{last->line}, runs{last->line};
    shows.doing = "cheer", shows.seconds = 1;
    shows.endings.push_back({last->line, "thinks *", {"heart"}});
    runs.spot = last->spot, runs.gait = "run";
    runs.endings.push_back({last->line, "arrives", {}});
    person.answers.push_back({{last->line, "all have fallen", {}}, {shows, runs}});
}

void LevelReader::CheckPerson(const Person& person) const {
    if (person.steps.empty() || !person.steps.front().spot)
        person.line.Refuse(person.name + " stands nowhere: his first line needs a spot");
    // Others take the front or back of an answer's steps without asking.
    for (const Answer& answer : person.answers)
        if (answer.steps.empty())
            answer.reason.line.Refuse("and then? The lines of an answer stand further in");
    // Compares with those cast before him, so a pair is reported once, at the later one. Those who
    // were kept despite a fault may have no steps, hence the tests before Home. A hidden spot may
    // hold several.
    for (const Person& other : level_.people)
        if (!other.steps.empty() && other.steps.front().spot && other.Home().name == person.Home().name &&
            !person.Home().IsHidden())
            person.line.Refuse(person.name + " and " + other.name + " both begin at " + person.Home().name);
}

} // namespace levels
