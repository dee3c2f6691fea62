// Whoever is shot falls on the floor that he stood on, and what hides somebody stops the bullet.
#include "levels/judge/Falls.h"
#include "Played.h"
#include "engine/physics/Collider.h"

namespace {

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
        EXPECT_EQ(FaultsOf(game), "") << spot;
        for (physics::Collider* collider : game.trial.GetWorld().Find("Place")->GetAll<physics::Collider>())
            collider->SetEnabled(false);
        EXPECT_TRUE(FaultsOf(game).starts_with(fault)) << spot << ": " << FaultsOf(game);
    }
}

} // namespace
