#include "platform/sdk.h"
#include "platform/sdk_message_handler.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace larkspire;

void ExposeValues(lua_State* lua) {
  Enumeration<LkAccountType>(lua, "larkspire.LkAccountType",
                             {{"Guest", LkAccountType::Guest},
                              {"Email", LkAccountType::Email},
                              {"Google", LkAccountType::Google},
                              {"Facebook", LkAccountType::Facebook},
                              {"Apple", LkAccountType::Apple}});
  Enumeration<LkSwitchAccountStatus>(lua, "larkspire.LkSwitchAccountStatus",
                                     {{"Kept", LkSwitchAccountStatus::Kept},
                                      {"Switched", LkSwitchAccountStatus::Switched},
                                      {"Failed", LkSwitchAccountStatus::Failed}});
  Class<LkError>(lua, "larkspire.LkError").Fields().Methods<&LkError::FromMessage, &LkError::GetErrorCode>();
  Class<LkSession>(lua, "larkspire.LkSession").Fields();
  Class<LkSocialInfo>(lua, "larkspire.LkSocialInfo").Fields();
  Class<LkBaseRemovalAccountInfo>(lua, "larkspire.LkRemovalAccountVerifyData").Fields();
  Class<UMPInitializationInfo>(lua, "larkspire.UMPInitializationInfo").Fields();
  Class<Game::Common::BindInfo>(lua, "Game.Logic.Sdk.BindInfo").Fields();
}

}  // namespace

void ExposePublisher(lua_State* lua) {
  ExposeValues(lua);
  Class<LkSdk>(lua, "larkspire.LkSdk").Property<&LkSdk::Instance>("Instance").Methods<&LkSdk::IsSdkInstalled>();
  Class<LkSdkUtils>(lua, "larkspire.LkSdkUtils")
      .Methods<&LkSdkUtils::GetLanguage, &LkSdkUtils::GetIDFATrackingAuthorization>();
  Class<LkAccount>(lua, "larkspire.LkAccount")
      .Property<&LkAccount::Instance>("Instance")
      .Methods<&LkAccount::Login, &LkAccount::Logout>();
  Class<LkAdvertising>(lua, "larkspire.LkAdvertising")
      .Property<&LkAdvertising::Instance>("Instance")
      .Methods<&LkAdvertising::LoadInterstitial, &LkAdvertising::LoadRewarded>();
  Class<LkThinkingGame>(lua, "larkspire.LkThinkingGame")
      .Property<&LkThinkingGame::Instance>("Instance")
      .Methods<&LkThinkingGame::TraceEvent>();
  Class<LkUMP>(lua, "larkspire.LkUMP").Property<&LkUMP::Instance>("Instance").Methods<&LkUMP::DisplayUMPForm>();
}

}  // namespace script
