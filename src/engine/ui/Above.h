#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// The nearest of this kind: the object itself, or what it stands in. Null when there is none.
template <class T> T* Above(Object* object) {
    for (; object; object = object->Parent())
        if (T* found = dynamic_cast<T*>(object))
            return found;
    return nullptr;
}

inline bool StandsIn(const Object* inner, const Object& outer) {
    while (inner && inner != &outer)
        inner = inner->Parent();
    return inner != nullptr;
}

} // namespace ui
