/*
 * Reads a file of clips into a map by name. Each `clip` line closes the clip before it and opens a
 * new reader, which takes the lines that follow. Errors in a line's words are thrown again as
 * FormatError with the source of that line.
 */
#include "engine/animation/machines/Clips.h"

#include "engine/animation/machines/ClipReader.h"
#include "engine/models/text/Expression.h"

#include <algorithm>
#include <optional>

namespace animation {

Clips::Clips(const std::string& folder, const std::string& file) {
    std::optional<ClipReader> reader;
    const auto finish = [&] {
        if (reader) {
            Clip clip = reader->Finish();
            clips_[clip.name] = clip;
        }
    };
    for (const models::TextLine& line : models::ReadLines(folder, file)) {
        try {
            if (line.words[0] == "clip") {
                // Must come before Begin, so that the clip just ended can be named by `like` and
                // is found as a duplicate.
                finish();
                reader.emplace(Begin(line.words));
            } else if (!reader) {
                throw models::ExpressionError("a file of clips begins with 'clip name seconds'");
            } else {
                reader->Read(line.words);
            }
        } catch (const models::ExpressionError& error) {
            throw models::FormatError(line.source + ": " + error.what());
        }
    }
    // No further `clip` line closes the last clip.
    finish();
}

ClipReader Clips::Begin(const std::vector<std::string>& words) const {
    if (words.size() < 3)
        throw models::ExpressionError(
            "write 'clip name seconds', and perhaps 'loop', 'together', 'mirror', 'like other'");
    if (clips_.contains(words[1]))
        throw models::ExpressionError("there are two clips '" + words[1] + "'");
    const Clip* like = nullptr;
    for (std::size_t i = 3; i < words.size(); ++i) {
        if (words[i] == "like") {
            // Only clips already stored are found, so a clip can't be like itself or a later one.
            like = i + 1 < words.size() ? Find(words[++i]) : nullptr;
            if (!like)
                throw models::ExpressionError("'like' needs a clip above this line");
        } else if (words[i] != "loop" && words[i] != "together" && words[i] != "mirror") {
            throw models::ExpressionError("unknown word '" + words[i] + "'");
        }
    }
    return ClipReader(words, like);
}

// The pointer stays good as other clips are added, since a std::map does not move its entries.
const Clip* Clips::Find(std::string_view name) const {
    const auto found = clips_.find(name);
    return found == clips_.end() ? nullptr : &found->second;
}

} // namespace animation
