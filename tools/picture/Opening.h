#pragma once

#include "core/PanelName.h"

#include <any>
#include <string>

/// The payload with which `picture .. window NAME` opens a window that needs one. Each area has a file in
/// openings/. It is made in the running game, after the save was given:
///     const Opening longTip(PanelName::TipWindow, "long",
///                           [] { return TipWindowItem{.languageID = "missout_desc_1"}; });
struct Opening {
    /// Without a variant, for the bare name of the window.
    Opening(PanelName window, std::string variant, std::function<std::any()> payload);

    /// Nothing for a window without an opening. Throws for a variant that there is not.
    static std::any PayloadOf(PanelName window, const std::string& variant);
};
