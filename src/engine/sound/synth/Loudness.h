#pragma once

#include "engine/sound/synth/Mix.h"

namespace sound {

/// LUFS after ITU-R BS.1770: of a whole loop, or of the loudest 0.4 s of any other sound.
float Loudness(const Mix& mix);

/// The peak around each frame as a loudspeaker draws it: also between two samples, where it can be higher.
std::vector<float> TruePeaks(const Mix& mix);

/// Bends no wave: turns down for a few ms what would get over `ceiling`.
void Limit(Mix& mix, float ceiling);

} // namespace sound
