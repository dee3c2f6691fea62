#pragma once

#include <optional>
#include <string>

/// The result of a turn that is paid for and still runs. It lasts like the payment, so that the prize can be
/// handed out at the next start when the game ends before the wheel or the lamp stands.
class OwedTurn {
public:
    struct Result {
        int place = 0;       ///< on the wheel or the lamp
        std::string mission; ///< whose turn it is, where that matters
    };

    constexpr explicit OwedTurn(std::string_view key) : key_(key) {}

    void Owe(const Result& result) const;
    bool IsOwed() const;
    /// It is forgotten with this: grant it in the same `Preferences::OneFlush`. Nothing also for a place that
    /// is not among the `places` any more.
    std::optional<Result> Take(std::size_t places) const;

private:
    std::string_view key_;
};
