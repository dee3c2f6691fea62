#pragma once

/// How many numbers `PanelName` has, with those that are left out. The compiler asks for a new one when a
/// window is added.
constexpr int PanelNameCount = 146;
