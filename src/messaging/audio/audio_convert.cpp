/*
 * Converts voice recordings between WAV and AMR-WB in memory, using the opencore and vo-amrwbenc
 * codecs. Both directions work frame by frame on 320 samples and return nothing at the first
 * failure, never a partial result. The AMR data is the magic text followed directly by the frames,
 * whose first byte tells their length.
 */
#include "messaging/audio/audio_convert.h"

#include <opencore-amrwb/dec_if.h>
#include <vo-amrwbenc/enc_if.h>

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "messaging/audio/wav.h"

namespace com::zemo::mirl {
namespace {

constexpr std::string_view kMagic = "#!AMR-WB\n";
constexpr std::size_t kFrame = 320;            // samples, 20 milliseconds
constexpr int kBestMode = 8;                   // 24 kbit a second
constexpr std::size_t kMostFrames = 50 * 600;  // ten minutes: a few bytes must not become gigabytes

/// Bytes of a frame by the mode in its first byte, that byte included; 0 for what cannot come.
constexpr std::array<std::size_t, 16> kFrameSizes{18, 24, 33, 37, 41, 47, 51, 59, 61, 6, 0, 0, 0, 0, 1, 1};

}  // namespace

std::optional<core::Bytes> AudioConvert::ConvertToAmrwb(const core::Bytes& wavBuffer) {
  std::optional<std::vector<float>> samples = ReadWav(wavBuffer.data);
  if (!samples) return std::nullopt;
  // Rounds up to whole frames and fills the rest with silence: 700 samples become 3 frames, or 960
  // samples. Without this the loop would read past the end.
  samples->resize((samples->size() + kFrame - 1) / kFrame * kFrame);
  // The exit function as deleter frees the codec state on every return below, early ones included.
  const std::unique_ptr<void, void (*)(void*)> encoder(E_IF_init(), E_IF_exit);
  if (!encoder) return std::nullopt;
  core::Bytes amr{std::string(kMagic)};
  std::array<short, kFrame> speech;
  std::array<unsigned char, 64> frame;
  for (std::size_t at = 0; at < samples->size(); at += kFrame) {
    for (std::size_t i = 0; i < kFrame; ++i) speech[i] = static_cast<short>((*samples)[at + i] * 32768);
    const int size = E_IF_encode(encoder.get(), kBestMode, speech.data(), frame.data(), 0);
    if (size <= 0) return std::nullopt;
    amr.data.append(reinterpret_cast<const char*>(frame.data()), static_cast<std::size_t>(size));
  }
  return amr;
}

std::optional<core::Bytes> AudioConvert::ConvertToWav(const core::Bytes& amrBuffer) {
  std::string_view amr = amrBuffer.data;
  if (!amr.starts_with(kMagic)) return std::nullopt;
  amr.remove_prefix(kMagic.size());
  const std::unique_ptr<void, void (*)(void*)> decoder(D_IF_init(), D_IF_exit);
  if (!decoder) return std::nullopt;
  std::vector<float> samples;
  std::array<short, kFrame> speech;
  for (std::size_t frames = 0; !amr.empty(); ++frames) {
    // The mode is the four bits above the lowest three: a first byte of 0x44 gives 8, so the frame
    // has 61 bytes.
    const std::size_t size = kFrameSizes[static_cast<unsigned char>(amr[0]) >> 3 & 15];
    // A size of 0 would never advance, and one beyond the remaining data means a frame cut short.
    // The count is limited as well because even a one-byte frame yields 320 samples; frame 30001
    // makes the whole conversion fail.
    if (size == 0 || size > amr.size() || frames == kMostFrames) return std::nullopt;
    std::array<unsigned char, 64> frame{};  // the decoder may look beyond the frame's end
    amr.copy(reinterpret_cast<char*>(frame.data()), size);
    D_IF_decode(decoder.get(), frame.data(), speech.data(), 0);
    for (const short value : speech) samples.push_back(static_cast<float>(value) / 32768);
    amr.remove_prefix(size);
  }
  return core::Bytes{WriteWav(samples, 1, kVoiceFrequency)};
}

}  // namespace com::zemo::mirl
