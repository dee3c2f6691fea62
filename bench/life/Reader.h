#pragma once

#include "gameplay/missions/MissionCtrl.h"
#include "life/Diary.h"
#include "life/Fingers.h"
#include "support/ScriptedPlayer.h"

#include <set>

/// A mode beside the story, and where to press on the way to it, from the map on.
struct Mode {
    struct Step {
        PanelName window;
        std::string path;
    };
    const char* name;
    bool (*isOpen)();
    std::vector<Step> (*door)();
};

/// Of these he shoots the targets himself. The others he is given, and those that he has lost once.
inline constexpr std::array RifleLevels{"Main_01_01", "Main_01_02", "Main_01_03", "Main_02_07",
                                        "Main_03_01", "Main_04_01", "Main_05_01", "Main_06_01",
                                        "Main_07_02", "Main_08_05", "Main_09_01", "Main_10_01"};
inline constexpr const char* WithRifle = "levels with the rifle";

/// Plays through the real windows. He does what hand and tips ask for, buys what a level wants, sleeps when
/// his energy is used up, and leaves every window again. A victory that pays nothing is a fault.
class Reader {
public:
    /// With a folder, each of his deeds is kept as a picture.
    Reader(std::string name, const Beginning& beginning, std::string pictures = "")
        : name_(std::move(name)), diary_(name_), player_(beginning), pictures_(std::move(pictures)) {}

    bool isCurious = false; ///< looks behind every door that was not there before

    void WinStory(int chapter, int level); ///< up to that one
    void Win(const Mode& mode);            ///< once, from its door to its reward and back
    void Sleep();                          ///< and starts the game anew on the next day
    void Fault(const std::string& what) { diary_.Fault(what); }
    bool IsStuck() const { return isStuck_; } ///< for good: he does nothing more
    int Won(const std::string& what) const { return won_.contains(what) ? won_.at(what) : 0; }
    int Report() const; ///< what he has won, in one line; answers how many faults he met

private:
    void PlayUntil(const std::string& aim, const std::function<bool()>& isDone);
    void Act();
    void FollowHand(ui::Object& target);
    void Fight();
    bool FollowDoor(PanelName window);
    PanelName Topmost() const;

    // What he does anywhere.
    void Did(const std::string& what);
    void Leave(PanelName window);
    void Press(ui::Object& object, const std::string& name);
    bool Press(PanelName window, std::string_view path);
    bool PressAny(PanelName window, std::initializer_list<const char*> paths);
    bool OpenNewDoor(PanelName window);

    // Windows that he knows. False when there is nothing to do in one.
    bool TakePay(PanelName window, const char* button);
    bool ChooseLevel();
    bool Upgrade();
    bool BuyWeapon();
    bool ChooseGear();
    bool UpgradeGear();
    bool ComeBackLater();
    using Habit = bool (*)(Reader& reader);
    static const std::map<PanelName, Habit>& Habits();

    const std::string name_;
    Diary diary_;
    ScriptedPlayer player_;
    const Date begin_ = player_.GetWorld().clock.date;
    const std::string pictures_;
    int pictured_ = 1000; ///< so that they stand in their order

    const Mode* mode_ = nullptr; ///< that he is after
    std::size_t step_ = 0;       ///< of its door
    Ref<MissionCtrl> fight_;     ///< the last one
    int purse_ = 0;              ///< when it began
    bool isShot_ = false, hasLost_ = false, isPaid_ = false;
    std::map<std::string, int> won_;

    std::string next_; ///< level of the story
    int deeds_ = 0;    ///< since the last victory
    bool isStuck_ = false;
    bool isWeak_ = false; ///< nothing can be bought that would help with the next level
    std::set<std::string> doors_;
    std::map<std::string, int> led_; ///< by the hand, to buttons of that name
    std::map<PanelName, int> visits_;
    std::size_t slot_ = 0; ///< of the clothes, to be looked at next
};
