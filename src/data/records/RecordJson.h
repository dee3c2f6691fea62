#pragma once

#include "engine/base/Json.h"

/// Records of saves as JSON. Enumerations are numbers, dates "2026-12-26T08:30:00.5000000".
std::string WriteRecord(RecordView record);

/// Unlike content, a save may be older or newer than the game: what the record does not know is ignored, what
/// is missing or null keeps its value. Throws std::invalid_argument where a value is of another kind.
void ReadRecord(RecordView record, std::string_view json);
