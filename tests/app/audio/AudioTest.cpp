/*
 * Tries the audio manager, its listener and the sounds of places with the real prefab and clips.
 * The tests play something, announce a state of the mission or let the world run, and then look at
 * clip, volume and playing state of the sources. Sounds without a place draw on a pool of sources
 * that are children of the manager, music has one source of its own, and sounds in the room depend
 * on the distance to the listener. The switches for sound and music cut across all of these.
 */
#include "app/GameController.h"
#include "app/audio/AudioListenerController.h"
#include "app/audio/AudioManager.h"
#include "app/audio/PlaceSound.h"
#include "core/FightNews.h"
#include "engine/base/Log.h"
#include "support/StageTest.h"

namespace {

// Lets a test decide which places the listener sees; each is null until it is set.
struct PlayedMission : MissionCtrlBase {
    std::string GetMissionID() const override { return ""; }
    Place* PlayerPlace() const override { return player; }
    Place* EyePlace() const override { return eye; }
    Place* KillCameraPlace() const override { return killCamera; }
    Place *player = nullptr, *eye = nullptr, *killCamera = nullptr;
};

/// The manager as the game places it, with its real clips.
class AudioTest : public StageTest {
protected:
    AudioTest() {
        // Destroyed at once rather than later, so that two managers never stand side by side.
        AudioManager::Instance()->Object().DestroyNow(); // has played for the title
        audio = world.Clone(world.templates.Get("Prefabs/AudioManager")).Get<AudioManager>();
    }

    // Tells the pooled sources from others below the manager by the prefix of their names, as in
    // AudioSource_03.
    std::size_t FlatSources() const {
        std::size_t count = 0;
        for (const sound::Source* source : audio->Object().GetAll<sound::Source>())
            count += source->Object().name.starts_with("AudioSource_");
        return count;
    }
    // Plays at the given distance along z from the listener. Sound must be switched on, for
    // otherwise there is no source to read.
    float VolumeAt(float metres) const {
        const auto source =
            audio->PlaySound3D("Click", audio->listener->GetPlace().Position() + glm::vec3(0, 0, metres));
        return source->volume;
    }
    // Only the notification is raised; no mission is needed, and the old state is None each time.
    static void Enter(MissionState state) {
        EngineNotifications::RaiseMissionStateChanged(MissionState::None, state);
    }

    Ref<AudioManager> audio;
};

} // namespace

TEST_F(AudioTest, EverySoundAndEveryPieceOfMusicExists) {
    // The enum values are indices into these lists, so an entry lost in the middle would shift the
    // clips of all that follow.
    EXPECT_EQ(audio->uiSounds.size(), 36u);
    EXPECT_EQ(audio->gameSounds.size(), 38u);
    std::vector<std::string> clips = audio->uiSounds;
    clips.insert(clips.end(), audio->gameSounds.begin(), audio->gameSounds.end());
    for (const MusicElement& music : audio->gameMusicList)
        clips.push_back(music.audioClip);
    clips.push_back(audio->uiMusic.audioClip);
    for (const std::string& clip : clips)
        EXPECT_TRUE(sound::Clip::Find(clip)) << clip;
}

TEST_F(AudioTest, SoundsAtOnceHaveSourcesThatAreUsedAgain) {
    // Three in the same moment cannot share a source, so the pool grows to three.
    for (int i = 0; i < 3; ++i)
        audio->PlaySound(UISound::Reward);
    EXPECT_TRUE(audio->CheckClipPlaying(UISound::Reward));
    EXPECT_TRUE(world.Find("AudioManager/AudioSource_03"));
    world.Run(6);
    EXPECT_FALSE(audio->CheckClipPlaying(UISound::Reward));
    audio->PlaySound(GameSound::CarDriving, true);
    // The new loop has taken a source that fell silent, so there is no fourth. The last line shows
    // that it was the first one.
    EXPECT_EQ(FlatSources(), 3u);
    audio->StopSound(GameSound::CarDriving);
    EXPECT_FALSE(world.Find("AudioManager/AudioSource_01")->Get<sound::Source>()->IsPlaying());
}

