/*
 * Declares the call that registers the card component.
 */
#pragma once

void RegisterCards();
