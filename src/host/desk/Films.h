#pragma once

#include "host/desk/Request.h"

#include <optional>

struct Clock;

namespace desk {

/// The rewarded videos: newsreels, one at a time. This keeps their time and their count, and holds game time
/// still while one runs; whoever draws them asks here every frame.
class Films {
public:
    /// For tests: what becomes of the next ones.
    enum class Outcome {
        Shown,      ///< as the player sees it
        Watched,    ///< in the next frame
        Failed,     ///< the same, without a reward
        Unanswered, ///< ends there too, and nobody is told
        NotReady,   ///< there is none
    };
    Outcome outcome = Outcome::Shown;
    static constexpr double Seconds = 15; ///< of real time

    bool IsReady() const { return !IsRunning() && outcome != Outcome::NotReady; }
    bool IsRunning() const { return film_.has_value(); }
    /// False when none is ready. `ended` is told later, never inside this call, whether it was seen whole.
    bool Play(int placement, std::function<void(bool watched)> ended, Clock& clock);
    void Close();            ///< before its end
    void Step(Clock& clock); ///< once a frame, when all else has had its turn

    double SecondsLeft() const { return film_ ? film_->secondsLeft : 0; }
    int Number() { return Count("video_total"); } ///< of films begun on this machine

private:
    struct Film {
        std::function<void(bool)> ended;
        std::uint64_t firstFrame;
        float timeScale; ///< that the game wants
        double secondsLeft = Seconds;
        bool isClosed = false;
    };
    int Count(const std::string& key);
    void CountOne(int placement, const std::string& day);
    Fields& Counts();

    std::optional<Film> film_;
    std::optional<Fields> counts_;
};

} // namespace desk
