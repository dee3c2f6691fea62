#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"

#include <functional>
#include <string>
#include <string_view>

/// Brings back an item while there is little of it: one every ten minutes, also those in which the game was
/// closed.
class RefillTimer {
public:
    /// `key` keeps when the next one is due. From `most` on nothing comes; what is more than that stays.
    RefillTimer(ItemType type, const char* key, std::function<int()> most)
        : type_(type), key_(key), most_(std::move(most)) {}

    int Count() const;
    std::string Text() const; ///< until the next one: "09:59", or the word for full
    /// The same in a sentence that has a place for the time; the word for full stands alone.
    std::string Text(std::string_view sentence) const;

    void FollowClock(); ///< it was set; before that nothing comes
    void Step();        ///< at most one each frame
    void Changed(ItemType type, int count);

private:
    static constexpr int Interval = 600; ///< seconds

    bool IsFull() const { return Count() >= most_(); }
    void SetNext(Date date);

    ItemType type_;
    const char* key_;
    std::function<int()> most_;
    Date next_;
    bool begun_ = false;
};

/// Make its managers before the clock is first set.
template <class Manager> class RefillManager : public TSingleton<Manager> {
public:
    std::string GetNextTime() const { return timer_.Text(); }
    std::string SayNextTime(std::string_view sentence) const { return timer_.Text(sentence); }

    void OnCreated() override;
    void OnFrame() override { timer_.Step(); }

protected:
    explicit RefillManager(RefillTimer timer) : timer_(std::move(timer)) {}
    std::string Count() const { return std::to_string(timer_.Count()); }

private:
    void GotServerTimeCallback() { timer_.FollowClock(); }
    void Changed(ItemType type, int count) { timer_.Changed(type, count); }

    RefillTimer timer_;
};

/// Energy, which begins levels.
class PowerManager : public RefillManager<PowerManager> {
public:
    PowerManager();
    std::string GetPowerNum() const { return Count(); }
};

/// Tickets, which open contests and races.
class TicketManager : public RefillManager<TicketManager> {
public:
    static constexpr int maxNum = 8; ///< up to which they come back

    TicketManager();
    std::string GetTicketNum() const { return Count(); }
};
