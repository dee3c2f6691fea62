/*
 * Checks the clips and state machines of the animation engine without a world around them. The
 * fixture loads the real model, skeleton and clips of people, and offers a folder of its own for
 * small files written by a test. The first test measures the real clips for sliding feet, sinking
 * and jerks. The others write short texts, and look either at the error they cause or at the
 * events and state changes an Animator tells while it is advanced by hand.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/BodyParts.h"
#include "engine/models/ModelLibrary.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

using namespace animation;

namespace {

namespace fs = std::filesystem;

struct Animation : testing::Test {
    Animation() { fs::create_directories(folder); }
    ~Animation() override { fs::remove_all(folder); }

    // Gives back the name and not the path, because Clips and Machine take folder and name apart.
    // The stream is closed at the end of its statement, so the text is on disk before anyone reads
    // it; a second call with the same name replaces it.
    std::string File(const std::string& name, const std::string& text) {
        std::ofstream(folder / name) << text;
        return name;
    }

    // The process id keeps test programs that run side by side out of each other's folder.
    fs::path folder = fs::temp_directory_path() / ("animation-" + std::to_string(::getpid()));
    models::ModelLibrary library{CONTENT "/models"};
    // The order of these members matters: the skeleton is made from the library's model, and the
    // clips need the skeleton.
    Skeleton skeleton{library.Get("person")};
    Clips people{CONTENT "/clips", "people.clips", skeleton};
};

template <class Make> std::string ErrorOf(const Make& make) {
    try {
        make();
        return "accepted";
    } catch (const models::FormatError& error) {
        return error.what();
    }
}

/// How far heels and balls that stand on the ground are dragged over it in one step, in metres.
float Slide(const Clip& clip, const Skeleton& skeleton) {
    float most = 0;
    for (const Limb foot : {Limb::FootLeft, Limb::FootRight}) {
        // One point 6 cm behind the joint of the foot and one 12 cm before it, since a heel can
        // stand while the ball is in the air, and the other way round.
        for (const float forwards : {-0.06f, 0.12f}) {
            const auto at = [&](float seconds) {
                const glm::vec3 sole(0, -skeleton.JointOf(foot).y, forwards);
                // The clip plays on the spot, so the way walked is added. At 1.5 m/s a standing
                // foot must go back 0.15 m in 0.1 s for the sum to stay where it is.
                return skeleton.PlacementsOf(clip.PoseAt(seconds))[Index(foot)] * sole +
                       glm::vec3(0, 0, clip.speed * seconds);
            };
            constexpr float stepSeconds = 1 / 120.f;
            glm::vec3 first(0);
            bool stood = false;
            // Two rounds of the clip, so that a foot standing across the seam between end and
            // start is measured as well.
            for (float seconds = 0; seconds < 2 * clip.length; seconds += stepSeconds) {
                const glm::vec3 now = at(seconds);
                const bool stands = now.y < 0.006f;
                // Distances are taken from where this stand began, not from the step before, so a
                // slow creep adds up instead of hiding in tiny steps.
                if (stands && !stood)
                    first = now;
                if (stands)
                    most =
                        std::max(most, glm::distance(glm::vec2(now.x, now.z), glm::vec2(first.x, first.z)));
                stood = stands;
            }
        }
    }
    return most;
}

TEST_F(Animation, FeetDoNotSlideAndNobodySinksOrJerks) {
    for (const auto& [name, clip] : people.All()) {
        if (clip.speed > 0) {
            const float dragged = Slide(clip, skeleton);
            RecordProperty("slide_mm_" + name, static_cast<int>(dragged * 1000));
            EXPECT_LT(dragged, 0.03f) << name;
        }
        for (std::size_t i = 0; i < clip.poses.size(); ++i) {
            EXPECT_GT(LowestPoint(skeleton.PlacementsOf(clip.poses[i]), skeleton), -0.035f)
                << name << ", pose " << i;
            // A looping clip goes from its last pose to its first, so that pair is compared too.
            // In other clips the first pose has none before it.
            if (i == 0 && !clip.loops)
                continue;
            const Pose& before = clip.poses[i ? i - 1 : clip.poses.size() - 1];
            for (std::size_t bone = 0; bone < limbCount; ++bone) {
                // The angle between two rotations is 2 * acos(|dot|): a dot of 0.866 means 60
                // degrees. The absolute value is there because q and -q are the same rotation, and
                // the limit of 1 because acos of a rounded 1.0000001 is not a number.
                const float turn =
                    glm::degrees(2 * std::acos(std::min(1.f, std::abs(glm::dot(before.turns[bone],
                                                                               clip.poses[i].turns[bone])))));
                EXPECT_LT(turn, 65) << name << ", pose " << i << ", bone " << bone;
            }
        }
    }
}

TEST_F(Animation, ErrorsNameFileLineAndReason) {
    const std::pair<const char*, const char*> clips[] = {
        {"clip a 1\n  0 tail 1,2,3", "bad:2: there is no bone 'tail'"},
        {"clip a 1\n  0.5 head 1\n  0.2 head 2", "bad:3: the keys of 'head' are not in order"},
        {"clip a 0", "bad:1: a clip lasts 0.1 to 60 seconds"},
        {"clip a 1 like b", "bad:1: 'like' needs a clip above this line"},
    };
    for (const auto& bad : clips) {
        EXPECT_EQ(ErrorOf([&] { return Clips(folder, File("bad", bad.first), skeleton); }), bad.second)
            << bad.first;
    }
    // A mistake in a line is reported with its number, counted from 1; a file without any state
    // has no such line, so its error names just the file.
    const std::pair<const char*, const char*> machines[] = {
        {"state a waiting\n  to b if end", "bad:2: there is no state 'b'"},
        {"state a waiting\n  to a if speed>1", "bad:2: there is no number, flag or trigger 'speed'"},
        {"to a if end", "bad has no state"},
        {"flags x", "bad has no state"},
    };
    for (const auto& bad : machines) {
        EXPECT_EQ(ErrorOf([&] { return Machine(folder, File("bad", bad.first), people); }), bad.second)
            << bad.first;
    }
}

TEST_F(Animation, AMachineChangesOnNumbersTriggersAndEndsAndTellsEachEventOnce) {
    // Event times are parts of the clip's length: in the 0.5 seconds of "hit", land comes at 0.25
    // s and done at 0.5 s.
    const Clips clips(
        folder,
        File("clips",
             "clip still 1 loop\n event 0 begin 7\nclip hit 0.5\n event 0.5 land 3\n event 1 done 4\n"),
        skeleton);
    const Machine machine(folder,
                          File("machine", "numbers speed variant\ntriggers strike\n"
                                          "state stand still missing by variant\n  to go if speed>1\n"
                                          "state go missing\n  to stand if speed<1\n"
                                          "state strike hit\n  to stand if end\nany to strike if strike\n"),
                          clips);
    for (const float frame : {0.011f, 0.02f, 0.3f}) { // However long a frame takes.
        Animator animator(machine);
        std::string told, states;
        animator.onEvent = [&](const ClipEvent& event) {
            told.append(event.name).append(std::to_string(event.number)).append(" ");
        };
        animator.onChange = [&](const std::string& left, const std::string& entered) {
            states.append(left).append(">").append(entered).append(" ");
        };
        const auto live = [&](float seconds) {
            // Whole frames are played until the time is used up, so a run may last up to a frame
            // longer than asked.
            for (; seconds > 0; seconds -= frame)
                animator.Advance(frame);
        };
        animator.Set("unknown", 5);
        animator.Set("variant", 2); // Missing: the first one plays.
        live(0.6f);
        EXPECT_EQ(told, "begin7 ") << frame;
        animator.Set("speed", 2); // No clip at all: the pose is held.
        live(0.6f);
        animator.Set("strike", 1);
        live(0.3f);
        // Must come before the strike ends: with speed still at 2, stand would be left for go at
        // once.
        animator.Set("speed", 0);
        live(0.9f);
        // The strike takes 0.5 of the last 1.2 seconds, so stand runs for about 0.7 s, less than
        // its loop of 1 s, and begin is told just once more.
        EXPECT_EQ(told, "begin7 land3 done4 begin7 ") << frame;
        EXPECT_EQ(states, "stand>go go>strike strike>stand ") << frame;
    }
}

} // namespace
