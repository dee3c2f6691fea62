#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The bundles that a mission or a mode needs, by their names and in the order in which they are fetched.
namespace ModeBundles {

using Names = std::vector<std::string>;

/// Of a story, special or photo mission. Empty for any other, and without a row.
Names GetMissionBundlesName(std::string_view mission);
Names GetRacingBundlesName(std::string_view stage); ///< empty without a row
Names GetTargetBundlesName();
Names GetTowerBundlesName();
Names GetPvpBundlesName();
Names GetGambleBundlesName(); ///< may name that of its weapon twice
Names GetAgentNormalBundlesName(const Names& scenesOfRegion);
Names GetAgentLoopBundlesName();

/// All that a run may play in place of these scenes.
Names GetAgentScenesByRandom(const Names& scenes);

} // namespace ModeBundles
