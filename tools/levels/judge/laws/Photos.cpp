#include "core/settings/ConstsHelper.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

bool IsSomebodyInFront(const PhotoElement& subject, glm::vec3 eye) {
    const auto* person = subject.obj->Get<NpcController>();
    const std::vector<const NpcController*> met = Trial::InLine(eye, Trial::MiddleOf(*subject.obj));
    return person && !met.empty() && met.front() != person;
}

/// A subject that nobody sees would still count, and of two in the frame the first is taken.
class Picture : public Means {
public:
    explicit Picture(int picture) : picture_(picture) {}

    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override {
        const std::vector<PhotoElement>& open = MissionCtrl::Player()->photoElementList;
        const PhotoElement* subject = Find();
        if (!subject)
            return {LineOfFire::Blocked, glm::vec3(0)};
        const glm::vec3 eye = trial.played.level.View().eye, middle = Trial::MiddleOf(*subject->obj);
        const float zoom = static_cast<float>(MainController::Instance->photoSightDisMin) / 100;
        const float frame = 0.5f * std::lerp(ConstsHelper::FOVMax, ConstsHelper::FOVMin.back(), zoom);
        const bool isCrowded = std::ranges::any_of(open, [&](const PhotoElement& other) {
            return other.id != picture_ &&
                   glm::dot(glm::normalize(Trial::MiddleOf(*other.obj) - eye), glm::normalize(middle - eye)) >
                       std::cos(glm::radians(frame));
        });
        return {isCrowded || IsSomebodyInFront(*subject, eye) ? LineOfFire::Crowded : LineOfFire::Clean,
                middle};
    }
    std::optional<Mark> Doubt(const Trial& trial) const override {
        return trial.IsSeen(Trial::MiddleOf(*Find()->obj)) ? std::nullopt : std::optional(Unknown);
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
