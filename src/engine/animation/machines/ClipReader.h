#pragma once

#include "engine/animation/figures/Clip.h"
#include "engine/models/text/TextFile.h"

namespace animation {

/// Makes a clip from the lines below `clip ...`. Throws models::ExpressionError.
class ClipReader {
public:
    /// `header` holds the words of its first line; `like` is the clip that it names, or null.
    ClipReader(const std::vector<std::string>& header, const Clip* like);

    void Read(const std::vector<std::string>& words);
    Clip Finish();

private:
    void ReadStride(const std::vector<std::string>& words);
    void ReadGrip(const std::vector<std::string>& words);
    void ReadKeys(const std::vector<std::string>& words);
    Keys& KeysOf(const std::string& word);
    void AddMirroredHalf();

    Clip clip_;
    std::array<bool, channelCount> own_{}; ///< keyed here, not taken over from another clip
    bool mirrors_;
};

} // namespace animation
