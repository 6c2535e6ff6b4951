#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <vector>

#include "core/bytes.h"

namespace com::zemo::mirl {

struct FileInfo;

/// Audio that cannot be decoded.
class InvalidAudioDataException : public std::runtime_error {
 public:
  InvalidAudioDataException() : std::runtime_error("Invalid audio data, convert failed.") {}
};

/// A voice message: as it travels, and as samples.
class MirlAudioData {
 public:
  static constexpr const char* DefaultCodec = "amr-wb";

  /// Keeps a recording. Its audio is empty when it could not be encoded.
  MirlAudioData(core::Bytes audio, std::vector<float> pcmData, std::string codecType, std::string lang,
                std::int64_t duration, int lengthSamples, int frequency)
      : codecType_(std::move(codecType)),
        lang_(std::move(lang)),
        audio_(std::move(audio)),
        pcmData_(std::move(pcmData)),
        duration_(duration),
        frequency_(frequency),
        lengthSamples_(lengthSamples) {}
  /// Received audio, which is decoded. Throws InvalidAudioDataException.
  MirlAudioData(core::Bytes audio, const FileInfo& fileInfo);
  MirlAudioData(core::Bytes audio, std::string language, std::int64_t duration);

  const core::Bytes& Audio() const { return audio_; }
  const std::vector<float>& PcmData() const { return pcmData_; }  // -1 to 1
  std::int64_t Duration() const { return duration_; }             // milliseconds
  const std::string& Language() const { return lang_; }
  const std::string& CodecType() const { return codecType_; }
  int LengthSamples() const { return lengthSamples_; }
  int Frequency() const { return frequency_; }  // samples a second

 private:
  std::string codecType_ = DefaultCodec, lang_;
  core::Bytes audio_;
  std::vector<float> pcmData_;
  std::int64_t duration_;
  int frequency_, lengthSamples_ = 0;
};

}  // namespace com::zemo::mirl
