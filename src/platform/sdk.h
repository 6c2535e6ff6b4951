#pragma once

#include <functional>

#include "engine/delegate.h"
#include "platform/publisher.h"
#include "platform/sdk_values.h"

/// The publisher's services, as their facade classes offer them. Requests come from the main thread; receivers are
/// called on any thread, with copies of their own. Each request is answered once, by the receiver's operation of the
/// same name. What only a phone could do is refused with an error.
namespace larkspire {

/// Base class of the services that answer one receiver.
template <class Service, class Receiver>
class ServiceOf : public engine::Object {
 public:
  /// Never destroyed: an answer may still be on its way when the program ends.
  static Service& Instance() {
    static Service* const instance = new Service;
    return *instance;
  }
  Service& SetDelegate(Receiver* receiver) {
    receivers.Set(receiver);
    return static_cast<Service&>(*this);
  }

  Receivers<Receiver> receivers;

 protected:
  /// Notes the request and tells the receiver what came of it: calls `granted` with it, or `refused` with it and the
  /// error.
  template <class Granted, class Refused>
  void Ask(const std::string& name, const std::string& content, Granted granted, Refused refused) {
    Publisher::Note(name, content);
    if (!Publisher::refuses) return Answer(std::move(granted));
    Answer([=, error = Error(LkError::FromMessage(name + " was refused"))](Receiver& to) {
      std::invoke(refused, to, error);
    });
  }
  /// Does the same where one operation takes both answers: it is called with the receiver and the error, if any.
  template <class Told>
  void Ask(const std::string& name, const std::string& content, Told told) {
    Ask(
        name, content, [told](Receiver& to) { std::invoke(told, to, Error()); }, told);
  }

 private:
  void Answer(std::function<void(Receiver&)> answer) {
    Publisher::Answer([this, answer = std::move(answer)] { receivers.Tell(answer); });
  }
};

struct SdkReceiver {
  virtual ~SdkReceiver() = default;
  virtual void OnSdkInstallSuccess(const Text& config) = 0;
  virtual void OnSdkInstallError(const Error& error) = 0;
};
class LkSdk final : public ServiceOf<LkSdk, SdkReceiver> {
 public:
  /// Whether nothing is left to install.
  bool IsSdkInstalled() const { return installed_; }
  void Install();
  void endGameServer() { Publisher::Note("endGameServer"); }
  /// Forgets it all, as a new run does.
  void Reset() { installed_ = false; }

 private:
  std::atomic<bool> installed_ = false;
};

struct UtilReceiver {
  virtual ~UtilReceiver() = default;
  virtual void OnRequestIDFATrackingAuthorization(LkIDFAAuthorizationStatus status) = 0;
  virtual void OnRequestPermissionResult(const core::Map& result) = 0;
  virtual void clipPhotoPathSuccess(const Text& path) = 0;
  virtual void clipPhotoPathFailed(const Error& error) = 0;
  virtual void compressedPictureResult(const Error& error, const Text& path, const Text& size) = 0;
  virtual void showPictureCallback(const Error& error) = 0;
  virtual void openGalleryCallback(const Error& error, const Text& path) = 0;
  virtual void OnQueryDeviceLevelSuccess(const Text& message) = 0;
  virtual void OnQueryDeviceLevelFail() = 0;
  virtual void OnFetchCountryCodeResult(const Text& countryCode) = 0;
  virtual void OnRequestIosCameraAuthorizationResult(bool authorized) = 0;
};
class LkSdkUtils final : public ServiceOf<LkSdkUtils, UtilReceiver> {
 public:
  static void SetUtilDelegate(UtilReceiver* receiver) { Instance().SetDelegate(receiver); }
  static std::string GetLanguage();
  static LkIDFAAuthorizationStatus GetIDFATrackingAuthorization() { return LkIDFAAuthorizationStatus::NotDetermined; }

  void RequestIDFATrackingAuthorization();
  void RequestPermission(const std::string& permission);
  void RequestIosCameraAuthorization();
  void ClipPhoto();
  void CompressPicture(const std::string& path);
  void ShowPicture(const std::string& path);
  void OpenGallery();
  void QueryDeviceLevel();
  void FetchCountryCode();
};

struct RemoveAccountReceiver {
  using Status = LkAccountRemoveGeneralStatus;

  virtual ~RemoveAccountReceiver() = default;
  virtual void OnRequestAccountRemovalStatusCallback(const Text& accountId, Status general, int status,
                                                     const Error& error) = 0;
  virtual void OnRevokeAccountRemovalCallback(const Text& accountId, Status general, int status,
                                              const Error& error) = 0;
  virtual void OnRemoveAccountCallback(const Text& accountId, Status general, int status, const Error& error) = 0;
  virtual void OnRequestValidSocialListCallback(const std::vector<LkAccountType>& types, const Error& error) = 0;
  virtual void OnVerifyUserIdentityCallback(const RemovalInfo& info, const Error& error) = 0;
  virtual void OnRequestDeleteAccountEmailVerificationCodeCallback(const RemovalInfo& info, const Error& error) = 0;
  virtual void OnClickUserCenterDeleteAction() = 0;
  virtual void OnUserAccountDeleteProcessUICallback(const Error& error, const Text& accountId) = 0;
  virtual void OnCloseUserCenterDeleteAccountUsingGameUI() = 0;
};
class LkRemoveAccount final : public ServiceOf<LkRemoveAccount, RemoveAccountReceiver> {
 public:
  void SetRemoveAccountDelegate(RemoveAccountReceiver* receiver) { SetDelegate(receiver); }

