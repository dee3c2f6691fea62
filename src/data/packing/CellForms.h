#pragma once

#include "engine/base/Fields.h"

#include <set>

/// The ids of every table by its name.
using TableIds = std::map<std::string, std::set<std::string, std::less<>>, std::less<>>;

/// Why the cell cannot stand in a field of that type: "is no whole number". Empty when it can.
std::string ProblemOf(std::string_view cell, const FieldType& type, const TableIds& ids);
