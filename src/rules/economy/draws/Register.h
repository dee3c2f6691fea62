/*
 * One call registers the managers behind all the draws.
 */
#pragma once

void RegisterDraws();
