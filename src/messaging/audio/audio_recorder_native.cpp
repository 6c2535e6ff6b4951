/*
 * Passes recording and playing on to a Java object and its reports back to the one listener, all
 * through static state. Init fetches the object and gives it the proxy, whose methods lead to the
 * callbacks here. A recording can arrive in two ways, as the result of StopRecord or through
 * StopRecordCallback, and both turn it into MirlAudioData. cancelRecord_ tells them to drop it.
 */
#include "messaging/audio/audio_recorder_native.h"

#include <algorithm>

#include "messaging/audio/audio_convert.h"
#include "messaging/audio/mirl_audio_data.h"
#include "platform/java_proxy.h"

namespace com::zemo::mirl {

using engine::JavaObject;

/// What the phone calls.
JavaObject& AudioRecorderNative::Proxy() {
  // Made once and never deleted, since the Java side is given its address and may call it at any
  // time.
  static JavaObject& proxy = *new JavaObject;
  const auto hear = [](const char* name, auto tell) {
    proxy.methods[name] = [tell](const core::List& arguments) {
      tell(arguments);
      return core::Value();
    };
  };
  hear("startRecord", [](const core::List& arguments) { StartRecordCallback(arguments.at(0).boolean()); });
  hear("stopRecord", [](const core::List&) {
    recording_ = false;
    if (listener_) listener_->RecordEnd();
  });
  hear("startBroad", [](const core::List& arguments) { PlayStartCallback(arguments.at(0).boolean()); });
  hear("broadFinish", [](const core::List&) { PlayFinishCallback(); });
  hear("listenVolume", [](const core::List& arguments) { VolumnCallback(arguments.at(0).To<float>()); });
  return proxy;
}

void AudioRecorderNative::Init(const std::string& language, std::shared_ptr<IAudioRecorderListener> listener) {
  language_ = language;
  listener_ = std::move(listener);
  // An object once found is kept. When none was found, the next Init tries again, and until then
  // the other methods have nothing to call.
  if (!audioRecord_)
    audioRecord_ = JavaObject::Class("com.NetForKiln.MirlAudio").Call("getInstance").object<JavaObject>();
  if (audioRecord_) {
    audioRecord_->Call("init", {Game::Common::JavaProxy::GetCurrentActivity(), language, &Proxy()});
  }
}

void AudioRecorderNative::StartRecord() {
  recording_ = true;
  if (audioRecord_) audioRecord_->Call("startRecord");
}

void AudioRecorderNative::StopRecord() {
  if (!audioRecord_) return;
  const core::Value result = audioRecord_->Call("stopRecord");
  // This points into `result`, which must live until the data has been read.
  const auto* const recorded = result.object<JavaObject>();
  if (recorded && std::exchange(cancelRecord_, false)) return;
  if (!listener_) return;
  if (!recorded) return listener_->OnRecord(nullptr);
  listener_->OnRecord(std::make_shared<MirlAudioData>(core::Bytes{std::string(recorded->Get("audioData").bytes())},
                                                      language_, recorded->Get("duration").To<int>()));
}

void AudioRecorderNative::CancelRecord() {
  if (!audioRecord_) return;
  // Must be set before the stop, because the recording is delivered during or after it and the
  // mark is looked at then.
  cancelRecord_ = true;
  StopRecord();
}

void AudioRecorderNative::Play(const MirlAudioData& data) {
  if (!audioRecord_) return;
  // The phone gets WAV. Audio that cannot be converted goes along as an empty value, so the call
  // is made either way.
  const auto wav = AudioConvert::ConvertToWav(data.Audio());
  audioRecord_->Call("broadAudio", {wav ? core::Value(*wav) : core::Value()});
}
void AudioRecorderNative::StopPlay() {
  if (audioRecord_) audioRecord_->Call("stopAudio");
}

void AudioRecorderNative::StartRecordCallback(bool success) {
  // StartRecord has already set the flag, so a failure clears it, while a success that arrives
  // after the end cannot set it again.
  recording_ = recording_ && success;
  if (listener_) listener_->RecordStart(success);
}
void AudioRecorderNative::StopRecordCallback(const void* data, int length, std::int64_t time) {
  recording_ = false;
  const std::shared_ptr<IAudioRecorderListener> listener = listener_;  // which may give its place to another one
  if (!listener) return;
  listener->RecordEnd();
  // The mark is taken first, so it is used up even when there is no data. The length is checked
  // before it becomes a size_t, where a negative one would be huge.
  if (std::exchange(cancelRecord_, false) || !data || length < 0) return;
  const core::Bytes audio{std::string(static_cast<const char*>(data), static_cast<std::size_t>(length))};
  listener->OnRecord(std::make_shared<MirlAudioData>(audio, language_, time));
}
void AudioRecorderNative::VolumnCallback(float volumn) {
  // Maps -60 to 0 decibels onto 0 to 100: -30 gives 50, and anything below -60 counts as silence.
  if (listener_) listener_->OnVolumn((std::max(volumn, -60.0f) + 60) / 60 * 100);
}
void AudioRecorderNative::PlayStartCallback(bool success) {
  if (listener_) listener_->PlayStart(success);
}
void AudioRecorderNative::PlayFinishCallback() {
  if (listener_) listener_->PlayEnd();
}

}  // namespace com::zemo::mirl