TEST_F(AudioTest, AMissingClipIsNamedAndSilent) {
    // Without a LogWatch the errors provoked here would fail the test.
    LogWatch log;
    // Two ways for a clip to be missing: an empty name in the list, and a list too short for the
    // index.
    audio->uiSounds[static_cast<std::size_t>(UISound::Slider)] = "";
    audio->gameSounds.resize(3);
    audio->PlaySound(UISound::Slider);
    audio->PlaySound3D(GameSound::PropHitGround, {0, 0, 0});
    EXPECT_TRUE(log.Has("Slider null!!!"));
    EXPECT_TRUE(log.Has("PropHitGround null!!!"));
    EXPECT_EQ(FlatSources(), 0u);

    // Known music comes first, so the silence at the end shows that a missing tune also stops the
    // one before it.
    audio->PlayMusicFade(audio->uiMusic);
    audio->PlayMusicFade({"lost_tune", 1});
    EXPECT_TRUE(log.Has("lost_tune null!!!"));
    EXPECT_FALSE(audio->MusicSource->IsPlaying());
}

TEST_F(AudioTest, SwitchedOffNothingPlaysAndTheSwitchLasts) {
    const auto engine = audio->PlaySound2D("CarDriving", true);
    audio->SetSound(false);
    // A loop that runs already keeps its source and is only turned down, whereas new sounds get no
    // source at all. Hence the count of one below.
    EXPECT_EQ(engine->volume, 0);
    EXPECT_FALSE(audio->PlaySound2D("Click"));
    EXPECT_FALSE(audio->PlaySound3D("Click", {0, 0, 0}));
    EXPECT_EQ(FlatSources(), 1u);
    audio->SetMusic(false);

    // The new manager can know the switches only from what the old one stored.
    audio->Object().DestroyNow();
    audio = world.Clone(world.templates.Get("Prefabs/AudioManager")).Get<AudioManager>();
    EXPECT_FALSE(audio->Sound());
    EXPECT_FALSE(audio->Music());
}

TEST_F(AudioTest, InTheRoomSoundsGrowSofterInSteps) {
    Enter(MissionState::Sniping);
    // At 9.9 metres the volume is still full, at 25 it is 0.8, and at 95 it has reached 0.1, below
    // which it does not fall even at 1e9.
    for (const auto& [metres, volume] :
         std::map<float, float>{{0, 1}, {9.9f, 1}, {25, 0.8f}, {95, 0.1f}, {250, 0.1f}, {1e9f, 0.1f}})
        EXPECT_FLOAT_EQ(VolumeAt(metres), volume) << metres;
    // In the kill camera even a sound right at the listener is mute.
    Enter(MissionState::KillCam);
    EXPECT_EQ(VolumeAt(0), 0);
}

TEST_F(AudioTest, MusicFadesInAndGoesOnWhereItWasSwitchedOff) {
    sound::Source& music = *audio->MusicSource;
    audio->SetMusic(false);
    audio->SetMusic(true);
    EXPECT_EQ(music.clip, audio->uiMusic.audioClip) << "nothing was to be heard before";
    world.Run(5);
    EXPECT_NEAR(music.volume, 0.5f, 0.01f);
    world.Run(5);
    // Compared exactly: after ten seconds the fade must end on the maximum itself, not just near
    // it.
    EXPECT_EQ(music.volume, audio->uiMusic.maxVolume);

    audio->PlayMusicFade(audio->gameMusicList[1]);
    audio->SetMusic(false);
    EXPECT_FALSE(music.IsPlaying());
    // The wish is dropped and not saved up: switching on resumes the piece that was interrupted.
    audio->PlayMusicFade(audio->uiMusic); // not heard while it is off
    audio->SetMusic(true);
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(music.clip, audio->gameMusicList[1].audioClip);
    audio->StopMusic();
    audio->UnPauseMusic();
    EXPECT_FALSE(music.IsPlaying()) << "what was stopped does not go on";
}

