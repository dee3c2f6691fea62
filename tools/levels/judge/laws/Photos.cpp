#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/Photo.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

bool IsSomebodyInFront(const PhotoElement& subject, glm::vec3 eye) {
    const auto* person = subject.obj->Get<NpcController>();
    const std::vector<const NpcController*> met = Trial::InLine(eye, Trial::MiddleOf(*subject.obj));
    return person && !met.empty() && met.front() != person;
}

/// With all who belong to the picture.
bool IsInSight(const Trial& trial, const SceneObject& subject) {
    const auto isSeen = [&](const SceneObject& one) {
        return MissionCtrl::Player()->IsInSight(one) && trial.CanLookAt(Trial::MiddleOf(one));
    };
    const auto* photo = subject.Get<Photo>();
    return isSeen(subject) &&
           (!photo || std::ranges::all_of(photo->company, [&](const auto& other) { return isSeen(*other); }));
}

class Picture : public Means {
public:
    explicit Picture(int picture) : picture_(picture) {}

    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override {
        const PhotoElement* subject = Find();
        if (!subject || !IsInSight(trial, *subject->obj))
            return {LineOfFire::Blocked, glm::vec3(0)};
        return {IsSomebodyInFront(*subject, trial.played.level.View().eye) ? LineOfFire::Crowded
                                                                           : LineOfFire::Clean,
                Trial::MiddleOf(*subject->obj)};
    }
    /// A subject that nobody sees would still count.
    std::optional<Mark> Doubt(const Trial& trial) const override {
        const SceneObject& subject = *Find()->obj;
        std::vector<glm::vec3> points;
        if (const auto* person = subject.Get<NpcController>())
            points = {Trial::HeadOf(*person), Trial::ChestOf(*person)};
        else
            for (const float height : {0.5f, 0.9f, 1.4f})
                points.push_back(subject.place.Position() + glm::vec3(0, height, 0));
        return std::ranges::any_of(points, [&](glm::vec3 point) { return trial.IsSeen(point); })
                   ? std::nullopt
                   : std::optional(Unknown);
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
