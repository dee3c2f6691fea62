#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "engine/base/Ease.h"
#include "engine/ui/drawing/Shapes.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

/// A reward that flies from the reward window to its counter on the status bar.
struct RewardShowItem {
    int num = 0;
    glm::vec2 startPos{0}; ///< in the reward window
    ItemType itemtype = ItemType::None;
    std::string url{}; ///< of its picture in flight
};

/// How the animations of the windows feel: seconds, points of the screen, curves. One place to tune them.
class TweenAnimationManager : public TSingleton<TweenAnimationManager> {
public:
    std::vector<RewardShowItem> showitemList; ///< wait for the status bar

    // Rewards fly to the status bar, which then counts up.
    float CreateRewardTime = 0.05f; ///< from one icon to the next
    float FirstRewardFlyTime = 0.25f, SecondRewardFlyTime = 0.45f, EndRewardTime = 0.15f;
    float RewardTextTrunTime = 0.6f;
    Ease Reward_firstFly = Ease::CubicOut, Reward_SecondFly = Ease::QuadIn;
    Ease Reward_text_firstFly = Ease::QuadOut;
    glm::vec2 weeklypowerSize{64}, weeklydiamondSize{64};
    float weeklyendFlyTime = 0.5f;

    // Points of a task fly to the pass.
    int pointnum = 8;
    float StartScale = 1.5f, createPointTime = 0.025f;
    glm::vec2 pointX{150, 190}, pointY{80, 90}; ///< to either side of the middle of the screen
    float FirstTaskPointTweenTime = 0.25f, SecondTaskPointTweenTime = 0.3f, ThirdTaskPointTweenTime = 0.15f;

    // Buff cards turn.
    float Card_Turn_Time = 0.45f, Card_Delay_time = 0.15f;

    // Damage numbers.
    int HurtNum_Normal = 26, HurtNum_IsCritical = 36; ///< sizes of the text
    ui::Colour HurtNum_NormalColor{248, 241, 227, 255}, HurtNum_IsCriticalColor{245, 139, 51, 255};
    ui::Colour strokeColor{19, 28, 39, 255};
    float HurtNum_FirstFlyTime = 0.18f, HurtNum_SecondFlyTime = 0.5f;
    Ease KillNum_show_TweenEase = Ease::BackOut;

    // What an enemy drops flies into the bag.
    float EnemyDeadDropItemShowTime = 0.3f, EnemyDeadDropFlyTime = 0.6f;
    float EnemyDeadDropItemHideTime = 0.15f, EnemyDeadDropBagShowTime = 0.4f;
    Ease EnemyDeadDropEase = Ease::CubicInOut;
    glm::vec2 DiamondSize{48}, TokenSize{48}, CoinSize{48};

    // Lengths of the bars of health and armour on a screen 1280 wide, and the values where they end to grow.
    float MinHpSize = 180, MaxHpSize = 320, MinHpValue = 100, MaxHpValue = 2000;
    float MinAmrSize = 120, MaxAmrSize = 260, MinAmrValue = 50, MaxAmrValue = 1000;

    // Bars above heads shrink with the distance: scale 1.2 close by, 0.5 at least.
    float farthest = 120, Multiple = 1.2f, minTiple = 0.5f;

    // Points that are lost in the festival's mode.
    int Tower_TextSize = 30;
    ui::Colour Tower_textColor{214, 75, 60, 255};
    float textDownValue = 60, textshowRunTime = 0.3f, textShowHideTime = 0.4f;
    Ease textDownshowType = Ease::BackOut, textDownhideType = Ease::QuadIn;

    // A weapon on offer swings.
    glm::vec3 WeaponEulerAngle{-4, 70, 0}, EndEulerAngle{-4, 115, 0};
    float rotateTime = 3;
};
