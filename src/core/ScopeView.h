#pragma once

/// What a scope shows at its full zoom, and how the aim goes there.
struct ScopeView {
    float fieldOfView; ///< vertical, in degrees
    float sensitivity; ///< of the aim, against 1 in the widest view

    /// So many times larger than without a scope. A part of that level, 0 to 5, narrows the view in any case.
    static ScopeView Of(float zoom, int level);
    float Zoom() const;
};
