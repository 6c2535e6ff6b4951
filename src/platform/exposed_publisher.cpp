/*
 * Makes the publisher's SDK callable from Lua: first the plain values that its calls exchange,
 * then one class for each service. The services share one pattern: a script reads the `Instance`
 * property and calls the methods on what it gets. A member that is not listed here is not bound by
 * this code, so a new SDK call needs its entry in the matching class.
 */
#include "platform/sdk.h"
#include "platform/sdk_message_handler.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace larkspire;

// Enumerations and data classes have no `Instance`; they are what scripts compare, fill in or read
// around the calls of the services.
void ExposeValues(lua_State* lua) {
  Enumeration<LkAccountType>(lua, "larkspire.LkAccountType");
  Enumeration<LkSwitchAccountStatus>(lua, "larkspire.LkSwitchAccountStatus");
  Enumeration<LkIDFAAuthorizationStatus>(lua, "larkspire.LkIDFAAuthorizationStatus");
  Enumeration<LkAccountRemoveGeneralStatus>(lua, "larkspire.LkAccountRemoveGeneralStatus");
  Enumeration<LkUMPDisplayStatus>(lua, "larkspire.LkUMPDisplayStatus");
  // The one data class here that has methods besides its fields, to build an error from a message
  // and to get at its code.
  Class<LkError>(lua, "larkspire.LkError").Fields().Methods<&LkError::FromMessage, &LkError::GetErrorCode>();
  Class<LkSession>(lua, "larkspire.LkSession").Fields();
  Class<LkSocialInfo>(lua, "larkspire.LkSocialInfo").Fields();
  // The script name differs from the C++ one: scripts look for LkRemovalAccountVerifyData, so
  // renaming the C++ type must leave the string alone.
  Class<LkBaseRemovalAccountInfo>(lua, "larkspire.LkRemovalAccountVerifyData").Fields();
  Class<UMPInitializationInfo>(lua, "larkspire.UMPInitializationInfo").Fields();
  // Belongs to the game and not to the publisher's namespace, hence the full qualification and the
  // different prefix.
  Class<Game::Common::BindInfo>(lua, "Game.Logic.Sdk.BindInfo").Fields();
}

}  // namespace

void ExposePublisher(lua_State* lua) {
  ExposeValues(lua);
  // `Instance` is a property with an explicit name, so scripts read it without calling it.
  Class<LkSdk>(lua, "larkspire.LkSdk").Property<&LkSdk::Instance>("Instance").Methods<&LkSdk::IsSdkInstalled>();
  using U = LkSdkUtils;
  Class<U>(lua, "larkspire.LkSdkUtils")
      .Property<&U::Instance>("Instance")
      .Methods<&U::GetLanguage, &U::GetIDFATrackingAuthorization, &U::RequestIDFATrackingAuthorization,
               &U::RequestPermission, &U::RequestIosCameraAuthorization, &U::ClipPhoto, &U::CompressPicture,
               &U::ShowPicture, &U::OpenGallery, &U::QueryDeviceLevel, &U::FetchCountryCode>();
  using A = LkAccount;
  Class<A>(lua, "larkspire.LkAccount")
      .Property<&A::Instance>("Instance")
      .Methods<&A::Login, &A::Logout, &A::ResetPassword, &A::BindAccount, &A::BindOrLogin, &A::GetBindInfo,
               &A::OpenUserCenter, &A::ResetMobilePassword, &A::SendSmsCode, &A::GetCountryCallingCode,
               &A::SwitchPGSAccount, &A::AuthorizeVipMallUser>();
  using R = LkRemoveAccount;
  // Removing an account is a service apart from LkAccount, with its own instance; its status
  // enumeration is registered in ExposeValues.
  Class<R>(lua, "larkspire.LkRemoveAccount")
      .Property<&R::Instance>("Instance")
      .Methods<&R::RequestAccountRemovalStatus, &R::RevokeAccountRemoval, &R::RemoveAccount, &R::RequestValidSocialList,
               &R::VerifyUserIdentity, &R::RequestDeleteAccountEmailVerificationCode,
               &R::OpenUserAccountDeleteProcessUI>();
  Class<LkPush>(lua, "larkspire.LkPush")
      .Property<&LkPush::Instance>("Instance")
      .Methods<&LkPush::RequestNotificationAuthorization, &LkPush::GetNotificationAuthorizationStatus,
               &LkPush::RegisterPush>();
  Class<LkHelpshift>(lua, "larkspire.LkHelpshift")
      .Property<&LkHelpshift::Instance>("Instance")
      .Methods<&LkHelpshift::ShowConversation, &LkHelpshift::RequestUnreadMessageCount>();
  Class<LkSurvey>(lua, "larkspire.LkSurvey").Property<&LkSurvey::Instance>("Instance").Methods<&LkSurvey::OpenSurvey>();
  Class<LkAdvertising>(lua, "larkspire.LkAdvertising")
      .Property<&LkAdvertising::Instance>("Instance")
      .Methods<&LkAdvertising::LoadInterstitial, &LkAdvertising::LoadRewarded>();
  Class<LkThinkingGame>(lua, "larkspire.LkThinkingGame")
      .Property<&LkThinkingGame::Instance>("Instance")
      .Methods<&LkThinkingGame::TraceEvent>();
  // Its display status is the LkUMPDisplayStatus registered above, and its setup data
  // UMPInitializationInfo.
  Class<LkUMP>(lua, "larkspire.LkUMP").Property<&LkUMP::Instance>("Instance").Methods<&LkUMP::DisplayUMPForm>();
}

}  // namespace script
