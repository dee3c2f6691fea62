#pragma once

#include "engine/world/Component.h"
#include "rules/leaderboards/rankmodule/Asking.h"

#include <map>

/// The host's archive of duels. Replies are handed on as they come, each to the last callback of its kind; a
/// request that cannot be sent gets an empty one at once.
class CommonPVPRank : public Component {
public:
    using Text = const std::string&;
    using Parameters = std::map<std::string, std::string>;

    static CommonPVPRank& Instance();

    void SetPvpArchive(Text archive, TextReply callback);
    void GetPvpArchive(Text type, TextReply callback);
    void GetPvpRank(Text type, int start, int end, bool old, TextReply callback); ///< old: of the last season
    void SetPvpRank(Text type, float change, TextReply callback);
    void GetPvpRival(Text type, Text rival, TextReply callback);
    void GetPvpUserList(Text type, float score, TextReply callback);
    /// Several may be under way: each callback keeps to its action.
    void getCommonPVPData(Text action, const Parameters& parameters, TextReply callback);
    void checkCommonFilter(Text kind, Text parameters, const TextReply& callback);

    bool OnMessage(std::string_view name, std::string_view text) override;

private:
    void Ask(const char* method, TextReply callback, const std::function<bool()>& send);
    void OnGetCommonPVPDataCallback(Text reply);

    std::map<std::string, TextReply, std::less<>> callbacks_; ///< by the method that hears the reply
    std::map<std::string, TextReply, std::less<>> actions_;
};
