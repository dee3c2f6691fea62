#pragma once

#include <cstdint>
#include <string>

/// A way to the boards that the host sets up by itself. Each answers whether the request was sent; the reply
/// goes to the method of the receiver.
class IQZFreeRank {
public:
    using Text = const std::string&;

    /// What is uploaded: a score, or by how much it grew.
    struct Score {
        int value;
        std::string extra;
        std::int64_t time; ///< the server's
        std::string nonce; ///< marks each upload, so that none counts twice
    };

    virtual ~IQZFreeRank() = default;
    virtual bool GetRankConfig(Text receiver, Text method) = 0;
    virtual bool GetRanks(Text type, int start, int limit, Text receiver, Text method) = 0;
    virtual bool GetTop3AndNearRanks(Text type, int limit, Text receiver, Text method) = 0;
    virtual bool UploadRanks(Text type, const Score& score, Text receiver, Text method) = 0;
    virtual bool IncreaseRanks(Text type, const Score& increase, Text receiver, Text method) = 0;
};

class QZFreeRankAndroid : public IQZFreeRank { ///< by the host's class, as on a device
public:
    bool GetRankConfig(Text receiver, Text method) override;
    bool GetRanks(Text type, int start, int limit, Text receiver, Text method) override;
    bool GetTop3AndNearRanks(Text type, int limit, Text receiver, Text method) override;
    bool UploadRanks(Text type, const Score& score, Text receiver, Text method) override;
    bool IncreaseRanks(Text type, const Score& increase, Text receiver, Text method) override;
};

class QZFreeRankEditor : public IQZFreeRank { ///< by the names of actions
public:
    bool GetRankConfig(Text receiver, Text method) override;
    bool GetRanks(Text type, int start, int limit, Text receiver, Text method) override;
    bool GetTop3AndNearRanks(Text type, int limit, Text receiver, Text method) override;
    bool UploadRanks(Text type, const Score& score, Text receiver, Text method) override;
    bool IncreaseRanks(Text type, const Score& increase, Text receiver, Text method) override;
};
