#pragma once

#include "gameplay/missions/MissionCtrl.h"
#include "rules/pvp/Player.h"

class PvpPlayerCtrl;
struct PvpAIEntity;
struct PvpRankEntity;
struct WeaponData;

/// Somebody's line on the scoreboard.
struct PlayerRecord {
    std::shared_ptr<::Player> player;
    PvpCamp camp = PvpCamp::Enemy;
    int killNum = 0, dieNum = 0;
};

/// What duels and team matches share: the player and his new lives, the way from the briefing into the fight,
/// the result, and that whoever leaves has lost. The player and his team-mates are `Allied`.
class PvpMatchCtrl : public MissionCtrl {
public:
    static PvpMatchCtrl* Current(); ///< null outside matches

    Ref<PvpPlayerCtrl> selfCtrl;        ///< of the current life
    std::shared_ptr<WeaponData> weapon; ///< with which all his lives fight; empty before the first
    int headShootNum = 0;               ///< the player's kills by the head, which the result pays for
    int selfReliveNum = 0;              ///< how often he has come back; in a duel, rounds

    virtual PvpMode Mode() const = 0;
    virtual std::vector<PlayerRecord> GetRecords(PvpCamp side) const = 0; ///< the best first
    virtual int GetKills(PvpCamp side) const = 0;
    virtual bool IsWin(PvpCamp side) const = 0;
    virtual int GetSelfRank() const { return 1; } ///< the player's place in his team, from 1
    /// How the result moves the score of a place, from 1.
    virtual int GetScore(PvpCamp side, int place) const = 0;
    int GetSelfScore() const { return GetScore(PvpCamp::Allied, GetSelfRank()); }
    virtual int GetPlaceReward(const PvpRankEntity& rank) const = 0; ///< tokens

    /// Hits count only now.
    bool IsFighting() const { return CurMissionState() == MissionState::Sniping && !isEnd_; }
    virtual void SelfDied() = 0;

    std::string GetMissionID() const override { return "Pvp_01_01"; }
    bool CheckNightScene() const override;
    void OnFirstFrame() override;
    void OnPaused(bool paused) override;
    void MissionStateChangedCallback(MissionState old, MissionState current) override;

protected:
    virtual void InitPlayers() = 0;
    virtual void BeginFight() = 0;                               ///< the windows stand
    virtual int GetPenalty(const PvpRankEntity& rank) const = 0; ///< for leaving
    virtual PlayerRecord SelfRecord() const = 0;

    /// A new life there, in place of the old one.
    void MakeSelf(const SceneObject& point);
    void End(bool won);            ///< the result opens soon after
    virtual void CountLastHit() {} ///< somebody has fallen, and a camera still shows it
    bool IsLeft() const { return isLeft_; }

    static int Entry(std::string_view list, int index);            ///< of "30|25|-2"; 0 when there is none
    static int Entry(std::string_view lists, int list, int index); ///< of "30|25,-2|-4"
    static PvpAIEntity GetMind(PvpMode mode, PvpCamp side, int level);

    Ref<SceneObject> othersContainer_;

private:
    void Begin();
    void ShowBriefing();
    void Settle();

    Ref<SceneObject> selfContainer_;
    bool isEnd_ = false;     ///< decided
    bool isSettled_ = false; ///< paid, and on the board
    bool isLeft_ = false;    ///< the player has gone, and it stands still for good
};
