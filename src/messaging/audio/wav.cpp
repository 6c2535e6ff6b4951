/*
 * Converts between float samples and WAV files with 16 bits a sample. Numbers are written and read
 * byte by byte, lowest first, so the result does not depend on the machine's byte order.
 */
#include "messaging/audio/wav.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace com::zemo::mirl {
namespace {

constexpr std::size_t kRiffHead = 12;  // before the first chunk
constexpr std::size_t kChunkHead = 8;  // a name and the size of what follows
constexpr std::size_t kSmallest = 22;  // what is not larger is no sound

template <class T>
void Put(std::string& bytes, T number) {
  for (std::size_t i = 0; i < sizeof number; ++i) bytes += static_cast<char>(number >> 8 * i);
}

std::uint64_t Take4(std::string_view bytes) {
  std::uint64_t number = 0;
  // Starts with the last byte, which is the highest: 24 08 00 00 in hexadecimal becomes 0x824, or
  // 2084.
  for (std::size_t i = 4; i-- > 0;) number = number << 8 | static_cast<unsigned char>(bytes[i]);
  return number;
}

/// Cut towards 0; what is no number is silent.
std::int16_t Sample(float value) {
  const float scaled = value * 32767;
  // 0.5 becomes 16383 and 2 is held at 32767. Without the clamp, the cast of a value out of range
  // would be undefined.
  return std::isfinite(scaled) ? static_cast<std::int16_t>(std::clamp(scaled, -32768.0f, 32767.0f)) : std::int16_t(0);
}

}  // namespace

std::string WriteWav(const std::vector<float>& samples, int channels, int frequency) {
  const auto size = static_cast<std::uint32_t>(samples.size() * 2);
  const auto rate = static_cast<std::uint32_t>(frequency);
  const auto width = static_cast<std::uint16_t>(channels * 2);
  std::string wav = "RIFF";
  // The size of all that follows this field: 36 bytes of header and the samples. One second of
  // mono at 16000 has 32000 bytes of samples, so 32036 is written.
  Put(wav, size + 36);
  wav += "WAVEfmt ";
  Put(wav, std::uint32_t{16});
  Put(wav, std::uint16_t{1});
  Put(wav, static_cast<std::uint16_t>(channels));
  Put(wav, rate);
  Put(wav, rate * width);
  Put(wav, width);
  Put(wav, std::uint16_t{16});
  wav += "data";
  Put(wav, size);
  wav.reserve(wav.size() + size);
  for (const float value : samples) Put(wav, static_cast<std::uint16_t>(Sample(value)));
  return wav;
}

std::optional<std::vector<float>> ReadWav(std::string_view wav) {
  if (wav.size() <= kSmallest) return std::nullopt;
  wav.remove_prefix(kRiffHead);
  while (wav.size() >= kChunkHead && !wav.starts_with("data")) {
    // In 64 bits the sum cannot wrap around, even for the largest size a file can name, so the
    // check below holds.
    const std::uint64_t chunk = kChunkHead + Take4(wav.substr(4));
    if (chunk > wav.size()) return std::nullopt;
    wav.remove_prefix(chunk);
  }
  // The loop also ends when too little is left for another chunk, which means that no data chunk
  // was found.
  if (wav.size() < kChunkHead) return std::nullopt;
  wav.remove_prefix(kChunkHead);
  std::vector<float> samples(wav.size() / 2);
  for (std::size_t i = 0; i < samples.size(); ++i) {
    // Only the high byte carries the sign: 00 80 gives -32768 and so -1, FF 7F gives 32767 and so
    // just under 1.
    const int low = static_cast<unsigned char>(wav[2 * i]), high = static_cast<signed char>(wav[2 * i + 1]);
    samples[i] = static_cast<float>(high * 256 + low) / 32768;
  }
  return samples;
}

}  // namespace com::zemo::mirl
