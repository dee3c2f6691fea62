#pragma once

#include "engine/ui/drawing/Atlas.h"

#include <future>
#include <mutex>
#include <thread>

namespace ui {

/// Draws large pieces on other threads, and has a small sketch of each to stand in meanwhile.
class Backroom {
public:
    using Pixels = std::vector<std::uint32_t>;

    /// Begins with the sketches of all pieces that have more square points than `large`.
    Backroom(const Pieces& pieces, float large);

    static glm::ivec2 SketchSize(const Piece& piece);
    Pixels Sketch(const Piece& piece); ///< drawn at once when it is not ready

    void Want(const Atlas::Key& key);
    void ForgetWanted() { wanted_.clear(); } ///< what has not begun is left undone
    /// Begins what is wanted, a few at a time, and hands over what is done. Never waits.
    std::vector<std::pair<Atlas::Key, Pixels>> Work();

private:
    const Pieces& pieces_;
    std::vector<Atlas::Key> wanted_;
    std::map<Atlas::Key, std::future<Pixels>> running_;
    std::mutex mutex_; ///< guards the sketches
    std::map<const Piece*, Pixels> sketches_;
    std::jthread sketcher_; // last, because it uses the others
};

} // namespace ui
