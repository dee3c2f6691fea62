#pragma once

/// Names the components that scenes place for sound.
void RegisterAudio();
