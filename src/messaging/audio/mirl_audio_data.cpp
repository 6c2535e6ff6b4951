/*
 * Builds a voice message from encoded audio by converting it to WAV and reading the samples from
 * that.
 */
#include "messaging/audio/mirl_audio_data.h"

#include "messaging/audio/audio_convert.h"
#include "messaging/audio/wav.h"
#include "messaging/records.h"

namespace com::zemo::mirl {

MirlAudioData::MirlAudioData(core::Bytes audio, const FileInfo& fileInfo)
    : MirlAudioData(std::move(audio), fileInfo.language.value_or(""), fileInfo.duration) {}

MirlAudioData::MirlAudioData(core::Bytes audio, std::string language, std::int64_t duration)
    : lang_(std::move(language)), audio_(std::move(audio)), duration_(duration), frequency_(kVoiceFrequency) {
  // Reads the member, since the parameter has been moved from. The duration stays as the caller
  // gave it, while the length is counted from the decoded samples.
  const std::optional<core::Bytes> wav = AudioConvert::ConvertToWav(audio_);
  std::optional<std::vector<float>> samples = wav ? ReadWav(wav->data) : std::nullopt;
  if (!samples) throw InvalidAudioDataException();
  pcmData_ = std::move(*samples);
  lengthSamples_ = static_cast<int>(pcmData_.size());
}

}  // namespace com::zemo::mirl
