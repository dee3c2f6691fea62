/*
 * Plays one level in the running game and tells what can be seen, hit, photographed and won there.
 * The constructor loads a save, arms the player, puts the freshly written level and scene in place
 * of the packed ones, and sets the fight's clock to zero once it begins. The questions about sight
 * and lines reckon from the level's eye, those about the scope from the live camera. A shot goes
 * from Fell through FireBy, which picks a means, to Fire, which adds the delay and unsteadiness of
 * the hand. Follow and Wins string such shots together.
 */
#include "levels/judge/Trial.h"

#include "core/MissionId.h"
#include "core/scene/PositionMgr.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Root.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WayOfBullet.h"
#include "gameplay/side/Photo.h"
#include "gameplay/side/PhotoJudgeCtrl.h"
#include "levels/judge/Means.h"
#include "levels/writing/Catalogue.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/Fit.h"
#include "rules/arsenal/gear/EquipmentManager.h"

namespace levels {

namespace {

constexpr int LevelsWithLentRifle = 3;

/// The least figure on the scope of whoever meets the row with a rifle of his time, and isn't told that
/// people will look small. That of a weapon grows with each level of the scope.
float LeastZoom(const MissionEntity& row, WeaponClassify kind) {
    // Judges each scope against this row alone; the weapon's other figures are only a condition
    // for being looked at.
    const FitFor fit(row);
    float least = std::numeric_limits<float>::max();
    const auto meet = [&](const WeaponEntity& weapon) {
        // Measured at the highest level, so a weapon is left out only if it falls short of the row
        // even then.
        const WeaponProperty best = WeaponData(weapon, ComponentData::MAX_LEVEL).weaponProperty;
        if (weapon.zoomLevels == 0 || WeaponManager::GetWeaponClassify(weapon.id) != kind ||
            best.damage < row.damage || best.range < row.range || best.clipSize < row.clipSize)
            return;
        // Every level is tried, from the bare scope to the best. The smallest zoom that is still
        // near enough wins, from whichever weapon it comes.
        for (int scope = 0; scope <= ComponentData::MAX_LEVEL; ++scope)
            if (const WeaponProperty has = WeaponData(weapon, scope).weaponProperty;
                fit.With(weapon, has).isNear)
                least = std::min(least, has.zoomLevels);
    };
    // A row of chapter 3 looks through the weapons of chapters 1, 2 and 3. The lower bound of 1
    // keeps a chapter of 0 from looking through none.
    for (int chapter = 1; chapter <= std::max(1, MissionId(row.id).chapter); ++chapter)
        for (const WeaponEntity* weapon : ConfigManager::Instance()->GetWeaponEntitiesByLevel(chapter))
            meet(*weapon);
    // Still the starting value: no weapon met the row with a scope that is near enough, so the
    // row's own limit stands in.
    return least == std::numeric_limits<float>::max() ? row.maxZoom : least;
}

/// The weakest that the row allows, with the widest view that it lets through. One that is lent comes
/// perfected, unless he holds one of his own: with the muffler he takes the first, without it the second.
void Arm(const MissionEntity& row, const std::string& lent, bool isMuffled) {
    // There the rifle stays as the level hands it over, and none of the figures below are touched.
    if (HasLentRifle(row.id))
        return;
    // A lent weapon settles the class, even where the muffler then makes him hold his own of that
    // class. Without one the row's recommendation does, and a text that names no class counts as a
    // sniper rifle.
    const WeaponClassify kind =
        lent.empty() ? MemberOf<WeaponClassify>(row.recomWeapon).value_or(WeaponClassify::Sniper)
                     : WeaponManager::GetWeaponClassify(lent);
    const auto own = kind == WeaponClassify::Rpg ? "201" : kind == WeaponClassify::Sling ? "204" : "101";
    // Has to come before the current weapon is fetched, as all that follows is written into
    // whichever he holds then.
    ScriptedPlayer::Give("holds weapon " + (lent.empty() || isMuffled ? own : lent));
    WeaponData& weapon = *WeaponManager::Instance()->GetCurWeaponData();
    weapon.weaponProperty.zoomLevels =
        lent.empty() || isMuffled
            ? LeastZoom(row, kind)
            : WeaponData(*weapon.weaponEntity, ComponentData::MAX_LEVEL).weaponProperty.zoomLevels;
    // Yes or no becomes level 1 or 0.
    weapon.upgradeData->mufflerLevel = isMuffled;
    // These three become exactly the row's figures, for a lent weapon as for his own, so that a
    // win doesn't rest on more than the row asks. Only the zoom above depends on whose it is.
    weapon.weaponProperty.damage = row.damage;
    weapon.weaponProperty.range = row.range;
    weapon.weaponProperty.clipSize = row.clipSize;
}

void HaveHealth(float health) {
    // Both together, so he stands at full health of the new amount, whatever he had lost before.
    PlayerController& player = *MissionCtrl::Player();
    player.curHp = player.maxHp = health;
}

bool Always() { return true; }

} // namespace

std::string SaveBefore(const std::string& mission) {
    constexpr int chapters = 10; // extra missions call themselves the eleventh
    const MissionId id(mission);
    // Asked first, since no save is named after a chapter beyond the tenth.
    if (id.chapter > chapters)
        return "passed up to 10-30";
    const bool isStory = id.type == MissionType::Main && id.level <= 30;
    if (isStory && id.chapter == 1 && id.level == 1)
        return "";
    // Chapter 2, level 5 gives 4. A side mission, or a main one numbered above 30, gives 29.
    const int level = isStory ? id.level - 1 : 29;
    // Level 0 means the last of the chapter before: for chapter 2, level 1 this says 1-30. The
    // first level of all has returned above, or it would become 0-30.
    return "passed up to " + std::to_string(id.chapter - (level == 0)) + "-" +
           std::to_string(level == 0 ? 30 : level);
}

bool HasLentRifle(const std::string& mission) {
    // Main missions 1 to 3 of the first chapter, and nothing else of that chapter.
    const MissionId id(mission);
    return id.type == MissionType::Main && id.chapter == 1 && id.level <= LevelsWithLentRifle;
}

// Looks only at the first component of each thing, which has to exist; what has no propEntityId
// there is passed over. The names come in the order in which the level lists them.
std::vector<std::string> Case::Things(std::string_view type) const {
    std::vector<std::string> names;
    for (const Json& part : written["children"])
        if (part.value("name", "") == "Things")
            for (const Json& thing : part["children"])
                if (const Json& script = thing["components"][0];
                    script.contains("propEntityId") && (type.empty() || script["type"] == type))
                    names.push_back(thing["id"]);
    return names;
}

std::vector<std::string> Case::Openers() const {
    std::vector<std::string> names = Things();
    // A vehicle needs weak points, must be neither a target nor kept, and may carry nobody but
    // targets: a single other rider takes it off the list, since he would fall with it.
    const auto mayFall = [&](const Person& person) {
        return person.Is("foe") ||
               (person.vehicle && person.vehicle->kind->weakPoints > 0 && !person.IsTarget() &&
                !person.Is("keep") && std::ranges::all_of(level.people, [&](const Person& rider) {
                    return rider.IsTarget() || !rider.RidesOn(person.name);
                }));
    };
    for (const Person& person : level.people)
        if (mayFall(person))
            names.push_back(person.name);
    return names;
}

// Gives the first that matches, in the first component only. The pointer leads into `written`, so
// it holds as long as the case does and that part isn't changed.
const Json* Case::Element(const char* list, std::string_view type) const {
    for (const Json& element : written["components"][0][list])
        if (element["type"] == type)
            return &element;
    return nullptr;
}

// 90 seconds when the level sets no limit of its own.
double Case::Seconds() const {
    const Phrase* limit = level.Setting("limit #");
    return limit ? limit->Number() : 90;
}

Trial::Trial(const Case& level, bool isMuffled, std::uint64_t seed, bool takesHint)
    : ScriptedPlayer(
          {.save = SaveBefore(level.mission), .seed = seed, .framesPerSecond = level.framesPerSecond}),
      played(level), shots_(static_cast<int>(seed) * 3) {
    // The row names the level and the level names the scene, so both are looked up before anything
    // is loaded.
    const ConfigManager& tables = *ConfigManager::Instance();
    const MissionEntity* row = tables.GetMissionEntity(played.mission);
    const LevelEntity* place = row ? tables.GetLevelEntity(row->level) : nullptr;
    // Also catches a missing row, which leaves `place` null; the lines below use both without
    // asking again.
    if (!place)
        throw std::runtime_error("no mission plays " + played.level.id);
    Arm(*row, place->trialWeapon, isMuffled);
    // The words as they are now, whatever was packed.
    Templates& templates = GetWorld().templates;
    // Before LoadMission, which would otherwise build the mission from what was packed.
    templates.Load("Bundles/MissionPrefabs/" + place->id, played.written.dump());
    // Answers for this one scene and hands any other file to the reader that was there before. The
    // text is made once and kept in the function itself, so it outlasts the constructor's own
    // variables.
    templates.readFile =
        [packed = templates.readFile, name = "scenes/" + place->scene + ".json",
         scene = SceneOf(*played.level.place, played.level.hour).dump()](const std::string& file) {
            return file == name ? std::optional(scene) : packed(file);
        };
    LoadMission(played.mission);
    // Current() is null until then, and the next line writes into it.
    Wait("the mission", [] { return MissionCtrl::Current() != nullptr; });
    MissionCtrl::Current()->GpsEquiped = takesHint;
    AwaitFight();
    // A row without a figure leaves him the health that the game has given him.
    if (row->equipHealth > 0)
        HaveHealth(row->equipHealth);
    // Last of all, so that Now() counts from the fight and not from the loading.
    began_ = GetWorld().clock.now;
}

double Trial::Now() const { return GetWorld().clock.now - began_; }

void Trial::RunUntil(double seconds) {
    // The millisecond of slack keeps a sum of frames that ends a hair short from costing one more
    // step. A time already past returns at once.
    while (Now() < seconds - 1e-3)
        RunFrames();
}

// Replaces the health that the row gave him in the constructor, and fills it up again.
void Trial::Undress() { HaveHealth(static_cast<float>(EquipmentManager::Instance()->GetHPShow())); }

void Trial::Endure() { HaveHealth(1e5f); }

void Trial::Frighten(const std::string& person) {
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::Panicked, nullptr,
                                          &Person(person).Object());
}

