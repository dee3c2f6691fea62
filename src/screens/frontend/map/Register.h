/*
 * Declares the call that registers the map's views and windows.
 */
#pragma once

void RegisterMap();
