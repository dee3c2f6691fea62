#pragma once

#include "core/PanelName.h"
#include "core/Types.h"
#include "core/settings/ConstsHelper.h"

#include <optional>
#include <span>

/// Above whose heads: nobody's but those of team-mates, also the bosses', or everybody's.
enum class HealthBars { None, Few, All };
/// What is dealt before a mission.
enum class CardHand { None, Weapons, Mixed };
/// For what the player's gear counts: nothing, his health, or attack and defence too.
enum class GearUse { None, Health, All };
/// Places in AudioManager::gameMusicList. `Day` stands for both lights.
enum class FightMusic { Night, Day, Candy, Racing, None };

/// In what the modes differ, so that nobody has to ask which one it is. A new question is a line here with
/// the usual answer, and a word in the rows of ModeRules.cpp that answer otherwise. What a mode has to work
/// out (texts, the reason of a loss, the reward) it answers through the virtual operations of its
/// MissionCtrl.
struct ModeRules {
    /// Of the mode that is being played. A story level that is played with the camera has a row of its own.
    static const ModeRules& Current();
    static const ModeRules& Of(MissionType mode);

    // The way in and out.
    bool canPause = true;
    std::optional<int> restartPrice = 0; ///< energy, from the pause; nothing: it cannot be begun anew there
    bool isFree = false;                 ///< no energy is asked, however often it is begun
    PanelName quitsTo = PanelName::NewChoosePanel; ///< from the pause, or when it was won or lost
    std::span<const PanelName> fightsIn{};         ///< the windows that a restart hides
    std::optional<int> choiceTab{};    ///< on which the choice of modes opens afterwards; nothing: as it was
    std::optional<PageType> winPage{}; ///< by which logs know the result
    bool hasTitle = true;              ///< the fight shows it
    bool hasHint = false;              ///< the briefing offers it
    bool hasUpgrade = false;           ///< a loss offers it
    bool paysCandy = false;            ///< beside the reward, which no film doubles

    // What is played.
    bool hasLevel = false;   ///< a row of the mission table, which also leads on after a win
    bool isCampaign = false; ///< a story or special mission
    bool isStory = false;    ///< one level of the story after the other
    bool isRun = false; ///< of the agent: station after station, with cards, drops, and enemies that grow
    bool isGunLevel = false; ///< of the campaign: kills pay, and a new player is guided after a loss

    // What goes with it.
    CardHand hand = CardHand::None;
    bool takesCard = false; ///< a chosen one, or a lent weapon, counts
    FightMusic music = FightMusic::Day;
    std::string_view levelWord = "MissionPrefab"; ///< by which the log complains that there is none

    // People.
    HealthBars healthBars = HealthBars::None;
    bool hasOutlines = false;  ///< around friends and enemies
    bool showsDamage = false;  ///< as a number that rises from them
    bool holdsFire = false;    ///< nobody shoots before the fight runs
    bool clearsGround = false; ///< what people drop vanishes after a while
    float tracerSeconds = 0;   ///< for which their shots are seen; 0: as authored

    // The player and his weapon.
    struct Loan { ///< the window that lends a weapon for the mission
        std::string_view page = "story", picture = "AgentRpg";
        int film = 0;         ///< that pays for it; 0: it is always free
        bool isForced = true; ///< when it is free
    } loan{};
    std::string_view weapon{};      ///< that everybody gets there; empty: his own
    bool hasWeapon = true;          ///< which counts there
    GearUse gear = GearUse::None;   ///< the bars grow with it
    bool isClipEndless = false;     ///< whatever is in hand
    bool isShotFelt = false;        ///< shots frighten people; rockets lock onto them, and hurt all around
    bool showsWeaponAtOnce = false; ///< before the fight runs
    bool turnsAround = false;       ///< as far as he likes, and not as the level allows
    bool killCameraWins = true;     ///< its end is the victory; else the fight goes on
    float fieldOfView = ConstsHelper::FOVDefault; ///< with the scope down
};
