#include "messaging/audio/audio_recorder_native.h"

#include <algorithm>

#include "messaging/audio/audio_convert.h"
#include "messaging/audio/mirl_audio_data.h"
#include "platform/java_proxy.h"

namespace com::zemo::mirl {

using engine::JavaObject;

/// What the phone calls.
JavaObject& AudioRecorderNative::Proxy() {
  static JavaObject& proxy = *new JavaObject;
  const auto hear = [](const char* name, auto tell) {
    proxy.methods[name] = [tell](const core::List& arguments) {
      tell(arguments);
      return core::Value();
    };
  };
  hear("startRecord", [](const core::List& arguments) {
    const bool success = arguments.at(0).boolean();
    recording_ = recording_ && success;
    if (listener_) listener_->RecordStart(success);
  });
  hear("stopRecord", [](const core::List&) {
    recording_ = false;
    if (listener_) listener_->RecordEnd();
  });
  hear("startBroad", [](const core::List& arguments) {
    if (listener_) listener_->PlayStart(arguments.at(0).boolean());
  });
  hear("broadFinish", [](const core::List&) {
    if (listener_) listener_->PlayEnd();
  });
  hear("listenVolume", [](const core::List& arguments) {
    if (listener_) listener_->OnVolumn((std::max(arguments.at(0).To<double>(), -60.0) + 60) / 60 * 100);
  });
  return proxy;
}

void AudioRecorderNative::Init(const std::string& language, std::shared_ptr<IAudioRecorderListener> listener) {
  language_ = language;
  listener_ = std::move(listener);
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
  const auto* const recorded = result.object<JavaObject>();
  if (recorded && std::exchange(cancelRecord_, false)) return;
  if (!listener_) return;
  if (!recorded) return listener_->OnRecord(nullptr);
  listener_->OnRecord(std::make_shared<MirlAudioData>(core::Bytes{std::string(recorded->Get("audioData").bytes())},
                                                      language_, recorded->Get("duration").To<int>()));
}

void AudioRecorderNative::CancelRecord() {
  if (!audioRecord_) return;
  cancelRecord_ = true;
  StopRecord();
}

void AudioRecorderNative::Play(const MirlAudioData& data) {
  if (!audioRecord_) return;
  const auto wav = AudioConvert::ConvertToWav(data.Audio());
  audioRecord_->Call("broadAudio", {wav ? core::Value(*wav) : core::Value()});
}
void AudioRecorderNative::StopPlay() {
  if (audioRecord_) audioRecord_->Call("stopAudio");
}

}  // namespace com::zemo::mirl
