// Who comes out of a hatch, over a wall or round a corner is shot as soon as a bullet can meet him, or a
// moment later: all have to end on a floor.
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "life/Fallen.h"
#include "life/Felling.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>

namespace {

// Seconds.
constexpr double Look = 0.05, Longest = 60;
constexpr double Hidden = 1;  ///< before he comes
constexpr double Falling = 4; ///< so long the last film waits for him, unless he still rolls
constexpr double Delays[]{0, 0.1, 0.2, 0.35, 0.5, 0.8}; ///< since he can be hit

class Comer {
public:
    Comer(NpcController& who, double delay) : who_(&who), delay_(delay) {}

    void Watch(double now) {
        if (!who_ || !who_->Object().IsActive())
            return;
        if (fallen_)
            return fallen_->Watch();
        if (!who_->IsAlive())
            return;
        if (!CanBeShot(*who_))
            return;
        if (now > seen_ + Hidden)
            came_ = now;
        seen_ = now;
        if (now < came_ + delay_)
            return;
        how_ = who_->CurAnimId();
        FellFromTheRoof(*who_);
        fallen_.emplace(*who_);
        shot_ = now;
    }

    bool IsDue(double now) const { return fallen_ && now >= shot_ + Falling; }
    bool IsThere() const { return who_ && !who_->IsAlive() && who_->Object().IsActive(); }
    std::string Fault() const { return fallen_->Fault(static_cast<float>(Look)); }
    const NpcController& Who() const { return *who_; }
    std::string Told() const {
        char text[200];
        std::snprintf(text, sizeof text, "%s (%s) %.2f s after he came", who_->Name().c_str(), how_.c_str(),
                      delay_);
        return text;
    }

private:
    Ref<NpcController> who_;
    double delay_, seen_ = 0, came_ = std::numeric_limits<double>::infinity(), shot_ = 0;
    std::string how_;
    std::optional<Fallen> fallen_;
};

/// Each of them at another delay.
int FellAfter(const Order& order, const std::string& level, std::size_t first) {
    ScriptedPlayer player({.save = "meets " + level, .seed = order.seed});
    BeginWithoutEnd(player, level);
    if (MissionCtrl::Current()->CheckPlayerPhoto()) // nobody shoots there
        return 0;
    std::vector<Comer> comers;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->IsAlive() && npc->Model())
            comers.emplace_back(*npc, Delays[(first + comers.size()) % std::size(Delays)]);
    int faults = 0;
    for (double now = 0; now < Longest && !comers.empty(); now += Look) {
        for (Comer& comer : comers)
            comer.Watch(now);
        player.Run(Look);
        std::erase_if(comers, [&](const Comer& comer) {
            if (!comer.IsDue(now))
                return false;
            const std::string fault = comer.IsThere() ? comer.Fault() : "";
            if (!fault.empty()) {
                ++faults;
                std::printf("%s: %s: %s\n", level.c_str(), comer.Told().c_str(), fault.c_str());
                if (!order.pictures.empty())
                    DrawFallen(player, comer.Who(),
                               order.pictures + "/" + level + " " + comer.Told() + ".png");
            }
            return true;
        });
    }
    return faults;
}

int FellComers(const Order& order, const std::string& level) {
    int faults = 0;
    for (std::size_t first = 0; first < (order.isShort ? 1 : std::size(Delays)); ++first)
        faults += FellAfter(order, level, first);
    return faults;
}

} // namespace

int FellWhoComes(const Order& order) { return FellInEachLevel(order, FellComers); }
