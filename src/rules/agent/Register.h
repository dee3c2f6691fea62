/*
 * Declares the call that registers the managers of agent runs.
 */
#pragma once

void RegisterAgentRules();
