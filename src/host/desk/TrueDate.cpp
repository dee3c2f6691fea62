#include "host/desk/TrueDate.h"

#include "engine/base/DateText.h"
#include "engine/files/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/world/Clock.h"

namespace desk {
namespace {

constexpr const char *LastKey = "LastDate", *DoubtedKey = "DoubtedDate";
constexpr int LongestAbsence = 60; ///< days; who comes later has to come twice
constexpr double SecondsOfDoubt = 600, SecondsBetweenLooks = 60;

/// The game was built later.
Date Beginning() { return Date::From({.year = 2026}); }

/// A clock that shows an earlier date has lost it.
bool MayBeRight(const MachineTime& machine) { return machine.isSynchronised || machine.date >= Beginning(); }

/// Whether it comes after the one that is kept there, as another start does.
bool Follows(Date date, const char* key) {
    const std::optional<Date> before = ReadDate(Preferences::Current().GetText(key));
    return before && *before <= date && date <= before->AddDays(LongestAbsence);
}

} // namespace

Date TrueDate::AtStart() {
    Preferences& store = Preferences::Current();
    const std::optional<Date> last = ReadDate(store.GetText(LastKey));
    const MachineTime machine = Machine::This().time();
    const bool isUsual = !last || Follows(machine.date, LastKey) || Follows(machine.date, DoubtedKey);
    if (MayBeRight(machine) && (machine.isSynchronised || isUsual)) {
        store.Delete(DoubtedKey);
        return machine.date;
    }
    store.SetText(DoubtedKey, WriteDate(machine.date));
    return last.value_or(Beginning());
}

bool TrueDate::Follow(Clock& clock) {
    if (clock.realNow < nextLook_)
        return false;
    nextLook_ = clock.realNow + SecondsBetweenLooks;
    Preferences& store = Preferences::Current();
    bool hasChanged = false;
    if (store.Has(DoubtedKey) && clock.realNow >= SecondsOfDoubt)
        if (const MachineTime machine = Machine::This().time(); MayBeRight(machine)) {
            clock.date = machine.date;
            store.Delete(DoubtedKey);
            hasChanged = true;
        }
    store.SetText(LastKey, WriteDate(clock.date)); // lasts with the next flush
    return hasChanged;
}

} // namespace desk
