/*
 * Reads a text file of clips into named sources, then builds each source into a finished clip that
 * can be looked up by name. A line beginning with `clip` opens a source, and the lines below it go
 * to that source until the next `clip`. Building waits for the end of the file, since a source is
 * complete only then. An ExpressionError raised by a line leaves as a FormatError that tells where
 * the line stands.
 */
#include "engine/animation/Clips.h"

#include "engine/animation/ClipSource.h"
#include "engine/models/Expression.h"

#include <algorithm>

namespace animation {

Clips::Clips(const std::string& folder, const std::string& file, const Skeleton& skeleton) {
    std::map<std::string, ClipSource, std::less<>> sources;
    ClipSource* clip = nullptr;
    for (const models::TextLine& line : models::ReadLines(folder, file)) {
        const auto& words = line.words;
        try {
            if (words[0] == "clip") {
                if (words.size() < 3)
                    throw models::ExpressionError(
                        "write 'clip name seconds', and perhaps 'loop', 'mirror', 'like other'");
                if (sources.contains(words[1]))
                    throw models::ExpressionError("there are two clips '" + words[1] + "'");
                // Entries of a std::map keep their address, so this pointer stays good while
                // further clips are added.
                clip = &sources[words[1]];
                for (std::size_t i = 3; i < words.size(); ++i) {
                    if (words[i] == "like") {
                        if (i + 1 == words.size() || !sources.contains(words[i + 1]))
                            throw models::ExpressionError("'like' needs a clip above this line");
                        *clip = sources.find(words[++i])->second;
                        // The copy brings the other clip's keys along. They count as taken over,
                        // and its events are dropped.
                        clip->own.fill(false);
                        clip->events.clear();
                    } else if (words[i] != "loop" && words[i] != "mirror") {
                        throw models::ExpressionError("unknown word '" + words[i] + "'");
                    }
                }
                // Set after `like`, which overwrites the whole source. Looping and mirroring are
                // therefore not inherited: `clip b 2 like a` plays once even if `a` loops.
                clip->name = words[1];
                clip->length = static_cast<float>(models::EvaluateNumber(words[2], {}));
                // Phrased as a negation so that NaN is refused too.
                if (!(clip->length >= 0.1f && clip->length <= 60))
                    throw models::ExpressionError("a clip lasts 0.1 to 60 seconds");
                clip->loops = std::ranges::count(words, "loop") > 0;
                clip->mirrors = std::ranges::count(words, "mirror") > 0;
            } else if (!clip) {
                throw models::ExpressionError("a file of clips begins with 'clip name seconds'");
            } else {
                clip->ReadLine(line);
            }
        } catch (const models::ExpressionError& error) {
            throw models::FormatError(line.source + ": " + error.what());
        }
    }
    for (auto& [name, source] : sources) {
        if (source.mirrors)
            source.AddMirroredHalf();
        clips_[name] = BuildClip(source, skeleton);
    }
}

// The pointer leads into the map and lives as long as this object.
const Clip* Clips::Find(std::string_view name) const {
    const auto found = clips_.find(name);
    return found == clips_.end() ? nullptr : &found->second;
}

} // namespace animation
