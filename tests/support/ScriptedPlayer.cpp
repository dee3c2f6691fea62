/*
 * Runs the real game under a test's control and moves its time by hand. Computer holds what
 * survives a restart, such as the folder, the seed and the frame length; Program holds the game,
 * its preferences and its window, and is replaced by each Start. Time passes only when a method
 * steps the world, and the date that the machine tells is counted from the world's clock, so a
 * test doesn't depend on the real one.
 */
#include "support/ScriptedPlayer.h"

#include "core/PanelName.h"
#include "engine/base/DateText.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/picture/Renderer.h"
#include "engine/window/Window.h"
#include "host/HostService.h"
#include "main/Game.h"
#include "main/given/Give.h"
#include "rules/economy/ItemManager.h"
#include "support/TemporaryFolder.h"

namespace {

constexpr glm::ivec2 UsualScreen{1280, 720};

Date DateOf(std::string_view text) {
    if (const std::optional<Date> date = ReadDate(text))
        return *date;
    throw std::invalid_argument("'" + std::string(text) + "' is no date");
}

} // namespace

/// What outlasts a restart.
struct ScriptedPlayer::Computer {
    explicit Computer(const Beginning& beginning)
        : seed(beginning.seed), frameLength(1.0 / beginning.framesPerSecond),
          isClockSynchronised(beginning.isClockSynchronised) {
        Machine::This() = {"en", 8192, 2048};
        picture::SetScreenSize(UsualScreen);
    }
    ~Computer() { Machine::This() = real; }

    const TemporaryFolder home;
    // Read before the constructor's body overwrites the machine, and put back by the destructor.
    const Machine real = Machine::This();
    const std::uint64_t seed;
    const double frameLength; ///< seconds
    const bool isClockSynchronised;
};

struct ScriptedPlayer::Program {
    explicit Program(std::uint64_t seed) : game(seed) {
        preferences.SetText("UID", std::string(32, '7')); // his account has the same number in every run
    }

    Preferences preferences{Folders::Saves() / "preferences"};
    // Stands before the game, and the renderer after it, so that at the end the renderer goes
    // first, then the game, then the window.
    std::optional<window::Window> window; ///< from the first picture on, as the renderer
    Game game;
    std::optional<picture::Renderer> renderer;
};

ScriptedPlayer::ScriptedPlayer(const Beginning& beginning) { Begin(beginning); }
ScriptedPlayer::~ScriptedPlayer() = default;

// --- The program

void ScriptedPlayer::Begin(const Beginning& beginning) {
    program_.reset();
    // The old computer must be gone before the new one is made. Otherwise the new one would
    // remember the changed machine as the real one, and the old destructor would then undo the new
    // settings.
    computer_.reset();
    computer_ = std::make_unique<Computer>(beginning);
    Start(DateOf(beginning.date));
    // Needs a running game, so it follows the start.
    Give(beginning.save);
}

void ScriptedPlayer::Start(Date date) {
    program_.reset();
    // Set before the game is built, which may ask for the time at once. A start at 10:00:00 with
    // 90 seconds on the world's clock gives 10:01:30.
    Machine::This().time = [date, isSynchronised = computer_->isClockSynchronised] {
        return MachineTime{date.AddSeconds(GetWorld().clock.realNow), isSynchronised};
    };
    program_ = std::make_unique<Program>(computer_->seed);
    AwaitWindow(PanelName::StartPanel);
    RunFrames(3); // the host has told the time
}

void ScriptedPlayer::Give(std::string_view phrases) { ::Give(phrases); }

void ScriptedPlayer::Restart(std::chrono::seconds away, const std::function<void()>& meanwhile) {
    // Read while the old world still exists. `meanwhile` runs when no program does: it can change
    // files, but must not ask for the world or the managers.
    const Date back = GetWorld().clock.date.AddSeconds(static_cast<double>(away.count()));
    program_.reset();
    if (meanwhile)
        meanwhile();
    Start(back);
}

void ScriptedPlayer::RestartAt(std::string_view date) { Start(DateOf(date)); }

Game& ScriptedPlayer::GetGame() const { return program_->game; }

int ScriptedPlayer::Count(ItemType item) { return ItemManager::Instance()->GetItem(item); }

// --- Time

void ScriptedPlayer::Run(double seconds) { GetWorld().Run(seconds, computer_->frameLength); }

void ScriptedPlayer::RunFrames(int frames) {
    for (int i = 0; i < frames; ++i)
        GetWorld().Step(computer_->frameLength);
}

void ScriptedPlayer::Wait(const std::string& what, const std::function<bool()>& done, double longest) {
    if (!GetWorld().RunUntil(done, longest, computer_->frameLength))
        throw std::runtime_error("waited in vain for " + what);
}

// All the time is one step: 24h arrives as a single frame of 86400 seconds.
void ScriptedPlayer::Skip(std::chrono::seconds time) { GetWorld().Step(static_cast<double>(time.count())); }

void ScriptedPlayer::Minimise(std::chrono::seconds time) {
    // Going and coming back happen at once, and the time passes in the frame after them.
    GetWorld().Pause(true);
    GetWorld().Pause(false);
    Skip(time);
}

// --- Films

void ScriptedPlayer::WatchFilm() {
    const desk::Films& films = HostService::Current()->films;
    Wait(
        "a film", [&] { return films.IsRunning(); }, 1);
    RunFrames();
    // The rest of the film is one long step, and the frames after it let the game react to the
    // end.
    GetWorld().Step(films.SecondsLeft());
    RunFrames(2);
}

// --- Keys

void ScriptedPlayer::Press(std::string_view key, double seconds) {
    if (GetGame().input.Caret()) // a text is being written
        GetGame().input.Type({input::Typing::Kind::Key, std::string(key)});
    GetGame().input.Press(key);
    // A key is held for at least one frame, even with 0 seconds, or the game would never see it
    // down. The frame after the release shows it the key up.
    Run(std::max(seconds, computer_->frameLength));
    GetGame().input.Release(key);
    RunFrames();
}

void ScriptedPlayer::Type(std::string text) {
    GetGame().input.Type({.text = std::move(text)});
    RunFrames();
}

// --- Pictures

void ScriptedPlayer::WhileDrawing(glm::ivec2 size, const std::function<void()>& act) {
    Program& program = *program_;
    if (!program.window) {
        // Comes before the window is made. The 0 keeps a driver that the environment has already
        // chosen.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        program.window.emplace("Still Air", size);
        program.renderer.emplace(GetWorld());
    }
    // The window is kept between calls, so each call sets its size anew.
    program.window->SetSize(size);
    picture::SetScreenSize(size);
    picture::Quality quality = picture::Quality::Levels().back();
    quality.softwarePixels = 0;
    program.renderer->SetQuality(quality);
    program.game.root.BeginDrawing();
    act();
    program.game.root.PauseDrawing();
}

void ScriptedPlayer::SavePicture(const std::filesystem::path& file, glm::ivec2 size) {
    std::vector<std::uint8_t> png;
    WhileDrawing(size, [&] {
        // The screen is read inside the callback, while frames are still drawn.
        RunFrames(3);
        png = picture::ReadScreen().Png();
    });
    WriteFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
}
