/*
 * Turns the things of a place into means against a target. Each kind tells whom it would reach if
 * it came now and how long it takes; Accident makes of that whether the victim falls and whether
 * those who must live are spared. It asks narrowly for the first and widely for the second, so
 * that a doubtful case counts against the shot. AccidentOf chooses the kind by the type of the
 * thing, and the Law at the end offers the makers and the complaints about a Play to the judge.
 */
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/kinds/SceneDropPropController.h"
#include "gameplay/actors/props/kinds/SceneRangePropController.h"
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Laws.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

/// A thing of the place, by what it does to people.
class Accident : public Means {
public:
    // Neither is owned, so the thing and the victim have to outlive the means.
    Accident(const ScenePropController& thing, const NpcController* victim)
        : thing_(thing), victim_(victim) {}

    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override {
        return trial.LineTo(thing_);
    }
    // Without a victim the thing itself is the aim, and any hit will do.
    bool Fells(const Trial&) const override { return !victim_ || Reaches(*victim_, false); }
    bool Spares(const Trial& trial) const override {
        return std::ranges::none_of(MissionCtrl::Current()->AllNpcList, [&](const auto& npc) {
            return npc && npc->IsAlive() && trial.HasToLive(*npc) && Reaches(*npc, true);
        });
    }

protected:
    const NpcController* Victim() const { return victim_; }
    /// If it came now. `perhaps` includes those whom it might strike.
    virtual bool Reaches(const NpcController& npc, bool perhaps) const = 0;

    const ScenePropController& thing_;

private:
    const NpcController* victim_;
};

float MetresBetween(const Component& one, const Component& other) {
    return glm::distance(one.GetPlace().Position(), other.GetPlace().Position());
}

// Reaches looks only at where people stand now, so whoever asks Fells has to ask at the moment of
// landing, as the records of a Watch do through Delay. WillFell instead foretells it from the
// pace.
class Fall : public Accident {
public:
    using Accident::Accident;
    double Delay() const override { return Drop().dropTime; }
    /// Whoever walks goes on at the same pace.
    bool WillFell(const Trial& trial) const override {
        if (!Victim())
            return Fells(trial);
        const glm::vec3 now = Victim()->GetPlace().Position();
        if (const auto seconds = static_cast<float>(trial.Now() - seenAt_); seconds > 0) {
            // Two looks less than 0.1 seconds apart give a pace; after a longer gap, or at the
            // first look, he is taken to stand still. A second call at the same moment keeps the
            // pace, as it would otherwise divide by zero.
            pace_ = seconds < 0.1f ? (now - seen_) / seconds : glm::vec3(0);
            seen_ = now, seenAt_ = trial.Now();
        }
        // At 1.5 metres a second and a drop of 0.8 seconds he is looked for 1.2 metres further on.
        return glm::distance(now + pace_ * Drop().dropTime, Drop().EndPos()) < Near;
    }

private:
    static constexpr float Near = 0.4f;

    const SceneDropPropController& Drop() const {
        // Sound because AccidentOf makes a Fall only after a dynamic_cast to this type has
        // succeeded; Burst and Trap rely on the same.
        return static_cast<const SceneDropPropController&>(thing_);
    }
    bool Reaches(const NpcController& npc, bool perhaps) const override {
        return glm::distance(npc.GetPlace().Position(), Drop().EndPos()) < (perhaps ? 1.f : Near);
    }

    mutable double seenAt_ = -1;
    mutable glm::vec3 seen_{0}, pace_{0};
};

/// A drum sets off others.
class Burst : public Accident {
public:
    Burst(const ScenePropController& thing, const NpcController* victim) : Accident(thing, victim) {
        using enum SceneRangePropController::Type;
        bursting_.push_back(static_cast<const SceneRangePropController*>(&thing));
        // The list grows while it is walked, so the chain spreads from drum to drum; an index
        // survives the reallocation where an iterator wouldn't. The count keeps drums that reach
        // each other from being added without end. Anything but an oil drum stays alone.
        for (std::size_t i = 0; i < bursting_.size() && bursting_[i]->type == OilDrum; ++i)
            for (const auto& other : MissionCtrl::Current()->AllPropList)
                if (const auto* drum = dynamic_cast<const SceneRangePropController*>(other.Get());
                    drum && drum->type == OilDrum && std::ranges::count(bursting_, drum) == 0 &&
                    MetresBetween(*drum, *bursting_[i]) <= bursting_[i]->damageRadius)
                    bursting_.push_back(drum);
    }
    // Allows for the whole chain, whichever drum strikes him: three drums make 1.05 seconds.
    double Delay() const override { return 0.35 * static_cast<double>(bursting_.size()); }

private:
    bool Reaches(const NpcController& npc, bool perhaps) const override {
        return std::ranges::any_of(bursting_, [&](const SceneRangePropController* each) {
            // With a radius of 3 the victim has to be within 2.7, and whoever must live beyond
            // 3.3.
            return MetresBetween(npc, *each) <= each->damageRadius + (perhaps ? 0.3f : -0.3f);
        });
    }
    std::vector<const SceneRangePropController*> bursting_;
};

