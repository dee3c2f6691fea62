/*
 * Pins down the small helpers for reading text and JSON, drawing at random, sampling curves and
 * naming enum members. Most tests are tables of inputs and results, and the odd rows matter most:
 * they fix what happens to malformed, missing or too large values. Random results are checked by
 * the set of possible outcomes or by counts with a wide margin.
 */
#include "core/GameUtil.h"
#include "core/JsonReaders.h"
#include "core/Layers.h"
#include "core/PanelName.h"
#include "core/Sounds.h"
#include "core/Types.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

namespace {

using Texts = std::vector<std::string>;

TEST(GameUtil, ReadsNumbersLeniently) {
    struct Case {
        const char* text;
        int whole;
        float number;
    };
    // Text that is not wholly a number gives 0 and not its readable part: "12ab" is 0, and "1.5"
    // is 0 as a whole number. 2147483648 is one too many for an int but fine as a float. Commas
    // are accepted between digits before the point, not at the start or after it.
    for (const Case& each :
         {Case{"", 0, 0}, Case{" 42\t", 42, 42}, Case{"+5", 5, 5}, Case{"-7", -7, -7}, Case{"1.5", 0, 1.5f},
          Case{"12ab", 0, 0}, Case{"2147483648", 0, 2147483648.f}, Case{"1e2", 0, 100},
          Case{"1,234.5", 0, 1234.5f}, Case{",5", 0, 0}, Case{"1.2,5", 0, 0}, Case{"inf", 0, 0},
          Case{"nan", 0, 0}, Case{"0x10", 0, 0}, Case{"+-5", 0, 0}, Case{"1e99", 0, 0}, Case{"5 5", 0, 0}}) {
        EXPECT_EQ(GameUtil::ToInt(each.text), each.whole) << each.text;
        EXPECT_EQ(GameUtil::ToFloat(each.text), each.number) << each.text;
    }
    // Only the exact spelling "True" counts, and unlike with numbers a space at the end is not
    // forgiven.
    for (const char* text : {"true", "TRUE", "1", "True ", ""})
        EXPECT_FALSE(GameUtil::ToBool(text)) << text;
    EXPECT_TRUE(GameUtil::ToBool("True"));
}

TEST(GameUtil, ReadsVectorsListsAndNames) {
    EXPECT_EQ(GameUtil::ToVector3("(1, -2.5, 3)"), glm::vec3(1, -2.5, 3));
    // An empty part becomes 0, but a wrong number of parts gives the zero vector. Brackets are
    // accepted for three parts and not for two.
    EXPECT_EQ(GameUtil::ToVector3("1,,3"), glm::vec3(1, 0, 3));
    EXPECT_EQ(GameUtil::ToVector3("1,2"), glm::vec3(0));
    EXPECT_EQ(GameUtil::ToVector2("1,2"), glm::vec2(1, 2));
    EXPECT_EQ(GameUtil::ToVector2("(1,2)"), glm::vec2(0));
    EXPECT_EQ(GameUtil::ToListString(""), Texts{""});
    EXPECT_EQ(GameUtil::ToListString("a,,b,"), (Texts{"a", "", "b", ""}));

    EXPECT_EQ(GameUtil::ToNickName("Falcon*7*x"), "Falcon");
    EXPECT_EQ(GameUtil::ToNickName("Falcon"), "Falcon");
    // The part after the first star counts if it is a number in range: 53 passes, 54 and -1 become
    // "0". It is returned as written, so " 4" keeps its space.
    for (const auto& [text, country] : std::map<std::string, std::string>{{"Falcon", "0"},
                                                                          {"Falcon*7*9", "7"},
                                                                          {"*53", "53"},
                                                                          {"a*54", "0"},
                                                                          {"a*-1", "0"},
                                                                          {"a*x", "0"},
                                                                          {"a* 4", " 4"}})
        EXPECT_EQ(GameUtil::ToCountryID(text), country) << text;
}

TEST(GameUtil, DrawsByWeightAndWithoutRepeats) {
    World world;
    const auto odds = [](std::vector<int> weights) { return GameUtil::Odds(weights); };
    EXPECT_EQ(odds({}), 0);
    EXPECT_EQ(odds({0, 0}), 0);
    std::vector<int> counts(4);
    // Three weights of INT32_MAX add up to 6442450941, which needs a sum wider than 32 bits. Each
    // of the three should come up about 4000 / 3 = 1333 times, and the margin of 150 is some five
    // standard deviations.
    for (int i = 0; i < 4000; ++i)
        ++counts[static_cast<std::size_t>(odds({INT32_MAX, 0, INT32_MAX, INT32_MAX}))];
    EXPECT_EQ(counts[1], 0);
    for (const int i : {0, 2, 3})
        EXPECT_NEAR(counts[static_cast<std::size_t>(i)], 1333, 150) << i;

    // Asks for 9 numbers from 3 up to but not including 7, and only four exist. They come in
    // random order, hence the sorting.
    std::vector<int> drawn = GameUtil::GetRandom(9, 3, 7);
    std::ranges::sort(drawn);
    EXPECT_EQ(drawn, (std::vector{3, 4, 5, 6})) << "ends when the range is used up";
}

TEST(GameUtil, ShufflesInThreeWays) {
    World world;
    const Texts cards{"a", "b", "c"};
    std::set<Texts> orders, sorted;
    // Enough rounds for every possible order to turn up: two from Shuffle and all six from
    // RandomSortList.
    for (int i = 0; i < 200; ++i) {
        orders.insert(GameUtil::Shuffle(cards));
        sorted.insert(GameUtil::RandomSortList(cards));
    }
    EXPECT_EQ(orders, (std::set<Texts>{{"b", "c", "a"}, {"c", "b", "a"}})) << "the first comes last";
    EXPECT_EQ(sorted.size(), 6u);
    Texts two{"a", "b"}, one{"a"};
    EXPECT_EQ(GameUtil::ShuffleNew(two), (Texts{"b", "a"}));
    EXPECT_EQ(GameUtil::ShuffleNew(one), Texts{"a"});
}

TEST(GameUtil, SamplesCurvesThroughPoints) {
    const std::vector<glm::vec3> corner{{0, 0, 0}, {10, 0, 0}, {10, 0, 10}};
    const std::vector<glm::vec3> samples = GameUtil::GenerateSplinePoints(corner, 0.5f, false);
    // A step of 0.5 gives two samples for each of the two stretches and the end point: 5 in all,
    // with the middle point at index 2.
    ASSERT_EQ(samples.size(), 5u);
    EXPECT_EQ(samples[2], corner[1]);
    EXPECT_EQ(samples[4], corner[2]);
    // A step of 0 would never advance, so a small one takes its place: about 100 samples for each
    // stretch.
    EXPECT_NEAR(GameUtil::GenerateSplinePoints(corner, 0, false).size(), 201, 2);

    const std::vector<glm::vec3> even = GameUtil::GenerateSplinePoints(corner, 0.5f, true);
    // With the last argument true the step is a distance. The final gap is left out, because the
    // end point is added at whatever distance remains.
    for (std::size_t i = 1; i + 1 < even.size(); ++i)
        EXPECT_NEAR(glm::distance(even[i - 1], even[i]), 0.5f, 0.1f) << i;
    EXPECT_EQ(GameUtil::GenerateSplinePoints({{1, 1, 1}, {1, 1, 1}, {1, 1, 1}}, 1, true).size(), 2u)
        << "stands still: the first sample and the end";
    EXPECT_TRUE(GameUtil::GenerateSplinePoints({{1, 1, 1}}, 1, true).empty());
}

TEST(GameUtil, WritesTheProgressOfDownloads) {
    struct Case {
        std::int64_t done, total;
        const char* text;
    };
    // The total alone picks the unit, and from half a unit on the larger one is used: 512 bytes
    // are written as 0.50 KB. Rounding can show 1.00 of 1.00 MB before the end, as 1047552 /
    // 1048576 is 0.999.
    for (const Case& each :
         {Case{-1, 5, ""}, Case{3, 511, "3B / 511 B"}, Case{256, 512, "0.25 KB / 0.50 KB"},
          Case{1536, 524288, "0.00 MB / 0.50 MB"}, Case{1047552, 1048576, "1.00 MB / 1.00 MB"},
          Case{0, 3LL << 30, "0.00 GB / 3.00 GB"}})
        EXPECT_EQ(GameUtil::FormatBytes(each.done, each.total), each.text);
}

TEST(JsonReaders, ConvertWhatHostsSend) {
    const nlohmann::json reply = UCommonModule::Json::Deserialize(
        R"({"id": "12", "big": 4294967297, "half": 2.5, "yes": true, "none": null, "text": "abc", "empty": [],
            "rows": [{"a": 1}, null], "mixed": [1, "a"]})");
    EXPECT_EQ(GameUtil::GetOrDefault(reply, "id", 0), 12);
    EXPECT_EQ(GameUtil::GetOrDefault(reply, "half", 0), 2);
    EXPECT_EQ(GameUtil::GetOrDefault(reply, "yes", 0), 1);
    // A null that is present gives 0; the default is for a missing key.
    EXPECT_EQ(GameUtil::GetOrDefault(reply, "none", 5), 0);
    EXPECT_EQ(GameUtil::GetOrDefault(reply, "missing", 5), 5);
    // The number is 2^32 + 1. As unsigned it wraps round to 1, while as int it throws two lines
    // below.
    EXPECT_EQ(GameUtil::GetOrDefault(reply, "big", 0u), 1u);
    EXPECT_EQ(GameUtil::GetOrDefault(reply, "big", ""), "4294967297");
    EXPECT_THROW(GameUtil::GetOrDefault(reply, "big", 0), std::invalid_argument);
    EXPECT_THROW(GameUtil::GetOrDefault(reply, "text", 0), std::invalid_argument);
    // Text that is no number gives the default here, where GetOrDefault throws.
    EXPECT_EQ(JsonExtension::optInt(reply, "text", 7), 7);

