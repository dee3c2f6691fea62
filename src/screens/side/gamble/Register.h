/*
 * Declares the one call that registers the gamble's windows and components.
 */
#pragma once

void RegisterGambleWindows();
