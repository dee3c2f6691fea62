#include "levels/writing/Words.h"

namespace levels {

namespace {

template <class Written> std::vector<Word<Written>> OfAllTopics(Words<Written> Topic::*list) {
    std::vector<Word<Written>> all;
    for (const Topic* topic : {&CommonWords, &AnswerWords, &NerveWords, &AccidentWords, &MachineWords,
                               &VehicleWords, &GuardWords, &BossWords, &PhotoWords})
        all.insert(all.end(), (topic->*list).begin(), (topic->*list).end());
    return all;
}

} // namespace

Words<Draft> Settings() {
    static const auto all = OfAllTopics(&Topic::settings);
    return all;
}
Words<Actor> Roles() {
    static const auto all = OfAllTopics(&Topic::roles);
    return all;
}
Words<Actor> Traits() {
    static const auto all = OfAllTopics(&Topic::traits);
    return all;
}
Words<Leg> Orders() {
    static const auto all = OfAllTopics(&Topic::orders);
    return all;
}
Words<Leg> Endings() {
    static const auto all = OfAllTopics(&Topic::endings);
    return all;
}
Words<Leg> Feats() {
    static const auto all = OfAllTopics(&Topic::feats);
    return all;
}
Words<Cue> Reasons() {
    static const auto all = OfAllTopics(&Topic::reasons);
    return all;
}
Words<Thing> ThingKinds() {
    static const auto all = OfAllTopics(&Topic::things);
    return all;
}

} // namespace levels
