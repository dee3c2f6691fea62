/*
 * Turns the words of the command line into an Options value. Read walks through them: ReadFlag
 * takes those that stand alone, and ReadOption gives any other, with the word after it, to a
 * reader that checks and converts the value. A reader throws just its complaint, and Read puts
 * option and value in front of it. What is not given keeps the struct's default, and an option
 * given twice keeps its last value.
 */
#include "main/Options.h"

#include "app/GameManager.h"
#include "engine/files/Resources.h"

#include <cstdio>
#include <stdexcept>

const char* const Options::Help = R"(--size 1600x900    size of the window
--full-screen      fill the screen
--seed 7           the same random numbers in every run
--scene Start      the scene to begin with
--mission ID       past the menus into this row, of any mode: Main_01_02
--language de      of all texts
--developer        take orders from the terminal; help lists them
--seconds 10       end after so long; the exit code is 1 when an error was logged
)";

namespace {

glm::ivec2 ReadSize(const std::string& text) {
    glm::ivec2 size;
    int end = 0;
    // %n stores how many characters were read and does not add to the count of 2. For "1600x900px"
    // it gives 8 of 10 characters, so the text is refused. The smallest size that passes is
    // 320x180.
    if (std::sscanf(text.c_str(), "%5dx%5d%n", &size.x, &size.y, &end) != 2 ||
        static_cast<std::size_t>(end) != text.size() || size.x < 320 || size.y < 180)
        throw std::invalid_argument("expected a size such as 1600x900");
    return size;
}

template <class T> T ReadNumber(const std::string& text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be the number: "7a" stops at the a and is refused. Written as !(number
    // >= 0), the test also refuses NaN, which from_chars can read into a double.
    if (error != std::errc() || end != text.data() + text.size() || !(number >= 0))
        throw std::invalid_argument("expected a number");
    return number;
}

std::string ReadScene(const std::string& name) {
    if (Resources::Packed().FileOf("scenes/" + name).empty())
        throw std::invalid_argument("there is no such scene");
    return name;
}

/// Whether the tables have it shows once they are loaded.
std::string ReadMission(const std::string& id) {
    if (id.empty())
        throw std::invalid_argument("expected the id of a mission");
    return id;
}

std::string ReadLanguage(const std::string& code) {
    const auto name = GameManager::LanguageNamed(code);
    if (!name)
        throw std::invalid_argument("the game does not speak it");
    return *name;
}

bool ReadFlag(std::string_view option, Options& options) {
    // The assignment sets the flag and also yields the true that tells Read to take no value.
    if (option == "--full-screen")
        return options.fullScreen = true;
    if (option == "--developer")
        return options.developer = true;
    if (option == "--help" || option == "-h")
        return options.help = true;
    return false;
}

void ReadOption(std::string_view option, const std::string& value, Options& options) {
    if (option == "--size")
        options.size = ReadSize(value);
    else if (option == "--seed")
        options.seed = ReadNumber<std::uint64_t>(value);
    else if (option == "--scene")
        options.scene = ReadScene(value);
    else if (option == "--mission")
        options.mission = ReadMission(value);
    else if (option == "--language")
        options.language = ReadLanguage(value);
    else if (option == "--seconds")
        options.seconds = ReadNumber<double>(value);
    else
        throw std::invalid_argument("no such option");
}

} // namespace

Options Options::Read(std::span<const char* const> words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string option = words[i];
        if (ReadFlag(option, options))
            continue;
        // The next word is the value whatever it looks like: "--seed --developer" fails with
        // "--seed --developer: expected a number". After the last word the value is empty.
        const std::string value = i + 1 < words.size() ? words[++i] : "";
        try {
            ReadOption(option, value, options);
        } catch (const std::invalid_argument& problem) {
            throw std::invalid_argument(option + " " + value + ": " + problem.what());
        }
    }
    return options;
}
