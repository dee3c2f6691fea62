// Subjects that open and close, and the judge of the pictures.
#include "gameplay/side/Photo.h"

#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "gameplay/shooting/ShootingFixture.h"
#include "gameplay/side/PhotoJudgeCtrl.h"

namespace {

using enum EventsManager::EventType;

// The mission is staged in the constructor, so each test begins with a player whose
// photoElementList can be read.
class PhotoTest : public ShootingTest {
protected:
    PhotoTest() { StageMission(); }

    // Builds an order that answers the PlayAnimation event carrying this word. The type keeps its
    // default, which opens a subject; a duration of 0 leaves it open until something else ends it.
    Photo::PhotoAction On(int id, const std::string& word, float delay = 0, float duration = 0) const {
        Photo::PhotoAction action{{{PlayAnimation, {}, {}, {word}}}};
        action.delay = delay;
        action.photoId = id;
        action.duration = duration;
        return action;
    }
    // The event names its sender, and two frames pass so that orders without a delay have taken
    // effect before the caller looks.
    void Call(SceneObject& who, const std::string& word) {
        EventsManager::Instance()->ThrowEvent(PlayAnimation, nullptr, &who, {word});
        RunFrames(2);
    }
    std::vector<int> Open() const {
        std::vector<int> ids;
        for (const PhotoElement& element : player->photoElementList)
            ids.push_back(element.id);
        return ids;
    }
    using Ids = std::vector<int>;
};

TEST_F(PhotoTest, AnObjectIsASubjectAsItsOrdersSay) {
    NpcController& npc = MakePerson("Aldo", {0, 0, 30});
    SceneObject& aldo = npc.Object();
    // The object is switched off while Photo is added and filled, so that the component starts
    // with its complete list of orders.
    aldo.SetActive(false);
    auto& photo = aldo.Add<Photo>();
    photo.photoActions = {On(1, "greet", 0.5f, 1), On(2, "drink"), On(2, "leave"), On(3, "drink")};
    photo.photoActions[2].type = Photo::Type::OFF;
    aldo.SetActive(true);
    RunFrames(2);

    // The order waits 0.5 and lasts 1. Just after the call nothing is open, at about 0.7 number 1
    // is, and at about 1.7 it has passed its end at 1.5.
    Call(aldo, "greet");
    EXPECT_EQ(Open(), Ids{});
    Run(0.7);
    EXPECT_EQ(Open(), Ids{1});
    Run(1);
    EXPECT_EQ(Open(), Ids{});
    Call(aldo, "greet");
    Run(0.7);
    EXPECT_EQ(Open(), Ids{1}) << "it comes again";

    // Two orders answer this word, for numbers 2 and 3, and the later one replaces the earlier.
    Call(aldo, "drink");
    EXPECT_EQ(Open(), Ids{3}) << "the last of several orders stays";
    // The OFF order is for number 2 while 3 is open, so it closes nothing.
    Call(aldo, "leave");
    EXPECT_EQ(Open(), Ids{3}) << "another number";
    // The same word from another sender must not count. The wait is longer than the delay of 0.5,
    // so a wrong opening would show.
    Call(world.Create("Somebody else"), "greet");
    Run(0.7);
    EXPECT_EQ(Open(), Ids{3});

    // Number 3 is withdrawn first, so that the empty list at the end speaks of the call to the
    // dead man and not of a leftover.
    EngineNotifications::RaisePhotoValid(&aldo, 3, false);
    npc.OnHit(1000, {}, nullptr, 0, {}, HitPos::Body, HitType::Bullet);
    Call(aldo, "drink");
    EXPECT_EQ(Open(), Ids{}) << "the dead are no subjects";
}

// Writes each outcome into one string as it comes, so a test sees the order and any repetition as
// well as the result.
class Ear : public Component {
public:
    std::string said;