// Each row gives mode and state, then whether music and loops are heard, then whether sounds in
// the room are. A briefing has the first without the second, and Pass is silent in the main mode
// but heard in the agent mode.
TEST_F(AudioTest, AMissionIsHeardOnlyWhileItIsPlayed) {
    struct Case {
        MissionType mode;
        MissionState state;
        bool isHeard, isRoomHeard;
    };
    using enum MissionState;
    audio->PlayMusicFade(audio->uiMusic);
    const auto loop = audio->PlaySound2D("CarDriving", true, 0.4f);
    for (const auto& [mode, state, isHeard, isRoomHeard] :
         std::vector<Case>{{MissionType::Main, Briefing, true, false},
                           {MissionType::Main, Paused, false, false},
                           {MissionType::Main, Sniping, true, true},
                           {MissionType::Main, KillCam, false, false},
                           {MissionType::Main, Pass, false, false},
                           {MissionType::Agent, Pass, true, true},
                           {MissionType::Agent, Fail, false, false}}) {
        // The mode is set before the state is announced, because the same state sounds different
        // in another mode.
        GameController::Instance()->missionType = mode;
        Enter(state);
        const auto where = static_cast<int>(state);
        EXPECT_EQ(audio->MusicSource->IsPlaying(), isHeard) << where;
        EXPECT_EQ(loop->volume, isHeard ? 1 : 0) << where;
        EXPECT_EQ(audio->GetVolumeRatio({0, 0, 0}), isRoomHeard ? 1 : 0) << where;
    }
}

TEST_F(AudioTest, APlaceIsHeardAroundTheFightAndNeverInPauses) {
    const SceneObject& place = world.Clone(world.templates.Load("place", R"({"components": [
        {"type": "PlaceSound", "clip": "sea", "loop": true, "playsAtOnce": true, "volume": 0.5}],
        "children": [{"components": [
            {"type": "PlaceSound", "clip": "trio", "loop": true, "playsAtOnce": true, "isBand": true}]}]})"));
    const PlaceSound &sea = *place.Get<PlaceSound>(), &band = *place.Child(0)->Get<PlaceSound>();
    // The volume is read after some frames, since a place adjusts it while the world runs and not
    // in the notification.
    const auto volumeIn = [&](const sound::Source& source, MissionState state) {
        Enter(state);
        RunFrames();
        return source.volume;
    };
    using enum MissionState;
    // After the fight, won or lost, the sea keeps seven tenths of its own volume: 0.5 * 0.7 =
    // 0.35.
    for (const auto& [state, volume] : std::map<MissionState, float>{{CG, 0},
                                                                     {Briefing, 0.5f},
                                                                     {Sniping, 0.5f},
                                                                     {Paused, 0},
                                                                     {KillCam, 0},
                                                                     {Pass, 0.35f},
                                                                     {Fail, 0.35f}})
        EXPECT_FLOAT_EQ(volumeIn(sea, state), volume) << static_cast<int>(state);
    EXPECT_EQ(volumeIn(band, Sniping), 0) << "two tunes at once";
    // A band counts as music in the scene, so it plays only once the game's own music is off.
    audio->SetMusic(false);
    EXPECT_EQ(volumeIn(band, Sniping), 1);
    audio->SetSound(false);
    EXPECT_EQ(volumeIn(sea, Sniping), 0);
}

