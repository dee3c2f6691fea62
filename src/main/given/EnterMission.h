#pragma once

#include <string_view>

/// Begins the way into the row with this id, of whichever mode: "Main_01_02", "Target_01_01". Costs nothing
/// and asks for nothing, and a fight that is under way ends unsettled. Needs a booted game in which no switch
/// of scenes is under way. Throws std::invalid_argument when no table has the row.
void EnterMission(std::string_view id);
