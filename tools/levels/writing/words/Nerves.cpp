// What people notice, what frightens them, and how they get about.
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

// Serves both as the time of the attack and as that of its damage in "watch *".
constexpr double Endless = Route::Forever;

constexpr Word<Draft> nerveSettings[]{
    {"jumpy", [](Draft& draft, const Phrase&) { draft.player["bulletPanicRaius"] = 500; }},
};

constexpr Word<Actor> nerveTraits[]{
    {"watchful #",
     [](Actor& actor, const Phrase& said) {
         constexpr double farthestShown = 20, sizeOfSign = 10; // metres
         // The scale stretches a sign of 10 metres to the distance: "watchful 15" gives 1.5 along
         // both ground axes, while the height stays 1.
         const double distance = said.Number(), scale = distance / sizeOfSign;
         actor.npc.update({{"viewDistance", distance},
                           {"ableWarn", true},
                           {"warnRadius", 2},
                           {"affectedPanicLevel", "Level_3"}});
         // The limit itself still counts: at 20 the sign is shown with scale 2, at 21 there is
         // none, though the view distance is set all the same.
         if (distance <= farthestShown)
             actor.npc["viewElement"] = {{"show", true}, {"pos", {0, 0.05, 0}}, {"scale", {scale, 1, scale}}};
     }},
    {"proof", [](Actor& actor, const Phrase&) { actor.npc["invincible2Player"] = true; }},
    {"careless", [](Actor& actor, const Phrase&) { actor.npc["hitByVehicle"] = true; }},
};

// "watch *" builds an action that waits for a call, whereas "watch Robin" only sets a field of the
// npc, so it adds nothing to the arrival of the leg.
constexpr Word<Leg> nerveOrders[]{
    {"watch *",
     [](Leg& leg, const Phrase& said) {
         Actor& actor = leg.actor;
         actor.draft.Need(said.Text(), said.line);
         // The call ties two places together: the action below is triggered by it, and the leg
         // gives it out at arrival. Both must use the same value, or the watching would not begin.
         // Its text holds the target, so that watching two different people makes two different
         // calls.
         const Json call = CallOf(actor.person.name, "watches " + said.Text());
         const std::string look = actor.AnimationOf("look", "", leg.where);
         // One animation fills both the killing and the waiting slot, so the pose is the same in
         // either state.
         actor.Add("Kill", "killActions",
                   {{"triggerEvents", Json::array({call})},
                    {"type", "Npc"},
                    {"killTargets", Json::array({{{"obj", "@" + said.Text()}}})},
                    {"killAnimId", look},
                    {"waitAnimId", look},
                    {"attackToNpc", 0},
                    {"attackRadius", 500},
                    {"attackTime", Endless},
                    {"attackDamageDuration", Endless}});
         leg.atArrival.push_back(call);
     }},
    {"watch Robin", [](Leg& leg, const Phrase&) { leg.actor.npc["lookPlayer"] = true; }},
};

constexpr Word<Leg> nerveEndings[]{
    {"backwards"},
};

} // namespace

constinit const Topic NerveWords{
    .settings = nerveSettings, .traits = nerveTraits, .orders = nerveOrders, .endings = nerveEndings};

} // namespace levels