  void RequestAccountRemovalStatus(const std::string& accountId);
  void RevokeAccountRemoval(const std::string& accountId);
  void RemoveAccount(const std::string& accountId);
  void RequestValidSocialList();
  void VerifyUserIdentity(const LkBaseRemovalAccountInfo& info);
  void RequestDeleteAccountEmailVerificationCode(const LkBaseRemovalAccountInfo& info);
  /// Shows the publisher's own pages for it.
  void OpenUserAccountDeleteProcessUI(const std::string& accountId);
};

struct PushReceiver {
  virtual ~PushReceiver() = default;
  virtual void OnReceiveNotificationMessage(int channel, bool inForeground, const Text& message) = 0;
  virtual void OnPushNotificationClickBack(const Text& message) = 0;
  virtual void OnNotificationAuthorizationStatus(int status) = 0;
  virtual void OnGetNotificationAuthorizationStatus(int status) = 0;
  virtual void OnSdkPushRegisterReadyMessage(bool registered, const Text& pushToken) = 0;
};
class LkPush final : public ServiceOf<LkPush, PushReceiver> {
 public:
  void RequestNotificationAuthorization();
  void GetNotificationAuthorizationStatus();
  void RegisterPush();
};

struct AccountReceiver {
  virtual ~AccountReceiver() = default;
  virtual void OnLoginSuccess(const Session& session) = 0;
  virtual void OnLoginError(const Error& error) = 0;
  virtual void OnLogout() = 0;
  virtual void OnResetPasswordSuccess(const Text& accountId) = 0;
  virtual void OnResetPasswordError(const Error& error) = 0;
  virtual void OnBindAccountSuccess(const Session& session) = 0;
  virtual void OnBindAccountError(const Error& error) = 0;
  virtual void OnBindOrLoginWithAgainConfirm(const Text& accountId) = 0;
  virtual void OnBindOrLoginSuccess(bool isBind, const Session& session) = 0;
  virtual void OnBindOrLoginError(const Error& error) = 0;
  virtual void OnCloseUserCenter() = 0;
  virtual void OnGetBindInfoSuccess(const Text& uid, const std::vector<LkSocialInfo>& social, const Text& email) = 0;
  virtual void OnGetBindInfoError(const Error& error) = 0;
  virtual void OnResetMobilePasswordSuccess(const Text& message) = 0;
  virtual void OnResetMobilePasswordError(const Error& error) = 0;
  virtual void OnSendSmsCodeSuccess() = 0;
  virtual void OnSendSmsCodeError(const Error& error) = 0;
  virtual void OnCountryCallingCodeSuccess(const Text& message) = 0;
  virtual void OnCountryCallingCodeError(const Error& error) = 0;
  virtual void OnSwitchPGSAccountStatus(LkSwitchAccountStatus status, LkAccountType type, bool needLogOut,
                                        const Text& currentId, const Text& targetId) = 0;
  virtual void OnOpenUserCenterErrorWithDeletedUser(const Error& error, const Text& accountId) = 0;
  virtual void OnUserCenterOpenFailed() = 0;
  virtual void OnNeedVIPMAllAuthorization() = 0;
  virtual void OnAuthorizeVipMallUserCallback(const Error& error) = 0;
};
class LkAccount final : public ServiceOf<LkAccount, AccountReceiver> {
 public:
  void Login();
  void Logout();
  void ResetPassword(const std::string& accountId);
  void BindAccount(LkAccountType type);
  /// Binds the account of that kind to the player's, or logs in with it when it has one of its own.
  void BindOrLogin(LkAccountType type);
  void GetBindInfo();
  void OpenUserCenter();
  void ResetMobilePassword(const std::string& phone, const std::string& code);
  void SendSmsCode(const std::string& phone);
  void GetCountryCallingCode();
  void SwitchPGSAccount();
  void AuthorizeVipMallUser();
};

struct HelpshiftReceiver {
  virtual ~HelpshiftReceiver() = default;
  virtual void OnUnreadMessageCount(int count) = 0;
};
class LkHelpshift final : public ServiceOf<LkHelpshift, HelpshiftReceiver> {
 public:
  void ShowConversation() { Publisher::Note("ShowConversation"); }
  void RequestUnreadMessageCount();
};

struct SurveyReceiver {
  virtual ~SurveyReceiver() = default;
  virtual void OnSurveySubmitSuccess(const Text& message) = 0;
  virtual void OnSurveySubmitFail(const Error& error) = 0;
};
class LkSurvey final : public ServiceOf<LkSurvey, SurveyReceiver> {
 public:
  void OpenSurvey(const std::string& surveyId);
};

struct AdvertisingReceiver {
  virtual ~AdvertisingReceiver() = default;
  /// Takes a JSON object that names its event under "callback_function_name".
  virtual void OnAdvertisingCommon(const std::string& result) = 0;
  /// Returns what the service is to report as earned.
  virtual std::string OnAdIncomeNotice(const std::string& income, const std::string& adUnitId, int type) = 0;
};
class LkAdvertising final : public ServiceOf<LkAdvertising, AdvertisingReceiver> {
 public:
  void Install();
  void LoadInterstitial(const std::string& adNetwork, const std::string& adUnitId);
  void LoadRewarded(const std::string& adNetwork, const std::string& adUnitId);
};

/// Analytics.
class LkThinkingGame final : public engine::Object {
 public:
  static LkThinkingGame& Instance();
  void TraceEvent(const std::string& eventName, const std::string& paramsJson);
};

/// Asks the player for consent to the use of their data.
class LkUMP final : public engine::Object {
 public:
  static LkUMP& Instance();
  /// Raised on the main thread when the form was closed, with what went wrong, if anything.
  engine::Event<const Error&> OnDisplayUMPForm;
  void DisplayUMPForm();
};

/// The publisher's own settings of this application.
struct LkSettings {
  static inline std::string LkGameId = "gameid";  // until it is configured
  static inline bool Environment = false;
};

}  // namespace larkspire
