/*
 * Judges whether what a mission wants photographed can be taken, and fairly. MeansToPhotograph
 * makes a Picture for one number, which tells for a Trial whether the line is blocked, crowded or
 * clean, and whether it is in doubt. The rules read the marks and chances of the time lines, and
 * what the play says of its photographs.
 */
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

// One visible part with nobody before it is enough to make him free. If no part is in sight,
// none_of is true and he counts as covered; a thing that is no person never does.
bool IsSomebodyInFront(const SceneObject& subject, glm::vec3 eye) {
    const auto* person = subject.Get<NpcController>();
    return person && std::ranges::none_of(MissionCtrl::Player()->PartsInSight(subject), [&](glm::vec3 part) {
               const std::vector<const NpcController*> met = Trial::InLine(eye, part);
               return met.empty() || met.front() == person;
           });
}

class Picture : public Means {
public:
    explicit Picture(int picture) : picture_(picture) {}

    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override {
        // Looked up anew at each call, as the pointer leads into a vector of the player and is
        // good only until that changes.
        const PhotoElement* subject = Find();
        if (!subject || !trial.CanPhotograph(*subject, &Trial::CanLookAt))
            return {LineOfFire::Blocked, glm::vec3(0)};
        const SceneObject& shown = *subject->obj;
        return {IsSomebodyInFront(shown, trial.played.level.View().eye) ? LineOfFire::Crowded
                                                                        : LineOfFire::Clean,
                shown.place.Position()};
    }
    /// A subject that nobody sees would still count.
    std::optional<Mark> Doubt(const Trial& trial) const override {
        // LineNow asks with CanLookAt, this with the usual test, so a subject that the first lets
        // through can still be marked Unknown.
        return trial.CanPhotograph(*Find()) ? std::nullopt : std::optional(Unknown);
    }

private:
    const PhotoElement* Find() const {
        const std::vector<PhotoElement>& open = MissionCtrl::Player()->photoElementList;
        const auto subject = std::ranges::find(open, picture_, &PhotoElement::id);
        return subject == open.end() ? nullptr : &*subject;
    }
    int picture_;
};

constexpr RuleOfTarget photoRulesOfTarget[]{
    [](const Level&, const TimeLine& line) -> std::string {
        return line.picture > 0 && line.marks.find(Unknown) != std::string::npos
                   ? "can be taken while nobody sees it"
                   : "";
    },
};

constexpr RuleOfWatch photoRulesOfWatch[]{
    [](const Level& level, const Watch& watch) -> std::string {
        constexpr double longestWait = 45; // seconds
        // With marks for 100 s and a last chance from 40 s that lasts 10 s, 50 s are left over,
        // which is more than 45. A level with a limit is let off.
        for (const TimeLine& line : watch.lines)
            if (const auto chances = line.Chances(); line.picture > 0 && !level.Setting("limit #") &&
                                                     !chances.empty() &&
                                                     static_cast<double>(line.marks.size()) * TimeLine::Step -
                                                             chances.back().from - chances.back().seconds >
                                                         longestWait)
                return "goes on after the last moment of " + line.name;
        return "";
    },
};

constexpr RuleOfPlay photoRulesOfPlay[]{
    [](const Play& play) -> std::string {
        return play.hasCamera && !play.isPhotographed ? "no pictures win" : "";
    },
};

} // namespace

AllMeans MeansToPhotograph(int picture) {
    AllMeans means;
    means.push_back(std::make_unique<Picture>(picture));
    return means;
}

constinit const Law PhotoLaw{
    .ofTarget = photoRulesOfTarget, .ofWatch = photoRulesOfWatch, .ofPlay = photoRulesOfPlay};

} // namespace levels
