/*
 * Plays the steps of an Order in a scripted game. Sitting starts the player with a save and a
 * date; Play then finds each verb in the table of Verb::Find and calls its function with the word
 * of the step. These functions work together through the Sitting: window is where later taps and
 * names go, and subject is what the closing camera has to frame. When the steps are done, Play
 * allows time for windows, then adds the light and the camera if they are wanted.
 */
#include "Steps.h"

#include "Names.h"
#include "Opening.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/PanelTable.h"
#include "core/EventsManager.h"
#include "core/PanelName.h"
#include "core/Types.h"
#include "core/settings/TestNeed.h"
#include "engine/base/Numbers.h"
#include "engine/picture/Camera.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/missions/MissionCtrl.h"
#include "support/Fights.h"

#include <set>
#include <sstream>

namespace {

// Unwraps what a lookup or a number reader found, or throws with the given text, so a bad word in
// a step ends in a message that names it.
template <class T> T Required(const std::optional<T>& value, const std::string& otherwise) {
    if (!value)
        throw std::invalid_argument(otherwise);
    return *value;
}

std::optional<PanelName> WindowNamed(std::string_view name) {
    // Goes through the whole table and compares the class names, so only windows listed in
    // WindowClasses can be named in a step.
    for (const auto& [window, type] : WindowClasses())
        if (NameOf(window) == name)
            return window;
    return std::nullopt;
}

/// "Window/variant" or "Window.path": before and behind the sign.
std::pair<std::string, std::string> CutAt(char sign, const std::string& text) {
    // Only the first sign cuts: "list[2].btn.icon" at a dot gives "list[2]" and "btn.icon".
    // Without a sign the first half is the whole text and the second is empty.
    const std::size_t at = text.find(sign);
    return {text.substr(0, at), at == text.npos ? "" : text.substr(at + 1)};
}

// --- Windows and missions

void ShowWindow(Sitting& sitting, const std::string& what) {
    const auto [name, variant] = CutAt('/', what);
    sitting.window = Required(WindowNamed(name), "the game has no window '" + name + "'");
    // Windows of this layer get the two frame panels, which have to be shown before the window
    // itself.
    if (PanelTable::LayerOf(sitting.window) == GComNodeType::Front2)
        for (const PanelName frame : {PanelName::CommonBgPanel, PanelName::ZhuangtaiWindow})
            sitting.player.Show(frame);
    // The payload is made only here, with the game running, and an unknown variant throws before
    // the window is shown.
    sitting.player.Show(sitting.window, Opening::PayloadOf(sitting.window, variant));
}

void TapChild(Sitting& sitting, const std::string& what) {
    const auto [name, rest] = CutAt('.', what);
    // In "PauseWindow.btn_quit" the first part is a window, so the rest is the path. In
    // "list[2].btn_buy" it is none, so the whole text is a path in the window named last. A window
    // named here stays the last one for later steps.
    const std::optional<PanelName> named = WindowNamed(name);
    sitting.window = named.value_or(sitting.window);
    sitting.player.Tap(sitting.window, named ? rest : what);
}

void PlayMission(Sitting& sitting, const std::string& id) {
    sitting.player.StartMission(id);
    sitting.player.RunFrames(2); // a fight takes no key in its first frame
    // Asked only after the frames above have run, since the answer depends on which panel is on
    // the screen by then.
    sitting.window = ScriptedPlayer::Sees(PanelName::CameraFightPanel) ? PanelName::CameraFightPanel
                                                                       : PanelName::FightingPanel;
}

void ShowBriefing(Sitting& sitting, const std::string& id) {
    sitting.player.LoadMission(id);
    // Remembers the window while waiting for it, so that a following tap needs no window name.
    sitting.player.AwaitWindow(sitting.window = PanelName::MissionBiefingPanel);
}

void LookAt(Sitting& sitting, const std::string& pixel) {
    std::istringstream words(pixel);
    glm::vec2 place;
    if (!(words >> place.x >> place.y))
        throw std::invalid_argument("look: expected a pixel, \"640 360\"");
    if (!MissionCtrl::IsSniping())
        throw std::invalid_argument("look: no fight runs; a window is left by `tap` or `press`");
    // The player wants a share of the picture, not a pixel: 640 360 in a picture of 1280 by 720
    // becomes 0.5 and 0.5.
    sitting.player.LookAt(place / glm::vec2(sitting.order.size));
}

bool TellsResult(std::string_view window) {
    // Result windows whose names end in neither of the two suffixes below; a new one of that kind
    // has to be listed here, or win and lose would not notice it.
    static const std::set<std::string_view> others{"ActivityRandomWindow", "AirDropWindow",
                                                   "GambleQuitWindow", "PvpAccomplishWindow"};
    return window.ends_with("SuccessWindow") || window.ends_with("FailedWindow") || others.contains(window);
}

/// In whichever window the mode has for it.
bool ShowsResult(Sitting& sitting) {
    for (const auto& [window, type] : WindowClasses())
        if (TellsResult(NameOf(window)) && ScriptedPlayer::Sees(window)) {
            // The result becomes the window named last, so a tap after win or lose reaches it
            // whichever window the mode chose.
            sitting.window = window;
            return true;
        }
    return false;
}

void WinMission(Sitting& sitting, const std::string&) {
    // The condition does more than look: each check that finds no result also pushes the game on,
    // with HurryFight while a fight runs and with GoOn otherwise.
    sitting.player.Wait("the victory", [&] {
        if (ShowsResult(sitting))
            return true;
        MissionCtrl::IsSniping() ? HurryFight(sitting.player) : GoOn(sitting.player);
        return false;
    });
}

void LoseMission(Sitting& sitting, const std::string& why) {
    // The word is looked up before the player loses, so a wrong reason throws and leaves the
    // mission as it was.
    sitting.player.Lose(Required(MemberOf<MissionFailType>(why), "'" + why + "' is no MissionFailType"));
    sitting.player.Wait("the result", [&] { return ShowsResult(sitting); });
}

// --- Things on an empty stage

World& ClearStage(Sitting& sitting) {
    // The start panel would otherwise stay in front of the stage. Frames run after it is hidden
    // and before the world is handed to the caller.
    if (ScriptedPlayer::Sees(PanelName::StartPanel))
        ScriptedPlayer::Windows().HidePanelNew(PanelName::StartPanel, {}, true);
    sitting.player.RunFrames();
    return ScriptedPlayer::GetWorld();
}

void Present(Sitting& sitting, SceneObject& object) {
    // The turn has to come before Subject::Around, which measures the points in world space and
    // would otherwise frame the old pose. With an eye given by the order, the object keeps its own
    // direction.
    if (!sitting.order.from) // the sun stands behind us, so it has to turn its face
        object.place.Turn({0, 180, 0}, Space::World);
    sitting.subject = Subject::Around(object);
    sitting.player.Run(0.1);
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart); // and people walk
}

