#pragma once

#include "engine/animation/figures/Clip.h"

#include <map>
#include <string_view>

namespace animation {

class ClipReader;

/// The clips of one file, such as `people.clips`. Throws models::FormatError.
class Clips {
public:
    Clips(const std::string& folder, const std::string& file);

    const Clip* Find(std::string_view name) const;
    const std::map<std::string, Clip, std::less<>>& All() const { return clips_; }

private:
    ClipReader Begin(const std::vector<std::string>& words) const;

    std::map<std::string, Clip, std::less<>> clips_;
};

} // namespace animation
