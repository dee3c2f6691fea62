#pragma once

/// Names the screen for the start scene, and its file for the content check.
void RegisterFilm();