class Trap : public Accident {
public:
    using Accident::Accident;

private:
    bool Reaches(const NpcController& npc, bool) const override {
        // Who stands on it is certain, so there is no wider reach to ask for.
        return static_cast<const SceneTrapPropController&>(thing_).Bears(npc);
    }
};

/// Startles him over an edge.
class Startle : public Accident {
public:
    Startle(const ScenePropController& thing, const NpcController* victim, double reach)
        : Accident(thing, victim), reach_(reach) {}
    double Delay() const override { return 1; }

private:
    bool Reaches(const NpcController& npc, bool perhaps) const override {
        // Being startled harms nobody else, so the wide question gets no for an answer and Spares
        // holds.
        return !perhaps && MetresBetween(npc, thing_) <= reach_;
    }
    double reach_;
};

/// Harms nobody.
class Breakage : public Accident {
public:
    using Accident::Accident;
    /// A rocket takes its time, and the next one would find nothing left to aim at.
    double Delay() const override { return WeaponManager::Instance()->CheckWeaponRPG() ? 1.5 : 0; }

private:
    // Only made without a victim, where Fells doesn't ask this; for Spares it means that nobody is
    // endangered.
    bool Reaches(const NpcController&, bool) const override { return false; }
};

std::unique_ptr<Means> AccidentOf(const ScenePropController& thing, const NpcController* victim) {
    if (dynamic_cast<const SceneDropPropController*>(&thing))
        return std::make_unique<Fall>(thing, victim);
    if (dynamic_cast<const SceneRangePropController*>(&thing))
        return std::make_unique<Burst>(thing, victim);
    if (dynamic_cast<const SceneTrapPropController*>(&thing))
        return std::make_unique<Trap>(thing, victim);
    // Null only if there is a victim whom the thing can't harm. Callers with a victim have to
    // check, while MeansToBreak needn't.
    return victim ? nullptr : std::make_unique<Breakage>(thing, victim);
}

constexpr MeansMaker accidentMeans[]{
    [](AllMeans& means, const Trial& trial, const Person& target) {
        if (target.vehicle) // things spare vehicles
            return;
        for (const std::string& name : trial.played.Things())
            if (auto one = AccidentOf(trial.Thing(name), &trial.Person(target.name)))
                means.push_back(std::move(one));
        // Comes on top of the kinds above, so one thing can give two means against the same
        // target. Only an answer with a fall among its steps counts.
        for (const Answer& answer : target.answers)
            if (answer.reason.form == "startled by * #" &&
                std::ranges::any_of(answer.steps,
                                    [](const Step& step) { return step.feat && step.feat->form == "fall"; }))
                means.push_back(std::make_unique<Startle>(
                    trial.Thing(answer.reason.Text()), &trial.Person(target.name), answer.reason.Number(1)));
    },
};

} // namespace

AllMeans MeansToBreak(const Trial& trial, const std::string& thing) {
    AllMeans means;
    means.push_back(AccidentOf(trial.Thing(thing), nullptr));
    return means;
}

// An empty string means no complaint.
constexpr RuleOfPlay accidentRulesOfPlay[]{
    [](const Play& play) -> std::string {
        return play.traps.empty() ? ""
                                  : "somebody who has to live still dies of " + Join(play.traps, ", ") +
                                        ", some seconds after a right shot";
    },
    [](const Play& play) -> std::string {
        const std::vector<std::string>& misses = play.shotDown.misses;
        return misses.empty() ? "" : "whom it should strike has gone: " + Join(misses, ", ");
    },
    [](const Play& play) -> std::string {
        const std::vector<std::string>& stands = play.shotDown.stands;
        return stands.empty() ? "" : "was shot down and still stands: " + Join(stands, ", ");
    },
};

// Initialised before any code runs, so the list of laws can't meet it half made.
constinit const Law AccidentLaw{.ofPlay = accidentRulesOfPlay, .means = accidentMeans};

} // namespace levels
