/*
 * Records from the microphone into a clip and hands the result to the listener as encoded voice.
 * StartInput opens the microphone, OnUpdate measures the loudness and calls FinishInput once end_
 * is reached, and CancelInput ends without a result. Both ways of ending go through Stop, which
 * clears isRecording_, so a recording is ended only once. Encoding runs on a worker, with copies
 * of what it needs.
 */
#include "messaging/audio/audio_recorder.h"

#include <algorithm>

#include "engine/audio/microphone.h"
#include "engine/clock.h"
#include "messaging/audio/audio_convert.h"
#include "messaging/audio/mirl_audio_data.h"
#include "messaging/audio/wav.h"
#include "rpc/client_engine.h"

namespace com::zemo::mirl {
namespace {

constexpr int kLoudnessWindow = 128;        // samples
constexpr double kLoudnessInterval = 0.05;  // seconds

}  // namespace

void AudioRecorder::Init(const std::string& lang, const std::string& device, std::shared_ptr<IMicrophone> micPhone) {
  CancelInput();  // or the microphone would stay open
  lang_ = lang;
  device_ = device;
  position_ = 0;
  if (micPhone) micPhone_ = std::move(micPhone);
}

void AudioRecorder::StartInput(int maxRecordSeconds) {
  const std::vector<std::string> devices = engine::Microphone::devices();
  if (!micPhone_ || devices.empty() || isRecording_) return;
  // The choice is kept in device_, so later recordings use the same microphone until Init names
  // another.
  if (device_.empty()) device_ = devices[0];
  clip_ = engine::Microphone::Start(device_, maxRecordSeconds, RECORD_SAMPLE_RATE);
  if (!clip_) return;
  isRecording_ = true;
  micPhone_->Start();
  end_ = engine::Clock::preciseRealTime() + maxRecordSeconds;
}

bool AudioRecorder::Stop() {
  loudness_ = 0;
  // The flag falls before the listener hears of the end, so a call to Stop from within End finds
  // nothing to do.
  if (!std::exchange(isRecording_, false)) return false;
  position_ = engine::Microphone::Position();
  engine::Microphone::End();
  const std::shared_ptr<IMicrophone> listener = micPhone_;  // which may give its place to another one
  listener->End();
  return true;
}

void AudioRecorder::FinishInput() {
  if (!Stop() || !clip_) return;
  // The clip has room for the longest recording; only the part up to position_ is copied, and
  // never more than the clip holds.
  const std::size_t count = static_cast<std::size_t>(position_ * clip_->channels());
  std::vector<float> samples(clip_->data().begin(), clip_->data().begin() + static_cast<std::ptrdiff_t>(
                                                                                std::min(count, clip_->data().size())));
  // In milliseconds: 24000 samples give 1500. The product is formed in 64 bits, because an int
  // would overflow after about 134 seconds.
  const std::int64_t duration = std::int64_t{position_} * 1000 / RECORD_SAMPLE_RATE;
  ClientEngine::RunTask([samples = std::move(samples), duration, channels = clip_->channels(), length = position_,
                         listener = micPhone_, lang = lang_] {
    const core::Bytes wav{WriteWav(samples, channels, RECORD_SAMPLE_RATE)};
    listener->OnRecord(std::make_shared<MirlAudioData>(AudioConvert::ConvertToAmrwb(wav).value_or(core::Bytes()),
                                                       samples, MirlAudioData::DefaultCodec, lang, duration, length,
                                                       RECORD_SAMPLE_RATE));
  });
}

void AudioRecorder::CancelInput() {
  Stop();
}

void AudioRecorder::OnUpdate() {
  const double now = engine::Clock::preciseRealTime();
  if (isRecording_ && now >= end_) return FinishInput();
  if (!isRecording_ || now - lastLoudness_ <= kLoudnessInterval) return;
  lastLoudness_ = now;
  const int position = engine::Microphone::Position();
  // The window starts 129 samples back, so a smaller position would put its start before the
  // clip's first sample. At 129 it starts at index 0.
  if (position <= kLoudnessWindow) return;
  const auto first = clip_->data().begin() + (position - kLoudnessWindow - 1);
  loudness_ = 0;
  std::for_each(first, first + kLoudnessWindow,
                [&](float sample) { loudness_ = std::max(loudness_, sample * sample); });
}

int AudioRecorder::GetRelativeLoudness(float maxLoudness) const {
  // With 0.25 measured and a maximum of 0.5 this is 50. Louder input stays at 100, and a maximum
  // of 0 or less gives 0 instead of a division by zero.
  return maxLoudness > 0 ? static_cast<int>(std::min(maxLoudness, loudness_) / maxLoudness * 100) : 0;
}

void AudioRecorder::OnApplicationPause(bool) {
  // The argument is ignored; the flags count the steps instead. Leaving gives pause, then focus,
  // which set isPause_ and isFocus_; the pause call on return changes nothing, and the focus call
  // after it clears both.
  if (isPause_) {
    isFocus_ = true;
    return;
  }
  CancelInput();
  isPause_ = true;
}
void AudioRecorder::OnApplicationFocus(bool) {
  if (isFocus_) {
    isPause_ = isFocus_ = false;
  } else if (isPause_) {
    isFocus_ = true;
  }
}

}  // namespace com::zemo::mirl