// Won and lost look the same here; AwaitLoss asks the mission's state to tell them apart.
bool Trial::IsOver() { return !MissionCtrl::IsSniping(); }

std::optional<MissionFailType> Trial::AwaitLoss(double longest) {
    // Counted from now, not from the start of the fight. When the fight is over already, no frame
    // runs.
    for (const double end = Now() + longest; !IsOver() && Now() < end;)
        RunFrames();
    const MainController& story = *MainController::Instance;
    if (story.CurMissionState() != MissionState::Fail)
        return std::nullopt;
    // A mission of pictures has a judge of its own with its own list of failures, so its answer is
    // carried over by name.
    return story.JudgeCtrl() ? story.JudgeCtrl()->CurFailType
                             : MemberOf<MissionFailType>(NameOf(story.photoJudgeCtrl()->CurFailType));
}

// --- What he sees

bool Trial::CanLookAt(glm::vec3 point) const {
    const CameraPlayer& view = *MissionCtrl::Player()->playerCameraCtrl();
    const glm::vec3 way = point - played.level.View().eye;
    // Downwards is positive: a point below the eye gives a pitch above 0.
    const float pitch = glm::degrees(std::atan2(-way.y, glm::length(Flat(way))));
    const float middle = (view.horizontalRange.min + view.horizontalRange.max) / 2;
    // Brings the yaw within half a turn of the middle of the range, as the range may cross 360.
    // With 350 to 370 the middle is 360, and a yaw of 5 becomes 365, which lies inside.
    const float yaw = middle + std::remainder(YawOf(way) - middle, 360.f);
    return view.verticalRange.Clamp(pitch) == pitch && view.horizontalRange.Clamp(yaw) == yaw;
}

