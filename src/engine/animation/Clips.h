#pragma once

#include "engine/animation/Clip.h"

#include <map>
#include <string_view>

namespace animation {

/// The clips of a file; world.md describes the format. Throws FormatError.
class Clips {
public:
    Clips(const std::string& folder, const std::string& file, const Skeleton& skeleton);

    const Clip* Find(std::string_view name) const;
    const std::map<std::string, Clip, std::less<>>& All() const { return clips_; }

private:
    std::map<std::string, Clip, std::less<>> clips_;
};

} // namespace animation
