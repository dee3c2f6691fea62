// Pictures that have to be taken.
#include "levels/writing/Actor.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

// Enters one picture in three lists: the subject, whose id the action needs, the aim, and the
// thing with its Photo component. The id therefore has to be fetched before the action is built.
void AddPicture(Draft& draft, const Phrase& said, const Subject& subject) {
    const int id = draft.AddSubject(said.Text(), subject, said.line);
    // Goes by the number of values in the phrase, not by the subject: "picture X" has one value
    // and writes 0, "picture X tall 3" has two and writes 3.
    const float seen = said.values.size() > 1 ? subject.tall : 0;
    const Json action{
        {"triggerEvents", Json::array({EventOf("LevelStart")})}, {"type", "ON"}, {"photoId", id}};
    draft.aims.push_back(subject.at);
    draft.things.push_back(
        {{"id", said.Text()},
         {"name", said.Text()},
         {"position", ToJson(subject.at)},
         {"components",
          Json::array({{{"type", "Photo"}, {"tall", seen}, {"photoActions", Json::array({action})}}})}});
}

constexpr Word<Draft> photoSettings[]{
    {"film #"},
    {"pictures #"},
    {"picture *",
     [](Draft& draft, const Phrase& said) {
         // One name does for the spot, the subject and the thing, so a picture always stands at
         // the spot that is called like it.
         AddPicture(draft, said, {draft.level.SpotCalled(said.Text(), said.line).at});
     }},
    {"picture * tall #",
     [](Draft& draft, const Phrase& said) {
         AddPicture(draft, said,
                    {draft.level.SpotCalled(said.Text(), said.line).at, static_cast<float>(said.Number(1))});
     }},
};

constexpr Word<Actor> photoTraits[]{
    {"pictured with *",
     [](Actor& actor, const Phrase& said) {
         actor.draft.Need(said.Text(), said.line);
         actor.Add("Photo", "company", "@" + said.Text());
     }},
};

// Both forms pose the actor in the same way. The one with a name first checks that the player is
// told of it.
constexpr Word<Leg> photoEndings[]{
    {"picture *",
     [](Leg& leg, const Phrase& said) {
         const Level& level = leg.actor.draft.level;
         // Either text is enough. The search is for a plain part of the text and minds capitals:
         // "cat" is found in "catalogue", but not in "Cat".
         if (level.title.text.find(said.Text()) == std::string::npos &&
             level.briefing.text.find(said.Text()) == std::string::npos)
             said.line.Refuse("neither title nor briefing says '" + said.Text() + "'");
         leg.actor.PoseDuring(leg.step, leg.where, leg.atArrival);
     }},
    {"picture", [](Leg& leg, const Phrase&) { leg.actor.PoseDuring(leg.step, leg.where, leg.atArrival); }},
};

constexpr Word<Cue> photoReasons[]{
    {"* is photographed",
     [](Cue& cue, const Phrase& said) {
         cue.actor.draft.Need(said.Text(), said.line);
         // Adds to the triggers that the cue has already, instead of replacing them.
         cue.triggers.push_back(EventOf("PhotoSuccess", said.Text()));
     }},
};

} // namespace

constinit const Topic PhotoWords{
    .settings = photoSettings, .traits = photoTraits, .endings = photoEndings, .reasons = photoReasons};

} // namespace levels
