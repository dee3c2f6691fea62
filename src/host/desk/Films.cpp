/*
 * Runs one film at a time against real time while the game's clock stands at scale 0. Play counts
 * the film and stops the clock; Step, called each frame, takes the time off, and at the end
 * restores the scale and reports. The counts are read from a file at first use and written back
 * with each film.
 */
#include "host/desk/Films.h"

#include "engine/base/DateText.h"
#include "engine/base/Numbers.h"
#include "engine/world/Clock.h"
#include "host/desk/HostFile.h"

#include <nlohmann/json.hpp>

namespace desk {
namespace {
constexpr const char* CountsFile = "configs/__sdk_ads.conf";
}

bool Films::Play(int placement, std::function<void(bool)> ended, Clock& clock) {
    if (!IsReady())
        return false;
    CountOne(placement, WriteDay(clock.date));
    film_ = {std::move(ended), clock.frame, std::exchange(clock.scale, 0.f)};
    return true;
}

void Films::Close() {
    if (film_)
        film_->isClosed = true;
}

void Films::Step(Clock& clock) {
    if (!film_)
        return;
    // A scale set meanwhile is kept for the end, and the clock is stopped again.
    if (clock.scale != 0) // set by something that runs in real time
        film_->timeScale = std::exchange(clock.scale, 0.f);
    if (clock.frame == film_->firstFrame)
        return;
    film_->secondsLeft -= static_cast<double>(clock.realDelta);
    if (outcome == Outcome::Shown && film_->secondsLeft > 0 && !film_->isClosed)
        return;
    // The film is gone and the scale restored before the callback runs, so that the callback can
    // start the next film with Play.
    const Film film = *std::exchange(film_, std::nullopt);
    clock.scale = film.timeScale;
    if (outcome != Outcome::Unanswered && film.ended)
        film.ended(outcome == Outcome::Watched || film.secondsLeft <= 0);
}

Fields& Films::Counts() {
    if (!counts_) {
        counts_.emplace();
        // The map is already there and empty, so counting goes on when the text cannot be parsed.
        HostFile::Read(CountsFile, [this](const std::string& text) {
            counts_ = nlohmann::json::parse(text).get<Fields>();
        });
    }
    return *counts_;
}

int Films::Count(const std::string& key) {
    // A missing count reads as 0, and the upper bound leaves room for adding 1.
    return std::clamp(ReadNumber<int>(Counts()[key]).value_or(0), 0, 1'000'000'000);
}

void Films::CountOne(int placement, const std::string& day) {
    if (std::exchange(Counts()["day"], day) != day)
        Counts()["video_today"] = "0";
    for (const std::string& key :
         {std::string("video_total"), std::string("video_today"), "video_at_" + std::to_string(placement)})
        Counts()[key] = std::to_string(Count(key) + 1);
    HostFile::Replace(CountsFile, nlohmann::json(Counts()).dump());
}

} // namespace desk