    void OnCreated() override {
        Listen(EngineNotifications::PhotoPass, &Ear::Win);
        Listen(EngineNotifications::PhotoFail, &Ear::Lose);
    }

private:
    void Win() { said += "won "; }
    void Lose(PhotoFailType type) { said += std::string(NameOf(type)) + " "; }
};

class PhotoJudgeTest : public PhotoTest {
protected:
    // Puts a new judge on the mission object and lets one frame pass before the caller raises any
    // news. A caller that needs several judges in turn has to destroy each one.
    PhotoJudgeCtrl& Judge(int target, std::vector<PhotoElement> wanted,
                          std::vector<PhotoFailElement> fails = {}) {
        auto& judge = mission->Object().Add<PhotoJudgeCtrl>();
        judge.Init({target, std::move(wanted)}, std::move(fails));
        RunFrames(1);
        return judge;
    }
    // Refers to the string inside the component, so clearing it here clears what the Ear has
    // heard.
    std::string& said = world.Create("Ear").Add<Ear>().said;
};

// Two pictures are needed. The first boat picture is raised twice but counts once, and number 2 of
// the bird is not wanted, so the count stands at 1 until the right bird picture makes it 2.
TEST_F(PhotoJudgeTest, EnoughOfTheWantedPicturesWin) {
    SceneObject &boat = world.Create("Boat"), &bird = world.Create("Bird");
    const PhotoJudgeCtrl& judge = Judge(2, {{&boat, 1}, {&boat, 2}, {&bird, 1}});
    for (const auto& [subject, id] : {std::pair{&boat, 1}, {&boat, 1}, {&bird, 2}})
        EngineNotifications::RaisePhotoOver(subject, id, true);
    // False for a wanted picture that has already been taken, true for one that is still missing.
    EXPECT_FALSE(judge.CheckPassElement({&boat, 1}));
    EXPECT_TRUE(judge.CheckPassElement({&boat, 2}));
    EXPECT_EQ(said, "");
    EngineNotifications::RaisePhotoOver(&bird, 1, true);
    EXPECT_EQ(said, "won ");
    EngineNotifications::RaisePlayerBulletExhaust(); // the film ended with that picture
    RunFrames(2);
    EXPECT_EQ(said, "won BulletsExhausted ") << "whoever hears of it keeps the first";
}

TEST_F(PhotoJudgeTest, LosesAsTheLevelListsAndAlwaysWithoutFilm) {
    using enum PhotoFailType;
    NpcController& nora = MakePerson("Nora", {0, 0, 30});
    const std::vector<Ref<SceneObject>> her{&nora.Object()};
    struct Case {
        PhotoFailType type;
        std::function<void()> happens;
    };
    // Nora is shared by all the cases. Her death is also raised by hand, because the second pass
    // can no longer get it from OnHit.
    const Case cases[]{
        {MissionTimeout, [] { EngineNotifications::RaiseMissionOverTime(); }},
        {TargetArrived,
         [&] {
             mission->RegisterBehaviorAbleArrived(nora);
             EventsManager::Instance()->ThrowEvent(ReachEndPoint, nullptr, &nora.Object());
         }},
        {TargetDied,
         [&] {
             nora.OnHit(1000, {}, nullptr, 0, {}, HitPos::Body, HitType::Drop);
             EngineNotifications::RaiseBehaviorAbleDie(&nora, HitType::Drop); // she dies once only
         }},
        {BulletsExhausted, [] { EngineNotifications::RaisePlayerBulletExhaust(); }},
    };
    // Each cause runs once unlisted, where silence is expected, and once listed. BulletsExhausted
    // is reported both times.
    for (const auto& [type, happens] : cases)
        for (const bool isListed : {false, true}) {
            said.clear();
            PhotoJudgeCtrl& judge = Judge(
                1, {}, isListed ? std::vector{PhotoFailElement{type, her}} : std::vector<PhotoFailElement>{});
            happens();
            RunFrames(3);
            EXPECT_EQ(said, isListed || type == BulletsExhausted ? std::string(NameOf(type)) + " " : "");
            // Without this the old judge would still hear the next event and add its own verdict
            // to the string.
            judge.DestroyNow();
        }
}

} // namespace
