/*
 * Turns typed lines into actions and changed settings. On each frame Read gathers waiting bytes in
 * typed_, and OnFrame hands at most one complete line to Answer. Answer checks all words, moves
 * assignments to the front and gives the words one by one to Obey, which shows help, performs an
 * action, or shows or changes a setting. Settings have no list of their own: they are the fields
 * of the managers in SettingHolders, read and written through a visitor.
 */
#include "main/developer/Terminal.h"

#include "core/TimeMgr.h"
#include "core/scene/FPSPrinter.h"
#include "core/settings/TestNeed.h"
#include "engine/base/Numbers.h"
#include "host/HostService.h"
#include "main/developer/DeveloperAction.h"
#include "main/developer/trials/SecurityMgr.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/racing/RacingMgr.h"

#include <cstdio>
#include <iomanip>
#include <poll.h>
#include <sstream>
#include <unistd.h>

namespace {

// The order here is the order of the help text, and also of the search in ActionNamed.
std::vector<DeveloperActions> Areas() {
    return {ShellActions(),   EconomyActions(), ArsenalActions(), CardActions(), MatchActions(),
            MissionActions(), RacingActions(),  SideActions(),    TaskActions(), TrialActions()};
}

/// Their fields are the settings.
std::vector<RecordView> SettingHolders() {
    // These are views on the living objects, not copies, so a visitor that writes changes the game
    // at once. The list is built anew at each call, because the display and the printer below are
    // not there at all times.
    std::vector<RecordView> holders{*TestNeed::Instance(),  *TimeMgr::Instance(), *SecurityMgr::Instance(),
                                    *TaskMgr::Instance(),   *MailMgr::Instance(), *AgentMgr::Instance(),
                                    *RacingMgr::Instance(), HostService::Start()};
    if (WeaponDisplay::HasInstance())
        holders.emplace_back(*WeaponDisplay::Instance());
    if (FPSPrinter::Instance)
        holders.emplace_back(*FPSPrinter::Instance);
    return holders;
}

/// Tells a plain value as text, after taking a typed one if there is any. Has no text for lists and records.
struct SettingText : FieldVisitor {
    // An empty typed means that the value is only shown. An empty text after the visit means that
    // the field is of a kind that cannot be shown.
    std::optional<std::string> typed, text;

    // Call it only when typed holds something. Text that is no number and a number outside the
    // bounds are both refused by a throw, before the field is touched.
    template <class Number> Number Typed(Number least, Number most) const {
        const auto number = ReadNumber<Number>(*typed);
        if (!number || *number < least || *number > most)
            throw std::invalid_argument("expected a number, found " + *typed);
        return *number;
    }
    void Value(bool& value) override {
        if (typed && typed != "true" && typed != "false")
            throw std::invalid_argument("expected true or false, found " + *typed);
        value = typed ? typed == "true" : value;
        text = value ? "true" : "false";
    }
    // The assignment inside to_string stores the value first and then tells what was stored. A
    // typed 0.5 is told as 0.500000.
    void Value(float& value) override { text = std::to_string(value = typed ? Typed(-1e30f, 1e30f) : value); }
    void Whole(long long& value, long long least, long long most) override {
        text = std::to_string(value = typed ? Typed(least, most) : value);
    }
    void Value(std::string& value) override { text = value = typed.value_or(value); }
    // Leaves text empty on purpose: Setting then reports that there is no such setting.
    void Record(void*, const FieldList&) override {}
};

/// "name=value"; nothing when there is no such setting.
std::optional<std::string> Setting(std::string_view name, std::optional<std::string> typed = {}) {
    SettingText setting;
    setting.typed = std::move(typed);
    // The search does not stop at the first hit. When several holders have a field of this name,
    // as AgentMgr and RacingMgr both have testScore, a typed value goes to each, and the last one
    // visited supplies the text.
    for (const RecordView holder : SettingHolders())
        if (const Field* field = holder.fields->Find(name))
            field->type->visit(setting, field->In(holder.address));
    return setting.text ? std::optional(std::string(name) + '=' + *setting.text) : std::nullopt;
}

// Returns a copy, since the lists from Areas() are gone when the function returns. If two areas
// used the same name, the earlier one would win.
std::optional<DeveloperAction> ActionNamed(std::string_view name) {
    for (const DeveloperActions& area : Areas())
        if (const auto found = std::ranges::find(area, name, &DeveloperAction::name); found != area.end())
            return *found;
    return std::nullopt;
}

std::string HelpText() {
    std::ostringstream text;
    for (const DeveloperActions& area : Areas()) {
        for (const DeveloperAction& action : area)
            text << std::left << std::setw(30) << action.name << action.help << '\n';
        text << '\n';
    }
    text << "Settings: NAME shows one, NAME=VALUE changes it.\n";
    for (const RecordView holder : SettingHolders())
        for (const Field& field : holder.fields->All())
            if (Setting(field.name))
                text << field.name << ' ';
    return text.str() + '\n';
}

/// With the lines of the log that the terminal does not show by itself.
std::string Perform(const DeveloperAction& action) {
    // Has to exist before the action runs, as it is there to catch what the action logs.
    const LogWatch log;
    action.run();
    std::string answer;
    for (const LogLine& line : log.Lines())
        if (line.level == LogLevel::Information || line.byDesign)
            answer += line.text + '\n';
    return answer + std::string(action.name) + ": done\n";
}

std::string Obey(const std::string& word) {
    if (word == "help")
        return HelpText();
    if (const auto action = ActionNamed(word))
        return Perform(*action);
    const std::size_t sign = word.find('=');
    // Splits at the first sign only, so "a=b=c" gives a the value "b=c". The result is
    // dereferenced without a test, which relies on Answer having refused unknown names before.
    return *(sign == word.npos ? Setting(word) : Setting(word.substr(0, sign), word.substr(sign + 1))) + '\n';
}

} // namespace

