/*
 * Turns a written level into the Json template of its scene. TemplateOf starts a Draft, which
 * holds the shared state: the controller with what wins and loses, things, aims, and whatever
 * stands in the way. Settings are applied to it first, then the crowd is drawn, then each person
 * is written, and only when no fault was found is it all assembled. The order counts, because each
 * stage reads what earlier ones left in the draft. Ways are found here too: FindWay takes the
 * site's way and bends it round people, holes and parked vehicles.
 */
#include "levels/writing/Draft.h"

#include "core/settings/ConstsHelper.h"
#include "levels/writing/Actor.h"
#include "levels/writing/Crowd.h"
#include "levels/writing/FirstLook.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

// Makes the element of this type where it is missing and names somebody in it just once. Without a
// name it can stay an element with no targets, which ListBystanders looks for.
void List(Json& elements, const std::string& type, const std::string& who) {
    auto element =
        std::find_if(elements.begin(), elements.end(), [&](Json& one) { return one["type"] == type; });
    if (element == elements.end())
        element = elements.insert(elements.end(), Json{{"type", type}, {"Targets", Json::array()}});
    Json& targets = (*element)["Targets"];
    if (!who.empty() && std::find(targets.begin(), targets.end(), "@" + who) == targets.end())
        targets.push_back("@" + who);
}

/// So that people who meet pass each other.
Way KeptRight(const Way& way, const Ground& ground) {
    Way kept{way.front()};
    for (std::size_t i = 1; i < way.size(); kept.push_back(way[i++])) {
        const glm::vec3 from = way[i - 1], to = way[i];
        if (glm::distance(from, to) < 6)
            continue;
        const glm::vec3 along = glm::normalize(to - from), aside = 0.4f * glm::vec3(along.z, 0, -along.x);
        // A leg of 10 m gets points at 1.5 and 8.5 m, both 0.4 m to the right. Somebody who comes
        // the other way keeps to his own right, so they pass 0.8 m apart. If one of the three
        // parts isn't open, the leg stays straight.
        const glm::vec3 first = from + 1.5f * along + aside, last = to - 1.5f * along + aside;
        if (ground.IsOpen(from, first) && ground.IsOpen(first, last) && ground.IsOpen(last, to))
            kept.insert(kept.end(), {first, last});
    }
    return kept;
}

/// A point beside somebody who stands between the two, or beside what is as many times as wide.
std::optional<glm::vec3> Detour(glm::vec3 from, glm::vec3 to, glm::vec3 somebody, const Ground& ground,
                                float wide = 1) {
    const float tooNear = 0.6f * wide, farEnough = 0.85f * wide;
    const float length = glm::distance(from, to);
    if (length < 2 * tooNear)
        return std::nullopt;
    const glm::vec3 along = (to - from) / length, right(along.z, 0, -along.x);
    const float metres = glm::dot(somebody - from, along);
    if (metres < tooNear || metres > length - tooNear ||
        glm::distance(from + along * metres, somebody) > tooNear)
        return std::nullopt;
    // The side away from him comes first, as it bends the line less: somebody 0.5 m to the right
    // of it gives a point 0.35 m to its left. If that isn't open, his other side is tried.
    const float side = glm::dot(somebody - from, right) > 0 ? -farEnough : farEnough;
    for (const glm::vec3 beside : {somebody + right * side, somebody - right * side})
        if (ground.IsOpen(from, beside) && ground.IsOpen(beside, to))
            return beside;
    return std::nullopt;
}

