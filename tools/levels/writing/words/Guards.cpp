// Who is armed, and who has to be protected.
#include "core/Types.h"
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

constexpr double SecondsOfAim = 3; ///< in which he shows his weapon

/// Each shows in its pose. A burst has so many hits, and a pause follows.
struct Weapon {
    std::string_view name;
    const char *row, *pose, *attack; ///< of NpcProp; animations
    double burst, pause;             ///< seconds
    // Spread evenly over the burst: the rifle's 2 hits in 1.9 s come 0.95 s apart.
    int hits;
    // False for the launcher too, which Shoot lets through by its name, and only against Robin.
    bool shoots;
};
constexpr Weapon weapons[]{
    {"pistol", "105", "119", "303", 0.9, 1.1, 1, true},   {"rifle", "102", "118", "302", 1.9, 1.5, 2, true},
    {"long rifle", "109", "118", "301", 0.9, 3, 1, true}, {"launcher", "221", "120", "312", 9, 0, 1, false},
    {"blade", "101", "140", "309", 1, 0.4, 1, false},     {"parcel", "120", "141", "101", 1, 0, 1, false},
};
/// Kneeling, since a car has a roof.
constexpr Weapon pistolAboard{"pistol", "105", "173", "313", 0.9, 1.1, 1, true};
// For whoever has no 'armed *'. The empty name keeps him apart from the weapons that are asked for
// by name, and the empty pose means that there is nothing to show beforehand.
constexpr Weapon fists{"", "", "", "309", 1, 0.4, 1, false};

const Weapon& WeaponOf(const Person& person) {
    const Phrase* armed = FindPhrase(person.traits, "armed *");
    // The name has to be in the table, since the result is used without a check; the trait 'armed
    // *' refuses other names.
    return armed ? *std::ranges::find(weapons, armed->Text(), &Weapon::name) : fists;
}

/// What his hits may take of a hundred points, so that the player stands them for a while in his first
/// clothes too, and not only in the gear that the level asks for.
double MostUndressed(const Leg& leg, const Weapon& weapon, int attackers) {
    // The player is to last 10 seconds, of which the first 3 pass with aiming, so 7 seconds of
    // hits remain.
    constexpr double firstClothes = 120, seconds = 10 - SecondsOfAim;
    const auto asked = leg.actor.draft.stock.healthiest.find(leg.actor.draft.level.id);
    // A hundred is as good as no limit. This also keeps a health of zero out of the division
    // below.
    if (!weapon.shoots || asked == leg.actor.draft.stock.healthiest.end() || asked->second <= 0)
        return 100;
    // Rounded up, so that a hit that has begun counts in full. A pistol has a round of 2 s: 7 / 2
    // = 3.5, thus 4 hits. If the level asks for a health of 240, the first clothes are worth 50 of
    // the hundred points, which leaves 12.5 for a hit of a single attacker and 6.25 for each of
    // two.
    const double hits = std::ceil(seconds * weapon.hits / (weapon.burst + weapon.pause));
    return 100 * firstClothes / asked->second / hits / attackers;
}

/// So that all who attack somebody need as long as the player needs for all of them, and 8 s at least.
/// Whoever shoots at the player has to be found first, which takes half as long again.
double DamageOfHit(const Leg& leg, const std::string& victim, double health) {
    const double shortest = victim == "Robin" ? 12 : 8, ofShot = victim == "Robin" ? 6.75 : 4.5;
    // The step that is being written attacks the victim itself, so there is at least one attacker
    // to divide by.
    int attackers = 0, shots = 0;
    for (const Person& person : leg.actor.draft.level.people) {
        const bool attacks = std::ranges::any_of(person.AllSteps(),
                                                 [&](const Step* step) { return step->Attacks() == victim; });
        // Somebody who attacks in several steps still counts once.
        attackers += attacks;
        const Phrase* boss = FindPhrase(person.traits, "boss #");
        // What the player has to hit: a boss as often as his number says, anybody else once if he
        // attacks this victim or is a target.
        shots += boss ? static_cast<int>(boss->Number()) : attacks || person.IsTarget();
    }
    const Weapon& weapon = WeaponOf(leg.actor.person);
    // Health by the time that it should last, times the length of a round, shared among its hits
    // and the attackers. One pistol against Robin: max(12, 6.75 * 1) = 12 s, so 100 / 12 * 2 =
    // 16.7 a hit. With two pistols it is 13.5 s and 7.4 a hit.
    const double damage =
        health / std::max(shortest, ofShot * shots) * (weapon.burst + weapon.pause) / weapon.hits / attackers;
    // Only Robin has clothes to reckon with, so the limit is for him alone.
    return Rounded(static_cast<float>(
        victim == "Robin" ? std::min(damage, MostUndressed(leg, weapon, attackers)) : damage));
}

/// Long enough to arrive.
double SecondsOfRocket(const Leg& leg) {
    constexpr float shortest = 15, slowest = 5; // seconds; metres a second
    // 100 m take 20 s; 60 m would take 12 and get 15. The rocket's top speed is set to 7 in Shoot,
    // so reckoning with 5 leaves time for the start and for turns.
    return std::round(
        std::max(shortest, glm::distance(leg.where.at, leg.actor.draft.level.View().eye) / slowest));
}

