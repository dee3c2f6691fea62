#include "levels/judge/Watch.h"

#include "core/settings/ConstsHelper.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"

namespace levels {

namespace {

/// 36 points of 720 in a scope of 30 degrees.
bool IsLarge(const Level& level, const NpcController& npc) {
    const float metres = glm::distance(level.View().eye, npc.GetPlace().Position());
    return 720 * 1.8f / (2 * metres * std::tan(glm::radians(15.f))) >= 36;
}

/// Whether he does or holds that just now.
bool Betrays(const Trial& trial, const Person& person, const std::string& word) {
    const Vocabulary& vocabulary = trial.played.vocabulary;
    const int animation = std::stoi(trial.Person(person.name).CurAnimId());
    const bool holds = animation % 100 >= Vocabulary::Holding;
    if (vocabulary.held.contains(word))
        return holds;
    const auto own = person.figure.ways.find(word);
    const Doing& doing = vocabulary.doings.at(own == person.figure.ways.end() ? word : own->second);
    const int plain = animation - (holds ? Vocabulary::Holding : 0);
    return plain == doing.animation || plain == doing.seated;
}

/// Some look like everybody else until they do or hold something, and none of their doubles does.
bool IsKnown(const Trial& trial, const Person& target) {
    const Phrase* known = trial.played.level.Setting("known by *");
    const auto doesItToo = [&](const Person& other) {
        return IsDouble(other, target) && Betrays(trial, other, known->Text());
    };
    return !known || (Betrays(trial, target, known->Text()) &&
                      std::ranges::none_of(trial.played.level.people, doesItToo));
}

TimeLine::Mark MarkOf(const Trial& trial, const Person& target) {
    const NpcController& npc = trial.Person(target.name);
    if (target.Is("by accident")) {
        const Json* thing = trial.played.ThingFor(target);
        return thing && trial.CanHit(*thing) && trial.IsBelow(*thing, npc) ? TimeLine::Clean
                                                                           : TimeLine::Hidden;
    }
    const Trial::Line line = trial.LineTo(npc).first;
    return line == Trial::Line::Blocked        ? TimeLine::Hidden
           : !IsKnown(trial, target)           ? TimeLine::Unknown
           : !IsLarge(trial.played.level, npc) ? TimeLine::Small
           : line == Trial::Line::Crowded      ? TimeLine::Crowded
                                               : TimeLine::Clean;
}

bool IsSomebodyInFront(const PhotoElement& subject, glm::vec3 eye) {
    const auto* person = subject.obj->Get<NpcController>();
    const std::vector<const NpcController*> met = Trial::InLine(eye, Trial::MiddleOf(*subject.obj));
    return person && !met.empty() && met.front() != person;
}

/// A subject that nobody sees would still count, and of two in the frame the first is taken.
TimeLine::Mark PictureMarkOf(const Trial& trial, int picture) {
    const std::vector<PhotoElement>& open = MissionCtrl::Player()->photoElementList;
    const auto subject = std::ranges::find(open, picture, &PhotoElement::id);
    if (subject == open.end())
        return TimeLine::Hidden;
    const glm::vec3 eye = trial.played.level.View().eye;
    const auto wayTo = [&](const PhotoElement& element) {
        return glm::normalize(Trial::MiddleOf(*element.obj) - eye);
    };
    if (!trial.IsSeen(Trial::MiddleOf(*subject->obj)))
        return TimeLine::Unknown;
    const float zoom = static_cast<float>(MainController::Instance->photoSightDisMin) / 100;
    const float frame = 0.5f * std::lerp(ConstsHelper::FOVMax, ConstsHelper::FOVMin.back(), zoom);
    const bool isCrowded = std::ranges::any_of(open, [&](const PhotoElement& other) {
        return other.id != picture && glm::dot(wayTo(other), wayTo(*subject)) > std::cos(glm::radians(frame));
    });
    return isCrowded || IsSomebodyInFront(*subject, eye) ? TimeLine::Crowded : TimeLine::Clean;
}

std::vector<TimeLine> LinesOf(const Case& played) {
    std::vector<TimeLine> lines;
    if (!played.level.hasCamera) {
        for (const Person* target : played.level.Targets())
            lines.push_back({target, target->name});
        return lines;
    }
    for (const Json& wanted : played.written["components"][0]["photoPassElement"]["photoElementList"]) {
        const std::string name = wanted["obj"].get<std::string>().substr(1);
        const auto person = std::ranges::find(played.level.people, name, &Person::name);
        lines.push_back({person == played.level.people.end() ? nullptr : &*person, name, wanted["id"]});
    }
    return lines;
}

/// What falls for a second has to be shot a second before he leaves.
void AllowForFall(std::string& marks) {
    constexpr auto steps = static_cast<std::size_t>(1 / TimeLine::Step + 0.5);
    for (std::size_t i = 0; i + steps < marks.size(); ++i)
        if (marks[i + steps] != TimeLine::Clean)
            marks[i] = TimeLine::Hidden;
}

} // namespace

bool IsDouble(const Person& other, const Person& target) {
    const Figure& his = target.figure;
    return !other.IsTarget() && other.figure.body == his.body && other.figure.Look() == his.Look() &&
           other.figure.ways == his.ways;
}

std::vector<TimeLine::Chance> TimeLine::Chances() const {
    std::vector<Chance> chances;
    for (std::size_t from = 0, to; (from = marks.find(Clean, from)) != std::string::npos; from = to) {
        to = std::min(marks.find_first_not_of(Clean, from), marks.size());
        if (const double seconds = static_cast<double>(to - from) * Step; seconds >= ShortestChance())
            chances.push_back({static_cast<double>(from) * Step, seconds});
    }
    return chances;
}

Watch::Watch(const Case& played) {
    Trial trial(played, false);
    lines = LinesOf(played);
    SeeFirstPicture(trial);
    for (int step = 1; trial.Now() < played.Seconds() && !trial.IsOver(); ++step) {
        for (TimeLine& line : lines) {
            line.marks += line.picture > 0 ? PictureMarkOf(trial, line.picture) : MarkOf(trial, *line.target);
            line.isEverLarge |= line.picture > 0 || IsLarge(played.level, trial.Person(line.name));
        }
        CountCollisions(trial);
        trial.RunUntil(step * TimeLine::Step);
    }
    for (TimeLine& line : lines)
        if (line.target && line.target->Is("by accident"))
            AllowForFall(line.marks);
    const std::vector<TimeLine::Chance> first = lines.front().Chances();
    isTargetInMiddle &= lines.size() == 1 && !first.empty() && first.front().from == 0;
}

void Watch::SeeFirstPicture(const Trial& trial) {
    constexpr float middle = 4; // degrees
    const Level& level = trial.played.level;
    const glm::vec3 eye = level.View().eye;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        inFirstPicture +=
            std::ranges::any_of(std::array{trial.ChestOf(*npc), trial.HeadOf(*npc)}, [&](glm::vec3 point) {
                return trial.IsInPicture(point) && trial.played.site.sight.IsFree(eye, point);
            });
    if (!lines.front().target)
        return;
    const glm::vec3 target = trial.ChestOf(trial.Person(lines.front().name));
    isTargetInMiddle = glm::dot(glm::normalize(target - eye), glm::normalize(level.Looks() - eye)) >
                       std::cos(glm::radians(middle));
}

void Watch::CountCollisions(const Trial& trial) {
    std::vector<std::pair<glm::vec3, const NpcController*>> people;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        people.emplace_back(npc->GetPlace().Position(), npc.Get());
    decltype(touching_) now;
    for (auto one = people.begin(); one != people.end(); ++one)
        for (auto other = one + 1; other != people.end(); ++other)
            if (std::abs(one->first.x - other->first.x) < 0.4f &&
                glm::distance(one->first, other->first) < 0.4f &&
                trial.IsSeen(one->first + glm::vec3(0, 1.3f, 0)))
                collisions += !touching_.contains(*now.emplace(one->second, other->second).first);
    touching_ = std::move(now);
}

} // namespace levels