std::string Terminal::Answer(const std::string& line) {
    std::vector<std::string> words;
    std::istringstream text(line);
    // std::quoted keeps a word in quotation marks together, spaces included. Every word is checked
    // before the first is obeyed, so one wrong name at the end keeps the whole line from having an
    // effect.
    for (std::string word; text >> std::quoted(word); words.push_back(word))
        if (word != "help" && !ActionNamed(word) && !Setting(word.substr(0, word.find('='))))
            return word + ": unknown; help lists what there is\n";
    // Moves the assignments to the front, so "ClearSaveable saveableKey=A" sets the key before it
    // is used. Being stable, it keeps the typed order within both groups.
    std::ranges::stable_partition(words, [](const std::string& word) { return word.find('=') != word.npos; });
    std::string answer;
    for (const std::string& word : words) {
        try {
            answer += Obey(word);
        } catch (const std::exception& problem) {
            // A refused value or a failing action ends the line here. Earlier words stay done, and
            // their answers are still returned.
            return answer + word + ": " + problem.what() + '\n';
        }
    }
    return answer;
}

void Terminal::OnCreated() { Object().LiveAcrossScenes(); }

void Terminal::OnFrame() {
    if (GetWorld().scenes.Current().empty()) // the managers come with the first scene
        return;
    Read();
    // Only one line is taken in a frame; further ones wait in typed_. A line without its end stays
    // there until the rest arrives.
    if (const std::size_t end = typed_.find('\n'); end != typed_.npos) {
        std::fputs(Answer(typed_.substr(0, end)).c_str(), stdout);
        // Without the flush an answer could stay in the buffer when the output is a pipe.
        std::fflush(stdout);
        typed_.erase(0, end + 1);
    }
}

void Terminal::Read() {
    // The timeout of 0 makes poll return at once, so the frame never waits for typing.
    pollfd waiting{file, POLLIN, 0};
    if (poll(&waiting, 1, 0) <= 0)
        return;
    std::array<char, 1024> bytes{};
    if (const ssize_t count = read(file, bytes.data(), bytes.size()); count > 0) {
        typed_.append(bytes.data(), static_cast<std::size_t>(count));
    } else {
        // End of input or a failed read. The added newline completes a last line that had none, so
        // that it is still answered. A poll on descriptor -1 reports nothing, so later frames only
        // work off what typed_ holds.
        typed_ += '\n';
        file = -1; // which poll passes over
    }
}