void ShowScene(Sitting& sitting, const std::string& name) {
    World& world = ClearStage(sitting);
    world.templates.GetScene(name);
    world.scenes.Load(name);
    sitting.player.Wait("the scene " + name, [&] { return world.scenes.IsLoaded(name); });
    sitting.player.Run(0.1);
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
    // A scene with a camera of its own is left to it. One without gets the default Subject, a ball
    // of radius 24 around the origin, and this makes Play add a camera.
    if (world.FindAll<picture::Camera>().empty())
        sitting.subject.emplace();
}

void ShowTemplate(Sitting& sitting, const std::string& name) {
    World& world = ClearStage(sitting);
    Present(sitting, world.Clone(world.templates.Get(name)));
}

void ShowModel(Sitting& sitting, const std::string& name) {
    // One name serves twice, for the new object and for the model it loads; the settings of the
    // order go to the model.
    SceneObject& object = ClearStage(sitting).Create(name);
    object.Add<picture::ModelRenderer>().SetModel(name, sitting.order.settings);
    Present(sitting, object);
}

} // namespace

// The table is static and never changes, so the returned pointer stays good for the rest of the
// program.
const Verb* Verb::Find(std::string_view word) {
    using Word = const std::string&;
    // Entries marked false take no word, and ReadOption then leaves the next word of the command
    // line to be read as a step or option.
    static const std::map<std::string_view, Verb> verbs{
        {"after", {[](Sitting& sitting, Word seconds) {
             sitting.player.Run(Required(ReadNumber<float>(seconds), "after: expected seconds"));
         }}},
        {"away", {[](Sitting& sitting, Word minutes) {
             sitting.player.Skip(
                 std::chrono::minutes(Required(ReadNumber<int>(minutes), "away: expected minutes")));
         }}},
        {"briefing", {ShowBriefing}},
        {"look", {LookAt}},
        {"lose", {LoseMission}},
        {"mission", {PlayMission}},
        {"model", {ShowModel}},
        {"names", {WriteNames, false}},
        {"photograph", {[](Sitting& sitting, Word person) { sitting.player.Photograph(person); }}},
        {"press", {[](Sitting& sitting, Word key) { sitting.player.Press(key); }}},
        {"scene", {ShowScene}},
        {"return", {[](Sitting& sitting, Word date) {
             // The flag for beginners' help is set again after the restart, as the constructor did
             // for the first start.
             sitting.player.RestartAt(date);
             TestNeed::Instance()->noGuid = sitting.order.isTaught;
             sitting.player.Run(1);
         }}},
        {"shoot", {[](Sitting& sitting, Word person) { sitting.player.Shoot(person); }}},
        {"snap", {[](Sitting& sitting, Word file) { sitting.player.SavePicture(file, sitting.order.size); }}},
        {"tap", {TapChild}},
        {"template", {ShowTemplate}},
        {"win", {WinMission, false}},
        {"window", {ShowWindow}}};
    const auto found = verbs.find(word);
    return found == verbs.end() ? nullptr : &found->second;
}

// The save is itself a list of phrases: language de with "5000 coins" gives "speaks de,5000
// coins". The order is kept by reference, so it has to outlive the Sitting.
Sitting::Sitting(const Order& wanted, const std::string& language)
    : order(wanted), player({.save = "speaks " + language + "," + wanted.given,
                             .date = wanted.date.empty() ? Beginning().date : wanted.date}) {
    TestNeed::Instance()->noGuid = wanted.isTaught;
}

void Sitting::Play() {
    // The lookup is not checked for null, because ReadOption makes steps only of words that
    // Verb::Find knows.
    for (const auto& [verb, what] : order.steps)
        Verb::Find(verb)->play(*this, what);
    // A closing "after" has already said how long to wait, and while the start panel is still the
    // window, no step has opened another.
    if (order.steps.back().verb != "after" && window != PanelName::StartPanel)
        player.Run(1); // windows come in
    World& world = ScriptedPlayer::GetWorld();
    if (!order.time.empty())
        world.Create("Light").Add<picture::SceneLight>().SetTime(order.time);
    // An eye without a subject falls back on the default Subject, whose middle, the origin, is
    // looked at unless the order says where to look.
    if (subject || order.from)
        subject.value_or(Subject()).AddCamera(world, order);
}
