#pragma once

#include "core/Daily.h"
#include "engine/base/Fields.h"

/// An element of a list of yes and no.
struct Flag {
    bool on = false;

    Flag() = default;
    Flag(bool isOn) : on(isOn) {}
    operator bool() const { return on; }
};

inline void VisitValue(FieldVisitor& visitor, Flag& flag) { visitor.Value(flag.on); }

/// Written as "2026-12-26T08:30:00.5000000"; see ReadDate for what is read.
void VisitValue(FieldVisitor& visitor, Date& date);
inline void VisitValue(FieldVisitor& visitor, Daily& day) { VisitValue(visitor, day.date); }
