#pragma once

#include "engine/animation/Machine.h"
#include "engine/models/ModelLibrary.h"
#include "engine/physics/Layers.h"

namespace stage {

/// What everybody on a stage shares, read once from the content folder. Throws models::FormatError.
struct Content {
    explicit Content(const std::string& folder);

    models::ModelLibrary library;
    animation::Skeleton skeleton; ///< Of a person of middle build.
    animation::Clips clips;
    animation::Machine machine;
    physics::Layers layers;
};

} // namespace stage
