/*
 * Gathers the ways to make a target fall from the tables of all laws, and rates one such way at
 * the present moment.
 */
#include "levels/judge/Means.h"

#include "levels/judge/Laws.h"

namespace levels {

std::span<const Law* const> AllLaws() {
    // Static, so the span handed out stays valid after the return.
    static constexpr const Law* laws[]{
        &CommonLaw, &AnswerLaw,   &NerveLaw, &AccidentLaw,   &VehicleLaw, &GuardLaw,     &BossLaw,
        &PhotoLaw,  &RowLaw,      &StageLaw, &OfferLaw,      &FallLaw,    &FirstLookLaw, &BehindLaw,
        &FrightLaw, &OutcomeLaw,  &LossLaw,  &SingledOutLaw, &DeedLaw,    &StepLaw,      &FrameLaw,
        &RunnerLaw, &BeginnerLaw, &LimitLaw, &LatenessLaw,   &CompanyLaw};
    return laws;
}

AllMeans MeansAgainst(const Trial& trial, const Person& target) {
    AllMeans means;
    for (const Law* law : AllLaws())
        for (const MeansMaker make : law->means)
            make(means, trial, target);
    return means;
}

Mark MarkOf(const Means& means, const Trial& trial) {
    const LineOfFire line = means.LineNow(trial).first;
    // Blocked goes before any doubt, and a doubt before Clean or Crowded: a free line with a doubt
    // of Small gives Small.
    if (line == LineOfFire::Blocked)
        return Hidden;
    return means.Doubt(trial).value_or(line == LineOfFire::Clean ? Clean : Crowded);
}

} // namespace levels
