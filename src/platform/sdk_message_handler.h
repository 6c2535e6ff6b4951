/*
 * Turns the answers of eight service interfaces into calls of script functions. Forward converts
 * the arguments into values on the calling thread, Post carries them to the main thread, and
 * OnMessageHandler makes the call. The order of the arguments is part of the contract with the
 * scripts, because an absent one shifts those behind it. Install state and login flag are changed
 * on the main thread only, while the consent info is kept behind a lock.
 */
#pragma once

#include "common/log/mono_singleton.h"
#include "platform/sdk.h"

namespace Game::Common {

/// What the publisher knows of a player's bound accounts.
struct BindInfo {
  static constexpr bool kWhole = true;

  // BindInfo is filled by position in OnGetBindInfoSuccess, so changing the order of these fields
  // changes what goes where.
  larkspire::Text uid, email;
  std::vector<larkspire::LkSocialInfo> socialDetail;

  // Lists each field under its name for whoever walks the record. `auto& self` takes const and
  // non-const records alike, so one list can serve both reading and writing.
  static void Fields(auto& self, auto&& field) {
    field("uid", self.uid);
    field("email", self.email);
    field("socialDetail", self.socialDetail);
  }
};

// Starts at NONE; Initialize sets INITIALIZING and the answer to the installation sets SUCCESSED
// or FAILED. After FAILED, Initialize can start over. If the SDK was installed before Initialize
// is called, the state stays as it was.
enum class ESdkInstallState : int { NONE = 0, INITIALIZING = 1, SUCCESSED = 2, FAILED = 3 };

/// Hears all that the publisher's services answer, on whatever thread, and hands it to the script function of the same
/// name in the table "SdkMessageHandler", on the main thread. An argument after the first that is missing is left out,
/// and those behind it move up. Without that function nobody hears the answer.
class SdkMessageHandler final : public MonoSingleton<SdkMessageHandler>,
                                public larkspire::SdkReceiver,
                                public larkspire::UtilReceiver,
                                public larkspire::RemoveAccountReceiver,
                                public larkspire::PushReceiver,
                                public larkspire::AccountReceiver,
                                public larkspire::HelpshiftReceiver,
                                public larkspire::SurveyReceiver,
                                public larkspire::AdvertisingReceiver {
  using Text = larkspire::Text;
  using Error = larkspire::Error;
  using Session = larkspire::Session;
  using RemovalInfo = larkspire::RemovalInfo;
  using AccountType = larkspire::LkAccountType;

 public:
  /// Installs the services, unless that has been done.
  void Initialize();
  // Changes on the main thread just before the matching script function is called, so a script
  // reading it there sees the outcome.
  ESdkInstallState GetSdkInstallState() const { return installState_; }
  /// Whether somebody has logged in during this run.
  bool EverLoggedIn() const { return everLoggedIn_; }

  // Returns a copy taken under the lock, empty until OnUMPInitDelegate has brought some info.
  std::optional<larkspire::UMPInitializationInfo> UMPInitializationInfo() const;
  bool IsShouldShowUMP() const;
  // Belongs to none of the receiver interfaces, so it is not registered with a service as the
  // overrides below are.
  void OnUMPInitDelegate(const std::optional<larkspire::UMPInitializationInfo>& info, const Error& error);

  /// Calls the script function of that name. Main thread only.
  static void OnMessageHandler(const std::string& functionName, const core::List& parameters);
  void OnWebViewClose(const Text& msg) { Forward("OnWebViewClose", msg); }

  void OnDestroy() override;

  // --- The services' answers, on any thread.
  void OnSdkInstallSuccess(const Text& config) override;
  void OnSdkInstallError(const Error& error) override;

  // From here on, the name given to Forward must match the script function exactly; the compiler
  // does not check it.
  void OnRequestIDFATrackingAuthorization(larkspire::LkIDFAAuthorizationStatus status) override {
    Forward("OnRequestIDFATrackingAuthorization", status);
  }
  void OnRequestPermissionResult(const core::Map& result) override { Forward("OnRequestPermissionResult", result); }
  void clipPhotoPathSuccess(const Text& path) override { Forward("clipPhotoPathSuccess", path); }
  // The picture callbacks pass a number instead of the error: 0 for none, otherwise its code. A
  // number is never nil, so the first place is filled in both cases.
  void clipPhotoPathFailed(const Error& error) override { Forward("clipPhotoPathFailed", Code(error)); }
  void compressedPictureResult(const Error& error, const Text& path, const Text& size) override {
    // A missing path would let the size move up from third to second place.
    Forward("compressedPictureResult", Code(error), path, size);
  }
  void showPictureCallback(const Error& error) override { Forward("showPictureCallback", Code(error)); }
  void openGalleryCallback(const Error& error, const Text& path) override {
    Forward("openGalleryCallback", Code(error), path);
  }
  void OnQueryDeviceLevelSuccess(const Text& message) override { Forward("OnQueryDeviceLevelSuccess", message); }
  // The single nil is in first place and therefore kept: the script function is called with one
  // nil argument.
  void OnQueryDeviceLevelFail() override { Forward("OnQueryDeviceLevelFail", core::Value()); }
  void OnFetchCountryCodeResult(const Text& countryCode) override { Forward("OnFetchCountryCodeResult", countryCode); }
  void OnRequestIosCameraAuthorizationResult(bool authorized) override {
    Forward("OnRequestIosCameraAuthorizationResult", authorized);
  }

  void OnRequestAccountRemovalStatusCallback(const Text& accountId, Status general, int status,
                                             const Error& error) override {
    // The error comes last, so without one the script simply gets three arguments instead of four,
    // provided the id is in first place as here.
    Forward("OnRequestAccountRemovalStatusCallback", accountId, general, status, error);
  }
  void OnRevokeAccountRemovalCallback(const Text& accountId, Status general, int status, const Error& error) override {
    Forward("OnRevokeAccountRemovalCallback", accountId, general, status, error);
  }
  void OnRemoveAccountCallback(const Text& accountId, Status general, int status, const Error& error) override {
    Forward("OnRemoveAccountCallback", accountId, general, status, error);
  }
  void OnRequestValidSocialListCallback(const std::vector<AccountType>& types, const Error& error) override {
    Forward("OnRequestValidSocialListCallback", types, error);
  }
  void OnVerifyUserIdentityCallback(const RemovalInfo& info, const Error& error) override {
    Forward("OnVerifyUserIdentityCallback", info, error);
  }
  void OnRequestDeleteAccountEmailVerificationCodeCallback(const RemovalInfo& info, const Error& error) override {
    Forward("OnRequestDeleteAccountEmailVerificationCodeCallback", info, error);
  }
  // The operation has nothing to report, so the script gets an empty string as its one argument.
  void OnClickUserCenterDeleteAction() override { Forward("OnClickUserCenterDeleteAction", ""); }
  void OnUserAccountDeleteProcessUICallback(const Error& error, const Text& accountId) override {
    // With the error in first place its absence leaves a nil there, and the account id stays
    // second.
    Forward("OnUserAccountDeleteProcessUICallback", error, accountId);
  }
  void OnCloseUserCenterDeleteAccountUsingGameUI() override {
    Forward("OnCloseUserCenterDeleteAccountUsingGameUI", "");
  }

  // Channel and foreground flag are not passed on; the script hears the message alone.
  void OnReceiveNotificationMessage(int, bool, const Text& message) override {
    Forward("OnReceiveNotificationMessage", message);
  }
  void OnPushNotificationClickBack(const Text& message) override { Forward("OnPushNotificationClickBack", message); }
  // LkPush sends 1 for allowed and 0 for refused, and the number goes on unchanged.
  void OnNotificationAuthorizationStatus(int status) override { Forward("OnNotificationAuthorizationStatus", status); }
  void OnGetNotificationAuthorizationStatus(int status) override {
    Forward("OnGetNotificationAuthorizationStatus", status);
  }
  void OnSdkPushRegisterReadyMessage(bool registered, const Text& pushToken) override {
    // After a refusal the token is absent, so the script gets just `false`.
    Forward("OnSdkPushRegisterReadyMessage", registered, pushToken);
  }

  // Also sets everLoggedIn_, on the main thread and before the script function runs, which a plain
  // Forward would not do.
  void OnLoginSuccess(const Session& session) override;
  void OnLoginError(const Error& error) override { Forward("OnLoginError", error); }
  void OnLogout() override { Forward("OnLogout", core::Value()); }
  void OnResetPasswordSuccess(const Text& accountId) override { Forward("OnResetPasswordSuccess", accountId); }
  void OnResetPasswordError(const Error& error) override { Forward("OnResetPasswordError", error); }
  void OnBindAccountSuccess(const Session& session) override { Forward("OnBindAccountSuccess", session); }
  void OnBindAccountError(const Error& error) override { Forward("OnBindAccountError", error); }
  void OnBindOrLoginWithAgainConfirm(const Text& accountId) override {
    Forward("OnBindOrLoginWithAgainConfirm", accountId);
  }
  void OnBindOrLoginSuccess(bool isBind, const Session& session) override {
    Forward("OnBindOrLoginSuccess", isBind, session);
  }
  void OnBindOrLoginError(const Error& error) override { Forward("OnBindOrLoginError", error); }
  void OnCloseUserCenter() override { Forward("OnCloseUserCenter", core::Value()); }
  void OnGetBindInfoSuccess(const Text& uid, const std::vector<larkspire::LkSocialInfo>& social,
                            const Text& email) override {
    // Social accounts and email change places here: the answer brings them as second and third,
    // the record holds them as third and second. The script gets one record, so absent parts
    // cannot shift the others.
    Forward("OnGetBindInfoSuccess", BindInfo{uid, email, social});
  }
  void OnGetBindInfoError(const Error& error) override { Forward("OnGetBindInfoError", error); }
  void OnResetMobilePasswordSuccess(const Text& message) override { Forward("OnResetMobilePasswordSuccess", message); }
  void OnResetMobilePasswordError(const Error& error) override { Forward("OnResetMobilePasswordError", error); }
  void OnSendSmsCodeSuccess() override { Forward("OnSendSmsCodeSuccess", ""); }
  void OnSendSmsCodeError(const Error& error) override { Forward("OnSendSmsCodeError", error); }
  void OnCountryCallingCodeSuccess(const Text& message) override { Forward("OnCountryCallingCodeSuccess", message); }
  void OnCountryCallingCodeError(const Error& error) override { Forward("OnCountryCallingCodeError", error); }
  void OnSwitchPGSAccountStatus(larkspire::LkSwitchAccountStatus status, AccountType type, bool needLogOut,
                                const Text& currentId, const Text& targetId) override {
    // With five arguments, an absent current id would put the target id in fourth place.
    Forward("OnSwitchPGSAccountStatus", status, type, needLogOut, currentId, targetId);
  }
  void OnOpenUserCenterErrorWithDeletedUser(const Error& error, const Text& accountId) override {
    Forward("OnOpenUserCenterErrorWithDeletedUser", error, accountId);
  }
  void OnUserCenterOpenFailed() override { Forward("OnUserCenterOpenFailed", ""); }
  void OnNeedVIPMAllAuthorization() override { Forward("OnNeedVIPMAllAuthorization", ""); }
  void OnAuthorizeVipMallUserCallback(const Error& error) override { Forward("OnAuthorizeVipMallUserCallback", error); }

  // The operation is pure in the receiver and has to be defined; the count is not handed to the
  // scripts.
  void OnUnreadMessageCount(int) override {}

  void OnSurveySubmitSuccess(const Text& message) override { Forward("OnSurveySubmitSuccess", message); }
  void OnSurveySubmitFail(const Error& error) override { Forward("OnSurveySubmitFail", error); }

  void OnAdvertisingCommon(const std::string& result) override;
  // The caller needs the result at once, so this answers on its own thread without a script, and
  // the income is reported as it came.
  std::string OnAdIncomeNotice(const std::string& income, const std::string&, int) override { return income; }

 private:
  // Tests the error before reading it, so an empty one gives 0.
  static std::int64_t Code(const Error& error) { return error ? error->GetErrorCode() : 0; }

  /// Calls the script function on the main thread, after `first`, which gets the handler.
  static void Post(const char* function, core::List arguments, void (*first)(SdkMessageHandler&) = nullptr);
  // The arguments are converted before Post is called, so the references need to last only for the
  // length of this call. The braces keep their order.
  template <class... Args>
  static void Forward(const char* function, const Args&... arguments) {
    Post(function, {ToArgument(arguments)...});
  }
  template <class T>
  static core::Value ToArgument(const T& argument) {
    // What converts to core::Value by itself is returned as it is; the rest goes through
    // core::ToValue. Both branches are `if constexpr`, so the one that does not fit the type is
    // never instantiated.
    if constexpr (std::is_convertible_v<T, core::Value>) return argument;
    if constexpr (!std::is_convertible_v<T, core::Value>) return core::ToValue(argument);
  }

  // Neither this nor everLoggedIn_ has a lock: code on other threads must change them through the
  // `first` function of Post.
  ESdkInstallState installState_ = ESdkInstallState::NONE;
  bool everLoggedIn_ = false;
  // Mutable, because the const getter has to lock it too.
  mutable std::mutex umpMutex_;  // guards umpInfo_
  std::optional<larkspire::UMPInitializationInfo> umpInfo_;
};

}  // namespace Game::Common