/// Whether somebody on that line would touch the vehicle.
bool Meets(const Parked& vehicle, glm::vec3 from, glm::vec3 to) {
    constexpr float body = 0.4f, step = 0.2f; // metres
    const glm::vec3 ahead = vehicle.stands.ToWorld({0, 0, 1}) - vehicle.stands.at,
                    right = vehicle.stands.ToWorld({1, 0, 0}) - vehicle.stands.at;
    // Tests points at most 0.2 m apart against the vehicle's box grown by 0.4 m: one 2 m wide is
    // touched within 1.4 m of its middle. With both ends equal, count is 0 and that one point is
    // tested, which AroundVehicle and FindWay use for ends and corners.
    const float count = std::ceil(glm::distance(from, to) / step);
    for (float i = 0; i <= count; ++i) {
        const glm::vec3 aside = glm::mix(from, to, count == 0 ? 0 : i / count) - vehicle.stands.at;
        if (std::abs(glm::dot(aside, right)) < vehicle.size.x / 2 + body &&
            std::abs(glm::dot(aside, ahead)) < vehicle.size.z / 2 + body && std::abs(aside.y) < 1)
            return true;
    }
    return false;
}

/// The shortest way past one or two of its corners. Empty: there is none, or nothing is in the way.
Way AroundVehicle(glm::vec3 from, glm::vec3 to, const Parked& vehicle, const Ground& ground) {
    constexpr float clear = 1.1f; // metres: people cut corners
    // If an end itself touches the vehicle, no way past the corners would free it, so the line is
    // left alone.
    if (!Meets(vehicle, from, to) || Meets(vehicle, from, from) || Meets(vehicle, to, to))
        return {};
    const float x = vehicle.size.x / 2 + clear, z = vehicle.size.z / 2 + clear;
    // Listed in turn around the vehicle, so that neighbours share a side. The pairs of corners
    // below depend on that.
    const std::array corners{vehicle.stands.ToWorld({-x, 0, -z}), vehicle.stands.ToWorld({-x, 0, z}),
                             vehicle.stands.ToWorld({x, 0, z}), vehicle.stands.ToWorld({x, 0, -z})};
    const auto isFree = [&](glm::vec3 begin, glm::vec3 end) {
        return !Meets(vehicle, begin, end) && ground.IsOpen(begin, end);
    };
    Way best;
    float shortest = std::numeric_limits<float>::infinity();
    const auto consider = [&](const Way& past) {
        float length = glm::distance(from, past.front()) + glm::distance(past.back(), to);
        bool isOpen = isFree(from, past.front()) && isFree(past.back(), to);
        for (std::size_t i = 1; i < past.size(); ++i) {
            length += glm::distance(past[i - 1], past[i]);
            isOpen = isOpen && isFree(past[i - 1], past[i]);
        }
        if (isOpen && length < shortest)
            best = past, shortest = length;
    };
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const glm::vec3 corner = corners[i], next = corners[(i + 1) % corners.size()];
        consider({corner});
        consider({corner, next});
        consider({next, corner});
    }
    return best;
}

Json PlayerOf(const Draft& draft, glm::vec2 first) {
    constexpr float margin = 5; // degrees
    const glm::vec3 eye = draft.level.View().eye;
    glm::vec2 least(-8, -32), most(12, 32);
    for (const glm::vec3 aim : draft.aims) {
        glm::vec2 off = AnglesOf(aim - eye) - first;
        // Takes the short way round: an aim at 350 degrees with a first look at 5 gives -15, which
        // the range has already. The 345 of the plain difference would open it almost all round.
        off.y = std::remainder(off.y, 360.f);
        least = glm::min(least, off - margin), most = glm::max(most, off + margin);
    }
    const auto range = [&](int axis) {
        return Json{{"min", std::floor(least[axis])}, {"max", std::ceil(most[axis])}};
    };
    const Json camera{{"type", "CameraPlayer"}, {"verticalRange", range(0)}, {"horizontalRange", range(1)}};
    const Json view{{"name", "View"}, {"components", Json::array({camera})}};
    const Json pivot{
        {"name", "Pivot"}, {"components", Json::array({draft.player})}, {"children", Json::array({view})}};
    return {{"use", "player/Sniper"},
            {"position", ToJson(eye)},
            {"angles", ToJson({first.x, first.y, 0})},
            {"children", Json::array({pivot})}};
}

