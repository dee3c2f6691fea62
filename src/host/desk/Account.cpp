#include "host/desk/Account.h"

#include "engine/base/Json.h"
#include "host/desk/HostFile.h"
#include "host/desk/Season.h"

namespace desk {
namespace {
constexpr const char* AccountFile = "configs/account.json";
}

FIELDS(OwnRow, board, score, extra, profile)
FIELDS(Letter, id, time, board, place, rewards)
FIELDS(AccountRecord, nickname, season, rows, letters)

const AccountRecord& Account::Get() {
    if (!record_) {
        record_.emplace();
        HostFile::Read(AccountFile, [this](const std::string& text) {
            AccountRecord stored;
            ReadJson(stored, text, {AccountFile, "account"});
            if (stored.season < 0 || stored.season > Season::At(Date::From({9999, 1, 1})).number)
                throw std::invalid_argument("there is no such season");
            record_ = std::move(stored);
        });
    }
    return *record_;
}

bool Account::Change(const std::function<void(AccountRecord&)>& change) {
    AccountRecord changed = Get();
    change(changed);
    if (!HostFile::Replace(AccountFile, WriteJson(RecordView(changed))))
        return false;
    record_ = std::move(changed);
    return true;
}

} // namespace desk
