#include "levels/judge/Trial.h"

#include "core/MissionId.h"
#include "data/tables/ConfigManager.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/PhotoJudgeCtrl.h"
#include "levels/writing/Catalogue.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

constexpr int LevelsWithLentRifle = 3;
constexpr double SecondsOfHand = 0.5; ///< between seeing a chance and taking it

/// The story up to that level, or up to the last but one of its chapter: 1-30 perfects the Plover.
std::string SaveBefore(const std::string& mission) {
    const MissionId id(mission);
    const bool isStory = id.type == MissionType::Main && id.level <= 30;
    if (isStory && id.chapter == 1 && id.level == 1)
        return "";
    const int level = isStory ? id.level - 1 : 29;
    return "passed up to " + std::to_string(id.chapter - (level == 0)) + "-" +
           std::to_string(level == 0 ? 30 : level);
}

void Arm(const MissionEntity& row, bool isMuffled) {
    if (const MissionId id(row.id);
        id.type == MissionType::Main && id.chapter == 1 && id.level <= LevelsWithLentRifle)
        return;
    ScriptedPlayer::Give("holds weapon 101");
    WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    weapon.upgradeData->mufflerLevel = isMuffled;
    weapon.weaponProperty.damage = row.damage;
    weapon.weaponProperty.range = row.range;
    weapon.weaponProperty.clipSize = row.clipSize;
}

glm::vec3 PointOf(const Json& numbers) {
    return {numbers[0].get<float>(), numbers[1].get<float>(), numbers[2].get<float>()};
}

bool Always() { return true; }

bool IsTarget(const NpcController* npc) { return MissionCtrl::Current()->CheckKillTarget(*npc); }

} // namespace

const Json* Case::ThingFor(const Person& target) const {
    if (!target.Is("by accident"))
        return nullptr;
    const Json* nearest = nullptr;
    float least = 1e9f;
    for (const Json& part : written["children"])
        if (part.value("name", "") == "Things")
            for (const Json& thing : part["children"])
                for (const Step* step : target.AllSteps())
                    if (const float metres =
                            step->spot ? glm::distance(Flat(step->spot->at), Flat(PointOf(thing["position"])))
                                       : least;
                        metres < least)
                        least = metres, nearest = &thing;
    return nearest;
}

double Case::Seconds() const {
    const Phrase* limit = level.Setting("limit #");
    return limit ? limit->Number() : 90;
}

Trial::Trial(const Case& level, bool isMuffled)
    : ScriptedPlayer({.save = SaveBefore(level.mission), .framesPerSecond = 30}), played(level) {
    const ConfigManager& tables = *ConfigManager::Instance();
    const MissionEntity* row = tables.GetMissionEntity(played.mission);
    const LevelEntity* place = row ? tables.GetLevelEntity(row->level) : nullptr;
    if (!place)
        throw std::runtime_error("no mission plays " + played.level.id);
    Arm(*row, isMuffled);
    // The words as they are now, whatever was packed.
    Templates& templates = GetWorld().templates;
    templates.Load("Bundles/MissionPrefabs/" + place->id, played.written.dump());
    templates.readFile =
        [packed = templates.readFile, name = "scenes/" + place->scene + ".json",
         scene = SceneOf(*played.level.place, played.level.hour).dump()](const std::string& file) {
            return file == name ? std::optional(scene) : packed(file);
        };
    StartMission(played.mission);
    began_ = GetWorld().clock.now;
}

double Trial::Now() const { return GetWorld().clock.now - began_; }

void Trial::RunUntil(double seconds) {
    while (Now() < seconds - 1e-3)
        RunFrames();
}

bool Trial::IsOver() { return !MissionCtrl::IsSniping(); }

std::optional<MissionFailType> Trial::AwaitLoss(double longest) {
    for (const double end = Now() + longest; !IsOver() && Now() < end;)
        RunFrames();
    const MainController& story = *MainController::Instance;
    if (story.CurMissionState() != MissionState::Fail)
        return std::nullopt;
    return story.JudgeCtrl() ? story.JudgeCtrl()->CurFailType
                             : MemberOf<MissionFailType>(NameOf(story.photoJudgeCtrl()->CurFailType));
}

// --- What he sees

bool Trial::IsSeen(glm::vec3 point) const {
    const CameraPlayer& view = *MissionCtrl::Player()->playerCameraCtrl();
    const glm::vec3 eye = played.level.View().eye, way = point - eye;
    const float pitch = glm::degrees(std::atan2(-way.y, glm::length(Flat(way))));
    const float middle = (view.horizontalRange.min + view.horizontalRange.max) / 2;
    const float yaw = middle + std::remainder(YawOf(way) - middle, 360.f);
    return view.verticalRange.Clamp(pitch) == pitch && view.horizontalRange.Clamp(yaw) == yaw &&
           played.site.sight.IsFree(eye, point);
}

bool Trial::IsInPicture(glm::vec3 point) {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    const glm::vec3 pixel = camera.ToScreen(point);
    const glm::vec2 size = camera.PixelSize();
    return pixel.z > 0 && pixel.x > 0 && pixel.y > 0 && pixel.x < size.x && pixel.y < size.y;
}

