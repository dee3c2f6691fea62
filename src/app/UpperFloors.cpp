/*
 * Keeps a pointer that is never null: NoFloors answers until Set, and again after Set(nullptr).
 */
#include "app/UpperFloors.h"

namespace {
NoFloors none;
UpperFloors* current = &none;
} // namespace

UpperFloors& UpperFloors::Get() { return *current; }

void UpperFloors::Set(UpperFloors* floors) { current = floors ? floors : &none; }
