#pragma once

#include "engine/base/Fields.h"

#include <functional>
#include <optional>

namespace desk {

/// The player on one board.
struct OwnRow {
    std::string board;
    double score = 0, extra = 0;
    std::string profile;

    const FieldList& Fields() const;
};

/// What it brings is not kept: the tables tell it.
struct Letter {
    std::string id;
    std::int64_t time = 0; ///< seconds since 1970
    std::string board;     ///< whose season it closes; empty in Ada's welcome
    int place = 0;         ///< from 1

    const FieldList& Fields() const;
};

struct AccountRecord {
    std::string nickname; ///< empty until the player has chosen one
    int season = 0;       ///< to which the rows belong, and only grows; 0 before the host was first asked
    int calendar = 0;     ///< the season of the last date: a lower one after a clock that was ahead
    std::vector<OwnRow> rows;
    std::vector<Letter> letters;

    const FieldList& Fields() const;
};

/// All that the host keeps of the player: one entry of the preferences, so that a season's letter and the end
/// of its score last together, and so do a letter's end and what the game pays for it.
class Account {
public:
    const AccountRecord& Get();
    void Change(const std::function<void(AccountRecord&)>& change);

private:
    void Read();
    void ReadOldFile();
    void Keep(const AccountRecord& record) const;

    std::optional<AccountRecord> record_;
    bool isKept_ = true;
};

} // namespace desk
