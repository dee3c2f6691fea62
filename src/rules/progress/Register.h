/*
 * Declares the call that registers the MissionsManager component.
 */
#pragma once

void RegisterProgress();
