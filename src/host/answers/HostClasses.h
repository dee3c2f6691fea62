#pragma once

#include <cstdint>
#include <string>

// The classes of a phone's host, as the game calls them there. Each call is answered later: to the `method`
// of the `receiver`; of "SDKLinkUI" where no receiver is named, and "OnResult" where no method is. Without a
// host no answer comes: `HostService::Current()` tells.

/// The leaderboards, and an archive of duels that stays empty.
struct RankAPI {
    using Text = const std::string&;

    static void getR100(Text type, Text receiver, Text method);
    static void getNearRank(Text type, int count, Text receiver, Text method);
    static void getRanksT(Text type, int limit, Text blackList, Text method);
    static void setRanksT(Text type, float score, float extra, Text profile, Text blackList, Text method);
    static void setRanksT(Text type, float score, float extra, Text blackList, Text method);

    static void setPvpArchiveT(Text archive, Text method);
    static void getPvpArchiveT(Text type, Text method);
    static void getPvpRankT(Text type, int start, int end, bool old, Text method);
    static void setPvpRankT(Text type, float change, Text method);
    static void getPvpRivalT(Text type, Text rival, Text method);
    static void getPvpNearUsersT(Text type, float score, Text method);
    static void getCommonDataT(Text action, Text parameters, Text method);
    static void checkCommonFilterT(Text kind, Text parameters, Text receiver);
};

/// Boards that a server sets up by itself. This host has none.
struct FreeRankAPI {
    using Text = const std::string&;

    static void getConfig(Text receiver, Text method);
    static void getRanksT(Text type, int start, int limit, Text receiver, Text method);
    static void getNearRank(Text type, int limit, Text receiver, Text method);
    static void submitScore(Text type, int score, Text extra, std::int64_t time, Text nonce, Text receiver,
                            Text method);
    static void increaseScore(Text type, int increase, Text extra, std::int64_t time, Text nonce,
                              Text receiver, Text method);
};

/// An arena in which nobody stands.
struct ArenaManager {
    using Text = const std::string&;

    static void getArenaList(Text receiver);
    static void getArenaRival(Text receiver);
    static void submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore, Text receiver);
};
