/*
 * Answers requests to the publisher's services out of local data such as the device id. A request
 * is noted with Publisher, then its answer is handed to Publisher::Answer, and the answer tells
 * the service's receivers. Most requests go through Ask, which looks at Publisher::refuses when
 * the request is made and picks the granted or the refused answer. The SDK's installation, the ad
 * loads and the consent form look at it themselves, because their answers set state, carry the
 * refusal inside JSON or raise an event. Answers may run after the request has returned, so they
 * hold copies of what they need.
 */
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

// Sent by the requests that fail here even when Publisher refuses nothing; their callbacks ignore
// the error they are given and pass on this one.
const Error kNotHere = LkError::FromMessage("not available on this device");

/// The answer that hands over the player, who has logged in with an account of that kind.
template <class Told>
auto LoggedIn(Told told, LkAccountType type) {
  // The session is built when the request is made and belongs to the lambda. With the device id
  // "abc" it holds "abc", "token of abc" and the given type. std::invoke lets `told` be a member
  // function pointer, as in Login, or a lambda, as in BindOrLogin.
  return [told, session = Session(LkSession{engine::Device::uniqueId(), "token of " + engine::Device::uniqueId(),
                                            type})](AccountReceiver& to) { std::invoke(told, to, session); };
}

// `duty` is captured as a bare pointer, so it has to outlive the answer; the literals passed by
// LoadInterstitial and LoadRewarded do. The ad unit id is copied, although it comes by reference.
void LoadAd(const char* request, const char* duty, const std::string& adNetwork, const std::string& adUnitId) {
  Publisher::Note(request, adNetwork + " " + adUnitId);
  // Read now, so the answer follows the setting at the time of the request even if it changes
  // before the answer runs.
  const bool refused = Publisher::refuses;
  Publisher::Answer([=] {
    core::Map result{{"callback_function_name", "onAdLoaded"}, {"ad_duty", duty}, {"adunitId", adUnitId}};
    // A refused load keeps the name "onAdLoaded" and differs only by this entry, so receivers must
    // look for "error" to tell the two apart.
    if (refused) result.Insert("error", "no ad to show");
    const std::string text = com::zemo::common::Json::ToString(core::Value(std::move(result)));
    LkAdvertising::Instance().receivers.Tell(
        [&](AdvertisingReceiver& receiver) { receiver.OnAdvertisingCommon(text); });
  });
}

}  // namespace

// A text that matches no name gives Guest, so callers cannot tell an unknown name from a real
// "Guest".
LkAccountType LkAccountTypeUtils::FromString(const std::string& text) {
  for (const auto& [name, value] : core::EnumNames<LkAccountType>()) {
    if (name == text) return static_cast<LkAccountType>(value);
  }
  return LkAccountType::Guest;
}
std::string LkAccountTypeUtils::ToString(LkAccountType type) {
  return core::EnumName(type);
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
    // Set before the receivers are told, so one that calls IsSdkInstalled from its callback sees
    // the new state. A refusal stores false, which lets a later SdkMessageHandler::Initialize ask
    // again.
    installed_ = !refused;
    receivers.Tell([&](SdkReceiver& receiver) {
      if (refused) return receiver.OnSdkInstallError(LkError::FromMessage("the installation was refused"));
      receiver.OnSdkInstallSuccess("{}");
    });
  });
}

std::string LkSdkUtils::GetLanguage() {
  // A language set in Publisher wins over the device's own.
  return Publisher::language.value_or(engine::Device::language());
}

// --- What is asked of the phone -------------------------------------------------------------------------------

