#pragma once

#include "app/Cards.h"
#include "core/GameUtil.h"

/// A card goes from a pool into a hand. False, and nothing happens, when the pool is empty.
namespace CardDraws {

template <class Pool, class Weigh> bool ByWeight(Pool& pool, std::vector<Card>& hand, Weigh weigh) {
    if (pool.empty())
        return false;
    std::vector<int> weights;
    for (const auto& card : pool)
        weights.push_back(weigh(*card));
    const auto drawn = pool.begin() + GameUtil::Odds(weights);
    hand.push_back(*drawn);
    pool.erase(drawn);
    return true;
}

template <class Pool> bool ByOdds(Pool& pool, std::vector<Card>& hand) {
    return ByWeight(pool, hand, [](const auto& card) { return card.odds; });
}

template <class Pool> bool Any(Pool& pool, std::vector<Card>& hand) {
    return ByWeight(pool, hand, [](const auto&) { return 1; });
}

} // namespace CardDraws