/// On the parapet before him, left of the rifle in the first picture. Nothing where that would cut it.
std::optional<Json> KitOf(const Draft& draft, glm::vec2 first) {
    constexpr float aside = 9, farthest = 50, lowest = 22.5f; // degrees
    constexpr float outwards = 0.16f;                         // metres
    const glm::vec3 eye = draft.level.View().eye;
    for (const models::Spot& spot : draft.site.model.spots) {
        const glm::vec3 parapet = spot.where.position, out = spot.where.rotation * glm::vec3(0, 0, 1);
        // The first parapet within 1.5 m of the eye decides, even if the kit then finds no place
        // there.
        if (spot.clip != "parapet" || glm::distance(eye, parapet) > 1.5f)
            continue;
        // Looking straight out gives -9 degrees, so left is -0.16, and at a depth of 0.5 m the kit
        // moves 0.08 m to the left. The limit of 50 degrees keeps the tangent from growing without
        // end when he looks along the parapet.
        const float looks = std::remainder(first.y - YawOf(out), 360.f) - aside,
                    left = std::tan(glm::radians(std::clamp(looks, -farthest, farthest)));
        const float depth = glm::dot(parapet - eye, out) + outwards;
        const glm::vec3 at = parapet + outwards * out + left * depth * glm::vec3(out.z, 0, -out.x);
        if (AnglesOf(at - eye).x - first.x > lowest)
            return std::nullopt;
        return Json{
            {"name", "Kit"},
            {"layer", "Layer_Scene"},
            {"position", ToJson(at)},
            {"angles", ToJson({0, YawOf(eye - at), 0})},
            {"components", Json::array({{{"type", "ModelRenderer"}, {"model", draft.level.place->kit}},
                                        {{"type", "HiddenByScope"}}})}};
    }
    return std::nullopt;
}

/// The least zoom at which something that is to be photographed is plain to see: a fifth of the frame. What
/// is farther away counts too then: the player sees for himself how small it is.
void ChooseZoom(Draft& draft) {
    constexpr float smallest = 0.12f, step = 5;
    float least = 100;
    for (const auto& [at, tall] : draft.subjects) {
        const float metres = glm::distance(draft.level.View().eye, at + glm::vec3(0, tall / 2, 0));
        const float angle = 2 * glm::degrees(std::atan(tall / smallest / 2 / metres));
        // FOVMax counts as 0 and the last of FOVMin as 100, so a narrower angle is a greater zoom.
        const float zoom =
            100 * (ConstsHelper::FOVMax - angle) / (ConstsHelper::FOVMax - ConstsHelper::FOVMin.back());
        if (zoom >= 100 + step)
            draft.level.where.Refuse("a picture is too far away for the camera");
        // Rounded down to a step, so 87 becomes 85. The subject that needs the least zoom decides,
        // and whatever lies between 100 and 105 counts as 100.
        least = std::min(least, std::floor(zoom / step) * step);
    }
    draft.controller["photoSightDisMin"] = std::max(static_cast<int>(least), Subject::LeastZoom);
}

void LoadCamera(Draft& draft) {
    constexpr int mistakes = 3;
    Json& wanted = draft.controller["photoPassElement"];
    const Phrase *pictures = draft.level.Setting("pictures #"), *film = draft.level.Setting("film #");
    const int all = static_cast<int>(wanted["photoElementList"].size());
    // Without the setting each picture is needed. If 2 of 4 are asked for, the film holds 5 unless
    // the level says otherwise. With no picture at all each count is refused, as it has to lie
    // between 1 and all.
    const int count = pictures ? static_cast<int>(pictures->Number()) : all;
    if (count < 1 || count > all)
        (pictures ? pictures->line : draft.level.title)
            .Refuse("nothing wins this level: it has " + std::to_string(all) + " lines with `picture`");
    wanted["targetPhotoNum"] = count;
    draft.controller["photoFilmAmount"] = film ? static_cast<int>(film->Number()) : count + mistakes;
    if (draft.controller["photoFilmAmount"] < count)
        film->line.Refuse("the film is too short for " + std::to_string(count) + " pictures");
    ChooseZoom(draft);
}

