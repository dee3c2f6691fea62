/*
 * Checks the animation clips and state machines of the content, and the parsers that read them,
 * with small texts of its own. The first tests load each people clip onto three builds and measure
 * the computed poses for sliding feet, sinking and sudden turns, then parse the machine files. The
 * OwnClips tests write a clip file first and hand the parsed Clips to a Machine, since its states
 * refer to clips by name; a Playback then runs on that machine.
 */
#include "engine/animation/figures/BodyParts.h"
#include "engine/animation/machines/Library.h"
#include "engine/animation/machines/Playback.h"
#include "engine/models/ModelLibrary.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

using namespace animation;

namespace {

namespace fs = std::filesystem;

/// How far heels and balls that stand on the ground are dragged over it, in metres.
float Slide(const Clip& clip, Figure& figure) {
    // Follows two points under each foot, one behind and one before the joint, through two rounds
    // at 120 samples a second. Each time a point comes down, its place is remembered, and the
    // result is the longest distance from such a place while it stays down.
    float most = 0;
    for (const Limb foot : {Limb::FootLeft, Limb::FootRight}) {
        for (const float forwards : {-0.06f, 0.12f}) {
            glm::vec2 first(0);
            bool stood = false;
            for (float seconds = 0; seconds < 2 * clip.length; seconds += 1 / 120.f) {
                // Lowered by the height of the foot's joint, so that the point lies on the ground
                // when the figure stands at rest.
                const glm::vec3 sole(0, -figure.skeleton.JointOf(foot).y, forwards);
                const BonePlacements bones = figure.skeleton.PlacementsOf(figure.PoseOf(clip, seconds));
                // The clip walks on the spot, so the way covered by then is added. A foot that
                // stands still on the ground moves back in the clip just as fast as the body goes
                // forward, and the sum stays constant.
                const glm::vec3 now = bones[Index(foot)] * sole + glm::vec3(0, 0, clip.speed * seconds);
                // Six millimetres above the ground still count as standing, so small unevenness
                // does not break one contact into several.
                const bool stands = now.y < 0.006f;
                if (stands && !stood)
                    first = {now.x, now.z};
                if (stands)
                    most = std::max(most, glm::distance(glm::vec2(now.x, now.z), first));
                stood = stands;
            }
        }
    }
    return most;
}

float DegreesBetween(const glm::quat& a, const glm::quat& b) {
    // A quaternion and its negative are the same rotation, hence the absolute value. Rounding can
    // lift the product slightly above 1, where acos would give NaN, hence the minimum. A product
    // of 0.5 gives 2 * 60 = 120 degrees.
    return glm::degrees(2 * std::acos(std::min(1.f, std::abs(glm::dot(a, b)))));
}

TEST(Clips, FeetDoNotSlideAndNobodySinksOrJerksWhateverTheBuild) {
    models::ModelLibrary library(CONTENT "/models");
    Library content(CONTENT "/clips");
    for (const char* build : {"person", "people/docker", "people/dancer"}) {
        Figure& figure = content.GetFigure(Skeleton(library.Get(build)));
        for (const auto& [name, clip] : content.GetClips("people").All()) {
            SCOPED_TRACE(std::string(build) + ", " + name);
            if (clip.stride > 0) {
                EXPECT_LT(Slide(clip, figure), 0.03f);
            }
            const std::vector<Pose>& poses = figure.PosesOf(clip);
            // Starting at 0 means that a figure that stays above the ground passes; just depth
            // below it counts.
            float lowest = 0, quickest = 0;
            std::string where;
            for (std::size_t i = 0; i < poses.size(); ++i) {
                lowest =
                    std::min(lowest, LowestPoint(figure.skeleton.PlacementsOf(poses[i]), figure.skeleton));
                // The first pose of a clip that does not loop has none before it. In a loop it
                // follows the last one, so the seam is measured like the other steps.
                if (i == 0 && !clip.loops)
                    continue;
                const Pose& before = poses[i ? i - 1 : poses.size() - 1];
                for (std::size_t bone = 0; bone < limbCount; ++bone) {
                    const float turn = DegreesBetween(before.turns[bone], poses[i].turns[bone]);
                    // Must come before the maximum is raised, or the comparison could no longer
                    // tell that this bone set the record.
                    if (turn > quickest)
                        where = "pose " + std::to_string(i) + ", bone " + std::to_string(bone);
                    quickest = std::max(quickest, turn);
                }
            }
            EXPECT_GT(lowest, -0.035f);
            EXPECT_LT(quickest, 65) << "degrees in a thirtieth of a second: " << where;
        }
    }
}

TEST(Clips, EveryMachineOfTheContentIsWhole) {
    Library content(CONTENT "/clips");
    for (const auto& entry : fs::directory_iterator(CONTENT "/clips")) {
        if (entry.path().extension() == ".machine") {
            // The stem is the name under which the library looks a machine up; the path is printed
            // because the exception does not have to name it.
            EXPECT_NO_THROW(content.GetMachine(entry.path().stem().string())) << entry.path();
        }
    }
}

struct OwnClips : testing::Test {
    OwnClips() { fs::create_directories(folder); }
    ~OwnClips() override { fs::remove_all(folder); }

