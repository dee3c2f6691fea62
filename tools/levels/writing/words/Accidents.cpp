// What a place has that can be shot, and what it does to people.
#include "levels/writing/Draft.h"
#include "levels/writing/Words.h"

namespace levels {

namespace {

constexpr Word<Thing> thingWords[]{
    {"pot",
     [](Thing& thing, const Phrase&) {
         thing.entry.Allow({"falls"});
         const std::vector<float>& falls = thing.entry.Numbers("falls", 2);
         thing.component = {{"type", "SceneDropPropController"},
                            {"propEntityId", "100"},
                            {"dropOffsetX", Rounded(falls.front())},
                            {"dropOffsetZ", Rounded(falls.back())},
                            {"dropHeight", Rounded(falls.size() == 3 ? falls[1] : thing.entry.height)},
                            {"panicLevel", "Level_2"},
                            {"panicRadius", 5}};
     }},
};

} // namespace

constinit const Topic AccidentWords{.things = thingWords};

} // namespace levels