void Shoot(Leg& leg, const Phrase& said) {
    constexpr double healthOfPlayer = 100, mostOfRocket = 60;
    Actor& actor = leg.actor;
    // Only a seat in a vehicle counts, and only the pistol has a pose of its own for it; other
    // weapons keep their usual one.
    const bool isSeated = leg.where.kind == Spot::Kind::Seat && !leg.where.vehicle.empty(),
               hasPistol = WeaponOf(actor.person).name == "pistol";
    const Weapon& weapon = isSeated && hasPistol ? pistolAboard : WeaponOf(actor.person);
    const std::string victim = leg.step.Attacks();
    const bool isAtPlayer = victim == "Robin", isThing = actor.draft.ThingCalled(victim) != nullptr;
    const bool isLauncher = weapon.name == "launcher";
    // Past this check, a launcher is certain to be aimed at Robin, on which the branch for rockets
    // below relies.
    if (!weapon.shoots && !(isLauncher && isAtPlayer))
        said.line.Refuse(actor.person.name + " has nothing that shoots at " + victim);
    if (!isAtPlayer)
        actor.draft.Need(victim, said.line);
    // The time given is for shooting, and the aiming comes on top: 'shoot Robin 10' hands over
    // after 13 s. The other forms pass 0.
    Json order = HandOverTo(leg, "shoots", said.form == "shoot Robin #" ? SecondsOfAim + said.Number() : 0);
    order.update({{"originWaitTime", SecondsOfAim},
                  {"originAnimId", weapon.pose},
                  {"waitAnimId", weapon.pose},
                  {"panicLevel", "Level_2"},
                  {"panicRadius", 12},
                  {"type", isAtPlayer ? "Player"
                           : isThing  ? "Prop"
                                      : "Npc"}});
    if (isAtPlayer)
        order["attackToPlayer"] = DamageOfHit(leg, victim, healthOfPlayer);
    if (isLauncher) {
        // attackToPlayer is already there, as a launcher has no other victim. A single launcher
        // would come to 100 / 12 * 9 = 75, so the limit makes it 60, and one rocket does not take
        // all hundred points.
        order["attackToPlayer"] = std::min(order["attackToPlayer"].get<double>(), mostOfRocket);
        order.update({{"attackAnimId", weapon.attack},
                      {"attackInterval", weapon.burst},
                      {"missileParam",
                       {{"maxVelocity", 7},
                        {"acceleratedVeocity", 20},
                        {"rotateSpeed", 3},
                        {"awayDuration", 0},
                        {"lifeTime", SecondsOfRocket(leg)}}}});
        // A rocket has its own kind of order, so the fields of bullets below are not for it.
        return actor.Add("RPG", "RPGActions", order);
    }
    // Things and people are both named as targets, but only people get a damage, since it is
    // reckoned from their health.
    if (!isAtPlayer)
        order["killTargets"] = Json::array({{{"obj", "@" + victim}}});
    if (!isAtPlayer && !isThing)
        order["attackToNpc"] = DamageOfHit(leg, victim, actor.draft.HealthOf(victim));
    order.update({{"killAnimId", weapon.attack},
                  {"attackTime", weapon.burst},
                  {"attackDamageDuration", weapon.burst / weapon.hits},
                  {"attackWaitTime", weapon.pause},
                  {"attackRadius", 200}});
    actor.Add("Kill", "killActions", order);
}

/// He goes straight up to his victim, and after him, but never up or down.
void RefuseOtherFloors(const Leg& leg, const Person& victim, const Line& line) {
    constexpr float step = 0.8f; // metres
    const Site& site = leg.actor.draft.site;
    // Compares the height of this attack with each place where the victim can be met on foot.
    // Hidden spots and vehicles are left out. A difference of half a metre passes, a whole metre
    // is refused.
    for (const Step* his : victim.AllSteps())
        if (his->spot && !his->spot->IsHidden() && his->spot->vehicle.empty() && leg.where.vehicle.empty() &&
            std::abs(site.Settled(*his->spot).at.y - leg.where.at.y) > step)
            line.Refuse(leg.actor.person.name + " attacks on another floor: " + victim.name +
                        " also goes to '" + his->spot->name + "'");
}

