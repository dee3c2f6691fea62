/*
 * Reads the player's account at the first call of Get, holds it in memory and writes it whole
 * after each change. It comes from the preferences or, when they have no entry, from an older
 * file. Both texts go through Parse, which drops outdated fields and refuses impossible seasons by
 * throwing; the account then begins empty.
 */
#include "host/desk/Account.h"

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "host/desk/Season.h"

#include <nlohmann/json.hpp>

namespace desk {
namespace {

constexpr const char* Key = "HostAccount";

/// Older games kept what a letter brings, where anybody could write something else, and scores by two dates,
/// of which the higher one counts.
void ForgetOldFields(nlohmann::json& object) {
    // A missing list is passed over. An entry that is no object makes the JSON library throw, and
    // the readers below catch that.
    const auto inEach = [&](const char* list, void (*forget)(nlohmann::json&)) {
        if (object.contains(list))
            std::ranges::for_each(object[list], forget);
    };
    inEach("letters", [](nlohmann::json& letter) { letter.erase("rewards"); });
    inEach("rows", [](nlohmann::json& row) {
        // Must come before the erasing: a score of 120 with 300 in "before" becomes 300.
        row["score"] = std::max(row.value("score", 0.0), row.value("before", 0.0));
        row.erase("before");
        row.erase("early");
    });
    object.erase("left");
    object.erase("rewarded");
}

AccountRecord Parse(std::string_view text, const std::string& from) {
    nlohmann::json object = ParseJson(text, {from, "account"});
    if (object.is_object())
        ForgetOldFields(object);
    AccountRecord record;
    ReadJson(record, object, {from, "account"}, nullptr);
    // A text without a calendar takes its season for it. With 0 left there, the server would take
    // the next date for a later season and close the rows at once.
    if (record.calendar == 0)
        record.calendar = record.season;
    // The highest number that a date up to the year 9999 can give. The smaller of the two seasons
    // is held against 0 and the larger against this, which checks both.
    const int last = Season::At(Date::From({9999, 1, 1})).number;
    if (std::min(record.season, record.calendar) < 0 || std::max(record.season, record.calendar) > last)
        throw std::invalid_argument("there is no such season");
    return record;
}

} // namespace

FIELDS(OwnRow, board, score, extra, profile)
FIELDS(Letter, id, time, board, place)
FIELDS(AccountRecord, nickname, season, calendar, rows, letters)

const AccountRecord& Account::Get() {
    if (!record_)
        Read();
    return *record_;
}

void Account::Read() {
    // An empty record first: when Parse throws, the assignment does not happen and this one stays.
    record_.emplace();
    if (!Preferences::Current().Has(Key)) {
        ReadOldFile();
        // Written at once, so that later starts find the entry and leave the old file alone.
        return Keep(*record_);
    }
    try {
        record_ = Parse(Preferences::Current().GetText(Key), Key);
    } catch (const std::exception& fault) {
        Log::Warning(std::string("the account is begun anew: ") + fault.what());
    }
}

/// Of a game that kept the account beside the preferences. One that the system refuses to open may be sound:
/// then this program keeps nothing, and the next one tries again.
void Account::ReadOldFile() {
    const std::filesystem::path file = Folders::Saves() / "configs/account.json";
    std::error_code problem;
    // Only a plain "no" ends here. When the system reports a problem instead, the reading is
    // tried, and its failure turns the keeping off.
    if (!std::filesystem::exists(file, problem) && !problem)
        return;
    const std::optional<std::string> text = ReadFile(file.string());
    isKept_ = text.has_value();
    try {
        if (text)
            record_ = Parse(*text, file.string());
        else
            Log::Warning(file.string() + " cannot be opened: boards and letters of this start are not kept");
    } catch (const std::exception& fault) {
        Log::Warning(file.string() + " is damaged, and the account begun anew: " + fault.what());
    }
}

void Account::Change(const std::function<void(AccountRecord&)>& change) {
    // The change works on a copy, and memory follows the preferences: when the change or the
    // writing throws, the record in memory is still the old one.
    AccountRecord changed = Get();
    change(changed);
    Keep(changed);
    record_ = std::move(changed);
}

void Account::Keep(const AccountRecord& record) const {
    if (!isKept_)
        return;
    Preferences::Current().SetText(Key, WriteJson(record));
    Preferences::Current().Flush();
}

} // namespace desk
