#pragma once

#include "rules/leaderboards/rankmodule/Asking.h"

#include <memory>

namespace Arena {

using Text = const std::string&;

/// A way to the host's arena. Each answers whether the request was sent; the reply goes to the receiver.
class IArena {
public:
    virtual ~IArena() = default;
    virtual bool getArenaList(Text receiver) = 0;
    virtual bool getArenarRival(Text receiver) = 0;
    virtual bool submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore, Text receiver) = 0;
};

class ArenaGP : public IArena { ///< by the host's class, as on a device
public:
    bool getArenaList(Text receiver) override;
    bool getArenarRival(Text receiver) override;
    bool submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore, Text receiver) override;
};

class ArenaEditor : public IArena { ///< by the names of actions; says that all is sent
public:
    bool getArenaList(Text receiver) override;
    bool getArenarRival(Text receiver) override;
    bool submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore, Text receiver) override;
};

/// Fights against others whom the host names. Replies are handed on unread, and are empty when a request
/// cannot be sent.
struct ArenaAPI {
    static IArena& Impl(); ///< that of a device, until another is chosen
    static inline std::unique_ptr<IArena> impl;

    static void getArenaList(const TextReply& callback);
    static void getArenarRival(const TextReply& callback);
    static void submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore,
                                  const TextReply& callback);
};

} // namespace Arena
