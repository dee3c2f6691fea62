#pragma once

#include <any>
#include <functional>

/// What a window is opened with, or nothing: a record in the window's header, or in `payloads/` when floors
/// below the windows open it.
///     ShowPanelNew(PanelName::TipWindow, TipWindowItem{.languageID = "event_noround"})
using ActionItemBase = std::any;
using PanelAction = std::function<void()>;
