/*
 * Declares the one call that makes the run's windows known.
 */
#pragma once

void RegisterAgentWindows();
