/*
 * Declares the single call that registers the windows for boxes.
 */
#pragma once

void RegisterBoxWindows();
