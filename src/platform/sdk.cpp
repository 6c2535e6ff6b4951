#include "platform/sdk.h"

#include "core/enum_names.h"
#include "engine/device/device.h"
#include "engine/main_queue.h"
#include "rpc/json.h"

namespace larkspire {
namespace {

template <class T>
std::string Json(const T& record) {
  return com::zemo::common::Json::ToString(core::Value(core::ToMap(record)));
}

void LoadAd(const char* request, const char* duty, const std::string& adNetwork, const std::string& adUnitId) {
  Publisher::Note(request, adNetwork + " " + adUnitId);
  const bool refused = Publisher::refuses;
  Publisher::Answer([=] {
    core::Map result{{"callback_function_name", "onAdLoaded"}, {"ad_duty", duty}, {"adunitId", adUnitId}};
    if (refused) result.Insert("error", "no ad to show");
    const std::string text = com::zemo::common::Json::ToString(core::Value(std::move(result)));
    LkAdvertising::Instance().receivers.Tell(
        [&](AdvertisingReceiver& receiver) { receiver.OnAdvertisingCommon(text); });
  });
}

}  // namespace

LkAccountType LkAccountTypeUtils::FromString(const std::string& text) {
  for (const auto& [name, value] : core::EnumNames<LkAccountType>()) {
    if (name == text) return static_cast<LkAccountType>(value);
  }
  return LkAccountType::Guest;
}
std::string LkAccountTypeUtils::ToString(LkAccountType type) {
  for (const auto& [name, value] : core::EnumNames<LkAccountType>()) {
    if (value == static_cast<int>(type)) return std::string(name);
  }
  return std::to_string(static_cast<int>(type));
}

std::string LkError::ToJson() const {
  return Json(*this);
}
std::string UMPInitializationInfo::ToJson() const {
  return Json(*this);
}

void LkSdk::Install() {
  Publisher::Note("Install");
  const bool refused = Publisher::refuses;
  Publisher::Answer([this, refused] {
    installed_ = !refused;
    receivers.Tell([&](SdkReceiver& receiver) {
      if (refused) return receiver.OnSdkInstallError(LkError::FromMessage("the installation was refused"));
      receiver.OnSdkInstallSuccess("{}");
    });
  });
}

std::string LkSdkUtils::GetLanguage() {
  return engine::Device::language();
}

void LkAccount::Login() {
  Publisher::Note("Login");
  const bool refused = Publisher::refuses;
  Publisher::Answer([this, refused, id = engine::Device::uniqueId()] {
    receivers.Tell([&](AccountReceiver& receiver) {
      if (refused) return receiver.OnLoginError(LkError::FromMessage("the login was refused"));
      receiver.OnLoginSuccess(LkSession{id, "token of " + id, LkAccountType::Guest});
    });
  });
}
void LkAccount::Logout() {
  Publisher::Note("Logout");
  Publisher::Answer([this] { receivers.Tell([](AccountReceiver& receiver) { receiver.OnLogout(); }); });
}

void LkAdvertising::Install() {
  Publisher::Note("InstallAdvertising");
  Publisher::Answer([this] {
    receivers.Tell([](AdvertisingReceiver& receiver) {
      receiver.OnAdvertisingCommon(R"({"callback_function_name":"onAdvertisingInited","ad_platform":"none"})");
    });
  });
}
void LkAdvertising::LoadInterstitial(const std::string& adNetwork, const std::string& adUnitId) {
  LoadAd("LoadInterstitial", "interstitial", adNetwork, adUnitId);
}
void LkAdvertising::LoadRewarded(const std::string& adNetwork, const std::string& adUnitId) {
  LoadAd("LoadRewarded", "rewarded", adNetwork, adUnitId);
}

LkThinkingGame& LkThinkingGame::Instance() {
  static LkThinkingGame instance;
  return instance;
}
void LkThinkingGame::TraceEvent(const std::string& eventName, const std::string& paramsJson) {
  Publisher::Note(eventName, paramsJson);
}

LkUMP& LkUMP::Instance() {
  static LkUMP instance;
  return instance;
}
void LkUMP::DisplayUMPForm() {
  Publisher::Note("DisplayUMPForm");
  const bool refused = Publisher::refuses;
  Publisher::Answer([this, refused] {
    engine::MainQueue::Post(
        [this, refused] { OnDisplayUMPForm(refused ? Error(LkError::FromMessage("the form was refused")) : Error()); });
  });
}

}  // namespace larkspire
