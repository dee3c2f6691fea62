/*
 * Exercises the player in a staged mission: how hits, cards and shields change health, which
 * weapon is held, what the scope hides, and how photos are judged and taken. Each test starts from
 * a fresh stage set up in the fixture's constructor. Hits act at once, while a photo is finished
 * only in later frames, so the photo tests run the world after the shot. Notifications carry news
 * between the parts, and the tests both raise and record them.
 */
#include "core/FightNews.h"
#include "core/Layers.h"
#include "core/ModeNews.h"
#include "core/settings/ConstsHelper.h"
#include "engine/physics/Colliders.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "gameplay/shooting/player/HiddenByScope.h"

namespace {

// Writes down failures and injuries in the order they arrive, so that a test can check the order
// as well as the number.
struct Ear : Component {
    std::vector<std::string> heard;
    void OnCreated() override {
        EngineNotifications::MissionFail.Add({this, &Ear::Fail});
        EngineNotifications::PlayerInjured.Add({this, &Ear::Injured});
    }
    void Fail(MissionFailType type) { heard.push_back("fail " + std::to_string(static_cast<int>(type))); }
    void Injured() { heard.push_back("injured"); }
};

class PlayerTest : public ShootingTest {
protected:
    PlayerTest() { StageMission(); }
    void Hit(float damage, HitType type = HitType::Npc) {
        player->OnHit(damage, {}, nullptr, 0, {}, HitPos::Body, type);
    }
    // The notification carries no card, so the mission must hold it before the news goes out.
    void TakeCard(const Card& card) {
        mission->CardEquiped = card;
        EngineNotifications::RaiseCardUsed();
    }
};

TEST_F(PlayerTest, DiesOnce) {
    Ear& ear = world.Create("Ear").Add<Ear>();
    Hit(27.7f);
    // The health of 72.3 is shown rounded up, so a wounded player never reads as having less than
    // he has.
    EXPECT_EQ(player->HpPercentString(), "73/100");
    Hit(10, HitType::None);
    EXPECT_FLOAT_EQ(player->curHp, 72.3f);
    Hit(150);
    Hit(150);
    EXPECT_EQ(player->curHp, 0);
    EXPECT_FALSE(player->IsAlive());
    // The deadly hit tells of the failure first and of the injury after it. The hit of type None
    // and the one after death leave no entry.
    EXPECT_EQ(ear.heard, (std::vector<std::string>{"injured", "fail 7", "injured"}));
}

TEST_F(PlayerTest, TellsHowItIs) {
    struct Case {
        float hp;
        int rage;
        bool full, warn, error;
    };
    // Rage is one for each ten points lost, with the fraction dropped: 45 has lost 55 and gives 5.
    // The warning begins at exactly 25, which is why 26 and 25 stand side by side.
    for (const Case& each : {Case{100, 0, true, false, false}, Case{45, 5, false, false, false},
                             Case{26, 7, false, false, false}, Case{25, 7, false, true, false},
                             Case{10, 9, false, true, true}}) {
        player->curHp = each.hp;
        EXPECT_EQ(player->GetRageRatio(), each.rage) << each.hp;
        EXPECT_EQ(player->CheckFullHp(), each.full) << each.hp;
        EXPECT_EQ(player->CheckHpWarn(), each.warn) << each.hp;
        EXPECT_EQ(player->CheckHpError(), each.error) << each.hp;
    }
    // Health and shield both stop at their maximum, whatever is added.
    player->AddHp(500);
    EXPECT_EQ(player->curHp, 100);
    player->AddMaxShield(30);
    player->AddCurShield(50);
    EXPECT_EQ(player->curShield, 30);
}

TEST_F(PlayerTest, CardsChangeHealthHarmAndWeapon) {
    TakeCard(std::make_shared<FightAddition>(FightAddition::Type::EnemyDamageDown, 30));
    Hit(10);
    // 30 percent less of 10 leaves 7, and 100 becomes 93. A bomb still takes its full 10.
    EXPECT_FLOAT_EQ(player->curHp, 93);
    Hit(10, HitType::Bomb);
    EXPECT_FLOAT_EQ(player->curHp, 83) << "only people do less harm";
    TakeCard(std::make_shared<FightAddition>(FightAddition::Type::EnemyDamageDown, 200));
    Hit(100);
    // A reduction of 200 percent does not heal: a hit still costs one point, from 83 to 82.
    EXPECT_FLOAT_EQ(player->curHp, 82);
    TakeCard(std::make_shared<FightAddition>(FightAddition::Type::MaxHpUp, 20));
    // The card fills health up to the new maximum; adding 20 to the 82 would give only 102.
    EXPECT_EQ(player->HpPercentString(), "120/120");
    const Ref<WeaponController> old = player->WeaponCtrl();
    TakeCard(std::make_shared<WeaponTrial>(101, 2));
    // The reference empties itself once the old weapon is gone, which shows that it was replaced
    // and not merely changed.
    EXPECT_FALSE(old);
    EXPECT_EQ(player->WeaponCtrl()->GetWeaponData()->id, "101");
    EXPECT_EQ(player->WeaponCtrl()->GetWeaponData()->upgradeData->scopeLevel, 2);
    EXPECT_LT(view->minFOV, ConstsHelper::FOVMin[2]) << "the view knows the new scope";
}

TEST_F(PlayerTest, HoldsWhatTheMissionHandsOutOrWhatIsOwned) {
    // Prepares first and clones a new rig afterwards, because the weapon is chosen as the rig
    // comes to life. What one call prepares stays for the next, so the gamble weapon has to win
    // over the selected 101.
    const auto held = [&](auto prepare) {
        prepare();
        SceneObject& rig = world.Clone(world.templates.Get("player/Sniper"), &mission->Object());
        const WeaponController* weapon = rig.GetBelow<PlayerController>()->WeaponCtrl();
        return weapon ? weapon->GetWeaponData()->id : "";
    };
    EXPECT_EQ(held([] {}), ConstsHelper::GUIDE_WEAPONID);
    EXPECT_EQ(held([] {
                  MissionsManager::Instance()->RegisterMainPass("Main_01_03");
                  WeaponManager::Instance()->SelectWeapon("101");
              }),
              "101");
    EXPECT_EQ(held([] { GameController::Instance()->missionType = MissionType::Gamble; }),
              ConstsHelper::GAMBLE_GUN);
}

TEST_F(PlayerTest, TheScopeHidesWhatLiesBeforeThePlayer) {
    SceneObject& cup = world.Create("Cup");
    const auto& shown = cup.Add<picture::ModelRenderer>();
    cup.Add<HiddenByScope>();
    EngineNotifications::RaiseFightingPanelState(1);
    EXPECT_FALSE(shown.IsEnabled());
    EngineNotifications::RaiseFightingPanelState(0);
    EXPECT_TRUE(shown.IsEnabled());
}

TEST_F(PlayerTest, PhotosCountWhatIsNearTheMiddleOfTheFrame) {
    // Puts a new object at a share of the screen and a distance from the camera, then scores it
    // alone. The position is worked out anew in each call, so it follows a change of screen size.
    const auto at = [&](glm::vec2 share, float away) {
        SceneObject& object = world.Create("Bird");
        const picture::Camera& eye = *player->playerCamera;
        object.place.SetPosition(eye.ToWorld(eye.ShareToScreen(share, away)) - glm::vec3(0, 0.5f, 0));
        return player->GetPhotoScore({&object, 1});
    };
    EXPECT_EQ(at({0.5f, 0.5f}, 50), 100);
    EXPECT_EQ(at({0.5f, 0.5f}, -50), 0) << "behind him";
    for (const glm::ivec2 screen : {glm::ivec2(2560, 1440), glm::ivec2(1280, 720)}) { // of a resized window
        picture::SetScreenSize(screen);
        // Across the frame the score falls in steps: 0.53 still gives 100, 0.74 gives 50 and 0.76
        // nothing. Distance alone lowers it no further than 50, as the shot at 250 shows.
        EXPECT_EQ(at({0.53f, 0.5f}, 50), 100);
        EXPECT_EQ(at({0.74f, 0.5f}, 50), 50);
        EXPECT_EQ(at({0.76f, 0.5f}, 50), 0);
    }
    const int middling = at({0.5f, 0.5f}, 100);
    EXPECT_GT(middling, 50);
    EXPECT_LT(middling, 100);
    EXPECT_EQ(at({0.5f, 0.5f}, 250), 50);
    EXPECT_EQ(at({0.24f, 0.5f}, 50), 0);
    for (const int score : {100, 50, 51})
        player->RegisterPhotoScore(score);
    // 100, 50 and 51 make 201, and a third of that is 67.
    EXPECT_EQ(player->GetPhotoScoreAverage(), 67);
}

TEST_F(PlayerTest, MereLegsAreNoPicture) {
    const PhotoElement nina{&MakePerson("Nina", {0, 0, 10}).Object(), 1};
    player->playerCamera->fieldOfView = 12;
    // In so narrow a view the height looked at decides: 1.5 catches enough of her to count, 0.1
    // does not.
    for (const auto& [height, isPicture] : {std::pair(1.5f, true), {0.1f, false}}) {
        player->playerCamera->GetPlace().LookAt({0, height, 10});
        EXPECT_EQ(player->IsInPhotoFrame(nina), isPicture) << height;
    }
}

TEST_F(PlayerTest, NobodyIsPhotographedThroughAWall) {
    const PhotoElement nina{&MakePerson("Nina", {0, 0, 30}).Object(), 1};
    player->playerCamera->GetPlace().LookAt({0, 1, 30});
    EXPECT_TRUE(player->IsInPhotoFrame(nina));
    SceneObject& wall = world.Create("Wall");
    wall.SetLayer(static_cast<int>(LayerType::Layer_Collider));
    // The wall stands at 20, between the camera and the person at 30. At a height of 1 it leaves
    // part of her in sight, at 9 nothing.
    wall.place.SetPosition({0, 0, 20});
    auto& stone = wall.Add<physics::BoxCollider>();
    stone.SetSize({4, 1, 1});
    EXPECT_TRUE(player->IsInPhotoFrame(nina)) << "her head shows above it";
    stone.SetSize({4, 9, 1});
    EXPECT_FALSE(player->IsInPhotoFrame(nina));
}

TEST_F(PlayerTest, OfSeveralInTheFrameTheOneAimedAtIsTaken) {
    player->fightMode = PlayerController::FightMode::Photo;
    // Runs the setup again, as the player was created before the mode was changed to photos.
    player->OnCreated();
    SceneObject &aside = world.Create("Aside"), &middle = world.Create("Middle");
    aside.place.SetPosition({3, 0, 30});
    middle.place.SetPosition({0, 0, 30});
    // The one in the middle comes second, so taking merely the first in the list would fail. It
    // leaves the list at once, without a frame.
    player->photoElementList = {{&aside, 1}, {&middle, 2}};
    player->TakeShot([](const auto&...) {});
    EXPECT_EQ(player->photoElementList, (std::vector<PhotoElement>{{&aside, 1}}));
}

TEST_F(PlayerTest, APhotoStopsTimeAndAFailedOneGivesItsTargetBack) {
    player->fightMode = PlayerController::FightMode::Photo;
    player->OnCreated();
    SceneObject& bird = world.Create("Bird");
    bird.place.SetPosition({0, 0, 30});
    std::vector<PhotoError> answers;
    const auto shoot = [&] {
        player->TakeShot(
            [&](const auto&, const PhotoElement*, int, PhotoError error) { answers.push_back(error); });
        world.Run(0.1);
    };
    shoot();
    EngineNotifications::RaisePhotoValid(&bird, 1, true);
    EngineNotifications::RaisePhotoValid(&bird, 2, true);
    EngineNotifications::RaisePhotoValid(&bird, 1, false);
    // An entry is known by its object and its number together, so taking back 1 leaves the same
    // bird under 2.
    ASSERT_EQ(player->photoElementList, (std::vector<PhotoElement>{{&bird, 2}}));
    const auto eye = player->playerCamera, sky = player->skyCamera;
    // Not done with shoot(), because the cameras have to vanish after the shot is taken and before
    // the frames that make the picture.
    player->TakeShot(
        [&](const auto&, const PhotoElement*, int, PhotoError error) { answers.push_back(error); });
    player->playerCamera = player->skyCamera = nullptr; // no picture can come of this
    world.Run(0.1);
    player->playerCamera = eye;
    player->skyCamera = sky;
    EXPECT_EQ(player->photoElementList.size(), 1u);
    // A failed photo must leave time running; only the good one below sets the scale to 0.
    EXPECT_EQ(world.clock.scale, 1);
    shoot();
    EXPECT_EQ(world.clock.scale, 0);
    ASSERT_EQ(player->textureList.size(), 1u);
    EXPECT_EQ(player->textureList.front()->Size(), glm::ivec2(640, 432)) << "what the frame shows";
    EXPECT_EQ(eye->part, 1);
    EXPECT_TRUE(player->photoElementList.empty());
    // The first shot had nothing to aim at and the second no cameras, and both answer with the
    // same error.
    EXPECT_EQ(answers, (std::vector<PhotoError>{PhotoError::Target, PhotoError::Target, PhotoError::None}));
}

} // namespace