bool Trial::IsSeen(glm::vec3 point) const {
    const glm::vec3 eye = played.level.View().eye;
    // Clouds depend on the effects that play at this moment, so the answer for the same point can
    // change during the fight.
    return CanLookAt(point) && played.site.sight.IsFree(eye, point) && !IsVeiled(eye, point);
}

float Trial::PointsInScope(float height, glm::vec3 at) const {
    const float view = MissionCtrl::Player()->playerCameraCtrl()->minFOV;
    // At that distance the picture is 2 * distance * tan(view / 2) metres high. With a view of 10
    // degrees at 100 metres that is 17.5 metres, so a man of 1.8 metres is 74 points high.
    return 720 * height / (2 * glm::distance(played.level.View().eye, at) * std::tan(glm::radians(view / 2)));
}

bool Trial::IsInPicture(glm::vec3 point) {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    const glm::vec3 pixel = camera.ToScreen(point);
    const glm::vec2 size = camera.PixelSize();
    // A point behind the camera can still fall within the width and height, so the depth has to be
    // asked too.
    return pixel.z > 0 && pixel.x > 0 && pixel.y > 0 && pixel.x < size.x && pixel.y < size.y;
}

std::string Trial::ControlOver(glm::vec3 point) {
    constexpr std::array controls{"title", "btn_pause",  "bar_hp",    "n73",
                                  "ammo",  "slider_gun", "btn_shoot", "btn_reload"};
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    const glm::vec3 pixel = PositionMgr::Instance()->GetLocalPosHited(camera, point);
    // From pixels to a share of the screen to the units of the interface: the middle of 1920 by
    // 1080 is 0.5 by 0.5, and in a root of 1280 by 720 that is 640 by 360.
    const glm::vec2 at = glm::vec2(pixel) / glm::vec2(camera.PixelSize()) * ui::Root::Current().InRoot().size;
    // Sees comes first, so the place of a control is asked only while it is shown.
    const auto covers = [&](const char* control) {
        return Sees(PanelName::FightingPanel, control) &&
               Child(PanelName::FightingPanel, control).InRoot().Has(at);
    };
    // Where several overlap, the one that stands first in the list is named.
    const auto found = std::ranges::find_if(controls, covers);
    return found == controls.end() ? "" : *found;
}

