/*
 * Loads machines, clips and figures on first request and returns the kept ones after that.
 */
#include "engine/animation/machines/Library.h"

#include "engine/files/Resources.h"

#include <algorithm>

namespace animation {

Library& Library::Packed() {
    static std::map<std::filesystem::path, Library> all; // a test may bring its own content
    const std::filesystem::path& folder = Resources::Packed().Folder();
    // try_emplace builds a Library only for a folder not seen before.
    return all.try_emplace(folder, (folder / "clips").string()).first->second;
}

const Machine& Library::GetMachine(const std::string& name) {
    // If loading throws, the entry stays null and the next request tries again.
    std::unique_ptr<Machine>& machine = machines_[name];
    if (!machine)
        machine =
            std::make_unique<Machine>(folder_, name + ".machine", GetClips(Machine::ClipsOf(folder_, name)));
    return *machine;
}

const Clips& Library::GetClips(const std::string& name) {
    std::unique_ptr<Clips>& clips = clips_[name];
    if (!clips)
        clips = std::make_unique<Clips>(folder_, name + ".clips");
    return *clips;
}

// A linear search by equal skeletons. The figures sit behind pointers, so references handed out
// survive the growth of the vector.
Figure& Library::GetFigure(const Skeleton& skeleton) {
    const auto found =
        std::ranges::find_if(figures_, [&](const auto& figure) { return figure->skeleton == skeleton; });
    return found != figures_.end() ? **found : *figures_.emplace_back(std::make_unique<Figure>(skeleton));
}

} // namespace animation
