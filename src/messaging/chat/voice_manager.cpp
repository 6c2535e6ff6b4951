/*
 * Passes voice requests down to the Android plug-in and its reports up to the scripts. Without an
 * mAndroidObj the four requests do nothing; only Init logs that it is absent. Reports go through
 * Tell to a script function of the same name, apart from OnError, which only logs.
 */
#include "messaging/chat/voice_manager.h"

#include "common/log/game_debug_log.h"
#include "script/host/call.h"

namespace Game::Logic::Chat {

using Common::GameDebugLog;

void VoiceState::Init(const std::string&) const {
  if (!mAndroidObj) GameDebugLog::Log("RoreRurodUrir mAndroidObj is null-" + std::string(53, '>'));
}
void VoiceState::StartRecord(const std::string& recordName) const {
  GameDebugLog::Log("StartRecord  " + recordName);
  if (mAndroidObj) mAndroidObj->Call("startRecord", {recordName});
}
void VoiceState::StopRecord() const {
  if (mAndroidObj) mAndroidObj->Call("stopRecord");
}
void VoiceState::StartPlay(const std::string& recordName) const {
  if (mAndroidObj) mAndroidObj->Call("startPlay", {recordName});
}
void VoiceState::StopPlay() const {
  if (mAndroidObj) mAndroidObj->Call("stopPlay");
}

void VoiceManager::Init() {
  object().name = "VoiceManager";
  mVoiceState.Init(object().name);
}

void VoiceManager::PlayVoice(const std::string& voiceId) {
  try {
    // A std::exception from the plug-in ends here as a log entry, so a failed playback does not
    // reach the caller.
    mVoiceState.StartPlay(voiceId);
  } catch (const std::exception& failure) {
    GameDebugLog::LogError(std::string("VoiceManager PlayVoice error = ") + failure.what());
  }
}

namespace {

template <class... Texts>
void Tell(const char* function, const Texts&... texts) {
  const std::string path = std::string("GameDataMgr.ChatMgr") + ":" + function;
  // A report is dropped when the scripts have no such function, for example
  // GameDataMgr.ChatMgr:onPlayerStart.
  if (script::HasFunction(path)) script::Call<>(path, texts...);
}

}  // namespace

void VoiceManager::onRecordFinish(const std::string& msg) {
  const std::size_t colon = msg.find(':');
  // Splits at the first colon only: "a:b:c" gives "a" and "b:c". Text without a colon, or with
  // nothing before it, is dropped.
  if (colon != msg.npos && colon > 0) Tell("onRecordFinish", msg.substr(0, colon), msg.substr(colon + 1));
}
void VoiceManager::onUploadFinish(const std::string&) {
  Tell("onUploadFinish");
}
void VoiceManager::onPlayerStart(const std::string&) {
  Tell("onPlayerStart");
}
void VoiceManager::onPlayerFinish(const std::string&) {
  Tell("onPlayerFinish");
}
void VoiceManager::onPlayError(const std::string&) {
  Tell("onPlayError");
}
void VoiceManager::onRecordError(const std::string&) {
  Tell("onRecordError");
}
void VoiceManager::OnError(const std::string& msg) {
  GameDebugLog::LogError("voice error " + msg);
}

}  // namespace Game::Logic::Chat
