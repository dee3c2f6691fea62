/*
 * Hands lists of words to the reader of the command line, as a shell would pass them, and compares
 * the fields that come out. What cannot be understood must end in std::invalid_argument with a
 * message that names the offending word.
 */
#include "main/Options.h"

namespace {

Options Read(std::vector<const char*> words) { return Options::Read(words); }

TEST(OptionsTest, AreReadFromTheCommandLine) {
    const Options options =
        Read({"--size", "1600x900", "--full-screen", "--seed", "7", "--scene", "Range", "--language", "de"});
    EXPECT_EQ(options.size, glm::ivec2(1600, 900));
    EXPECT_TRUE(options.fullScreen);
    EXPECT_EQ(options.seed, 7u);
    EXPECT_EQ(options.scene, "Range");
    // The short code is not kept: "de" is turned into the name of the language.
    EXPECT_EQ(options.language, "German");
}

TEST(OptionsTest, RefuseWhatTheyDoNotUnderstandByName) {
    // The last word of each case is the one the message must contain. For "--size" alone that is
    // the option whose value is missing, for "--size big" it is the value.
    const std::vector<std::vector<const char*>> cases{{"--wat"},
                                                      {"--size"},
                                                      {"--mission"},
                                                      {"--size", "big"},
                                                      {"--size", "1600x900x"},
                                                      {"--size", "1x1"},
                                                      {"--seed", "-1"},
                                                      {"--seconds", "nan"},
                                                      {"--scene", "Moon"},
                                                      {"--scene", "../tables/Item"},
                                                      {"--language", "moon"}};
    for (const auto& words : cases)
        try {
            Read(words);
            // Reached only when nothing was thrown. ADD_FAILURE notes it and lets the remaining
            // cases run, where FAIL would leave the test.
            ADD_FAILURE() << words.back();
        } catch (const std::invalid_argument& problem) {
            EXPECT_NE(std::string(problem.what()).find(words.back()), std::string::npos) << problem.what();
        }
}

} // namespace
