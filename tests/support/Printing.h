#pragma once

#include "app/Reward.h"
#include "core/Types.h"
#include "engine/base/DateText.h"

#include <ostream>
#include <type_traits>

// How a failed test writes what is the game's own; without these it shows bytes.

inline void PrintTo(const Date& date, std::ostream* out) { *out << WriteDate(date); }

inline void PrintTo(const GetRewardItem& reward, std::ostream* out) {
    *out << NameOf(reward.getRewardType) << '_' << reward.id << '_' << reward.getCount;
}

/// The member's name, or its number where the names are not listed.
template <class E>
requires std::is_enum_v<E>
void PrintTo(const E& member, std::ostream* out) {
    if constexpr (requires { NamesOf(E{}); })
        *out << NameOf(member);
    else
        *out << static_cast<long long>(member);
}
