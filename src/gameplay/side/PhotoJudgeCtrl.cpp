/*
 * Collects what can end a photo mission and tells the outcome through EngineNotifications. Deaths,
 * arrivals and the end of time are judged a frame after their notification and go to Record, which
 * keeps the first failure that the level lists; OnFrame then reports it through TryJudgeFail.
 * Spent film bypasses Record and is reported by JudgeFilm itself. Good pictures shrink the wanted
 * list until enough are counted.
 */
#include "gameplay/side/PhotoJudgeCtrl.h"

#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/story/Targets.h"

using enum PhotoFailType;

FIELDS(PhotoPassElement, targetPhotoNum, photoElementList)
FIELDS(PhotoFailElement, type, Targets)

void PhotoJudgeCtrl::Init(PhotoPassElement pass, std::vector<PhotoFailElement> fail) {
    passElement_ = std::move(pass);
    failElements_ = std::move(fail);
}

bool PhotoJudgeCtrl::CheckPassElement(const PhotoElement& element) const {
    return std::ranges::count(passElement_.photoElementList, element) > 0;
}

void PhotoJudgeCtrl::OnFirstFrame() {
    Listen(EventsManager::Instance()->NotifEvent, &PhotoJudgeCtrl::HandleNotifEvent);
    Listen(EngineNotifications::BehaviorAbleDie, &PhotoJudgeCtrl::TargetDieCallback);
    Listen(EngineNotifications::MissionOverTime, &PhotoJudgeCtrl::MissionOverTimeCallback);
    Listen(EngineNotifications::PlayerBulletExhaust, &PhotoJudgeCtrl::PlayerBulletExhaustCallback);
    Listen(EngineNotifications::PhotoOver, &PhotoJudgeCtrl::PhotoOverCallback);
}

void PhotoJudgeCtrl::TargetDieCallback(IBehaviorAble*, HitType) {
    AfterFrames(1, &PhotoJudgeCtrl::JudgeDeath);
}
void PhotoJudgeCtrl::HandleNotifEvent(const EventsManager::Thrown& event) {
    if (event->eventType == EventsManager::EventType::ReachEndPoint)
        AfterFrames(1, &PhotoJudgeCtrl::JudgeArrival);
}
void PhotoJudgeCtrl::MissionOverTimeCallback() {
    AfterFrames(1, [this] { Record(MissionTimeout); });
}
void PhotoJudgeCtrl::PlayerBulletExhaustCallback() { AfterFrames(1, &PhotoJudgeCtrl::JudgeFilm); }

void PhotoJudgeCtrl::JudgeDeath() {
    const auto hasDied = [this](PhotoFailType condition, bool (*how)(const IBehaviorAble&)) {
        const PhotoFailElement* element = Find(condition);
        return element && AnyActor(element->Targets, [how](const IBehaviorAble& actor) {
                   return !actor.IsAlive() && how(actor);
               });
    };
    // The narrower cause is asked first, because Record keeps one failure only. A shot target
    // gives TargetKilledNotByAccident if the level lists that for him, and otherwise falls through
    // to TargetDied.
    if (hasDied(TargetKilledNotByAccident, WasShot))
        Record(TargetKilledNotByAccident);
    else if (hasDied(TargetDied, [](const IBehaviorAble&) { return true; }))
        Record(TargetDied);
}

void PhotoJudgeCtrl::JudgeArrival() {
    const PhotoFailElement* element = Find(TargetArrived);
    const MissionCtrl* mission = MissionCtrl::Current();
    if (element && mission && AnyActor(element->Targets, [&](const IBehaviorAble& actor) {
            return Holds(mission->ArrivedBehaviorAbleList, &actor);
        }))
        Record(TargetArrived);
}

void PhotoJudgeCtrl::JudgeFilm() {
    // Closes the way for TryJudgeFail, so that no recorded failure is reported after this one.
    ableJudge_ = false;
    EngineNotifications::RaisePhotoFail(BulletsExhausted);
}

void PhotoJudgeCtrl::PhotoOverCallback(SceneObject* object, int id, bool success) {
    std::vector<PhotoElement>& wanted = passElement_.photoElementList;
    const auto taken = std::ranges::find(wanted, PhotoElement{object, id});
    if (!success || taken == wanted.end())
        return;
    // A picture that counted leaves the list, so taking it again adds nothing. With targetPhotoNum
    // 2 and three different pictures wanted, any two of them win.
    wanted.erase(taken);
    if (++curPhotoNum_ >= passElement_.targetPhotoNum)
        EngineNotifications::RaisePhotoPass();
}

void PhotoJudgeCtrl::Record(PhotoFailType type) {
    if (!recorded_ && Find(type))
        recorded_ = type;
}

void PhotoJudgeCtrl::TryJudgeFail() {
    // The exchange runs only once something is recorded; until then ableJudge_ stays true.
    if (!recorded_ || !std::exchange(ableJudge_, false))
        return;
    EngineNotifications::RaisePhotoFail(*recorded_);
}

const PhotoFailElement* PhotoJudgeCtrl::Find(PhotoFailType type) const {
    // The result points into failElements_ and holds until Init replaces the list.
    const auto found = std::ranges::find(failElements_, type, &PhotoFailElement::type);
    return found == failElements_.end() ? nullptr : &*found;
}