void LkSdkUtils::RequestIDFATrackingAuthorization() {
  // With a single callback, Ask passes an empty error when the request is granted and the refusal
  // otherwise, so one lambda covers both outcomes.
  Ask("RequestIDFATrackingAuthorization", "", [](UtilReceiver& to, const Error& error) {
    using enum LkIDFAAuthorizationStatus;
    to.OnRequestIDFATrackingAuthorization(error ? Denied : Authorized);
  });
}
void LkSdkUtils::RequestPermission(const std::string& permission) {
  Ask("RequestPermission", permission, [permission](UtilReceiver& to, const Error& error) {
    // One entry, keyed by the permission: asking for "camera" gives {"camera": true} when granted
    // and {"camera": false} when refused.
    to.OnRequestPermissionResult({{permission, !error}});
  });
}
void LkSdkUtils::RequestIosCameraAuthorization() {
  Ask("RequestIosCameraAuthorization", "",
      [](UtilReceiver& to, const Error& error) { to.OnRequestIosCameraAuthorizationResult(!error); });
}
void LkSdkUtils::ClipPhoto() {
  // The error parameter is unnamed because the outcome is the same either way; the request is
  // still noted.
  Ask("ClipPhoto", "", [](UtilReceiver& to, const Error&) { to.clipPhotoPathFailed(kNotHere); });
}
void LkSdkUtils::CompressPicture(const std::string& path) {
  Ask("CompressPicture", path,
      [](UtilReceiver& to, const Error&) { to.compressedPictureResult(kNotHere, Text(), Text()); });
}
void LkSdkUtils::ShowPicture(const std::string& path) {
  Ask("ShowPicture", path, [](UtilReceiver& to, const Error&) { to.showPictureCallback(kNotHere); });
}
void LkSdkUtils::OpenGallery() {
  Ask("OpenGallery", "", [](UtilReceiver& to, const Error&) { to.openGalleryCallback(kNotHere, Text()); });
}
void LkSdkUtils::QueryDeviceLevel() {
  Ask("QueryDeviceLevel", "", [](UtilReceiver& to, const Error&) { to.OnQueryDeviceLevelFail(); });
}
void LkSdkUtils::FetchCountryCode() {
  Ask("FetchCountryCode", "", [](UtilReceiver& to, const Error&) { to.OnFetchCountryCodeResult(Text()); });
}

// --- Accounts -------------------------------------------------------------------------------------------------

void LkAccount::Login() {
  Ask("Login", "", LoggedIn(&AccountReceiver::OnLoginSuccess, LkAccountType::Guest), &AccountReceiver::OnLoginError);
}
void LkAccount::Logout() {
  Ask("Logout", "", [](AccountReceiver& to, const Error&) { to.OnLogout(); });
}
void LkAccount::ResetPassword(const std::string& accountId) {
  // The id is captured by copy, since the caller's string may be gone when the answer runs.
  Ask(
      "ResetPassword", accountId, [accountId](AccountReceiver& to) { to.OnResetPasswordSuccess(accountId); },
      &AccountReceiver::OnResetPasswordError);
}
void LkAccount::BindAccount(LkAccountType type) {
  Ask("BindAccount", LkAccountTypeUtils::ToString(type), LoggedIn(&AccountReceiver::OnBindAccountSuccess, type),
      &AccountReceiver::OnBindAccountError);
}
void LkAccount::BindOrLogin(LkAccountType type) {
  // OnBindOrLoginSuccess wants a flag ahead of the session, while LoggedIn supplies only the
  // session. This wrapper adds it, and a granted request thus counts as a binding.
  const auto bound = [](AccountReceiver& to, const Session& session) { to.OnBindOrLoginSuccess(true, session); };
  Ask("BindOrLogin", LkAccountTypeUtils::ToString(type), LoggedIn(bound, type), &AccountReceiver::OnBindOrLoginError);
}
void LkAccount::GetBindInfo() {
  // The device id serves as the player's id; the list of social accounts is empty and there is no
  // email.
  Ask(
      "GetBindInfo", "",
      [id = engine::Device::uniqueId()](AccountReceiver& to) { to.OnGetBindInfoSuccess(id, {}, Text()); },
      &AccountReceiver::OnGetBindInfoError);
}
void LkAccount::OpenUserCenter() {
  Ask("OpenUserCenter", "", [](AccountReceiver& to, const Error&) { to.OnUserCenterOpenFailed(); });
}
void LkAccount::ResetMobilePassword(const std::string& phone, const std::string& /*code*/) {
  Ask(
      "ResetMobilePassword", phone, [](AccountReceiver& to) { to.OnResetMobilePasswordSuccess(Text()); },
      &AccountReceiver::OnResetMobilePasswordError);
}
void LkAccount::SendSmsCode(const std::string& phone) {
  Ask("SendSmsCode", phone, &AccountReceiver::OnSendSmsCodeSuccess, &AccountReceiver::OnSendSmsCodeError);
}
void LkAccount::GetCountryCallingCode() {
  Ask(
      "GetCountryCallingCode", "", [](AccountReceiver& to) { to.OnCountryCallingCodeSuccess("[]"); },
      &AccountReceiver::OnCountryCallingCodeError);
}
void LkAccount::SwitchPGSAccount() {
  Ask("SwitchPGSAccount", "", [id = engine::Device::uniqueId()](AccountReceiver& to, const Error& error) {
    using enum LkSwitchAccountStatus;
    // Current and target id are the same device id, which fits Kept: no switch took place and no
    // logout is needed. A refusal changes only the status.
    to.OnSwitchPGSAccountStatus(error ? Failed : Kept, LkAccountType::Google, false, id, id);
  });
}
void LkAccount::AuthorizeVipMallUser() {
  Ask("AuthorizeVipMallUser", "", &AccountReceiver::OnAuthorizeVipMallUserCallback);
}