/// The bullet that the kill camera follows begins beside the eye, and nothing may stand there either.
bool Trial::IsMuzzleFree(glm::vec3 point) const {
    const glm::vec3 eye = played.level.View().eye;
    // When the point is at the eye itself there is no direction, and the offset stays unturned.
    const glm::quat aim = Transform::Looking(point - eye).value_or(glm::quat(1, 0, 0, 0));
    // The offset turns with the aim, so the start of this line moves to the side as he looks
    // elsewhere.
    return played.site.sight.IsFree(eye + aim * CameraKill::OverTheEye, point);
}

/// A line counts with a hand's breadth all around.
std::pair<LineOfFire, glm::vec3> Trial::LineTo(const NpcController& person) const {
    const glm::vec3 eye = played.level.View().eye;
    // Even when nothing is found the caller gets a point to aim at: the chest.
    std::pair best(LineOfFire::Blocked, ChestOf(person));
    for (const glm::vec3 aim : {ChestOf(person), HeadOf(person)}) {
        if (!IsSeen(aim) || !IsMuzzleFree(aim))
            continue;
        // Everybody in the line counts, and if he isn't among them this aim is given up.
        std::vector<const NpcController*> met = InLine(eye, aim);
        if (std::ranges::count(met, &person) == 0)
            continue;
        // Four more lines, 18 centimetres to the right, left, above and below the aim, gather
        // whoever stands close beside it.
        const glm::vec3 right = Ahead(YawOf(aim - eye) + 90), up(0, 1, 0);
        for (const glm::vec3 aside : {right, -right, up, -up})
            std::ranges::copy(InLine(eye, aim + 0.18f * aside), std::back_inserter(met));
        // Others in the way matter only if one of them has to live, or if he has to live himself.
        // Two foes one behind the other are still a clean line.
        if (std::ranges::all_of(met, [&](const NpcController* npc) {
                return npc == &person || (!HasToLive(*npc) && !HasToLive(person));
            }))
            return {LineOfFire::Clean, aim};
        // Goes on to the head, which may be clean where the chest was not. If it is crowded too,
        // the head is what is returned.
        best = {LineOfFire::Crowded, aim};
    }
    return best;
}

