#pragma once

#include "engine/base/Ref.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace picture {

/// The active components of one kind, in the order in which they were switched on.
template <class T> struct Active {
    static inline std::vector<Ref<T>> all;

    static void Add(T& component) { all.push_back(&component); }
    static void Remove(T& component) {
        const auto found = std::find(all.rbegin(), all.rend(), Ref<T>(&component));
        if (found != all.rend())
            all.erase(std::next(found).base());
    }
    static T* Last() { return all.empty() ? nullptr : all.back().Get(); }
};

} // namespace picture
