#pragma once

#include <string_view>

// Places in the lists of sounds, which the audio manager holds.

/// What windows play.
enum class UISound {
    Click,
    Cancel,
    ChangeLevel,
    GunUp,
    ChangeRegion,
    GunEquiped,
    Win,
    Fail,
    Set,
    Alert,
    MissionStart,
    Slider,
    CountDown,
    PvpStart,
    RankUp,
    Reward,
    Boss,
    CardTurn,
    CardBlue,
    CardPurple,
    CardGold,
    SpinLoop,
    SpinStop,
    BoxOpen,
    LuckDraw,
    LuckDrawBg,
    JackpotReward,
    ClickWarning,
    LockSound,
    SelectAgentCard,
    CardColseSound,
    SelectAmrorSound,
    RacingPauseCountDown,
    RacingUICountDown,
    GambleNormalReward,
    GambleSuperReward
};

/// What missions play.
enum class GameSound {
    HitNpc,
    BulletFly,
    PropDrop,
    PropHitGround,
    HitItem,
    Electric,
    DianxiangBomb,
    YoutongBomb,
    RifleShoot,
    PistolShoot,
    SniperShoot,
    CountDown,
    PlayerDie,
    HitTarget,
    KillAI,
    Minus,
    TargetScore,
    TimeOver1,
    TimeOver2,
    CarDriving,
    GasBroke,
    WalkSound,
    HalloWeenRPGSound,
    CarNormal,
    CarBurst,
    RecoverSpeed,
    ZombieHited_1,
    ZombieHited_2,
    ZombieHited_3,
    ObstacleHited_1,
    ObstacleHited_2,
    ObstacleHited_3,
    CarLand,
    TiaoTai,
    ChaseZombieAtk,
    ChaseZombieHited,
    GambleHitTarget,
    GambleHitDead
};

std::string_view NameOf(UISound sound); ///< empty for a number that is no sound
std::string_view NameOf(GameSound sound);