std::pair<LineOfFire, glm::vec3> Trial::LineTo(const ScenePropController& thing) const {
    const physics::Collider* body = thing.propCollider ? thing.propCollider->CurCollider() : nullptr;
    if (!body || thing.isActive)
        return {LineOfFire::Blocked, thing.GetPlace().Position()};
    const glm::vec3 eye = played.level.View().eye, aim = body->GetPlace().World().ToWorld(body->Centre());
    const std::vector<physics::Hit> hits =
        WayOfBullet(eye, glm::normalize(aim - eye), MissionCtrl::Player()->shootMask);
    // Asked 0.3 metres before the centre, since the thing's own surface would hide the centre
    // itself. The test for no hits also guards front() below.
    const bool isSeen = !hits.empty() && IsSeen(aim + 0.3f * glm::normalize(eye - aim));
    // When the first hit is something else, people in the line make it crowded, as they may move
    // away; with nobody there it is an obstacle, and blocked.
    return {!isSeen                               ? LineOfFire::Blocked
            : hits.front().collider.Get() == body ? LineOfFire::Clean
            : InLine(eye, aim).empty()            ? LineOfFire::Blocked
                                                  : LineOfFire::Crowded,
            aim};
}

bool Trial::IsInScope(const NpcController& person) {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    // The middle of the picture as the camera stands now, which may lag behind the point that he
    // is being turned to.
    const auto [from, direction] = camera.RayAt(camera.PixelSize() / 2);
    return std::ranges::count(InLine(from, from + direction), &person) > 0;
}

LineOfFire Trial::LineThrough(glm::vec3 point, const SceneObject& part) const {
    const glm::vec3 eye = played.level.View().eye;
    // Stricter than the line to a person: anybody at all in the way makes it crowded, whether he
    // has to live or not.
    return !Reaches(eye, point, part)   ? LineOfFire::Blocked
           : InLine(eye, point).empty() ? LineOfFire::Clean
                                        : LineOfFire::Crowded;
}

bool Trial::IsInScope(const SceneObject& part) {
    const picture::Camera& camera = *MissionCtrl::Player()->playerCamera;
    const auto [from, direction] = camera.RayAt(camera.PixelSize() / 2);
    return Reaches(from, from + direction, part);
}

ScenePropController& Trial::Thing(const std::string& name) {
    for (const Ref<ScenePropController>& thing : MissionCtrl::Current()->AllPropList)
        if (thing && thing->Object().name == name)
            return *thing;
    // Throws instead of giving null, so a name that is misspelt ends the trial and callers needn't
    // check.
    throw std::runtime_error("there is no thing called " + name);
}