void GoFor(Leg& leg, const Phrase& said) {
    Actor& actor = leg.actor;
    const Person* victim = actor.draft.level.Find(said.Text());
    const Weapon& weapon = WeaponOf(actor.person);
    // `victim` is used below without another check, so this counts on Refuse not coming back.
    if (!victim || victim == &actor.person || victim->vehicle)
        said.line.Refuse("whom does he attack? Nobody else here is called '" + said.Text() + "'");
    if (weapon.shoots)
        said.line.Refuse(actor.person.name + " attacks with a blade or with his fists: write 'shoot " +
                         said.Text() + "'");
    RefuseOtherFloors(leg, *victim, said.line);
    const bool hasBlade = weapon.name == "blade";
    Json order = HandOverTo(leg, "attacks");
    // The victim's own health sets the damage, and a radius of 1.2 keeps the blows to close
    // quarters, where Shoot gives 200.
    order.update({{"type", "Npc"},
                  {"killTargets", Json::array({{{"obj", "@" + victim->name}}})},
                  {"nearAnimId", hasBlade ? "207" : "202"},
                  {"killAnimId", weapon.attack},
                  {"attackToNpc", DamageOfHit(leg, victim->name, actor.draft.HealthOf(victim->name))},
                  {"attackTime", weapon.burst}, // then he looks where his victim is, and walks up again
                  {"attackDamageDuration", weapon.burst - 0.02}, // or the next blow comes later each time
                  {"attackWaitTime", weapon.pause},
                  {"attackRadius", 1.2},
                  {"waitAnimId", "101"},
                  {"panicLevel", "Level_2"},
                  {"panicRadius", 5}});
    // Only a blade is shown for the seconds of aim; fists have no pose and start at once.
    if (hasBlade)
        order.update({{"originWaitTime", SecondsOfAim}, {"originAnimId", weapon.pose}});
    actor.npc["meleeAtk"] = 0; // his hits come by the clock
    actor.Add("Kill", "killActions", order);
}

constexpr Word<Actor> guardRoles[]{
    {"foe",
     [](Actor& actor, const Phrase&) {
         actor.draft.mayFall.insert(actor.person.name);
         // Each place that he goes to is one where the player may have to aim, so all his steps
         // are taken, those of his answers too, as far as they have a spot.
         for (const Step* step : actor.person.AllSteps())
             if (step->spot)
                 actor.draft.AimAlong({actor.draft.site.Settled(*step->spot).at});
     }},
};

constexpr Word<Actor> guardTraits[]{
    {"armed *",
     [](Actor& actor, const Phrase& said) {
         const auto weapon = std::ranges::find(weapons, said.Text(), &Weapon::name);
         if (weapon == std::end(weapons))
             said.line.Refuse("nobody is armed with a " + said.Text());
         // propId is his one hand: whatever has filled it before, a first weapon included, rules
         // out another.
         if (actor.npc.contains("propId"))
             said.line.Refuse(actor.person.name + " has his hands full already");
         actor.npc["propId"] = weapon->row;
         actor.flees = false;
     }},
    {"partner",
     [](Actor& actor, const Phrase& said) {
         // 'keep' is what makes his death lose the level; this word adds only his side and his
         // calm.
         if (!actor.person.Is("keep"))
             said.line.Refuse("a partner has to live: write 'keep " + actor.person.name + "'");
         actor.npc.update({{"npcType", static_cast<int>(NpcType::Teammate)}, {"affectedPanicLevel", "None"}});
         actor.flees = false;
     }},
};

// The three forms of shooting share one function, which takes the victim from the step and looks
// at the form only for the seconds.
constexpr Word<Leg> guardOrders[]{
    {"shoot *", Shoot},
    {"shoot Robin", Shoot},
    {"shoot Robin #", Shoot},
    {"attack *", GoFor},
    {"blanks #",
     [](Leg& leg, const Phrase& said) {
         const Weapon& weapon = WeaponOf(leg.actor.person);
         if (!weapon.shoots || weapon.name == "long rifle")
             said.line.Refuse(leg.actor.person.name + " needs a pistol or a rifle for blanks");
         // Only the animation is played, as a stay on his route. No order to kill is added, so
         // nobody is hit.
         leg.route.Stay(weapon.attack, static_cast<float>(said.Number()));
     }},
    {"blow up #",
     [](Leg& leg, const Phrase& said) {
         constexpr double reach = 5, deadly = 9999;
         Actor& actor = leg.actor;
         Json order = HandOverTo(leg, "blows up");
         // If this is the first step after his own fall, the bomb also waits for that event
         // directly. The step is compared by address, so leg.step has to be the one inside the
         // answer. Later steps of the answer get no such trigger.
         for (const Answer& answer : actor.person.answers) // the dead have no timetable
             if (answer.reason.form == "* falls" && answer.reason.Text() == actor.person.name &&
                 &leg.step == &answer.steps.front())
                 order["triggerEvents"].push_back(EventOf("TargetDead", actor.person.name));
         // The number is the fuse in seconds, during which he stands in the pose of the parcel if
         // he has one.
         order.update({{"originWaitTime", said.Number()},
                       {"originAnimId", WeaponOf(actor.person).name == "parcel" ? "141" : "115"},
                       {"ATKValue", deadly},
                       {"ATKRadius", reach},
                       {"panicLevel", "Level_3"},
                       {"panicRadius", 30}});
         actor.Add("Bomb", "bombActions", order);
     }},
};

constexpr Word<Leg> guardEndings[]{
    {"too late",
     [](Leg& leg, const Phrase&) {
         // Ends like 'gone', but also tells the controller that an arrival does harm. That flag is
         // one for the whole level, not for this person.
         leg.isGone = true;
         leg.actor.draft.controller["arrivalHarms"] = true;
     }},
};

} // namespace

constinit const Topic GuardWords{
    .roles = guardRoles, .traits = guardTraits, .orders = guardOrders, .endings = guardEndings};

} // namespace levels
