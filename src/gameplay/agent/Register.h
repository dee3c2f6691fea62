/*
 * Declares the call that makes a run's components known.
 */
#pragma once

void RegisterAgent();