Component& Trial::BodyOf(const std::string& name) {
    // Vehicles are searched first; any other name is left to Person.
    for (const Ref<VehicleController>& vehicle : MissionCtrl::Current()->AllVehicleList)
        if (vehicle && vehicle->Object().name == name)
            return *vehicle;
    return Person(name);
}

bool Trial::IsAlive(const std::string& name) {
    // Works on a reference, so a body without that interface throws here and isn't taken for dead.
    return dynamic_cast<const IBehaviorAble&>(BodyOf(name)).IsAlive();
}

glm::vec3 Trial::MiddleOf(const std::string& name) {
    const Component& body = BodyOf(name);
    const auto* person = dynamic_cast<const NpcController*>(&body);
    // Of a vehicle, one metre above its origin.
    return person ? ChestOf(*person) : body.GetPlace().Position() + glm::vec3(0, 1, 0);
}

bool Trial::HasToLive(const NpcController& npc) const {
    const MissionJudgeController* judge = MainController::Instance->JudgeCtrl();
    // Without such a judge, as when pictures are wanted, nobody counts as having to live.
    return judge && judge->HasToLive(npc);
}

bool Trial::IsFreeToFall(const VehicleController& vehicle, const NpcController* victim) const {
    // The level writes its targets with a sign before the name: a vehicle called van is looked for
    // as @van.
    const Json* kept = played.Element("failElements", "TargetDied");
    return (!kept || std::ranges::count((*kept)["Targets"], Json("@" + vehicle.Name())) == 0) &&
           std::ranges::none_of(vehicle.behaviorAblePool, [&](const Ref<SceneObject>& rider) {
               // Empty seats, riders who are dead and those who aren't people don't hold the
               // vehicle back.
               const auto* npc = rider ? rider->Get<NpcController>() : nullptr;
               return npc && npc != victim && npc->IsAlive() && HasToLive(*npc);
           });
}

// --- What he does

bool Trial::Fire(const std::function<glm::vec3()>& aim, const std::function<bool()>& isGood,
                 const std::function<bool()>& isOn, double longest) {
    struct Sight {
        double at;
        glm::vec3 point;
        bool isGood;
    };
    // What he saw, oldest first. The front is what he acts on, and it exists only once the aim has
    // been asked for, so Track has to do that before it asks for the moment.
    std::deque<Sight> seen;
    const auto share = [number = ++shots_](double each) { // evenly spread, so a few shots show them all
        return static_cast<float>(std::fmod(each * number, 1));
    };
    // The root spreads the shots evenly over the disc instead of crowding them in its middle. With
    // seed 1 the count starts at 3, so the first shot is number 4: 0.7549 * 4 leaves 0.0196, whose
    // root puts it at 0.14 of the greatest distance, and 0.5698 * 4 leaves 0.2792, a turn of about
    // 100 degrees.
    const float aside = hand.aside * (isThing_ ? 0.3f : 1) * std::sqrt(share(0.7549)),
                turn = glm::radians(360 * share(0.5698));
    const auto where = [&] {
        const glm::vec3 point = aim();
        // The aim is asked before isGood, and callers count on that: their aim works out the line
        // that isGood then reads.
        seen.push_back({Now(), point, isGood()});
        // Drops a sight once the next is old enough as well. With 0.3 seconds of lateness the
        // front is the newest that is at least 0.3 old, or the very first while none is.
        while (seen.size() > 1 && seen[1].at <= Now() - hand.late)
            seen.pop_front();
        const glm::vec3 right = Ahead(YawOf(point - played.level.View().eye) + 90);
        // For a target that is carried the place is up to date, but whether it is good still comes
        // from the late sight.
        return (isCarried_ ? point : seen.front().point) +
               aside * (std::cos(turn) * right + glm::vec3(0, std::sin(turn), 0));
    };
    const double found = Now() + hand.finds;
    double goodSince = Now();
    // One bad sight starts the count anew, so it has to be good without a break for hand.seconds.
    // An unsteady hand isn't asked whether the scope is really on the target, since it aims beside
    // it on purpose.
    const auto isMoment = [&] {
        if (!seen.front().isGood)
            goodSince = Now();
        return Now() >= found && Now() - goodSince >= hand.seconds && (hand.aside > 0 || isOn());
    };
    return Track(where, isMoment, longest);
}