Json Assemble(const Draft& draft, Json people, glm::vec2 first) {
    Json children =
        Json::array({{{"name", "Player-Container"}, {"children", Json::array({PlayerOf(draft, first)})}},
                     {{"name", "Things"}, {"children", draft.things}}});
    for (const Entry& guest : draft.level.place->guests)
        children.push_back({{"use", guest.name},
                            {"position", ToJson(guest.Point())},
                            {"angles", ToJson({0, guest.Number("facing", 0), 0})}});
    if (const std::string& house = draft.level.View().house; !house.empty())
        children.push_back(SolidOf(house));
    if (const auto kit = KitOf(draft, first); kit && !draft.level.place->kit.empty())
        children.push_back(*kit);
    if (!draft.traffic.empty())
        children.push_back({{"name", "Traffic"}, {"children", draft.traffic}});
    children.push_back({{"name", "Npc-Container"}, {"children", std::move(people)}});
    return {{"name", draft.level.id},
            {"components", Json::array({draft.controller})},
            {"children", std::move(children)}};
}

/// What moves with a vehicle stands below its seats.
void FillVehicles(Draft& draft, Json& people) {
    // Runs once everybody is written, because a rider may come after his vehicle in the list.
    for (Json& written : people) {
        const std::string name = written["id"];
        const Person* person = draft.level.Find(name);
        if (!person || !person->vehicle)
            continue;
        const Json seats{{"id", name + " seats"}, {"name", "Seats"}, {"children", draft.aboard[name]}};
        written["children"] = Json::array({seats});
        if (draft.drivers.contains(name))
            written["components"][0]["curDriver"] = "@" + draft.drivers.at(name);
    }
}

} // namespace

Json TemplateOf(const Level& level, Stock& stock, std::optional<int> draw) {
    Draft draft(level, stock);
    Faults faults;
    for (const Phrase& setting : level.settings)
        faults.Attempt([&] { Apply(Settings(), setting, draft); });
    // The settings come first, as the crowd keeps clear of the things in the draft. The people are
    // written afterwards, when passers-by who stay put are in draft.standing and FindWay can lead
    // round them.
    const std::vector<Person> crowd = DrawCrowd(draft, draw);
    Json people = Json::array();
    for (const std::vector<Person>* some : {&level.people, &crowd})
        for (const Person& person : *some) {
            // Whoever starts in a vehicle is kept under its name for FillVehicles instead of
            // joining the people on the ground.
            const std::string& vehicle = person.Home().vehicle;
            Json written = Actor(draft, person).Write(faults);
            vehicle.empty() ? people.push_back(std::move(written))
                            : draft.aboard[vehicle].push_back(std::move(written));
        }
    FillVehicles(draft, people);
    if (level.hasCamera)
        faults.Attempt([&] { LoadCamera(draft); });
    else if (draft.controller["passElements"].empty())
        faults.Add(level.title.source +
                   ": nothing wins this level: somebody has to be a target, or to arrive");
    // These read mayFall and the things as they are at the end, so they come after everybody is
    // written.
    draft.ListBystanders(level.people);
    draft.ListBystanders(crowd);
    if (!faults.all.empty())
        throw std::runtime_error(Join(faults.all, "\n"));
    return Assemble(draft, std::move(people), FirstLook(draft, crowd));
}

