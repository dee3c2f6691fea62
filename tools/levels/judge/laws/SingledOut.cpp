#include "levels/writing/SingledOut.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// Just now, as anybody sees. Whatever he does on a bench, he sits there.
bool Shows(const NpcController& person, const std::string& word, const Vocabulary& vocabulary) {
    const int shown = std::stoi(person.CurAnimId());
    const auto isSeated = [&](const auto& each) { return each.second.seated == shown; };
    const Doing& doing = vocabulary.doings.at(word);
    return shown == doing.animation || shown == doing.seated ||
           (word == "sit" && std::ranges::any_of(vocabulary.doings, isSeated));
}

/// Somebody who only passes by, and is taken for one of those whom the level speaks of.
std::string WhoElseIsMeant(const Case& played) {
    constexpr double longest = 30, step = 2; // seconds
    const SingledOut singledOut(played.level, played.vocabulary);
    if (singledOut.All().empty())
        return "";
    Trial trial(played, true);
    for (; !Trial::IsOver() && trial.Now() < longest; trial.Run(step))
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
            for (const std::string& word : singledOut.All())
                if (npc && !played.level.Find(npc->Name()) && trial.IsSeen(Trial::ChestOf(*npc)) &&
                    Shows(*npc, word, played.vocabulary))
                    return npc->Name() + " is seen to " + word + ", by which the level tells its own people";
    return "";
}

constexpr RuleOfCase singledOutRules[]{WhoElseIsMeant};

} // namespace

constinit const Law SingledOutLaw{.ofCase = singledOutRules};

} // namespace levels
