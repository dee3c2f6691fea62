#pragma once

#include <memory>
#include <string>

/// What the host can be asked about leaderboards and duels. Each answers whether the request was sent.
/// Replies come as a message to SDKLinkUI, or to the method of a receiver where one is named.
class ICommonRank {
public:
    using Text = const std::string&;

    virtual ~ICommonRank() = default;

    virtual bool SetPvpArchive(Text archive) = 0;
    virtual bool GetPvpArchive(Text type) = 0;
    virtual bool GetPvpRank(Text type, int start, int end, bool old) = 0;
    virtual bool SetPvpRank(Text type, float change) = 0;
    virtual bool GetPvpRival(Text type, Text rival) = 0;
    virtual bool GetPvpUserList(Text type, float score) = 0;
    virtual bool getCommonPVPData(Text action, Text parameters) = 0;
    virtual bool checkCommonFilter(Text kind, Text parameters, Text receiver, Text method) = 0;

    virtual bool SetRanks(Text type, float score, float extra, Text profile, Text blackList) = 0;
    virtual bool SetRanks(Text type, float score, float extra, Text blackList) = 0;
    virtual bool GetRanks(Text type, int limit, Text blackList) = 0;
    virtual bool getR100(Text type, Text receiver, Text method) = 0;
    virtual bool getNearRanks(Text type, int count, Text receiver, Text method) = 0;
};

/// Which way to the host is taken: the classes of the device, until another is chosen.
struct URankModuleHelper {
    static ICommonRank& getImpl();
    static inline std::unique_ptr<ICommonRank> mCommonPVP;
};
