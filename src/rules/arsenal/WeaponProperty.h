#pragma once

#include <string>

/// What a weapon can do; or what the next level of a part adds to that, and its price.
struct WeaponProperty {
    std::string name;
    float clipSize = 0;
    float damage = 0;
    float range = 0;      ///< metres
    float reloadTime = 0; ///< seconds
    float stability = 0;
    float zoomLevels = 0;

    // Only of a level of a part.
    float coinCost = 0, diamCost = 0, tokenCost = 0;
    float waitTime = 0; ///< minutes
    float accCost = 0;  ///< diamonds that end the wait

    /// Adds the six stats.
    WeaponProperty& operator+=(const WeaponProperty& more);

    /// Damage where a mission asks for that range: too little of it takes a fifth.
    float DamageAt(float askedRange) const { return range < askedRange ? damage * 0.8f : damage; }
    /// What one hit does now, in the running mission.
    float GetRealDamage() const;
    void DebugInfo() const; ///< writes the six stats to the log
};