bool Trial::FireBy(const AllMeans& means, double longest) {
    // Kept from one step to the next and shared by the functions below, as is the line.
    const Means* chosen = nullptr;
    std::pair line(LineOfFire::Blocked, glm::vec3(0));
    const auto look = [&](const Means& one) {
        line = one.LineNow(*this);
        return line.first == LineOfFire::Clean && one.WillFell(*this) && one.Spares(*this);
    };
    bool isGood = false;
    // Stays with the means chosen before while it is good, so the aim doesn't jump between two of
    // them. Otherwise the first good one in the list is taken; if none is, he follows the line of
    // the last one tried.
    const auto aim = [&] {
        isGood = chosen && look(*chosen);
        for (auto one = means.begin(); !isGood && one != means.end(); ++one)
            isGood = look(*(chosen = one->get()));
        return line.second;
    };
    const bool isFired = Fire(
        aim, [&] { return isGood; }, [&] { return chosen->IsOn(*this); }, longest);
    // Lets the delayed effect happen, and a second more, before the caller looks at who has
    // fallen.
    if (isFired && chosen->Delay() > 0)
        Run(chosen->Delay() + 1);
    return isFired;
}

bool Trial::Fell(const std::string& name, double longest) {
    constexpr int mostShots = 15;
    const auto person = std::ranges::find(played.level.people, name, &levels::Person::name);
    // A name that isn't among the people is taken for a thing; Thing throws if it isn't that
    // either.
    if (person == played.level.people.end()) {
        const AllMeans means = MeansToBreak(*this, name);
        isThing_ = true;
        // Half a second passes after each shot before the thing is looked at again. Here `longest`
        // holds for each shot anew, while for a person it covers all shots together.
        for (int shot = 0; !Thing(name).isActive && shot < mostShots; ++shot, Run(0.5))
            if (!FireBy(means, longest))
                return false;
        return Thing(name).isActive;
    }
    const AllMeans means = MeansAgainst(*this, *person);
    const double end = Now() + longest;
    // Nothing can be fired at, so all that is left is to let the game run and see whether he dies
    // by himself.
    if (means.empty() && person->Is("careless")) { // he walks in front of something
        while (IsAlive(name) && Now() < end)
            RunFrames();
        return !IsAlive(name);
    }
    for (int shot = 0; IsAlive(name) && shot < mostShots; ++shot) {
        // Set before each shot, as Fire reads both, and he may have left his vehicle since the
        // last.
        isThing_ = person->Is("by accident");
        isCarried_ = person->vehicle || Person(name).CurVehicle();
        if (means.empty() || !FireBy(means, end - Now()))
            return !IsAlive(name); // another's fall may have been enough
        if (IsOver())              // the rest is shown by the kill camera
            return true;
        RunFrames();
    }
    return !IsAlive(name);
}

bool Trial::Hit(const NpcController& person, double longest) {
    std::pair line = LineTo(person);
    // Looks again at each step, so the line follows him as he walks and the next function reads
    // what was just found.
    return Fire([&] { return (line = LineTo(person)).second; },
                [&] { return line.first == LineOfFire::Clean; }, [&] { return IsInScope(person); }, longest);
}

