#pragma once

#include "app/ItemSnatch.h"
#include "core/GameUtil.h"

/// The one draw of boxes, wheels and lamp. `weight` is the member of an entry that says how easily it wins.
namespace WeightedDraw {

/// The sum of the weights from the first entry up to and with `index`.
template <class Entry> int Cumulative(const std::vector<Entry>& list, int index, int Entry::*weight) {
    int sum = 0;
    for (int i = 0; i <= index && i < std::ssize(list); ++i)
        sum += list[static_cast<std::size_t>(i)].*weight;
    return sum;
}

template <class Entry> int Total(const std::vector<Entry>& list, int Entry::*weight) {
    return Cumulative(list, static_cast<int>(list.size()), weight);
}

/// The place of the winner. A weight of 0 never wins; when all are 0, the first entry does.
template <class Entry> int Place(const std::vector<Entry>& list, int Entry::*weight) {
    std::vector<int> weights;
    for (const Entry& entry : list)
        weights.push_back(entry.*weight);
    return GameUtil::Odds(weights);
}

inline int Total(const std::vector<ItemSnatch>& list) { return Total(list, &ItemSnatch::probilty); }
inline int Place(const std::vector<ItemSnatch>& list) { return Place(list, &ItemSnatch::probilty); }

} // namespace WeightedDraw
