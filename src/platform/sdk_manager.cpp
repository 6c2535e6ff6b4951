/*
 * Gives game code and scripts one entry to analytics, crash reports, the browser view and the
 * consent form. OnCreate also puts the message handler on the same object, and through it the
 * services' answers come back.
 */
#include "platform/sdk_manager.h"

#include "common/log/game_debug_log.h"
#include "engine/device/application.h"
#include "engine/device/crash_reports.h"
#include "platform/channel.h"
#include "platform/java_proxy.h"
#include "script/host/call_list.h"

namespace Game::Common {

void SDKManager::OnCreate() {
  object().KeepAcrossLoads();
  // A later manager leaves the first one in place, though it still adds a handler to its own
  // object.
  if (!Instance) Instance = this;
  AddMessageHandler();
}
void SDKManager::AddMessageHandler() {
  object().Add<SdkMessageHandler>();
}

void SDKManager::Trace(const std::string& name, const std::string& param) {
  larkspire::LkThinkingGame::Instance().TraceEvent(name, param);
}
void SDKManager::LogException(const std::string& message) {
  engine::CrashReports::Send(message);
}

void SDKManager::ShowWebView(const std::string& url) {
  // Checked before the activity is fetched, so other addresses never reach the Java side.
  if (!engine::Application::IsWebAddress(url)) return GameDebugLog::LogError("this is no address of the web: " + url);
  engine::JavaObject* const activity = JavaProxy::GetCurrentActivity();
  if (!activity) return GameDebugLog::Log("currActivity is null");
  activity->Call("CreateWebView", {url});
}

void SDKManager::ShowUMP() {
  larkspire::LkUMP& consent = larkspire::LkUMP::Instance();
  // Added before the form is asked for, so that its answer cannot be missed.
  consent.OnDisplayUMPForm.Add(engine::Bind<&SDKManager::OnDisplayUMPFormDelegate>(this));
  consent.DisplayUMPForm();
}
void SDKManager::OnDisplayUMPFormDelegate(const larkspire::Error& error) {
  GameDebugLog::Log("[ebbsdk] OnDisplayUMPFormDelegate: UMPManagerScript.OnDisplayUMPFormDelegate:" +
                    (error ? ",error = " + error->ToJson() : " success"));
}

bool SDKManager::IsSdkCn() const {
  return Channel::IsChina();
}

void SdkUtil::TrackAdjustEvent(const std::string& eventName) {
  // Without such a script function the event is dropped.
  script::CallIfPresent("SdkUtil.TrackAdjustEvent", {eventName});
}

}  // namespace Game::Common
