/*
 * Turns the words of the command line into an Order. Read joins them into one stream, takes the
 * first as the file and hands each further one to ReadOption, which draws its values from the same
 * stream and adds a step or sets an option. A failed stream is the one signal for an unknown word
 * or a missing value, and Refuse then throws the manual, the phrases and the problem together.
 */
#include "Order.h"

#include "Steps.h"
#include "app/Languages.h"
#include "core/GameUtil.h"
#include "main/given/Give.h"

#include <filesystem>
#include <iomanip>
#include <sstream>
#include <stdexcept>

namespace {

// Nothing ties this text to the code: a new verb in Verb::Find or a new option in ReadOption has
// to be added here by hand.
constexpr const char* Manual = R"(picture FILE.png STEP.. [option ..]
    picture shop.png window ShopPanel given "passed up to 1-14, 5000 coins" language de,ru tap "list_btn[2]"

Steps, played one after the other in the real game:
  window NAME     with its class; tools/picture/openings/ holds payloads, NAME/variant chooses one
  mission ID      any row of any mode, up to its first view
  briefing ID     the same, up to its briefing
  scene NAME, template NAME, model NAME [parameter=value ..]
  tap PATH        btn_buy or list[2].btn_buy of the window named last, or PauseWindow.btn_quit
  press KEY       MouseRight, Escape
  look "X Y"      turns to what stands at this pixel of the picture
  names           writes over people and things of a level what it calls them, and tells what is out of sight
  shoot PERSON, photograph PERSON, win, lose WHY
  snap FILE       saves a picture on the way
  away MINUTES    nobody plays, and what takes its time is ready
  return DATE     ends the program and starts it on that date, "2026-06-13 10:00:00"
  after SECONDS   a window or mission gets one second after its last step, unless that is this

Options:
  given PHRASES   the player's save, with commas between the phrases below
  taught          without the hand and the tips for beginners
  date DATE       "2026-10-31 08:00:00"
  language CODES  de, or de,ru,ja, or all; several make FILE-de.png and so on
  size W H        1280 720
  ahead SECONDS   draws every frame for so long, as the player's game does: large pictures come later
  from X Y Z      the eye; without it the cameras of the game draw, if there are any
  to X Y Z        what it looks at
  lens DEGREES    vertical field of view, 45
  time NAME       noon, dusk, night, snow
  scope           the eye looks through a rifle's scope

Phrases:
)";

std::vector<std::string> LanguagesOf(const std::string& codes) {
    if (codes != "all")
        return GameUtil::ToListString(codes, ',');
    std::vector<std::string> all;
    for (const SpokenLanguage& language : Languages)
        all.emplace_back(language.code);
    return all;
}

[[noreturn]] void Refuse(const std::string& problem) {
    throw std::runtime_error(Manual + GivenPhrases() + "\n" + problem);
}

// A missing or malformed number fails the stream, which Read checks once the whole option is read.
glm::vec3 ReadPlace(std::istream& words) {
    glm::vec3 place;
    words >> place.x >> place.y >> place.z;
    return place;
}

// Takes a quoted text whole, spaces included, or else a single plain word. An empty pair of quotes
// is a valid empty word, while the end of the stream is a failure.
std::string ReadWord(std::istream& words) {
    std::string word;
    words >> std::quoted(word);
    return word;
}

// The order of the tests matters: a word with an equals sign is a setting before it can be
// anything else, and verbs come before options. Settings are joined by spaces, so a=1 and b=2
// become "a=1 b=2". A word that fits nothing sets the failbit itself.
void ReadOption(const std::string& word, std::istream& words, Order& order) {
    if (word.find('=') != std::string::npos)
        order.settings += (order.settings.empty() ? "" : " ") + word;
    else if (const Verb* verb = Verb::Find(word))
        order.steps.push_back({word, verb->takesWord ? ReadWord(words) : ""});
    else if (word == "given")
        order.given = ReadWord(words);
    else if (word == "date")
        order.date = ReadWord(words);
    else if (word == "language")
        order.languages = LanguagesOf(ReadWord(words));
    else if (word == "size")
        words >> order.size.x >> order.size.y;
    else if (word == "ahead")
        words >> order.ahead;
    else if (word == "from")
        order.from = ReadPlace(words);
    else if (word == "to")
        order.to = ReadPlace(words);
    else if (word == "lens")
        words >> order.lens;
    else if (word == "time")
        order.time = ReadWord(words);
    else if (word == "taught")
        order.isTaught = true;
    else if (word == "scope")
        order.scope = true;
    else
        words.setstate(std::ios::failbit);
}

} // namespace

// With de and ru, shop.png gives shop-de.png and shop-ru.png. The old extension is dropped and
// .png put in its place, whereas a single language returns the file name untouched.
std::string Order::FileOf(const std::string& language) const {
    if (languages.size() == 1)
        return file;
    return std::filesystem::path(file).replace_extension().string() + "-" + language + ".png";
}

Order Order::Read(const std::vector<std::string>& all) {
    std::stringstream words;
    // The shell has already removed its quotes, so words that are empty or hold a space get new
    // ones here; otherwise ReadWord would split them or lose them.
    for (const std::string& word : all)
        word.empty() || word.find(' ') != word.npos ? words << std::quoted(word) << ' '
                                                    : words << word << ' ';
    Order order;
    order.file = ReadWord(words);
    for (std::string word; words >> std::quoted(word);) {
        ReadOption(word, words, order);
        if (words.fail())
            Refuse("'" + word + "' is no step or option, or lacks a value");
    }
    // Sitting::Play looks at the last step without asking whether there is one, and relies on this
    // check.
    if (order.steps.empty())
        Refuse("what is to be drawn?");
    // Subject::AddCamera divides by the sine of half the lens, which would be zero for a lens of
    // 0.
    if (order.lens < 1 || order.lens > 170 || order.size.x < 1 || order.size.y < 1)
        throw std::runtime_error("a lens has 1 to 170 degrees, a picture at least one pixel");
    return order;
}
