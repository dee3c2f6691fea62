#pragma once

#include "app/ui/PanelAction.h"
#include "core/TSingleton.h"

#include <functional>
#include <vector>

class FairyUIBase;
enum class MissionState;

/// What comes by itself: lessons, tips and offers that nobody has asked for. The windows say which ones there
/// are; when they come is decided here, for all of them:
/// - when nothing else is open. A briefing or the reason of a loss is read first, and brings them with the
///   press that leads on;
/// - one between two fights. What had no turn is asked again when its window next shows;
/// - one with a price only when the player can pay it.
class Interruptions : public TSingleton<Interruptions> {
public:
    struct Interruption {
        std::function<bool()> open;  ///< answers whether it was due, and came
        int diamonds = 0;            ///< its price; 0: it comes to anybody
        bool isFollowedHere = false; ///< so the press that brought it leads no further
    };

    /// Above this window, in the next frame: the first one that may come. A press that leads on gives `next`.
    /// Then it comes at once, and `next` follows when it has gone, or when there is none. All of it is
    /// dropped when the window goes before.
    void Come(FairyUIBase& window, std::vector<Interruption> each, PanelAction next = {});
    /// For a screen that leads elsewhere by itself. It counts as one.
    bool TakeTurn() { return !std::exchange(hadTurn_, true); }

    void OnCreated() override;
    void OnFrame() override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void GoOn();
    bool OpenFirst();

    Ref<FairyUIBase> window_;
    std::vector<Interruption> waiting_;
    PanelAction next_;
    bool hadTurn_ = false; ///< since the last fight
};
