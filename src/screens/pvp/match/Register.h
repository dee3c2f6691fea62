/*
 * Declares the call that registers the match windows and connects the HUD.
 */
#pragma once

void RegisterMatchWindows();
