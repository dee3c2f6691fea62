#pragma once

#include "gameplay/missions/MissionCtrl.h"

class EffectController;

/// A round of the candy defence. Thieves come in waves, take presents from the heap and run. Who is shot on
/// his way out gives back what he took, and who gets away keeps it; a guest that is shot costs presents, too.
/// The round ends with its time, or when no present is left to be seen, and always pays what is left. The
/// scripts of the thieves tell what they do: `NpcSteal`, `ReachEndPoint`.
class TowerDefenseCtrl : public MissionCtrl {
public:
    static inline Ref<TowerDefenseCtrl> Instance;

    enum class SpawnType {
        Steal,
        Arrived
    }; ///< what all living thieves have done when the next wave may come

    // Authored, beside `missionTime`.
    int totalScore = 30; ///< presents at the beginning
    /// The patterns of the thieves, of which a wave takes each at most once: at least `maxNpcCount`.
    std::vector<Ref<NpcController>> templateNpcList;
    std::vector<Ref<NpcController>> nonTargetNpcList; ///< the guests
    int maxWave = 10;
    int minNpcCount = 1, maxNpcCount = 5; ///< in a wave
    float spawnInterval = 5;              ///< seconds from the moment when it may come
    int stealScore = 5, errorScore = 1;   ///< what a theft takes, and what a guest costs
    SpawnType spawnType = SpawnType::Steal;
    bool initAllNpcHp = true; ///< any hit is deadly

    int ShowScore() const override { return showScore_; } ///< what lies there now
    int RealScore() const { return realScore_; }          ///< less only what has got away
    int CurWave() const { return curWave_; }

    std::string GetMissionID() const override;
    Info GetInfo() const override {
        return {"chrisevent_title", "chrisevent_desc", "model://portrait/portraits/SweetTooth",
                "chrisevent_thief"};
    }
    bool CheckKillTarget(const NpcController& npc) const override;
    void SetBaseReward(Settlement& settlement) const override;
    void AddRewardLines(Settlement& settlement) const override;
    void RegisterWin() const override;
    void HandleNotifEvent(const EventsManager::Thrown& event) override;
    void MissionStateChangedCallback(MissionState old, MissionState current) override;
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    struct NpcStatus {
        Ref<NpcController> npcCtrl;
        bool steal = false; ///< he carries presents, and this above his head
        Ref<EffectController> stealEmoji{};
        bool arrived = false;
    };

    void Brief();
    void BeginFight();
    void ShowSettlementWindow(bool isWin);
    void TowerEnd();

    void SpawnNpc();
    bool CanNextWaveFollow() const;
    NpcStatus* StatusOf(const NpcController& npc);
    static void HideMark(NpcStatus& thief);
    void Steal(NpcStatus& thief);
    void Arrive(NpcStatus& thief);
    void ThiefDied(NpcStatus& thief);
    void GuestDied();
    void SetShowScore(int presents);
    void SetRealScore(int presents) { realScore_ = std::max(presents, 0); }

    std::vector<NpcStatus> npcStatusList_;
    int showScore_ = 0, realScore_ = 0, curWave_ = 0;
    float spawnTimer_ = 0;
    bool ready2Spawn_ = false, isEnd_ = false;
};

constexpr auto NamesOf(TowerDefenseCtrl::SpawnType) {
    return std::to_array<std::string_view>({"Steal", "Arrived"});
}
