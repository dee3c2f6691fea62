#pragma once

#include "levels/judge/Means.h"
#include "levels/judge/Play.h"

/// What the judge asks, and by what people fall. A new rule is one more entry in the lists of its topic, with
/// a tiny unfair level in the tests.
namespace levels {

/// A rule answers what is wrong, or nothing.
using RuleOfCase = std::string (*)(const Case&);
using RuleOfTarget = std::string (*)(const Level&, const TimeLine&);
using RuleOfWatch = std::string (*)(const Level&, const Watch&);
using RuleOfPlay = std::string (*)(const Play&);
using RuleOfWin = std::string (*)(const Case&, const Play&); ///< plays once more what can be won
using MeansMaker = void (*)(AllMeans&, const Trial&, const Person& target);

/// Each topic has a file of its own in `judge/laws/`.
struct Law {
    std::span<const RuleOfCase> ofCase{}; ///< before anything is played
    std::span<const RuleOfTarget> ofTarget{};
    std::span<const RuleOfWatch> ofWatch{};
    std::span<const RuleOfPlay> ofPlay{};
    std::span<const RuleOfWin> ofWin{};
    std::span<const MeansMaker> means{};
};
extern const Law CommonLaw, AnswerLaw, NerveLaw, AccidentLaw, VehicleLaw, GuardLaw, BossLaw, PhotoLaw, RowLaw,
    StageLaw, OfferLaw, FallLaw, FirstLookLaw, BehindLaw, FrightLaw, OutcomeLaw, LossLaw, SingledOutLaw,
    DeedLaw, StepLaw, FrameLaw, RunnerLaw, BeginnerLaw, LimitLaw, LatenessLaw, CompanyLaw;
std::span<const Law* const> AllLaws();

} // namespace levels
