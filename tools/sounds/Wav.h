#pragma once

#include "engine/sound/Clip.h"

/// 16 bit, as any player reads it.
void WriteWav(const std::filesystem::path& file, std::span<const std::int16_t> samples, int channels);
