#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace com::zemo::mirl {

inline constexpr int kVoiceFrequency = 16000;  // samples a second

/// Writes a WAV file with 16 bits a sample from the channels' samples for each moment, from -1 to 1.
std::string WriteWav(const std::vector<float>& samples, int channels, int frequency);

/// Returns the samples of such a file; nothing when it has none.
std::optional<std::vector<float>> ReadWav(std::string_view wav);

}  // namespace com::zemo::mirl