bool Trial::Miss(const NpcController& person, double longest) {
    const glm::vec3 eye = played.level.View().eye;
    const auto beside = [&] {
        const glm::vec3 feet = person.GetPlace().Position();
        // Tries 110, 180, 250 and 320 degrees from the way he is looked at, 2.5 metres from his
        // feet, and takes the first with nobody in the line. If there is none it aims at the feet,
        // and the check below then finds that line taken.
        for (float turn = 110; turn < 360; turn += 70)
            if (const glm::vec3 point = feet + 2.5f * Ahead(YawOf(feet - eye) + turn);
                InLine(eye, point).empty())
                return point;
        return feet;
    };
    return Fire(
        beside, [&] { return InLine(eye, beside()).empty(); }, Always, longest);
}

bool Trial::CanPhotograph(const PhotoElement& subject, bool (Trial::*isGood)(glm::vec3) const) const {
    return std::ranges::all_of(Photo::ShownBy(subject), [&](const Ref<SceneObject>& one) {
        const float before = one && one->Get<NpcController>() ? 0 : 0.3f; // a thing hides its own middle
        // One part in sight is enough for each, but each of them needs one.
        return one && std::ranges::any_of(MissionCtrl::Player()->PartsInSight(*one), [&](glm::vec3 part) {
                   const glm::vec3 toEye = glm::normalize(played.level.View().eye - part);
                   return (this->*isGood)(part + before * toEye);
               });
    });
}

void Trial::TakePicture(int number) {
    const PhotoJudgeCtrl& judge = *MainController::Instance->photoJudgeCtrl();
    const auto& all = MainController::Instance->photoPassElement.photoElementList;
    // The number has to be in the list, as what is found is used without a check.
    const PhotoElement wanted = *std::ranges::find(all, number, &PhotoElement::id);
    for (; !IsOver() && judge.CheckPassElement(wanted); RunFrames())
        if (std::ranges::count(MissionCtrl::Player()->photoElementList, wanted) > 0 && CanPhotograph(wanted))
            Photograph(wanted, 5);
}

bool Trial::TakePictures() {
    const MainController& story = *MainController::Instance;
    // Goes through a copy, so whatever Photograph does to the player's list can't upset the loop.
    // After one picture the copy is out of date, so the next step starts with a new one.
    for (; !IsOver() && Now() < played.Seconds(); RunFrames())
        for (const PhotoElement& subject : std::vector(MissionCtrl::Player()->photoElementList))
            if (story.photoJudgeCtrl()->CheckPassElement(subject) && CanPhotograph(subject)) {
                Photograph(subject, 5);
                break;
            }
    return story.CurMissionState() == MissionState::Pass;
}

bool Trial::Follow(const std::vector<Shot>& order) {
    constexpr double patience = 60;
    return std::ranges::all_of(order, [&](const Shot& shot) {
        // The later of the two decides: with from 10 and wait 2, a shot before it that ended at 9
        // means 12, and one that ended at 15 means 17.
        RunUntil(shot.from);
        RunUntil(Now() + shot.wait);
        // Once the fight is over, the shots that are left count as done, so an order may be longer
        // than it needs to be.
        return IsOver() || Fell(shot.at, patience);
    });
}

double Trial::HealthLeft() const {
    double least = MissionCtrl::Player()->HpPercent();
    // Only the lowest share counts, so one partner who is nearly dead outweighs a player unhurt.
    for (const levels::Person& person : played.level.people)
        if (person.Is("partner"))
            least = std::min<double>(least, Person(person.name).curHp / Person(person.name).maxHp);
    return least;
}

bool Trial::Wins(const std::vector<Shot>& order) {
    if (!Follow(order))
        return false;
    constexpr double untilBlast = 3; // seconds, where a fall sets something off
    // Where targets win by arriving, that can come long after the last shot, so it waits up to the
    // level's whole time.
    const bool hasArrivals = played.Element("passElements", "TargetsArrive") != nullptr;
    // AwaitLoss gives nothing both for a win and for a fight that still goes on; IsOver rules out
    // the second.
    return !AwaitLoss(hasArrivals ? played.Seconds() : untilBlast) && IsOver();
}

} // namespace levels
