#pragma once

#include "gameplay/pvp/PvpMatchCtrl.h"

class PvpSoloVirtualPlayerCtrl;

/// A duel: rounds of one kill, until somebody has two points. Each round begins at other places that see each
/// other, after a briefing.
class PvpSoloCtrl : public PvpMatchCtrl {
public:
    static constexpr int targetKillNum = 2;
    static inline Ref<PvpSoloCtrl> Instance;

    /// Where the player can stand, and the places of the other one that he sees from there. The build works
    /// them out.
    struct SelfElement {
        Ref<SceneObject> bornPoint;
        std::vector<Ref<SceneObject>> relationPointList;
        const FieldList& Fields() const;
    };
    std::vector<SelfElement> selfElementList; ///< authored

    Ref<PvpSoloVirtualPlayerCtrl> otherCtrl; ///< the same one in all rounds
    int selfKillNum = 0, otherKillNum = 0;   ///< points

    void OtherDied(HitPos pos);
    void SelfDied() override;

    // For developers: the match ends here.
    void OnSelfWin();
    void OnOtherWin();

    PvpMode Mode() const override { return PvpMode::Solo; }
    std::vector<PlayerRecord> GetRecords(PvpCamp side) const override;
    int GetKills(PvpCamp side) const override { return side == PvpCamp::Allied ? selfKillNum : otherKillNum; }
    bool IsWin(PvpCamp side) const override;
    int GetScore(PvpCamp side, int place) const override;
    int GetPlaceReward(const PvpRankEntity& rank) const override;
    bool CheckShotTarget(const NpcController&) const override { return true; }

    void OnCreated() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    void InitPlayers() override;
    void BeginFight() override;
    void CountLastHit() override;
    int GetPenalty(const PvpRankEntity& rank) const override;
    PlayerRecord SelfRecord() const override { return GetRecords(PvpCamp::Allied).front(); }

private:
    void PlaceOther(const SceneObject& point);
    void Record(bool selfScored); ///< once in a round, whoever else falls
    void InitNextRound();
    int GetScoreIndex(PvpCamp side) const;
    static int ScoreIndex(int own, int others); ///< 2:0, 2:1, 1:2, 0:2
    /// What such a result adds to the score or takes from it, however it came about.
    static int ScoreFor(const PvpRankEntity& rank, int result);

    bool isRecord_ = false;
};