Draft::Draft(const Level& written, Stock& all) : level(written), stock(all), site(all.SiteOf(*level.place)) {
    // A vehicle with a road or without a size isn't parked, so ways don't lead round it. Vehicles
    // and riders don't count as standing either.
    for (const Person& person : level.people)
        if (person.vehicle && !person.vehicle->road && person.vehicle->kind->size.x > 0)
            parked.push_back({person.vehicle->stands, person.vehicle->kind->size});
        else if (person.StaysPut() && !person.vehicle && !person.Rides())
            standing.push_back(site.Settled(person.Home()).at);
    if (level.hasCamera) {
        controller = {{"type", "MainController"},
                      {"photoPassElement", {{"photoElementList", Json::array()}}},
                      {"photoFailElements", Json::array()}};
        player = {{"type", "PlayerController"}, {"fightMode", "Photo"}};
        return;
    }
    controller = {{"type", "MainController"},
                  {"showKillCam", true},
                  {"lstCamKill", Json::array({"res:cameras/KillChase", "res:cameras/KillSwing"})},
                  {"showDeathCam", true},
                  {"lstCamDeath", Json::array({"res:cameras/Death"})},
                  {"passElements", Json::array()},
                  {"failElements", Json::array()}};
    player = {{"type", "PlayerController"}, {"bulletPanicAble", true}};
    // No name is given: this element without targets stays unless ListBystanders puts names in its
    // place.
    LostBy("NonTargetDied");
}

void Draft::WonBy(const std::string& type, const std::string& who) {
    List(controller["passElements"], type, who);
}
void Draft::LostBy(const std::string& type, const std::string& who) {
    List(controller[level.hasCamera ? "photoFailElements" : "failElements"], type, who);
}

int Draft::AddSubject(const std::string& who, const Subject& subject, const Line& line) {
    if (!level.hasCamera)
        line.Refuse("pictures need a camera: no mission that recommends one plays " + level.id);
    Json& list = controller["photoPassElement"]["photoElementList"];
    // Ids begin at 1 and follow the order of the list. subjects grows with it, so ChooseZoom
    // measures the same ones that LoadCamera counts.
    const int id = static_cast<int>(list.size()) + 1;
    list.push_back({{"obj", "@" + who}, {"id", id}});
    subjects.push_back(subject);
    return id;
}

void Draft::ListBystanders(const std::vector<Person>& some) {
    // With targets and nobody in mayFall, the nameless element from the constructor is enough.
    // Otherwise people are named one by one, except targets, those to keep, vehicles and whoever
    // is in mayFall.
    const bool hasTargets = !level.Targets().empty();
    if (level.hasCamera || (hasTargets && mayFall.empty()))
        return;
    Json& elements = controller["failElements"];
    // Removes just the nameless element. Names from an earlier call stay, which matters because
    // TemplateOf calls this twice, for the level's people and for the crowd.
    elements.erase(std::remove_if(elements.begin(), elements.end(),
                                  [](const Json& element) {
                                      return element["type"] == "NonTargetDied" && element["Targets"].empty();
                                  }),
                   elements.end());
    for (const Person& person : some)
        if (!person.IsTarget() && !person.Is("keep") && !person.vehicle && !mayFall.contains(person.name))
            LostBy(hasTargets && things.empty() ? "PlayerKilledTarget" : "NonTargetDied", person.name);
}

void Draft::AddThing(const std::string& name, const Line& line) {
    const auto found = level.place->things.find(name);
    if (found == level.place->things.end())
        line.Refuse(level.place->name + " has no thing '" + name + "'");
    Thing thing{*this, found->second, {}};
    Apply(ThingKinds(), Recognise(ThingKinds(), thing.entry.kind, thing.entry.line).value(), thing);
    aims.push_back(thing.entry.Point());
    things.push_back({{"id", name},
                      {"name", name},
                      {"position", ToJson(thing.entry.Point())},
                      {"angles", ToJson({0, thing.entry.Number("facing", 0), 0})},
                      {"components", Json::array({thing.component})}});
    // Comes last, so that whatever the kind has placed replaces the position or angles from the
    // entry.
    things.back().update(thing.placed);
}