void LkRemoveAccount::RequestAccountRemovalStatus(const std::string& accountId) {
  Ask("RequestAccountRemovalStatus", accountId, [accountId](RemoveAccountReceiver& to, const Error& error) {
    // Granted and refused answers differ only in `error`; the general status None and the 0 are
    // sent with both.
    to.OnRequestAccountRemovalStatusCallback(accountId, LkAccountRemoveGeneralStatus::None, 0, error);
  });
}
void LkRemoveAccount::RevokeAccountRemoval(const std::string& accountId) {
  Ask("RevokeAccountRemoval", accountId, [accountId](RemoveAccountReceiver& to, const Error& error) {
    to.OnRevokeAccountRemovalCallback(accountId, LkAccountRemoveGeneralStatus::None, 0, error);
  });
}
void LkRemoveAccount::RemoveAccount(const std::string& accountId) {
  Ask("RemoveAccount", accountId, [accountId](RemoveAccountReceiver& to, const Error& error) {
    using enum LkAccountRemoveGeneralStatus;
    to.OnRemoveAccountCallback(accountId, error ? None : Requested, 0, error);
  });
}
void LkRemoveAccount::RequestValidSocialList() {
  Ask("RequestValidSocialList", "",
      [](RemoveAccountReceiver& to, const Error& error) { to.OnRequestValidSocialListCallback({}, error); });
}
void LkRemoveAccount::VerifyUserIdentity(const LkBaseRemovalAccountInfo& info) {
  // The whole record is copied and handed back unchanged, while only its account id is noted.
  Ask("VerifyUserIdentity", info.accountId,
      [info](RemoveAccountReceiver& to, const Error& error) { to.OnVerifyUserIdentityCallback(info, error); });
}
void LkRemoveAccount::RequestDeleteAccountEmailVerificationCode(const LkBaseRemovalAccountInfo& info) {
  Ask("RequestDeleteAccountEmailVerificationCode", info.accountId,
      [info](RemoveAccountReceiver& to, const Error& error) {
        to.OnRequestDeleteAccountEmailVerificationCodeCallback(info, error);
      });
}
void LkRemoveAccount::OpenUserAccountDeleteProcessUI(const std::string& accountId) {
  Ask("OpenUserAccountDeleteProcessUI", accountId, [accountId](RemoveAccountReceiver& to, const Error&) {
    to.OnUserAccountDeleteProcessUICallback(kNotHere, accountId);
  });
}

// --- Messages, support, surveys -------------------------------------------------------------------------------

void LkPush::RequestNotificationAuthorization() {
  Ask("RequestNotificationAuthorization", "",
      [](PushReceiver& to, const Error& error) { to.OnNotificationAuthorizationStatus(!error); });
}
void LkPush::GetNotificationAuthorizationStatus() {
  Ask("GetNotificationAuthorizationStatus", "",
      [](PushReceiver& to, const Error& error) { to.OnGetNotificationAuthorizationStatus(!error); });
}
void LkPush::RegisterPush() {
  Ask("RegisterPush", "", [id = engine::Device::uniqueId()](PushReceiver& to, const Error& error) {
    // The device id stands as the push token; a refusal sends false and an empty Text.
    to.OnSdkPushRegisterReadyMessage(!error, error ? Text() : Text(id));
  });
}
void LkHelpshift::RequestUnreadMessageCount() {
  Ask("RequestUnreadMessageCount", "", [](HelpshiftReceiver& to, const Error&) { to.OnUnreadMessageCount(0); });
}
void LkSurvey::OpenSurvey(const std::string& surveyId) {
  // A granted request counts as a survey submitted at once, with the survey's id as the message.
  Ask(
      "OpenSurvey", surveyId, [surveyId](SurveyReceiver& to) { to.OnSurveySubmitSuccess(surveyId); },
      &SurveyReceiver::OnSurveySubmitFail);
}

void LkAdvertising::Install() {
  Publisher::Note("InstallAdvertising");
  // Publisher::refuses is not looked at here, so the receivers hear "onAdvertisingInited" in
  // either case.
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
  // Built on first use and destroyed at program exit, unlike the services based on ServiceOf.
  // Nothing waits for an answer from it.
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
    // Publisher::Answer promises no particular thread, so the event takes a second hop through the
    // main queue. An empty Error tells the listeners that the form was closed without trouble.
    engine::MainQueue::Post(
        [this, refused] { OnDisplayUMPForm(refused ? Error(LkError::FromMessage("the form was refused")) : Error()); });
  });
}

}  // namespace larkspire
