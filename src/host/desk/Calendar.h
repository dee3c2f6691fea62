#pragma once

#include "engine/base/Date.h"

#include <optional>
#include <vector>

namespace desk {

/// The date by which something may end for good. The clock is the player's: it may be wrong for one start, by
/// hours or by years. So a new date counts when it lasts: for a day, or when the next start finds it too.
class Calendar {
public:
    /// `now` itself, unless it is further away from what the last three starts agree on than a player stays
    /// away: fifteen days ahead, or two behind. Then that.
    Date Lasting(Date now);

private:
    std::optional<Date> begin_; ///< of this start
    std::vector<Date> starts_;  ///< the last two before it, the newest last
    Date noted_;
};

} // namespace desk
