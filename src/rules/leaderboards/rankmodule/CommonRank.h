#pragma once

#include "engine/world/Component.h"
#include "rules/leaderboards/rankmodule/Asking.h"
#include "rules/leaderboards/rankmodule/CommonRankData.h"

/// The host's leaderboards. Each request gets the reply to itself, later or, when it cannot be sent, at once:
/// an empty board, or -1 for both scores.
class CommonRank : public Component {
public:
    using Text = const std::string&;
    using RanksCallback = std::function<void(const CommonRankData&)>;
    /// The scores that now stand on the board, and the whole reply.
    using UploadCallback = std::function<void(float score, float scoreExt, const std::string& reply)>;

    static CommonRank& Instance();

    void GetRankR100(Text type, Text blackList, const RanksCallback& callback);
    void getNearRanks(Text type, int count, const RanksCallback& callback); ///< those around the player
    void GetRanks(Text type, int limit, Text blackList, const RanksCallback& callback);

    void SetRanks(Text type, float score, Text blackList, const UploadCallback& callback);
    void SetRanks(Text type, float score, float extra, Text blackList, const UploadCallback& callback);
    void SetRanks(Text type, float score, float extra, Text profile, Text blackList,
                  const UploadCallback& callback);

    bool OnMessage(std::string_view name, std::string_view text) override;

private:
    AskedInOrder boards_, uploads_;
};
