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

struct Letter {
    std::string id;
    std::int64_t time = 0; ///< seconds since 1970
    std::string board;     ///< whose season it closes; empty in Ada's welcome
    int place = 0;         ///< from 1
    std::vector<std::string> rewards;

    const FieldList& Fields() const;
};

struct AccountRecord {
    std::string nickname; ///< empty until the player has chosen one
    int season = 0;       ///< to which the rows belong; 0 before the host was first asked
    std::vector<OwnRow> rows;
    std::vector<Letter> letters;

    const FieldList& Fields() const;
};

/// All that the host keeps of the player, in one file, so that a season's letter and the end of its score
/// last together. Read when it is first needed.
class Account {
public:
    const AccountRecord& Get();
    /// False when the change cannot be kept: then it has not happened.
    bool Change(const std::function<void(AccountRecord&)>& change);

private:
    std::optional<AccountRecord> record_;
};

} // namespace desk
