#pragma once

#include "engine/world/SceneObject.h"

/// What a photo is to show, and the number of the picture.
struct PhotoElement {
    Ref<SceneObject> obj;
    int id = 0;
    const FieldList& Fields() const;
    bool operator==(const PhotoElement&) const = default;
};

enum class PhotoError { None, Target, Zoom };
