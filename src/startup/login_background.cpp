/*
 * Tells the one who waits that a login background is ready, and hands the plug-in's reports on the
 * copying of data to StartUpManager.
 */
#include "startup/login_background.h"

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "startup/start_up_manager.h"

namespace Game::Common {

void LoginBackground::TellReady() {
  // The delegate is emptied before the call, so a second TellReady does nothing and IsReady is
  // already true inside the callback.
  if (const auto callback = std::exchange(OnAnimationFinish, nullptr)) callback();
}

void LoginBackground::AndroidReadFileProgress(const std::string& text) {
  // Text that is no number counts as 0.
  StartUpManager::GetInstance().OnReadFileProgress(core::TryParseNumber<float>(text).value_or(0));
}
void LoginBackground::AndroidReadFileSuccess(const std::string&) {
  GameDebugLog::Log("AndroidReadFileSuccess");
  StartUpManager::GetInstance().OnCopyDataFinish();
}
void LoginBackground::AndroidReadFileError(const std::string& text) {
  GameDebugLog::LogError("AndroidReadFileError error = " + text);
  StartUpManager::GetInstance().OnReadFileError(text);
}

}  // namespace Game::Common
