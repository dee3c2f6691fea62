#include "app/UpperFloors.h"

namespace {
UpperFloors harmless;
UpperFloors* current = &harmless;
} // namespace

UpperFloors& UpperFloors::Get() { return *current; }

void UpperFloors::Set(UpperFloors* floors) { current = floors ? floors : &harmless; }
