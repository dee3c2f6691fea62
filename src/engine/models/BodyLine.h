#pragma once

#include "engine/models/Bodies.h"
#include "engine/models/Model.h"
#include "engine/models/text/LineOptions.h"

namespace models {

/// The bent body of a line like `cylinder 0.3 2 at 0 1 0 taper 0.5`. A plain one loses the rings that hardly
/// change its shape. Throws ExpressionError for an unknown kind.
Body ReadBody(const std::string& kind, const LineOptions& options, bool isPlain);

/// `collider box 2 1 3 at 0 0 0 tag Tag_Building`, or `collider mesh`: all that is drawn but water. Like
/// all bodies it stands on its place.
Collider ReadCollider(const LineOptions& options, const glm::mat4& where);

} // namespace models