    // Returns the name, so that a file can be written within the very call that parses it.
    std::string File(const std::string& name, const std::string& text) const {
        std::ofstream(folder / name) << text;
        return name;
    }
    // Returns the message, or "accepted" if nothing was thrown, which then differs from the
    // expected text. An exception of another type passes through and fails the test.
    template <class Make> static std::string ErrorOf(const Make& make) {
        try {
            make();
            return "accepted";
        } catch (const models::FormatError& error) {
            return error.what();
        }
    }

    // The process id keeps test processes that run at the same time out of each other's folder,
    // which the destructor deletes whole.
    fs::path folder = fs::temp_directory_path() / ("clips-" + std::to_string(::getpid()));
};

TEST_F(OwnClips, ErrorsNameFileLineAndReason) {
    const std::pair<const char*, const char*> clips[] = {
        {"clip a 1\n  0 tail 1,2,3", "bad:2: there is no bone 'tail'"},
        {"clip a 1\n  0 Lid.colour 1", "bad:2: there is no place, angles, scale or active called 'colour'"},
        {"clip a 1\n  0.5 head 1\n  0.2 head 2", "bad:3: the keys of 'head' are not in order"},
        {"clip a 0", "bad:1: a clip lasts 0.1 to 60 seconds"},
        {"clip a 1 like b", "bad:1: 'like' needs a clip above this line"},
    };
    for (const auto& [text, error] : clips)
        EXPECT_EQ(ErrorOf([&] { return Clips(folder, File("bad", text)); }), error) << text;

    // One valid clip, so that the machines below that name "rest" get as far as the fault they are
    // meant to show.
    const Clips known(folder, File("known", "clip rest 1\n"));
    // The number after the file name is the line of the fault. The last case has none, because the
    // lack of a state concerns the file as a whole.
    const std::pair<const char*, const char*> machines[] = {
        {"state a rest\n  to b if end", "bad:2: there is no state 'b'"},
        {"state a rest\n  to a if speed>1", "bad:2: there is no number, flag or trigger 'speed'"},
        {"state a wave", "bad:1: there is no clip 'wave'"},
        {"state a\n  1 rest\n  1 rest", "bad:3: there are two variants 1"},
        {"to a if end", "bad:1: 'to' stands below a state"},
        {"flags x", "bad has no state"},
    };
    for (const auto& [text, error] : machines)
        EXPECT_EQ(ErrorOf([&] { return Machine(folder, File("bad", text), known); }), error) << text;
}

TEST_F(OwnClips, AClipLikeAnotherReplacesOnlyWhatItKeys) {
    const Clips clips(folder, File("clips", "clip walk 1 loop mirror\n  0 handL -1,1,0  handR 1,2,0\n"
                                            "clip call 1 loop like walk\n  0 handR 0,9,0\n"));
    // The mirrored second half of walk gives the left hand what the right one had half a round
    // earlier with x negated: (1,2,0) becomes (-1,2,0). The call inherits this for the left hand,
    // while its own key holds the right hand at (0,9,0) for the whole round.
    const Clip& call = *clips.Find("call");
    EXPECT_EQ(call.At(Channel::HandLeft, 0), glm::vec4(-1, 1, 0, 0));
    EXPECT_EQ(call.At(Channel::HandLeft, 0.5f), glm::vec4(-1, 2, 0, 0))
        << "the mirrored half of the other hand";
    EXPECT_EQ(call.At(Channel::HandRight, 0.5f), glm::vec4(0, 9, 0, 0));
}

TEST_F(OwnClips, NeighboursAreNotInStepUnlessTheyDoItTogether) {
    const Clips clips(folder,
                      File("clips", "clip sway 3 loop\n  0 head 1\nclip bow 3 loop together\n  0 head 1\n"));
    const Machine machine(folder, File("machine", "state sway sway\n  to bow if end\nstate bow bow\n"),
                          clips);
    // The 2 shifts this person within its clips: after half a second sway stands at 2.5 of its 3
    // seconds. The clip marked "together" ignores the shift and stands at 0.5.
    Playback person(machine, 2);
    person.Advance(0.5f, 0);
    EXPECT_FLOAT_EQ(person.Time(), 2.5f);
    person.Force(clips.Find("bow"), 0);
    person.Advance(0.5f, 0);
    EXPECT_FLOAT_EQ(person.Time(), 0.5f);
}

} // namespace
