/*
 * Checks the pool of effects and how an effect sits in the world. Effects are played by id through
 * the shared fixture, run for a while and played again, and comparing the returned references
 * shows whether an old object was reused or a new one made. Further tests cover an effect's place
 * relative to its parent and the sign and layer of emoji bubbles.
 */
#include "app/effects/EffectsFixture.h"
#include "data/rows/Effects.h"

namespace {
using EffectManagerTest = EffectsTest;
}

TEST_F(EffectManagerTest, WhatTheGamePlaysExists) {
    for (const char* id :
         {"101", "107", "108", "109", "110", "111", "112", "113", "114", "115", "116", "119", "120",
          "121", "124", "139", "140", "141", "142", "143", "144", "145", "146", "147", "150"}) {
        const auto effect = Play(id);
        ASSERT_TRUE(effect) << id;
        const auto* particles = effect->Object().GetBelow<picture::Particles>();
        ASSERT_TRUE(particles) << id;
        EXPECT_TRUE(particles->IsPlaying()) << id;
    }
    EXPECT_TRUE(effects.PlayLockEffect(nullptr, {}, {}, 1));
    EXPECT_FALSE(Play("no such effect"));
    for (const EmojiEntity& row : ConfigManager::Instance()->lstEmojiEntity)
        EXPECT_NE(EmojiMgr::Instance()->GetMaterial(std::stoi(row.id)), "") << row.name;
}

TEST_F(EffectManagerTest, FinishedOnesAreUsedAgain) {
    // The life times differ, so after 1.2 seconds only the second has ended and after 1.6 both
    // have. The first is handed out again before the second although it ended later: the order of
    // ending does not matter.
    const auto first = Play("101", 1.5f), second = Play("101", 1);
    EXPECT_NE(first, second);
    world.Run(1.2);
    EXPECT_TRUE(first->IsActive());
    EXPECT_FALSE(second->IsActive());
    world.Run(0.4);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(Play("101"), first);
    EXPECT_EQ(Play("101"), second);
    world.Run(30);
    EXPECT_TRUE(first->IsActive()) << "without a life time it stays";

    // A pooled object can be destroyed from outside, so the pool has to pass over it and offer the
    // next free one.
    first->Object().DestroyNow();
    second->Hide();
    EXPECT_EQ(Play("101"), second);
    second->Hide();
    EXPECT_NE(effects.PlayEffect2("101", nullptr, {}, {}, 1, 1), second) << "this one is never shared";
    effects.ClearPool();
    EXPECT_NE(Play("101"), second);
}

TEST_F(EffectManagerTest, FollowsItsParentWithAnOffsetOfTheWorld) {
    SceneObject& car = world.Create("Car");
    car.place.SetPosition({0, 0, 5});
    car.place.SetAngles({0, 90, 0});
    car.place.SetLocalScale(glm::vec3(3));
    const auto lamp = Play("124", 0, &car), smoke = Play("109", 0, &car);
    // The offset (1, 0, 0) is added along the world's axes although the car is turned by 90
    // degrees: (0, 0, 5) becomes (1, 0, 5). Angles add up, 90 + 10 = 100, and scales multiply, 3 *
    // 2 = 6.
    const Place& place = smoke->GetPlace();
    EXPECT_EQ(place.Position(), glm::vec3(1, 0, 5));
    EXPECT_NEAR(place.Angles().y, 100, 0.01f);
    EXPECT_EQ(place.Local().scale, glm::vec3(6));
    car.place.SetPosition({0, 0, 9});
    world.Step(0.02);
    EXPECT_EQ(place.Position(), glm::vec3(1, 0, 9));

    // Effect 124 goes down with its parent, while 109 outlives it and returns to the pool.
    car.Destroy();
    world.Run(0.1);
    EXPECT_FALSE(lamp);
    ASSERT_TRUE(smoke);
    EXPECT_EQ(Play("109"), smoke);
}

TEST_F(EffectManagerTest, BubblesShowTheirSignOnTheRightLayer) {
    constexpr int heart = 6;
    const auto bubble = effects.PlayEmojiEffect(heart, nullptr, {}, {}, 1, true);
    const SceneObject& picture = *bubble->Object().Child("guadian/duihuakuang");
    EXPECT_EQ(Sign(), "Heart");
    EXPECT_EQ(picture.Layer(), static_cast<int>(LayerType::Layer_Special));
    bubble->Hide();

    LogWatch log;
    // An unknown id is logged and still gets a bubble. As that is the reused one, the heart and
    // the special layer of its last use must be undone.
    EXPECT_EQ(effects.PlayEmojiEffect(77, nullptr, {}, {}, 1, false), bubble);
    EXPECT_TRUE(log.Has("Emoji id null:77"));
    EXPECT_EQ(Sign(), "Bubble");
    EXPECT_EQ(picture.Layer(), static_cast<int>(bubble->OwnLayer()));

    SceneObject& thief = world.Create("Thief");
    thief.place.SetAngles({0, 90, 0});
    // The angle stays 10; with the parent's turn it would be 100.
    const auto own = effects.CreateEmojiEffect(heart, &thief, {}, {0, 10, 0}, 1, false);
    EXPECT_NEAR(own->GetPlace().Angles().y, 10, 0.01f) << "it does not turn with its parent";
}
