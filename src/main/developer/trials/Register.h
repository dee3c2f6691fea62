/*
 * Declares the one function through which the trials are registered.
 */
#pragma once

void RegisterTrials();