    // An empty array passes for an empty object, but one with rows in it does not.
    EXPECT_TRUE(GameUtil::GetDictionary(reply, "empty")->is_object());
    EXPECT_EQ(GameUtil::GetDictionary(reply, "rows"), nullptr);
    EXPECT_EQ(GameUtil::GetList(reply, "rows")->size(), 2u);
    EXPECT_FALSE(GameUtil::GetList(reply, "none"));
    EXPECT_THROW(GameUtil::GetList<std::string>(reply, "mixed"), std::invalid_argument);
    EXPECT_EQ(GameUtil::GetOrParseLongOrThrow(reply, "id"), 12);
    EXPECT_THROW(GameUtil::GetOrThrow<std::string>(reply, "big"), std::invalid_argument);
    EXPECT_TRUE(UCommonModule::Json::Deserialize("{broken").is_null());
}

TEST(Names, AreThoseOfTheMembers) {
    EXPECT_EQ(NameOf(PanelName::StartPanel), "StartPanel");
    // Fixes the number itself, so that a member inserted further up without a value of its own is
    // noticed.
    EXPECT_EQ(static_cast<int>(PanelName::WeaponFreeWindow), 145);
    // A number in a gap between members has an empty name, just like one beyond the last.
    EXPECT_EQ(NameOf(static_cast<PanelName>(25)), "");
    EXPECT_EQ(NameOf(static_cast<PanelName>(900)), "");
    EXPECT_EQ(NameOf(GameSound::GambleHitDead), "GambleHitDead");
    EXPECT_EQ(NameOf(static_cast<LayerType>(26)), "Layer_ObstaclePass");
    EXPECT_EQ(NameOf(PvpMode::None), "None");
    EXPECT_EQ(MemberOf<PvpMode>("Multi"), PvpMode::Multi);
    EXPECT_EQ(MemberOf<ItemType>("Gold"), std::nullopt);
}

} // namespace
