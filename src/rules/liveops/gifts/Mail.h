#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A letter from the host. All of it comes from outside.
struct Mail {
    std::string id;
    std::string title; ///< a text id, or the words themselves
    std::string content;
    int type = 0;
    std::string time;                    ///< local; may be no date at all
    std::vector<std::string> rewardList; ///< as QVSDKManager::GiveReward takes them

    bool CheckAlert() const; ///< it is not confirmed

    /// Nothing unless the reply's "status" is 1. A mail's "value" is `{"data": [rewards], "createTime":
    /// seconds since 1970}`, or such an object as a text, with the time in "start_time". Rewards or a time
    /// that cannot be read are left out; the mail stays.
    static std::optional<std::vector<Mail>> ReadList(std::string_view reply);
};
