/*
 * Offers the one call that registers the components for matches.
 */
#pragma once

void RegisterPvp();
