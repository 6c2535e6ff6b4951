#pragma once

#include <string>

#include "common/log/mono_singleton.h"
#include "engine/device/java_object.h"

namespace Game::Logic::Chat {

/// The phone's voice plug-in, if there is one.
class VoiceState {
 public:
  engine::Ptr<engine::JavaObject> mAndroidObj;

  void Init(const std::string& name) const;
  void StartRecord(const std::string& recordName) const;
  void StopRecord() const;
  void StartPlay(const std::string& recordName) const;
  void StopPlay() const;
};

/// Voice in the chat: hands wishes to the plug-in, and its reports to the scripts' GameDataMgr.ChatMgr, whose functions
/// have the reports' names. Main thread only.
class VoiceManager final : public Common::MonoSingleton<VoiceManager> {
 public:
  VoiceState mVoiceState;

  void StartRecord(const std::string& recordName) { mVoiceState.StartRecord(recordName); }
  void StopRecord() { mVoiceState.StopRecord(); }
  void PlayVoice(const std::string& voiceId);
  void StopVoice() { mVoiceState.StopPlay(); }

  // The plug-in's reports, each with one text.
  /// Hands "name:rest" to the scripts, in both parts.
  void onRecordFinish(const std::string& msg);
  void onUploadFinish(const std::string& msg);
  void onPlayerStart(const std::string& msg);
  void onPlayerFinish(const std::string& msg);
  void onPlayError(const std::string& msg);
  void onRecordError(const std::string& msg);
  void OnError(const std::string& msg);

 protected:
  void Init() override;
};

/// Phones choose their speaker by themselves; scripts of old still ask for it.
class iPhoneSpeaker final : public engine::Component {
 public:
  static void ForceToSpeaker() {}
};

}  // namespace Game::Logic::Chat
