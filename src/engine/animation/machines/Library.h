#pragma once

#include "engine/animation/figures/Figure.h"
#include "engine/animation/machines/Machine.h"

#include <memory>

namespace animation {

/// The machines and clips of `content/clips`, read when first asked for and kept. Throws models::FormatError.
class Library {
public:
    /// Of the running game, from its packed content.
    static Library& Packed();
    explicit Library(std::string folder) : folder_(std::move(folder)) {}

    const Machine& GetMachine(const std::string& name); ///< `people` is people.machine
    const Clips& GetClips(const std::string& name);     ///< `people` is people.clips
    /// Shared by all bodies whose joints are in the same places.
    Figure& GetFigure(const Skeleton& skeleton);

private:
    std::string folder_;
    std::map<std::string, std::unique_ptr<Clips>> clips_;
    std::map<std::string, std::unique_ptr<Machine>> machines_;
    std::vector<std::unique_ptr<Figure>> figures_;
};

} // namespace animation
