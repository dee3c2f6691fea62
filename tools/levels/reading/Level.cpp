/*
 * Answers questions about a level by searching its people, their lines and its settings anew on
 * each call, and changes nothing. Questions about one person often go through AllSteps, which puts
 * the timetable before the answers; others look at the timetable alone, so the two kinds can
 * differ for the same person. Questions about the whole level combine those about its people.
 * Pointers that come back lead into the level's own vectors and last only while those stay
 * unaltered.
 */
#include "levels/reading/Level.h"

namespace levels {

glm::vec3 Pose::ToWorld(glm::vec3 within) const {
    // The z of within runs along yaw and its x along yaw + 90, so a seat turns with its vehicle; y
    // is added as it is.
    return at + within.z * Ahead(yaw) + within.x * Ahead(yaw + 90) + glm::vec3(0, within.y, 0);
}

Pose Vehicle::At(float place) const {
    // What is pulled asks for a place further back: with place 30 and behind 5.8 it stands at
    // 24.2, turned as the road runs there. Without a road, place plays no part.
    return road ? Pose{road->At(place - behind), YawOf(road->Along(place - behind))} : stands;
}

float Person::Begins() const {
    // Needs a vehicle. Unless it comes anew or has no road, its first line must name a mark of
    // that road, since at throws for an unknown name.
    return ComesAnew() || !vehicle->road ? 0 : vehicle->road->marks.at(Home().name);
}

bool Person::GetsAway() const {
    const auto ends = [&](const std::vector<Step>& list) {
        const Step& last = list.back();
        // Just driving to the very end of a road that is not round counts as leaving; with
        // something to do there it does not. The list must have a line, because back is taken
        // unasked.
        const bool isOut = vehicle->road && !vehicle->road->isRound && last.spot && last.doing.empty() &&
                           vehicle->road->marks.at(last.spot->name) == vehicle->road->Length();
        return isOut || last.IsGone();
    };
    return ends(steps) || std::ranges::any_of(answers, [&](const Answer& one) { return ends(one.steps); });
}

std::vector<std::pair<const Step*, Pose>> Person::Places() const {
    std::vector<std::pair<const Step*, Pose>> places;
    float place = Begins();
    for (const Step* step : AllSteps()) {
        // A line without a spot keeps the place of the line before it, and this carries on from
        // the timetable into the answers.
        if (step->spot && vehicle->road)
            place = vehicle->road->marks.at(step->spot->name);
        places.emplace_back(step, vehicle->At(place));
    }
    return places;
}

bool Person::Rides() const {
    return std::ranges::any_of(AllSteps(),
                               [](const Step* step) { return step->spot && !step->spot->vehicle.empty(); });
}

bool Person::RidesOn(const std::string& which) const {
    return std::ranges::any_of(AllSteps(),
                               [&](const Step* step) { return step->spot && step->spot->vehicle == which; });
}

bool Person::StaysPut() const {
    // Answers are not looked at: somebody who runs off when called still stays put by this
    // measure.
    return std::ranges::all_of(
        steps, [&](const Step& step) { return !step.spot || step.spot->name == Home().name; });
}

bool Person::LooksAbout() const {
    const auto turns = [](const std::vector<Step>& list) {
        std::string here;
        return std::ranges::any_of(list, [&](const Step& step) {
            // A line counts if an earlier one of the same list named the spot and this one stays
            // there. After 'table: wait 5' the line 'read, facing door' counts; as the first line
            // it would not, as here is still empty.
            const bool stays = !here.empty() && (!step.spot || step.spot->name == here);
            here = step.spot ? step.spot->name : here;
            return stays && FindPhrase(step.endings, "facing *");
        });
    };
    return !vehicle && (turns(steps) || std::ranges::any_of(answers, [&](const Answer& answer) {
                            return turns(answer.steps);
                        }));
}

bool Person::IsCalledOn() const {
    return std::ranges::any_of(answers, &Answer::IsGoOn) || std::ranges::any_of(steps, [](const Step& step) {
               return step.feat && step.feat->form == "pass";
           });
}

const Step* Person::AsksAt(const Answer& answer) const {
    // For 'if barrier is down' the reader adds an 'asks' ending to the line before it, and the
    // equal text brings the two together here.
    for (const Step& step : steps)
        if (const Phrase* asks = FindPhrase(step.endings, "asks *");
            asks && answer.reason.form == "* is down" && asks->Text() == answer.reason.Text())
            return &step;
    return nullptr;
}

std::string Step::Attacks() const {
    if (!order || !(order->form.starts_with("shoot ") || order->form.starts_with("attack ")))
        return "";
    // The form for the player has the name in itself; the others carry it as a value.
    return order->form.starts_with("shoot Robin") ? "Robin" : order->Text();
}

const Phrase* Step::Picture() const {
    const auto found = std::ranges::find_if(
        endings, [](const Phrase& ending) { return ending.form.starts_with("picture"); });
    return found == endings.end() ? nullptr : &*found;
}

bool Step::IsGone() const { return FindPhrase(endings, "gone") || FindPhrase(endings, "too late"); }
bool Step::IsLast() const { return IsGone() || FindPhrase(endings, "arrives"); }

/// Whoever watches somebody goes on with it.
bool Step::Ends() const {
    // 'kiosk: read 5' ends by its seconds, 'kiosk: read' does not. The endings gone, too late and
    // arrives hold him there even if he has seconds.
    return (seconds || feat || order) && !(order && order->form == "watch *") && !IsLast();
}

std::vector<const Step*> Person::AllSteps() const {
    // The timetable has to come first: Places and its callers take the front entry for where
    // somebody begins.
    std::vector<const Step*> all;
    for (const Step& step : steps)
        all.push_back(&step);
    for (const Answer& answer : answers)
        for (const Step& step : answer.steps)
            all.push_back(&step);
    return all;
}

bool Person::IsSubject() const { return std::ranges::any_of(AllSteps(), &Step::Picture); }

bool Person::Calls(const std::string& word) const {
    for (const Step* step : AllSteps())
        for (const Phrase& ending : step->endings)
            if (ending.form == "call *" && ending.Text() == word)
                return true;
    return false;
}

glm::vec3 Level::Looks() const {
    const Phrase* looks = Setting("looks *");
    return looks ? SpotCalled(looks->Text(), looks->line).at + glm::vec3(0, View().above, 0) : View().looks;
}

bool LooksLike(const Person& other, const Person& target) {
    return !other.IsTarget() && !other.Is("foe") && other.figure.body == target.figure.body &&
           other.figure.Look() == target.figure.Look();
}

bool Level::IsKnownFromAfar() const {
    const Phrase* known = Setting("known by *");
    return known && (known->Text() == "place" || known->Text() == "outline" || known->Text() == "movement");
}

std::vector<const Person*> Level::Targets() const {
    std::vector<const Person*> targets;
    for (const Person& person : people)
        if (person.IsWanted())
            targets.push_back(&person);
    return targets;
}

bool Level::IsSuspect(const Person& person) const {
    // A target never looks like a target to LooksLike, so finding the person himself among the
    // people does no harm.
    return person.IsWanted() || std::ranges::any_of(people, [&](const Person& other) {
               return other.IsTarget() && !other.vehicle && !person.vehicle && LooksLike(person, other);
           });
}

bool Level::IsAttacked(const std::string& name) const {
    return std::ranges::any_of(people, [&](const Person& person) {
        return std::ranges::any_of(person.AllSteps(),
                                   [&](const Step* step) { return step->Attacks() == name; });
    });
}

const Person* Level::Find(const std::string& name) const {
    const auto found = std::ranges::find(people, name, &Person::name);
    return found == people.end() ? nullptr : &*found;
}

const Spot& Level::SpotCalled(const std::string& name, const Line& line) const {
    const Spot* spot = spots.Find(name);
    // Relies on Refuse not returning, or null would be dereferenced below.
    if (!spot)
        line.Refuse(place->name + " has no spot '" + name + "'");
    return *spot;
}

} // namespace levels
