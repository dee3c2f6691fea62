#pragma once

#include "gameplay/pvp/PvpMatchCtrl.h"

#include <array>

class PvpMultiVirtualPlayerCtrl;

/// A team match, four against four, for ninety seconds and then for as long as the kills are equal. Who falls
/// comes back at a free place of his side.
class PvpMultiCtrl : public PvpMatchCtrl {
public:
    static constexpr float totalTime = 90, otTime = 10, reliveTime = 8; ///< seconds
    static inline Ref<PvpMultiCtrl> Instance;

    std::vector<Ref<SceneObject>> enemyBornPointList, alliedBornPointList; ///< authored; a lot swaps them

    float timer = totalTime; ///< what is left
    bool isOT = false;       ///< overtime

    /// Somebody alive of that side whom he sees, or nobody. One choice in four falls on the player, dead or
    /// alive.
    SceneObject* GetTarget(PvpCamp wanted, const NpcController& attacker) const;
    /// Nothing that is drawn of the place hides the other one, who may be the player.
    bool Sees(const NpcController& fighter, const SceneObject& other) const;

    void SelfDied() override;
    void OtherDied(const PvpMultiVirtualPlayerCtrl& who);
    void CountKill(const PvpMultiVirtualPlayerCtrl& killer, const ::Player& victim);
    void CountOwnKill(const ::Player& victim, HitPos pos);

    bool CanRelive() const; ///< the player waits for his return while the fight runs
    void DoMyRelive();      ///< in the next frame, instead of waiting

    void PvpEndTest(bool won); ///< for developers

    PvpMode Mode() const override { return PvpMode::Multi; }
    std::vector<PlayerRecord> GetRecords(PvpCamp side) const override;
    int GetKills(PvpCamp side) const override { return kills_[static_cast<std::size_t>(side)]; }
    bool IsWin(PvpCamp side) const override;
    bool CheckOT() const; ///< the kills are equal
    int GetSelfRank() const override;
    int GetScore(PvpCamp side, int place) const override;
    int GetPlaceReward(const PvpRankEntity& rank) const override;
    bool CheckShotTarget(const NpcController& npc) const override; ///< an enemy

    void OnCreated() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    void InitPlayers() override;
    void BeginFight() override;
    int GetPenalty(const PvpRankEntity& rank) const override;
    PlayerRecord SelfRecord() const override { return fighters_.front().record; }

private:
    struct Fighter {
        PlayerRecord record;
        Ref<PvpMultiVirtualPlayerCtrl> ctrl{}; ///< none for the player
        Ref<SceneObject> point{};              ///< nobody else comes there
        std::optional<float> waits{};          ///< seconds until he is back
    };

    void PvpEnd();
    void MakeOther(int index, const std::shared_ptr<::Player>& player);
    SceneObject* DrawPoint(PvpCamp side) const; ///< a free one, or null
    Fighter& Of(const PvpMultiVirtualPlayerCtrl& who);
    void Fell(Fighter& fighter);
    void DoRelive(float seconds);
    void Relive(Fighter& fighter);
    void RefreshHud() const;

    std::vector<Fighter> fighters_; ///< the player, then the others as PvpMgr lists them
    std::array<int, 2> kills_{};    ///< by side
};
