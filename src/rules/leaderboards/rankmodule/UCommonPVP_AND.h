/*
 * Declares the ICommonRank that hands requests to the host's classes. It has no fields, so the
 * single object kept by URankModuleHelper can serve all callers.
 */
#pragma once

#include "rules/leaderboards/rankmodule/ICommonRank.h"

/// Asks the host's classes, as on a device. Nothing is sent while there is no host.
class UCommonPVP_AND : public ICommonRank {
public:
    bool SetPvpArchive(Text archive) override;
    bool GetPvpArchive(Text type) override;
    bool GetPvpRank(Text type, int start, int end, bool old) override;
    bool SetPvpRank(Text type, float change) override;
    bool GetPvpRival(Text type, Text rival) override;
    bool GetPvpUserList(Text type, float score) override;
    bool getCommonPVPData(Text action, Text parameters) override;
    bool checkCommonFilter(Text kind, Text parameters, Text receiver, Text method) override;
    // The profile stands before the black list and both are plain texts, so the compiler would not
    // notice if they were swapped.
    bool SetRanks(Text type, float score, float extra, Text profile, Text blackList) override;
    bool SetRanks(Text type, float score, float extra, Text blackList) override;
    bool GetRanks(Text type, int limit, Text blackList) override;
    // Answered to the given receiver, not to SDKLinkUI.
    bool getR100(Text type, Text receiver, Text method) override;
    bool getNearRanks(Text type, int count, Text receiver, Text method) override;
};