std::vector<std::string> Draft::AllCalled(const std::string& word, const Line& line) const {
    const std::string figure = stock.vocabulary.FigureOf(word, line).name;
    std::vector<std::string> names;
    for (const Person& person : level.people)
        if (person.figure.name == figure)
            names.push_back(person.name);
    if (names.empty())
        line.Refuse("this level has no " + word);
    return names;
}

// Points into things, so what is changed through it gets into the template. The component is the
// first one, as AddThing writes it.
Json* Draft::ThingCalled(const std::string& name) {
    const auto found =
        std::find_if(things.begin(), things.end(), [&](const Json& thing) { return thing["id"] == name; });
    return found == things.end() ? nullptr : &(*found)["components"][0];
}

ThingRow RowOf(const Json& component) {
    return static_cast<ThingRow>(std::atoi(component.value("propEntityId", "").c_str()));
}

bool Draft::IsStoodOn(const std::string& name) {
    const Json* thing = name.empty() ? nullptr : ThingCalled(name);
    return thing && (*thing)["type"] == "SceneTrapPropController" && !thing->contains("trapRelateList");
}

void Draft::AimAlong(const Way& way, float top) {
    constexpr float step = 4, farthest = 160;
    const glm::vec3 eye = level.View().eye;
    // Adds one point at most for each foot: the first of the heights that the player can see
    // within 160 m. If he sees none of them, nothing is added.
    const auto aimAt = [&](glm::vec3 foot) {
        for (const float height : {1.f, 1.3f, top}) // a railing may hide the belt
            if (const glm::vec3 point = foot + glm::vec3(0, height, 0);
                glm::distance(point, eye) < farthest && site.sight.IsFree(eye, point))
                return aims.push_back(point);
    };
    for (std::size_t i = 0; i < way.size(); ++i) {
        const glm::vec3 from = way[i == 0 ? 0 : i - 1], to = way[i];
        // A leg of 10 m is cut into 3 parts, so that points lie at most 4 m apart. The first round
        // has the same point at both ends, so a way of one point is looked at too.
        for (float count = std::ceil(glm::distance(from, to) / step), part = 0; part <= count; ++part)
            aimAt(count == 0 ? to : glm::mix(from, to, part / count));
    }
}

double Draft::HealthOf(const std::string& name) const {
    constexpr double bare = 100;
    const auto damage = stock.weakest.find(level.id);
    const Person* person = level.Find(name);
    return damage == stock.weakest.end() || (person && person->Is("partner")) ? bare : damage->second;
}

void Draft::Need(const std::string& name, const Line& line) const {
    if (std::ranges::count(level.people, name, &Person::name) == 0 &&
        std::none_of(things.begin(), things.end(), [&](const Json& thing) { return thing["id"] == name; }))
        line.Refuse("nobody and nothing here is called '" + name + "'");
}

std::optional<Way> Draft::FindWay(const Spot& from, const Spot& to) const {
    if (from.name == to.name)
        return Way{to.at};
    const std::optional<Way> found = site.WayBetween(from, to, level.spots);
    if (!found)
        return found;
    Way way = KeptRight(*found, site.ground);
    const auto goAround = [&](glm::vec3 place, float wide) {
        // Puts in one point for each obstacle, on the first leg that passes it too closely, and
        // stops there, as that leg is now two.
        for (std::size_t i = 1; i < way.size(); ++i)
            if (const auto beside = Detour(way[i - 1], way[i], place, site.ground, wide)) {
                way.insert(way.begin() + static_cast<std::ptrdiff_t>(i), *beside);
                break;
            }
    };
    for (const glm::vec3 somebody : standing)
        goAround(somebody, 1);
    for (const glm::vec3 hole : holes) {
        constexpr float farEnough = 1.3f, wide = 1.6f;
        // Inner corners near a hole are moved out to 1.3 m before the legs are looked at, while
        // the ends stay. With the width of 1.6 a leg that passes within 0.96 m then bends to a
        // point 1.36 m away.
        for (std::size_t i = 1; i + 1 < way.size(); ++i)
            if (const glm::vec3 aside = way[i] - hole; glm::length(aside) < farEnough)
                way[i] = hole + glm::normalize(aside) * farEnough;
        goAround(hole, wide);
    }
    for (const Parked& vehicle : parked) {
        const auto touches = [&](glm::vec3 corner) { return Meets(vehicle, corner, corner); };
        // Corners that touch the vehicle go first, because AroundVehicle finds nothing for a leg
        // with such an end.
        if (way.size() > 2) // its ends stay
            way.erase(std::remove_if(way.begin() + 1, way.end() - 1, touches), way.end() - 1);
        for (std::size_t i = 1; i < way.size(); ++i) {
            const Way past = AroundVehicle(way[i - 1], way[i], vehicle, site.ground);
            way.insert(way.begin() + static_cast<std::ptrdiff_t>(i), past.begin(), past.end());
            // Goes on behind the points put in, as their legs have been tested against this
            // vehicle already.
            i += past.size();
        }
    }
    return way;
}

