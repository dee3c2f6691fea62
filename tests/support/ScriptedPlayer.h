#pragma once

#include "core/PanelName.h"
#include "engine/ui/objects/Group.h"
#include "engine/world/World.h"

#include <any>
#include <chrono>
#include <filesystem>

class FairyUIBase;
class FairyUIManager;
class Game;
class NpcController;
struct PhotoElement;
enum class ItemType;
enum class MissionFailType;

/// How a player's first program begins.
struct Beginning {
    std::string save = "";                    ///< what `Give` understands; empty: a new player
    std::string date = "2026-05-13 10:00:00"; ///< a Wednesday without a festival
    std::uint64_t seed = 1;
    int framesPerSecond = 60;
    bool isClockSynchronised = true; ///< else the game may doubt its date
};

/// Plays the whole game as somebody with a mouse does, on a machine of his own: English, with an
/// empty disk. He begins at the title. What he waits for in vain he throws as std::runtime_error.
///     ScriptedPlayer player({.save = "passed up to 1-1, 5000 coins, owns weapon 103"});
///     player.StartMission("Main_01_02");
///     player.Shoot("Pim Sorrel");
///     player.Tap(PanelName::SuccessWindow, "btn_next");
class ScriptedPlayer {
public:
    explicit ScriptedPlayer(const Beginning& beginning = {});
    ~ScriptedPlayer();

    // --- The program. After a new start, whatever was taken from the game before is gone.
    void Begin(const Beginning& beginning);     ///< anew, on an empty disk
    static void Give(std::string_view phrases); ///< "passed up to 1-14, 0 energy": see main/given/Give.cpp
    /// Ends the program and starts it so much later.
    void Restart(std::chrono::seconds away = {}, const std::function<void()>& meanwhile = {});
    void RestartAt(std::string_view date); ///< "2026-10-31 08:00:00", or a day alone
    Game& GetGame() const;
    static World& GetWorld() { return World::Current(); }
    static int Count(ItemType item); ///< how many he has

    // --- Time
    void Run(double seconds);
    void RunFrames(int frames = 1);
    void Wait(const std::string& what, const std::function<bool()>& done, double longest = 60);
    void Skip(std::chrono::seconds time);     ///< in one frame, as when the machine sleeps: `Skip(24h)`
    void Minimise(std::chrono::seconds time); ///< and comes back

    // --- Windows. A path names a child: "btn_buy", "com_info.text_title", "list_offers[7].btn_buy". Lists
    // are scrolled to the cell.
    static FairyUIManager& Windows();
    void Show(PanelName window, std::any payload = {}); ///< in place of the title
    static bool Sees(PanelName window);
    static bool Sees(PanelName window, std::string_view path);
    void AwaitWindow(PanelName window);
    void AwaitGone(PanelName window);
    bool CanTap(PanelName window,
                std::string_view path) const; ///< it shows, is enabled, not covered, and not new
    void Tap(PanelName window, std::string_view path, int times = 1); ///< as soon as he can; in one frame
    void TapAt(glm::vec2 point); ///< now, on whatever stands there; takes four frames
    void TapAt(const ui::Object& object);
    void Drag(PanelName window, std::string_view path, glm::vec2 way); ///< points, to the right and down
    static std::string TextOf(PanelName window, std::string_view path);
    static bool IsOnPage(PanelName window, std::string_view controller, std::string_view page);
    /// Also a controller or a transition; without a path the whole window.
    template <class T = ui::Object> static T& Child(PanelName window, std::string_view path = "") {
        if constexpr (std::derived_from<T, ui::Object>)
            return dynamic_cast<T&>(ChildAt(window, path));
        else
            return OwnerAt(window, path).Get<T>(path.substr(path.rfind('.') + 1));
    }
    template <class T = FairyUIBase> static T& WindowOf(PanelName window) {
        return dynamic_cast<T&>(Built(window));
    }
    /// Only these frames are drawn, for one costs a hundred times as much. Needs no display.
    void WhileDrawing(glm::ivec2 size, const std::function<void()>& act);
    /// The screen as it is three frames from now, as a PNG.
    void SavePicture(const std::filesystem::path& file, glm::ivec2 size = {1280, 720});

    // --- Films
    void WatchFilm(); ///< waits for one, and for its end; that takes a few frames only

    // --- Keys, by their names in content/input.txt
    void Press(std::string_view key, double seconds = 0); ///< and lets it go
    void Type(std::string text);

    // --- Missions. Where people stand he asks, as a player sees it.
    void LoadMission(std::string_view id);  ///< any row of any mode, for nothing; until the loading is over
    void StartMission(std::string_view id); ///< the same, and on into the fight
    void StartGame();                       ///< from the title into the fight
    void AwaitFight();                      ///< through loading and briefing
    void Win();                             ///< hands in the result without a shot
    void Lose(MissionFailType why);
    static NpcController& Person(std::string_view name);
    /// Follows this one through the open scope until a bullet would hit nobody else, and fires.
    void Shoot(std::string_view name);
    void ShootThrough(std::string_view name); ///< when somebody else stands in the line, too
    void ShootAt(glm::vec3 place);
    /// Moves the mouse until what stands there in the picture is in its middle. Shares, from the top left.
    void LookAt(glm::vec2 share);
    /// With the camera: follows this one until he is wanted, presses, and waits until the picture is put
    /// away.
    void Photograph(std::string_view name);
    /// The same for one subject that is open now; false when it was not to be had within that time.
    bool Photograph(const PhotoElement& subject, double longest);
    /// Keeps the open scope on a point that may move, and fires when he is on it and the moment has come.
    /// False when the time or the fight is over before.
    bool Track(const std::function<glm::vec3()>& aim, const std::function<bool()>& isMoment, double longest);
    static glm::vec3 ChestOf(const NpcController& person);
    static glm::vec3 HeadOf(const NpcController& person);
    /// Whom a bullet would hit that flies through the second point.
    static std::vector<const NpcController*> InLine(glm::vec3 from, glm::vec3 through);
    /// Whether it would hit that part of something, perhaps behind people.
    static bool Reaches(glm::vec3 from, glm::vec3 through, const SceneObject& part);

private:
    struct Computer;
    struct Program;

    void Start(Date date);
    /// On his way to a button of the success window he takes the free part.
    void PassPartOffers();
    static FairyUIBase& Built(PanelName window);
    static ui::Object& ChildAt(PanelName window, std::string_view path);
    static ui::Group& OwnerAt(PanelName window, std::string_view path);

    std::unique_ptr<Computer> computer_;
    std::unique_ptr<Program> program_;
};
