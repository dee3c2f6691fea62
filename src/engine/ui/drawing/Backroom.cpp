#include "engine/ui/drawing/Backroom.h"

#include <glm/common.hpp>

namespace ui {

namespace {

constexpr float SketchSide = 320; ///< pixels of the longer one
constexpr std::size_t MostThreads = 2;

} // namespace

Backroom::Backroom(const Pieces& pieces, float large)
    : pieces_(pieces), sketcher_([this, large](const std::stop_token& stop) {
          for (const std::string& name : pieces_.Names())
              if (const Piece& piece = *pieces_.Find(name);
                  piece.size.x * piece.size.y > large && !stop.stop_requested())
                  Sketch(piece);
      }) {}

glm::ivec2 Backroom::SketchSize(const Piece& piece) {
    return glm::max(glm::round(piece.size * SketchSide / std::max(piece.size.x, piece.size.y)), 2.f);
}

Backroom::Pixels Backroom::Sketch(const Piece& piece) {
    if (const std::scoped_lock lock(mutex_); sketches_.contains(&piece))
        return sketches_.at(&piece);
    const glm::ivec2 size = SketchSize(piece);
    Pixels pixels = pieces_.Draw(piece, size.x, size.y);
    const std::scoped_lock lock(mutex_);
    return sketches_[&piece] = std::move(pixels);
}

void Backroom::Want(const Atlas::Key& key) {
    if (!running_.contains(key) && std::ranges::find(wanted_, key) == wanted_.end())
        wanted_.push_back(key);
}

std::vector<std::pair<Atlas::Key, Backroom::Pixels>> Backroom::Work() {
    std::vector<std::pair<Atlas::Key, Pixels>> done;
    for (auto& [key, pixels] : running_)
        if (pixels.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            done.emplace_back(key, pixels.get());
    std::erase_if(running_, [](const auto& each) { return !each.second.valid(); });
    for (; !wanted_.empty() && running_.size() < MostThreads; wanted_.erase(wanted_.begin()))
        running_[wanted_.front()] = std::async(std::launch::async, [this, key = wanted_.front()] {
            return pieces_.Draw(*pieces_.Find(key.name), key.width, key.height);
        });
    return done;
}

} // namespace ui
