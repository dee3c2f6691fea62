/*
 * Declares the call that registers the PvP rules.
 */
#pragma once

void RegisterPvpRules();