TEST_F(AudioTest, ACrowdThatFleesLaughsNoMore) {
    const SceneObject& made = world.Clone(world.templates.Load("crowd", R"({"components": [
        {"type": "PlaceSound", "clip": "crowd", "loop": true, "playsAtOnce": true, "frightened": "panic"}]})"));
    const PlaceSound& people = *made.Get<PlaceSound>();
    Enter(MissionState::Sniping);
    // The first two alarms leave the crowd as it is; the third turns it to panic.
    for (const char* clip : {"crowd", "crowd", "panic"}) {
        EventsManager::Instance()->ThrowEvent(EventsManager::EventType::Panicked);
        RunFrames();
        EXPECT_EQ(people.clip, clip);
        EXPECT_EQ(people.volume, 1);
    }
    // The panic fades for about twelve seconds. At 11.9 it is almost gone, and a second later the
    // first clip is back at more than half its volume.
    Run(11.9);
    EXPECT_LT(people.volume, 0.05f) << "everybody has gone";
    Run(1);
    EXPECT_EQ(people.clip, "crowd");
    EXPECT_GT(people.volume, 0.5f) << "and some come back";
}

// Nests the callbacks: the end of the fade-in starts other fades and a fade-out, whose end plays a
// new clip on the same source. So the manager must allow changes to its fades from within a
// callback.
TEST_F(AudioTest, AFadeCanStartOthersWhenItEnds) {
    auto& source = world.Create("Car").Add<sound::Source>();
    std::vector<std::string> heard;
    audio->PlaySound(&source, GameSound::CarNormal, true, 0.5f, true, 1, [&] {
        heard.emplace_back("in");
        for (int i = 0; i < 20; ++i) // the list of fades grows while it is walked
            audio->RegisterSoundFadeIn(&world.Create("Other").Add<sound::Source>(), 1, 1);
        audio->StopSound(&source, true, 0.25f, [&] {
            heard.emplace_back("out");
            audio->PlaySound(&source, GameSound::CarLand, false, 1);
        });
    });
    EXPECT_EQ(source.volume, 0);
    world.Run(0.25);
    EXPECT_NEAR(source.volume, 0.25f, 0.02f);
    world.Run(0.35);
    // After 0.6 seconds the fade-in is over and the fade-out still runs; after 2.6 both have
    // ended.
    EXPECT_EQ(heard, std::vector<std::string>{"in"});
    world.Run(2);
    EXPECT_EQ(heard, (std::vector<std::string>{"in", "out"}));
    EXPECT_EQ(source.clip, "CarLand");
    // The last clip was started without a fade, so it stands at full volume at once.
    EXPECT_EQ(source.volume, 1);
}

TEST_F(AudioTest, TheListenerFollowsNowAndThenAndListensAhead) {
    const auto place = [this](glm::vec3 position, float yaw) {
        Place& made = world.Create("Place").place;
        made.SetPosition(position);
        made.SetAngles({0, yaw, 0});
        return &made;
    };
    auto& mission = world.Create("Mission").Add<PlayedMission>();
    mission.player = place({5, 0, 0}, 0);
    // Player and eye differ in height and direction, which shows whose position and whose
    // direction the listener takes.
    mission.eye = place({5, 1.7f, 0}, 180);
    GameController::Instance()->missionCtrl = &mission;
    const Place& ears = audio->listener->GetPlace();
    // The position is renewed every three seconds: at 2.9 the ears are still at the origin, at 3.1
    // they are with the player, at height 0 and not at the eye's 1.7. A yaw of 180 looks along -z.
    world.Run(2.9);
    EXPECT_EQ(ears.Position(), glm::vec3(0));
    EXPECT_NEAR(ears.Forward().z, -1, 1e-4f) << "directions count at once";
    world.Run(0.2);
    EXPECT_EQ(ears.Position(), glm::vec3(5, 0, 0));
    // Once there is a kill camera it replaces both, giving the position as well as the direction.
    // A yaw of 90 looks along x.
    mission.killCamera = place({0, 0, 99}, 90);
    world.Run(3);
    EXPECT_EQ(ears.Position(), glm::vec3(0, 0, 99));
    EXPECT_NEAR(ears.Forward().x, 1, 1e-4f);
}
