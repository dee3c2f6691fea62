#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Traps that numbers set for the player, and no single cell shows: a level that pays diamonds, a rifle that
/// nothing makes worth its price, a rank that no score reaches. Asks for tables that the packer takes.
std::vector<std::string> FaultsOfCampaign(const std::filesystem::path& texts);