/// A line counts with a hand's breadth all around.
std::pair<Trial::Line, glm::vec3> Trial::LineTo(const NpcController& person) const {
    const glm::vec3 eye = played.level.View().eye;
    std::pair best(Line::Blocked, ChestOf(person));
    for (const glm::vec3 aim : {ChestOf(person), HeadOf(person)}) {
        if (!IsSeen(aim))
            continue;
        std::vector<const NpcController*> met = InLine(eye, aim);
        if (std::ranges::count(met, &person) == 0)
            continue;
        const glm::vec3 right = Ahead(YawOf(aim - eye) + 90), up(0, 1, 0);
        for (const glm::vec3 aside : {right, -right, up, -up})
            std::ranges::copy(InLine(eye, aim + 0.18f * aside), std::back_inserter(met));
        if (std::ranges::all_of(met, [&](const NpcController* npc) {
                return npc == &person || (IsTarget(npc) && IsTarget(&person));
            }))
            return {Line::Clean, aim};
        best = {Line::Crowded, aim};
    }
    return best;
}

glm::vec3 Trial::MiddleOf(const Json& thing) { return PointOf(thing["position"]) + glm::vec3(0, 0.2f, 0); }

bool Trial::IsBelow(const Json& thing, const NpcController& person) {
    const Json& drop = thing["components"][0];
    glm::vec3 lands = PointOf(thing["position"]) +
                      glm::vec3(drop["dropOffsetX"].get<float>(), 0, drop["dropOffsetZ"].get<float>());
    lands.y = drop["dropHeight"];
    const auto metres = [&](const NpcController& npc) {
        return glm::distance(npc.GetPlace().Position(), lands);
    };
    return metres(person) < 0.4f &&
           std::ranges::none_of(MissionCtrl::Current()->AllNpcList, [&](const auto& npc) {
               return npc && !IsTarget(npc.Get()) && metres(*npc) < 1;
           });
}

bool Trial::CanHit(const Json& thing) const {
    const glm::vec3 eye = played.level.View().eye, aim = MiddleOf(thing);
    return IsSeen(aim + 0.3f * glm::normalize(eye - aim)) && InLine(eye, aim).empty();
}

// --- What he does

bool Trial::Fire(const std::function<glm::vec3()>& aim, const std::function<bool()>& isGood,
                 const std::function<bool()>& isOn, double longest) {
    double goodSince = Now();
    const auto isMoment = [&] {
        if (!isGood())
            goodSince = Now();
        return Now() - goodSince >= SecondsOfHand && isOn();
    };
    return Track(aim, isMoment, longest);
}

bool Trial::Hit(const NpcController& person, double longest) {
    std::pair line = LineTo(person);
    const auto isOnHim = [&] { // the scope, and not only the line to his middle
        const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
        const auto [from, direction] = camera.RayAt(camera.PixelSize() / 2);
        return std::ranges::count(InLine(from, from + direction), &person) > 0;
    };
    return Fire([&] { return (line = LineTo(person)).second; }, [&] { return line.first == Line::Clean; },
                isOnHim, longest);
}

bool Trial::Miss(const NpcController& person, double longest) {
    const glm::vec3 eye = played.level.View().eye;
    const auto beside = [&] {
        const glm::vec3 feet = person.GetPlace().Position();
        for (float turn = 110; turn < 360; turn += 70)
            if (const glm::vec3 point = feet + 2.5f * Ahead(YawOf(feet - eye) + turn);
                InLine(eye, point).empty())
                return point;
        return feet;
    };
    return Fire(
        beside, [&] { return InLine(eye, beside()).empty(); }, Always, longest);
}

glm::vec3 Trial::MiddleOf(const SceneObject& subject) {
    return subject.place.Position() + glm::vec3(0, 0.9f, 0);
}

bool Trial::TakePictures() {
    const MainController& story = *MainController::Instance;
    for (; !IsOver() && Now() < played.Seconds(); RunFrames())
        for (const PhotoElement& subject : std::vector(MissionCtrl::Player()->photoElementList))
            if (subject.obj && story.photoJudgeCtrl()->CheckPassElement(subject) &&
                IsSeen(MiddleOf(*subject.obj))) {
                Photograph(subject, 5);
                break;
            }
    return story.CurMissionState() == MissionState::Pass;
}

bool Trial::Follow(const std::vector<Shot>& order) {
    constexpr double patience = 60, secondsOfFall = 2;
    for (const Shot& shot : order) {
        const NpcController& person = Person(shot.target->name);
        const Json* thing = played.ThingFor(*shot.target);
        if (!person.IsAlive()) // was in one line with the last
            continue;
        RunUntil(shot.from);
        if (!thing && !Hit(person, patience))
            return false;
        if (thing && !Fire([&] { return MiddleOf(*thing); },
                           [&] { return CanHit(*thing) && IsBelow(*thing, person); }, Always, patience))
            return false;
        if (thing)
            Run(secondsOfFall);
    }
    return !AwaitLoss(1) && IsOver();
}

} // namespace levels
