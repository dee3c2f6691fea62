#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// How a shot would be at a moment. Of a picture: clean; somebody in front; out of sight; not to be taken.
enum Mark : char { Clean = '#', Crowded = '+', Small = 'o', Unknown = '?', Hidden = '.' };

/// A way to make something fall: a bullet, a pot above it, a tank.
class Means {
public:
    virtual ~Means() = default;

    /// From the player to what he has to hit, which may move. A clean line hits nobody who has to live.
    virtual std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const = 0;
    /// Whether the scope, as it stands now, would hit.
    virtual bool IsOn(const Trial&) const { return true; }
    /// Why a player cannot tell that this is what he has to hit, though the line is free.
    virtual std::optional<Mark> Doubt(const Trial&) const { return std::nullopt; }

    /// What hits works at once, or so many seconds later: then it fells the right one, and spares all others.
    virtual double Delay() const { return 0; }
    virtual bool Fells(const Trial&) const { return true; }
    virtual bool WillFell(const Trial& trial) const { return Fells(trial); } ///< if he fires now
    virtual bool Spares(const Trial&) const { return true; }
};
using AllMeans = std::vector<std::unique_ptr<Means>>;

/// Those of all topics. With nobody, they are whatever is needed to hit a thing of that name.
AllMeans MeansAgainst(const Trial& trial, const Person& target);
AllMeans MeansToBreak(const Trial& trial, const std::string& thing);
AllMeans MeansToPhotograph(int picture);

/// Behind steam or smoke, which stop nothing.
bool IsVeiled(glm::vec3 eye, glm::vec3 point);

/// A rocket that bursts there reaches nobody who has to live.
bool IsRocketSafeAt(const Trial& trial, glm::vec3 point);

Mark MarkOf(const Means& means, const Trial& trial);

} // namespace levels
