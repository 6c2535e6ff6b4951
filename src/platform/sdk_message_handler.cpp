/*
 * Connects the handler to the services and treats the answers that need more than forwarding.
 * Initialize registers for the SDK, the utilities, account removal and push, then asks for the
 * installation; its success registers for the other four services and starts the ads. State
 * changes travel to the main thread in the same task as the script call, so scripts see the new
 * state.
 */
#include "platform/sdk_message_handler.h"

#include "common/log/game_debug_log.h"
#include "common/time/run_in_main_thread.h"
#include "platform/ads_manager.h"
#include "platform/channel.h"
#include "rpc/json.h"
#include "script/host/call_list.h"
#include "script/host/lua_instance.h"

namespace Game::Common {

using namespace larkspire;

namespace {

/// What the result says went wrong, if anything.
std::string ErrorIn(const std::string& result) {
  try {
    const core::Value parsed = com::zemo::common::Json::Parse(result);
    // A result that is valid JSON but no map counts as free of errors, as does a map without
    // "error" or with a nil one.
    const core::Value* const error = parsed.kind() == core::Value::Kind::Map ? parsed.map().Find("error") : nullptr;
    if (!error) return "";
    GameDebugLog::Log("OnAdvertisingCommon=>errorString:" + result);
    return error->isNil() ? "" : error->ToString();
  } catch (const std::exception& failure) {
    GameDebugLog::LogError(std::string("the advertising result is no JSON: ") + failure.what());
    // An unreadable result is itself reported as an error, with the parser's message as its text.
    return failure.what();
  }
}

std::string Outcome(const Error& error) {
  return error ? ",error = " + error->ToJson() : " success";
}

}  // namespace

void SdkMessageHandler::Initialize() {
  LkSdk& sdk = LkSdk::Instance();
  if (!sdk.IsSdkInstalled()) {
    // State and delegates are set before Install, so the answer finds its receiver and cannot be
    // overwritten by INITIALIZING.
    installState_ = ESdkInstallState::INITIALIZING;
    GameDebugLog::Log("[ebbsdk] sdk not install !");
    LkSdkUtils::SetUtilDelegate(this);
    LkRemoveAccount::Instance().SetRemoveAccountDelegate(this);
    if (!Channel::Is("huawei")) LkPush::Instance().SetDelegate(this);
    sdk.SetDelegate(this).Install();
  }
  GameDebugLog::Log("[ebbsdk] init sdk finished.");
}

void SdkMessageHandler::OnDestroy() {
  // The services outlive this handler and hold plain pointers to it, so it leaves all eight before
  // the base class takes it down.
  LkSdk::Instance().receivers.Remove(this);
  LkSdkUtils::Instance().receivers.Remove(this);
  LkRemoveAccount::Instance().receivers.Remove(this);
  LkPush::Instance().receivers.Remove(this);
  LkAccount::Instance().receivers.Remove(this);
  LkHelpshift::Instance().receivers.Remove(this);
  LkSurvey::Instance().receivers.Remove(this);
  LkAdvertising::Instance().receivers.Remove(this);
  MonoSingleton::OnDestroy();
}

void SdkMessageHandler::Post(const char* function, core::List arguments, void (*first)(SdkMessageHandler&)) {
  RunInMainThread::Run(
      [function, arguments = std::move(arguments), first] {
        // The handler is looked up again here instead of being captured, as it may have been
        // destroyed while the task waited. The script is called even then. `function` stays a bare
        // pointer and must be a literal or live as long.
        if (first && HasInstance()) first(GetInstance());
        OnMessageHandler(function, arguments);
      },
      function);
}

void SdkMessageHandler::OnMessageHandler(const std::string& functionName, const core::List& parameters) {
  core::List given;
  for (const core::Value& parameter : parameters) {
    // The first parameter is kept even when nil, since `given` is still empty then: (nil, nil, 5)
    // becomes (nil, 5).
    if (given.empty() || !parameter.isNil()) given.push_back(parameter);
  }
  script::CallIfPresent("SdkMessageHandler." + functionName, given);
}

void SdkMessageHandler::OnSdkInstallSuccess(const Text& config) {
  // These services get their receiver before the script hears of the success, so a script that
  // logs in at once is answered.
  LkAccount::Instance().SetDelegate(this);
  LkHelpshift::Instance().SetDelegate(this);
  LkSurvey::Instance().SetDelegate(this);
  LkAdvertising::Instance().SetDelegate(this).Install();
  Post("OnSdkInstallSuccess", {core::ToValue(config)},
       [](SdkMessageHandler& self) { self.installState_ = ESdkInstallState::SUCCESSED; });
}
void SdkMessageHandler::OnSdkInstallError(const Error& error) {
  Post("OnSdkInstallError", {core::ToValue(error)},
       [](SdkMessageHandler& self) { self.installState_ = ESdkInstallState::FAILED; });
}
void SdkMessageHandler::OnLoginSuccess(const Session& session) {
  Post("OnLoginSuccess", {core::ToValue(session)}, [](SdkMessageHandler& self) { self.everLoggedIn_ = true; });
}

void SdkMessageHandler::OnAdvertisingCommon(const std::string& result) {
  GameDebugLog::Log("OnAdvertisingCommon:" + result);
  const std::string error = ErrorIn(result);
  const auto hear = [result, error] {
    // Before the scripts run, AdsManager takes the successful results itself. Errors go to the
    // script function in either case.
    const bool scriptsRun = script::LuaInstance::HasInstance() && script::LuaInstance::Instance().Get();
    if (error.empty()) {
      GameDebugLog::Log("OnAdvertisingCommon=>message length is zero");
      if (!scriptsRun) return AdsManager::GetInstance().OnAdvertisingCommon(result);
      // The empty string is not nil, so it is kept and the script gets two arguments, as it does
      // with an error.
      return OnMessageHandler("OnAdvertisingCommon", {result, ""});
    }
    const LkError reported = LkError::FromMessage(error);
    GameDebugLog::Log("OnAdvertisingCommon=>LkError.FromMessageerror:" + reported.ToJson());
    OnMessageHandler("OnAdvertisingCommon", {result, core::ToValue(reported)});
  };
  RunInMainThread::Run(hear, "OnAdvertisingCommon");
}

std::optional<UMPInitializationInfo> SdkMessageHandler::UMPInitializationInfo() const {
  const std::scoped_lock lock(umpMutex_);
  return umpInfo_;
}
bool SdkMessageHandler::IsShouldShowUMP() const {
  // Works on one copy, so the region and the status come from the same answer. Without info the
  // result is false.
  const auto info = UMPInitializationInfo();
  return info && info->isGdprRegion && info->umpDisplayStatus != LkUMPDisplayStatus::Error;
}
// The parameter's type needs its namespace, because inside the class the bare name means the
// method.
void SdkMessageHandler::OnUMPInitDelegate(const std::optional<larkspire::UMPInitializationInfo>& info,
                                          const Error& error) {
  GameDebugLog::Log("[ebbsdk] OnUMPInitDelegate:UMPManagerScript.OnUMPInitializeDelegate:" +
                    (info ? info->ToJson() : "") + Outcome(error));
  {
    // The lock ends before the script is called, as the script may ask IsShouldShowUMP, which
    // takes the same lock. Storing first lets it see the new info; an absent info replaces an
    // earlier one.
    const std::scoped_lock lock(umpMutex_);
    umpInfo_ = info;
  }
  Forward("OnUMPInitDelegate", info, error);
}

}  // namespace Game::Common
