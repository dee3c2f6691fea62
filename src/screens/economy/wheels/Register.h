/*
 * Declares the one call that registers the wheel windows.
 */
#pragma once

void RegisterWheelWindows();
