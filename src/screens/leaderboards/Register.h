/*
 * Declares the one call that registers the leaderboard row and windows.
 */
#pragma once

void RegisterLeaderboards();