Way Draft::WayBetween(const Spot& from, const Spot& to, const Line& line) const {
    std::optional<Way> way = FindWay(from, to);
    if (!way)
        line.Refuse("no way leads from " + from.name + " to " + to.name);
    return std::move(*way);
}

glm::vec3 Draft::CornerOf(const Person& person, const Spot& refuge) {
    constexpr int reach = 4;
    constexpr float apart = 0.9f;
    auto& [corners, guests] = refuges_[refuge.name];
    if (corners.empty()) {
        const glm::vec3 up(0, 1.6f, 0);
        const auto isSeen = [&](glm::vec3 at) { return site.sight.IsFree(level.View().eye, at + up); };
        const bool isOpen = isSeen(refuge.at); // they can't hide there, but stand apart
        for (int x = -reach; x <= reach; ++x)
            for (int z = -reach; z <= reach; ++z) {
                const glm::vec3 aside = apart * glm::vec3(x, 0, z), corner = refuge.at + aside;
                // The middle is taken without a test, so corners is never empty and the remainder
                // below has something to divide by. The other points of the grid, 9 by 9 and 0.9 m
                // apart, need a free line from the middle to 0.6 m beyond them, and the player
                // must not see them unless he sees the middle too.
                if ((x == 0 && z == 0) ||
                    (site.sight.IsFree(refuge.at + up, corner + up + 0.6f * glm::normalize(aside)) &&
                     (isOpen || !isSeen(corner))))
                    corners.push_back(corner);
            }
        // Nearest first. Rounding makes equal distances really equal, so these keep the order of
        // the grid and a tiny difference in the sums doesn't change who gets which corner.
        std::ranges::stable_sort(corners, {},
                                 [&](glm::vec3 corner) { return Rounded(glm::distance(corner, refuge.at)); });
    }
    // The same person gets the same corner each time he asks, a newcomer the next one. With 5
    // corners the sixth shares the first.
    return corners[guests.try_emplace(person.name, guests.size()).first->second % corners.size()];
}

std::vector<std::string> Draft::CircleOf(const Person& person) const {
    const auto answers = [](const Person& one, const Person& caller) {
        return std::ranges::any_of(one.answers, [&](const Answer& answer) {
            return answer.reason.form == "*" && caller.Calls(answer.reason.Text());
        });
    };
    std::vector<const Person*> circle{&person};
    std::vector<std::string> names;
    // circle grows while it is read, so the loop goes by index, and the count below keeps anybody
    // from joining twice. If B answers A and C answers B, all three are in A's circle, with A
    // first.
    for (std::size_t i = 0; i < circle.size(); ++i) {
        names.push_back(circle[i]->name);
        for (const Person& other : level.people)
            if (std::ranges::count(circle, &other) == 0 &&
                (answers(other, *circle[i]) || answers(*circle[i], other)))
                circle.push_back(&other);
    }
    return names;
}

} // namespace levels
