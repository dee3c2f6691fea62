/*
 * Judges a level by playing it, and collects what is unfair as sentences. A Case joins the level
 * with its site, vocabulary, template and mission; a Watch made from it records what happens when
 * nobody shoots, and LookFurther then seeks openings for targets without a chance. Only when no
 * line lacks a chance is a Play made and judged too. Crowd draws are ranked by the Watch alone,
 * and pictures come from a separate Trial, steered by the chances that the Watch found.
 */
#include "levels/judge/Verdict.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "engine/picture/Camera.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "levels/judge/Laws.h"
#include "levels/writing/Crowd.h"

namespace levels {

namespace {

Case CaseOf(const Level& level, Stock& stock, const std::string& mission, std::optional<int> draw) {
    return {level, stock.SiteOf(*level.place), stock.vocabulary, TemplateOf(level, stock, draw), mission};
}

// Halves round away from zero: 12.5 reads 13.
std::string Whole(double number) { return std::to_string(std::lround(number)); }

std::string NamesOf(const std::vector<Shot>& order) {
    std::vector<std::string> names;
    for (const Shot& shot : order)
        names.push_back(shot.at);
    return Join(names, ", then ");
}

std::string AccountOf(const Watch& watch) {
    // A mark stands for 0.2 seconds, so printing each fifth one gives a sign per second. A chance
    // of 13 marks (2.6 seconds) shows as two or three signs, depending on where it begins.
    constexpr std::size_t widthOfName = 18, marksOfSign = 5;
    std::string account = "  " + std::to_string(watch.inFirstPicture) + " people in the first picture, " +
                          std::to_string(watch.collisions) + " collisions\n";
    for (const TimeLine& line : watch.lines) {
        // Padding first and cutting afterwards keeps the columns aligned for short and long names
        // alike.
        account += "  " + (line.name + std::string(widthOfName, ' ')).substr(0, widthOfName) + " ";
        for (std::size_t i = 0; i < line.marks.size(); i += marksOfSign)
            account += line.marks[i];
        if (!line.after.empty())
            account += " after " + NamesOf(line.after);
        account += "\n";
    }
    return account;
}

std::string AccountOf(const char* how, const std::vector<Shot>& order) {
    return order.empty() ? ""
                         : "  won " + std::string(how) + " from " + Whole(order.front().from) +
                               " s: " + NamesOf(order) + "\n";
}

// An empty complaint means that the rule is kept. Repetitions are dropped and the order of first
// appearance stays, which matters to whoever counts the complaints, as BestDraw does.
void Note(Complaints& complaints, const std::string& about, const std::string& complaint) {
    if (!complaint.empty() && std::ranges::count(complaints, about + complaint) == 0)
        complaints.push_back(about + complaint);
}

Complaints ComplaintsOf(const Case& played, const Watch& watch) {
    Complaints complaints;
    for (const Law* law : AllLaws()) {
        for (const RuleOfCase rule : law->ofCase)
            Note(complaints, "", rule(played));
        // The name goes in front before Note compares, so the same fault in two targets stays two
        // complaints.
        for (const TimeLine& line : watch.lines)
            for (const RuleOfTarget rule : law->ofTarget)
                Note(complaints, line.name + " ", rule(played.level, line));
        for (const RuleOfWatch rule : law->ofWatch)
            Note(complaints, "", rule(played.level, watch));
    }
    return complaints;
}

} // namespace

Complaints ComplaintsOf(const Level& level, const std::vector<Level>& all) {
    constexpr std::size_t mostOfView = 4;
    constexpr float sameDirection = 12; // degrees
    const auto directionOf = [](const Level& one) { return glm::normalize(one.Looks() - one.View().eye); };
    std::vector<std::string> alike;
    // A level that is itself in `all` counts as well, for its direction agrees with its own. Four
    // alike are allowed, and the fifth brings the complaint, whose text repeats the number in
    // words. A larger cosine is a smaller angle: cos 12° is about 0.978.
    for (const Level& other : all)
        if (other.place == level.place && other.roof == level.roof &&
            glm::dot(directionOf(other), directionOf(level)) > std::cos(glm::radians(sameDirection)))
            alike.push_back(other.id);
    if (alike.size() <= mostOfView)
        return {};
    return {"one view serves more than four levels: " + Join(alike, ", ")};
}

Verdict::Verdict(const Level& level, Stock& stock, const std::string& mission, std::optional<int> draw) {
    // Made before anything is played and read at the very end, so that the trials of Watch and
    // Play lie between.
    const LogWatch log;
    const Case played = CaseOf(level, stock, mission, draw);
    Watch watch(played);
    watch.LookFurther(played);
    unfair = ComplaintsOf(played, watch);
    account = AccountOf(watch);
    // Otherwise `order` stays empty and the account ends with the time lines.
    if (watch.HasChances()) {
        const Play play(played, watch);
        for (const Law* law : AllLaws()) {
            for (const RuleOfPlay rule : law->ofPlay)
                Note(unfair, "", rule(play));
            // Rules about the win need one to look at: an order with the muffler, or a
            // photographed level.
            for (const RuleOfWin rule : law->ofWin)
                if (!play.muffled.empty() || play.isPhotographed)
                    Note(unfair, "", rule(played, play));
        }
        account += AccountOf("loud", play.loud) + AccountOf("muffled", play.muffled);
        order = play.muffled;
    }
    if (const std::vector<std::string> errors = log.Errors(); !errors.empty())
        unfair.push_back("an error in the log: " + errors.front());
}

int BestDraw(const Level& level, Stock& stock, const std::string& mission) {
    constexpr int draws = 8;
    std::vector<std::pair<std::size_t, int>> ranks;
    // The default pair is (0, 0), no complaints and no collisions. No later draw can beat that, so
    // the search ends there.
    for (int draw = 1; draw <= draws && (ranks.empty() || ranks.back() != std::pair<std::size_t, int>());
         ++draw) {
        const Case played = CaseOf(level, stock, mission, draw);
        Watch watch(played);
        watch.LookFurther(played);
        // Pairs compare by complaints first and by collisions only on a tie. Rules of play and of
        // the win aren't asked here, so the best draw can still get complaints from a Verdict.
        ranks.emplace_back(ComplaintsOf(played, watch).size(), watch.collisions);
    }
    // Draws count from 1 and indices from 0. With (2, 0), (0, 3), (0, 1) and nothing better after
    // them, index 2 wins, which is draw 3. Among equals the lowest draw is taken.
    return static_cast<int>(std::ranges::min_element(ranks) - ranks.begin()) + 1;
}

std::string WithDraw(const std::string& text, const Level& level, int draw) {
    const std::string line =
        "crowd " + std::to_string(CrowdOrder::Of(level).count) + " draw " + std::to_string(draw);
    // Searching from the briefing on keeps earlier text untouched. The text has to contain the
    // briefing with a line break after it, or else `head` is npos and the last substr throws.
    const std::size_t head = text.find('\n', text.find(level.briefing.text));
    // `old` is the line break before the word, hence the + 1 to keep it. If the old line is the
    // last and has no break, `min` makes the rest empty.
    if (const std::size_t old = text.find("\ncrowd ", head); old != std::string::npos)
        return text.substr(0, old + 1) + line + text.substr(std::min(text.find('\n', old + 1), text.size()));
    // The new line closes the paragraph: "B\nx\n\ny" becomes "B\nx\ncrowd 5 draw 3\n\ny". Without
    // an empty line it follows the briefing's own line.
    const std::size_t gap = text.find("\n\n", head), end = gap == std::string::npos ? head : gap;
    return text.substr(0, end) + "\n" + line + text.substr(end);
}

void SavePictures(const Level& level, Stock& stock, const std::string& mission,
                  const std::filesystem::path& folder) {
    const Case played = CaseOf(level, stock, mission, {});
    Watch watch(played);
    watch.LookFurther(played);
    Trial trial(played, false);
    const auto save = [&](const char* kind) { trial.SavePicture(folder / (level.id + "-" + kind + ".png")); };
    trial.Run(1);
    save("first");
    if (watch.lines.empty())
        return;

    const TimeLine& line = watch.lines.front();
    const std::vector<TimeLine::Chance> chances = line.Chances();
    trial.Follow(line.after);
    // Worked out anew at each call, so that Track can follow somebody who walks.
    const auto middle = [&] {
        return line.target ? trial.MiddleOf(line.name) : level.SpotCalled(line.name, level.where).at;
    };
    // For a chance from second 10 the moment is 11.5: the trial runs to 9.5, and the 2 given to
    // Track covers the rest.
    const double moment = chances.empty() ? 0 : chances.front().from + 1.5;
    trial.RunUntil(moment - 2);
    trial.Track(
        middle, [] { return false; }, 2);
    MissionCtrl::Player()->playerCameraCtrl()->SetFoVWithBar(1);
    save("moment");

    const glm::vec3 head = middle() + glm::vec3(0, 0.35f, 0), eye = level.View().eye;
    SceneObject& back = trial.GetWorld().Clone(trial.GetWorld().templates.Get("cameras/Cutscene"));
    back.Get<picture::Camera>()->depth = 100;
    // One unit beyond the target as seen from the eye, and a little above his head, so that he
    // stands in the foreground of the look back.
    back.place.SetPosition(head + glm::normalize(Flat(head - eye)) + glm::vec3(0, 0.5f, 0));
    back.place.LookAt(eye);
    trial.Windows().HidePanelNew(level.hasCamera ? PanelName::CameraFightPanel : PanelName::FightingPanel);
    save("back");
}

} // namespace levels
