// Bosses and waves.
#include "core/Types.h"
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

// Also the key by which the phrase is found again in somebody's traits, so the table below and
// both searches have to use the same text.
constexpr std::string_view WaveForm = "waves # of # to # *";

/// All patterns of a line, of which each wave takes some. `actor` is the one on whom the script will stand.
Json SpawnOf(Actor& actor, const Person& first) {
    const Level& level = actor.draft.level;
    // The reasons are read as if `actor` had given them, who need not be `first`: a plain
    // 'wounded' then means the wound of the one who carries the script.
    Cue cue{actor};
    // Each answer with 'come' adds to the same cue; without one, the waves begin with the level.
    for (const Answer& answer : first.answers)
        if (answer.IsCome())
            Apply(Reasons(), answer.reason, cue);
    if (cue.triggers.empty())
        cue.triggers.push_back(EventOf("LevelStart"));
    Json patterns = Json::array();
    // Whoever stands on the same line of the source is a pattern, `first` included.
    for (const Person& person : level.people)
        if (person.line.source == first.line.source)
            patterns.push_back("@" + person.name);
    // `first` must have the wave phrase, since it is used without asking: one caller is the word
    // itself, the other asks Is(WaveForm) before.
    const Phrase &waves = *FindPhrase(first.traits, WaveForm), *apart = FindPhrase(first.traits, "# apart");
    // 'waves 3 of 2 to 4 ..' gives maxWave 3, minNpcCount 2 and maxNpcCount 4. Without '# apart'
    // the interval is 5.
    const Json order{{"triggerEvents", cue.triggers},
                     {"allNpcList", patterns},
                     {"maxWave", static_cast<int>(waves.Number())},
                     {"minNpcCount", static_cast<int>(waves.Number(1))},
                     {"maxNpcCount", static_cast<int>(waves.Number(2))},
                     {"spawnInterval", apart ? apart->Number() : 5}};
    return {{"type", "Spawn"}, {"spawnActions", Json::array({order})}};
}

bool IsFirstOfLine(const Level& level, const Person& person) {
    // The search ends at `person` at the latest, so there is always a result. It is compared by
    // address: `person` has to be the element of level.people, as a copy would never be the first.
    const auto first = std::ranges::find_if(
        level.people, [&](const Person& other) { return other.line.source == person.line.source; });
    return &*first == &person;
}

constexpr Word<Actor> bossRoles[]{
    {WaveForm,
     [](Actor& actor, const Phrase& said) {
         const Person& person = actor.person;
         if (!person.Home().IsHidden())
             said.line.Refuse("waves come out of a door or an exit: their first line needs one");
         actor.draft.mayFall.insert(person.name);
         actor.npc.update({{"affectedPanicLevel", "None"}, {"maxHp", actor.draft.HealthOf(person.name)}});
         actor.flees = false;
         for (const Step* step : person.AllSteps())
             if (step->spot)
                 actor.draft.AimAlong({actor.draft.site.Settled(*step->spot).at});
         // Every person of the line comes through here, but the script may exist only once: of
         // four people on a line, the first adds 'Waves' with all four as patterns. Waves that
         // last until somebody falls are not added here; WavesUntilHeFalls builds them for that
         // person.
         if (const Phrase* until = FindPhrase(person.traits, "until * falls"))
             actor.draft.Need(until->Text(), until->line);
         else if (IsFirstOfLine(actor.draft.level, person))
             actor.draft.traffic.push_back(
                 {{"name", "Waves"}, {"components", Json::array({SpawnOf(actor, person)})}});
     }},
};

// The last two have no function, as others look them up: SpawnOf reads '# apart', and 'until *
// falls' is read by the role above and by WavesUntilHeFalls.
constexpr Word<Actor> bossTraits[]{
    {"boss #",
     [](Actor& actor, const Phrase& said) {
         // Three hits of 30 % leave him a tenth, so the fourth is the first that can fell him.
         constexpr double fewest = 4; // a hit takes 30 % at most
         if (said.Number() < fewest)
             said.line.Refuse("a boss takes four hits at least");
         // The number multiplies his usual health: 'boss 5' with a health of 100 gives 500.
         actor.npc.update({{"npcType", static_cast<int>(NpcType::Boss)},
                           {"maxHp", said.Number() * actor.draft.HealthOf(actor.person.name)},
                           {"affectedPanicLevel", "Level_3"}, // as of a wound
                           {"ifSearchCorpse", false}});
         actor.flees = false;
     }},
    {"# apart"},
    {"until * falls"},
};

constexpr Word<Leg> bossOrders[]{
    {"come"}, // only as an answer of waves
};

constexpr Word<Leg> bossFeats[]{
    {"vanish #",
     [](Leg& leg, const Phrase& said) {
         Actor& actor = leg.actor;
         // Without a row there is nothing to vanish to, so that is refused like a row of a single
         // spot. AllSteps must hold no step but this one.
         const Spots::Row* row = actor.draft.level.spots.FindRow(leg.where.row);
         if (!row || row->spots.size() < 2 || actor.person.AllSteps().size() > 1)
             said.line.Refuse(actor.person.name + " vanishes from one spot of a row to another, and has no "
                                                  "other line");
         Json points = Json::array();
         // Each spot becomes a thing of its own in the traffic, and the list refers to it by '@'
         // and its id, so both must be built from the same text.
         for (const Spot& spot : row->spots) {
             const std::string id = actor.person.name + " at " + spot.name;
             actor.draft.traffic.push_back({{"id", id}, {"name", id}, {"position", ToJson(spot.at)}});
             actor.draft.AimAlong({spot.at});
             points.push_back("@" + id);
         }
         // The seconds are shared equally between the two phases: 'vanish 6' gives 3 and 3.
         actor.npc.update({{"type", "BossTeleport"},
                           {"allPointList", points},
                           {"idleDuration", said.Number() / 2},
                           {"skillDuration", said.Number() / 2}});
         actor.flees = false;
     }},
};

void AwaitWound(Cue& cue, const std::string& name, const Line& line) {
    const Person* boss = cue.actor.draft.level.Find(name);
    if (!boss || !boss->Is("boss #"))
        line.Refuse("only a boss is wounded, and " + name + " is none");
    // A wound has no event of its own here: it is awaited as Panicked, which is why the trait
    // 'boss #' sets his panic level and why nobody else is accepted.
    cue.triggers.push_back(EventOf("Panicked", name));
}

constexpr Word<Cue> bossReasons[]{
    {"wounded", [](Cue& cue, const Phrase& said) { AwaitWound(cue, cue.actor.person.name, said.line); }},
    {"* is wounded", [](Cue& cue, const Phrase& said) { AwaitWound(cue, said.Text(), said.line); }},
};

} // namespace

Json WavesUntilHeFalls(Actor& actor) {
    // The first match stands for its whole line, since SpawnOf gathers the others. If no waves
    // wait for his fall, the result is a JSON null, which the caller has to tell from a script.
    for (const Person& person : actor.draft.level.people)
        if (const Phrase* until = FindPhrase(person.traits, "until * falls");
            until && until->Text() == actor.person.name && person.Is(WaveForm))
            return SpawnOf(actor, person);
    return nullptr;
}

constinit const Topic BossWords{.roles = bossRoles,
                                .traits = bossTraits,
                                .orders = bossOrders,
                                .feats = bossFeats,
                                .reasons = bossReasons};

} // namespace levels
