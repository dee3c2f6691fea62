/*
 * Declares the one call that registers the jackpot's windows.
 */
#pragma once

void RegisterJackpotWindows();
