/*
 * Gives Lua voice recording, download and playback. A script passes functions to Init, which wraps
 * them in a ScriptMicrophone for the AudioRecorder; the recording comes back through onRecord as
 * MirlAudioData, and ToClip turns that into a clip to play. Download gets the same kind of data
 * from a FileInfo.
 */
#include "engine/audio/microphone.h"
#include "messaging/audio/audio_recorder.h"
#include "messaging/audio/download_voice.h"
#include "messaging/records.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace com::zemo::mirl;

/// A recording's events as functions of a script.
struct ScriptMicrophone final : AudioRecorder::IMicrophone {
  std::function<void()> start, end;
  std::function<void(MirlAudioData)> onRecord;

  void Start() override {
    // Scripts may give only some of the three functions, and calling an empty std::function would
    // throw.
    if (start) start();
  }
  void End() override {
    if (end) end();
  }
  void OnRecord(std::shared_ptr<const MirlAudioData> audioData) override {
    if (onRecord) onRecord(*audioData);
  }
};

/// Without functions those of before stay.
void Init(AudioRecorder& recorder, const std::string& lang, const std::string& device, std::function<void()> start,
          std::function<void()> end, std::function<void(MirlAudioData)> onRecord) {
  // One function is enough for a new microphone: with onRecord alone, its start and end are empty,
  // and earlier ones are not carried over.
  if (!start && !end && !onRecord) return recorder.Init(lang, device, nullptr);
  const auto microphone = std::make_shared<ScriptMicrophone>();
  microphone->start = std::move(start);
  microphone->end = std::move(end);
  microphone->onRecord = std::move(onRecord);
  recorder.Init(lang, device, microphone);
}

/// Makes a clip that an AudioSource can play as long as the script holds it.
std::shared_ptr<engine::AudioClip> ClipOf(const MirlAudioData& voice) {
  // There is one channel, so the clip's length is the voice's LengthSamples unscaled.
  std::shared_ptr<engine::AudioClip> clip =
      engine::AudioClip::Create("voice", voice.LengthSamples(), 1, voice.Frequency());
  clip->SetData(voice.PcmData());
  return clip;
}

}  // namespace

void ExposeMessagingAudio(lua_State* lua) {
  using Data = MirlAudioData;
  Class<Data>(lua, "com.zemo.mirl.MirlAudioData")
      .Maker<[](core::Bytes audio, const FileInfo& file) { return Data(std::move(audio), file); },
             [](core::Bytes audio, std::string language, std::int64_t duration) {
               return Data(std::move(audio), std::move(language), duration);
             }>()
      .Properties<&Data::Audio, &Data::PcmData, &Data::Duration, &Data::Language, &Data::CodecType,
                  &Data::LengthSamples, &Data::Frequency>()
      .Method<&ClipOf>("ToClip")
      .Method<[](const FileInfo& file, std::function<void(std::optional<MirlAudioData>)> done) {
        // The download runs as a routine of the AudioRecorder instance. Its callback takes an
        // optional, so scripts have to expect nil.
        AudioRecorder::Instance().StartRoutine(DownloadVoice(file, std::move(done)));
      }>("Download");
  // StartInput takes 60 for its last argument when a script leaves it out.
  Class<AudioRecorder, engine::Component>(lua, "com.zemo.mirl.AudioRecorder")
      .Property<[]() -> AudioRecorder& { return AudioRecorder::Instance(); }>("Instance")
      .Method<&Init>("Init")
      .Methods<&AudioRecorder::SetLanguage, &AudioRecorder::FinishInput, &AudioRecorder::CancelInput,
               &AudioRecorder::GetAbsoluteLoudness, &AudioRecorder::GetRelativeLoudness>()
      .Method<WithDefaults<&AudioRecorder::StartInput, 60>{}>("StartInput");
  Class<engine::Microphone>(lua, "Engine.Microphone")
      .Methods<&engine::Microphone::devices>()
      .Fields<&engine::Microphone::standIn>();
}

}  // namespace script
