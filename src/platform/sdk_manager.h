#pragma once

#include "platform/sdk_message_handler.h"

namespace Game::Common {

/// Names of analytics events.
struct TraceEventConst {
  static constexpr const char* DownServerListStart = "DownServerListStart";
  static constexpr const char* DownServerList = "DownServerList";
  static constexpr const char* DownServerListSuccess = "DownServerListSuccess";
  static constexpr const char* DownServerListFromBack = "DownServerListFromBack";
  static constexpr const char* LoadServerListFromLocal = "LoadServerListFromLocal";
  static constexpr const char* LoadServerListFromApk = "LoadServerListFromApk";
  static constexpr const char* DownServerListFail = "DownServerListFail";
  static constexpr const char* ResetServerInfo = "ResetServerInfo";
  static constexpr const char* RequestServerList = "RequestServerList";
  static constexpr const char* ADInited = "ADInited";
  static constexpr const char* Chat = "Chat";
};

/// The way of game and scripts to the publisher's services. The start scene holds one; it lives as long as the program.
/// Main thread only.
class SDKManager final : public engine::Component {
 public:
  static inline engine::Ptr<SDKManager> Instance;  // the first one

  void Initialize() { Handler().Initialize(); }
  /// Reports an analytics event; the second text is JSON, as a rule.
  void TraceEvent(const std::string& name, const std::string& param) { Trace(name, param); }
  static void Trace(const std::string& name, const std::string& param);
  /// Returns the device's, as a language code.
  std::string GetLanguage() const { return larkspire::LkSdkUtils::GetLanguage(); }
  int GetIDFATrackingAuthorization() const {
    return static_cast<int>(larkspire::LkSdkUtils::GetIDFATrackingAuthorization());
  }
  void EndGameServer() { larkspire::LkSdk::Instance().endGameServer(); }
  /// Reports a failure that the program survived.
  void LogException(const std::string& message);

  /// Opens the phone's browser view. Only for addresses of the web.
  void ShowWebView(const std::string& url);
  void OnWebViewClose(const larkspire::Text& msg) { Handler().OnWebViewClose(msg); }

  bool IsShouldShowUMP() const { return Handler().IsShouldShowUMP(); }
  /// Asks for consent. Each call adds one more line to the log of the answer.
  void ShowUMP();

  bool IsSdkCn() const;
  ESdkInstallState GetSdkInstallState() const { return Handler().GetSdkInstallState(); }
  bool EverLoggedIn() const { return Handler().EverLoggedIn(); }
  void AddMessageHandler();
  void ShowWechatCustomConversation() {}

  void OnCreate() override;

 private:
  static SdkMessageHandler& Handler() { return SdkMessageHandler::GetInstance(); }
  void OnDisplayUMPFormDelegate(const larkspire::Error& error);
};

/// Tells the scripts of events that advertisers pay for.
struct SdkUtil {
  static void TrackAdjustEvent(const std::string& eventName);
};

}  // namespace Game::Common
