#pragma once

#include "engine/files/Resources.h"

#include <set>
#include <string>

/// One function for each kind of content, in a file of its own, and a line in the list of check.cpp. Each
/// answers every fault it finds, with file and place. What the packer reads is checked there.
using Faults = std::set<std::string>;

Faults CheckTexts(const Resources& content);
Faults CheckScenes(const Resources& content); ///< and templates
Faults CheckModels(const Resources& content);
Faults CheckEffects(const Resources& content); ///< and hours and quality levels
Faults CheckInterface(const Resources& content);
