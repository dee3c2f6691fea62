/*
 * Declares the call that registers the rating window.
 */
#pragma once

void RegisterRating();
