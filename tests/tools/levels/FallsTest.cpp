// Whoever is shot falls on the floor that he stood on, what hides somebody stops the bullet, and nothing else
// does.
#include "levels/judge/Falls.h"
#include "Played.h"
#include "core/Layers.h"
#include "engine/physics/Colliders.h"
#include "levels/judge/Misses.h"

namespace {

// A fresh judge looks at the same game LooksOfStay times, and the loop itself runs no frames in
// between. The answer is the first fault found, or an empty text.
std::string FaultsOf(Played& game) {
    levels::Falls falls;
    for (int look = 0; look < levels::Falls::LooksOfStay; ++look)
        falls.See(game.trial, "Moro");
    return falls.faults.empty() ? "" : falls.faults.begin()->second;
}

TEST(FallsTest, AFloorOrAWallThatIsOnlyDrawnIsNamed) {
    const std::pair<const char*, const char*> cases[]{{"left", "Moro falls "},
                                                      {"cover", "Moro can be shot through what hides him"}};
    for (const auto& [spot, fault] : cases) {
        Played game("target Moro, waiter\n  " + std::string(spot) + ": wait");
        // The untouched place has to give no fault first, so that the one below can come only from
        // the missing colliders.
        EXPECT_EQ(FaultsOf(game), "") << spot;
        for (physics::Collider* collider : game.trial.GetWorld().Find("Place")->GetAll<physics::Collider>())
            collider->SetEnabled(false);
        EXPECT_TRUE(FaultsOf(game).starts_with(fault)) << spot << ": " << FaultsOf(game);
    }
}

std::string MissedOf(const Played& game) {
    levels::Misses misses;
    misses.See(game.trial, "Moro");
    return misses.faults.empty() ? "" : misses.faults.begin()->second;
}

TEST(FallsTest, WhatIsSeenOfATargetCanBeHit) {
    for (const char* figure : {"waiter", "dancer in a top hat", "rocket bearer"}) {
        Played game("target Moro, " + std::string(figure) + "\n  left: wait");
        EXPECT_EQ(MissedOf(game), "") << figure;
        SceneObject& air = game.trial.GetWorld().Create("Air");
        air.tag = NameOf(TagType::Tag_Building);
        air.SetLayer(static_cast<int>(LayerType::Layer_Collider));
        // The box hangs at z -4, between the attic at z -40 and Moro at (-8, 0, -2). A shot from
        // (0, 14, -40) at his head crosses z -4 near x -7.6 and height 2.3, within a box that is 3
        // wide and 4 high. It has a collider and no picture, so he stays in full view while the
        // shot stops.
        air.place.SetPosition(levels::Trial::BodyOf("Moro").GetPlace().Position() + glm::vec3(0, 1, -2));
        air.Add<physics::BoxCollider>().SetSize({3, 4, 0.1f});
        EXPECT_TRUE(MissedOf(game).starts_with("shots at Moro's head miss ")) << figure << MissedOf(game);
    }
}

TEST(FallsTest, ATargetIsHitBetweenTheBarsOfARailing) {
    Played game("has railing\ntarget Moro, waiter\n  railing: kneel");
    EXPECT_EQ(MissedOf(game), "");
}

} // namespace
