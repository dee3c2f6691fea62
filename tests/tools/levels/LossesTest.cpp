// What a player reads after a loss is what he has seen.
#include "Played.h"
#include "Unfair.h"
#include "gameplay/missions/story/MainController.h"
#include "levels/judge/Strollers.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/arsenal/WeaponManager.h"

namespace {

constexpr const char *NotAsked = "popup_lose_desc01", *WentOn = "popup_lose_desc08";

/// Nina stands behind him.
TEST(LossesTest, ABulletThatGoesOnIsTheReasonWhetherWhoeverItMetFellOrNot) {
    struct Case {
        const char* front;
        bool isTooWeak;
        const char* reason;
    };
    constexpr Case cases[]{{"target Otto, cook", false, WentOn},
                           {"target Otto, cook", true, WentOn},
                           {"target Otto, cook, boss 5", false, WentOn},
                           {"foe Otto, gunman, armed pistol", false, WentOn},
                           {"foe Otto, gunman, armed pistol", true, WentOn},
                           {"Otto, cook", false, NotAsked}};
    for (const auto& [front, isTooWeak, reason] : cases) {
        Played game("spot behind -8.2 -1\ntarget Moro, waiter\n  right: wait\n" + std::string(front) +
                    "\n  left: wait\nNina, reader\n  behind: wait");
        if (isTooWeak) {
            WeaponManager::Instance()->GetCurWeaponData()->weaponProperty.damage /= 2;
            game.trial.Person("Nina").curHp = 1;
        }
        game.trial.ShootThrough("Otto");
        EXPECT_TRUE(game.trial.AwaitLoss(2)) << front;
        EXPECT_EQ(MainController::Instance->ReasonOfLoss(), reason) << front << (isTooWeak ? ", weak" : "");
    }
}

/// Whoever may fall besides the targets, or whatever wins: only who is called so was to be kept.
TEST(LossesTest, NobodyAskedForAPasserBy) {
    const std::string others = "keep Nora, reader, steady\n  line 1: wait\nNina, reader\n  left: wait\n";
    constexpr std::pair<const char*, const char*> levels[]{
        {"", "Otto, cook, steady\n  right: wait 60, arrives"},
        {"has drum\n", "target Otto, cook\n  right: wait\nfoe Ferro, gunman, armed pistol\n  line 3: wait"}};
    for (const auto& [things, rest] : levels)
        for (const auto& [name, reason] :
             {std::pair("Nina", NotAsked), std::pair("Nora", "popup_lose_desc03")}) {
            Played game(things + others + rest);
            game.trial.Shoot(name);
            EXPECT_TRUE(game.trial.AwaitLoss(2)) << name;
            EXPECT_EQ(MainController::Instance->ReasonOfLoss(), reason) << name << " besides " << rest;
        }
}

TEST(LossesTest, APasserByNearWhereARocketsTargetWaitsIsNamed) {
    Court court;
    const levels::Level level =
        court.stock.Read("Main_03_24", "Title\ncourt, noon, from attic\nBriefing.\ncrowd 4\n"
                                       "target Moro, waiter\n  left: wait");
    const levels::Case played{level, court.stock.SiteOf(*level.place), court.stock.vocabulary,
                              levels::TemplateOf(level, court.stock), level.id};
    levels::Trial trial(played, true);
    for (const auto& [metres, isNamed] : {std::pair(14.f, false), std::pair(12.f, true)}) {
        levels::Strollers strollers;
        for (int look = 0; look < 8; ++look, trial.Run(0.2)) {
            for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
                if (npc->Name() != "Moro")
                    npc->GetPlace().SetPosition(Played::Where("Moro") + glm::vec3(metres, 0, 0));
            strollers.See(trial, "Moro");
        }
        EXPECT_EQ(!strollers.faults.empty(), isNamed) << metres;
    }
}

const Unfair untrueLosses[]{
    {"GotAwayInSight", "crowd 14\ntarget Moro, waiter, steady\n  left: sweep 14, gone",
     "a loss says \"Your target got away.\", and Moro is still in sight"},
    {"GotAwayOnASeatOffTheGround", "crowd 14\ntarget Moro, waiter, steady\n  cloud: sweep 14, gone",
     "a loss says \"Your target got away.\", and Moro is still in sight"},
    {"GotAwayAboard",
     "crowd 14\nroad drive: 9 8, stop 9 -3, kerb 9 -9\nVan, van on drive\n  stop: wait 14\n  kerb\n"
     "target Moro, waiter, steady\n  Van: drive",
     "a loss says \"Your target got away.\", and Moro is still in sight"},
    {"GotAwayByAnExitInSight",
     "crowd 14\nexit lane 8 -2 to 10 -2\ntarget Moro, waiter, steady\n  left: sweep 14\n  lane",
     "a loss says \"Your target got away.\", and Moro is still in sight"},
    {"ADoubleToBeKept",
     "crowd 14\nlimit 14\nalike Briefing\nknown by bow\ntarget Moro, waiter, steady\n  left: bow\n"
     "keep Otto, waiter, steady\n  right: wait",
     "a loss says \"You were to keep that one safe.\", and nobody has fallen who was to be kept"},
};

using LossLawTest = testing::TestWithParam<Unfair>;

TEST_P(LossLawTest, NamesWhatIsNotSo) { GetParam().Expect(); }
INSTANTIATE_TEST_SUITE_P(, LossLawTest, testing::ValuesIn(untrueLosses), Unfair::NameOf);

} // namespace
