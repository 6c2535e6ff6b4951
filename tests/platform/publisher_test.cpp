#include "common/time/run_in_main_thread.h"
#include "engine/device/crash_reports.h"
#include "platform/ads_manager.h"
#include "platform/deep_link_manager.h"
#include "platform/input_mapping.h"
#include "platform/java_proxy.h"
#include "platform/sdk_manager.h"
#include "platform/vell_settings.h"
#include "script/host/call.h"
#include "startup/service_manager.h"
#include "tests/support/interpreter.h"

namespace Game::Common {
namespace {

using larkspire::Publisher;

/// A game with scripts, and the publisher's services as on the first start.
class Services : public support::Interpreter {
 protected:
  // The publisher and the SDK keep their state in statics and singletons, so both are reset before
  // SDKManager is added to the scene. Otherwise requests and install results of an earlier test
  // would be counted here.
  Services() {
    engine::Application::SetDataPath(folder.path());
    Publisher::Reset();
    larkspire::LkSdk::Instance().Reset();
    RunInMainThread::CreateInstance();
    engine::Scene::Create("SDKManager").Add<SDKManager>();
    // The metatable answers every handler name with a recorder, so no callback counts as missing.
    // An entry is the name, the number of arguments and then the arguments, which puts the first
    // argument at index 3. The number comes from select, because the length of a table does not
    // reliably count nil: a call with a single nil reads "OnLogout 1 nil".
    Run(R"(
      heard = {}
      SdkMessageHandler = setmetatable({}, { __index = function(_, name)
        return function(...) heard[#heard + 1] = { name, select("#", ...), ... } end
      end })
      function Heard() return #heard end
      function Last()
        local text = table.concat({ heard[#heard][1], heard[#heard][2] }, " ")
        for i = 1, heard[#heard][2] do text = text .. " " .. tostring(heard[#heard][i + 2]) end
        return text
      end)");
  }
  // The channel name lives in a singleton that outlasts the fixture, and the last test changes it.
  ~Services() override { VellSettings::Instance().channelName = "global"; }

  // As a member it exists before the constructor's body runs, which needs its path.
  support::TemporaryFolder folder;

  // Gives an empty text if the script call yields no value, so a comparison fails instead of
  // reading an empty optional.
  static std::string Last() { return script::Call<std::string>("Last").value_or(""); }
  static SdkMessageHandler& handler() { return SdkMessageHandler::GetInstance(); }
  // Looks at what reached the publisher, not at what the scripts were told, so it can be true
  // before an answer has come.
  static bool Asked(const char* name) {
    return std::ranges::count(Publisher::requests(), name, &Publisher::Request::name) > 0;
  }
};

TEST_F(Services, AreInstalledOnceAndTellTheScripts) {
  EXPECT_EQ(SDKManager::Instance->GetSdkInstallState(), ESdkInstallState::NONE);
  SDKManager::Instance->Initialize();
  EXPECT_EQ(SDKManager::Instance->GetSdkInstallState(), ESdkInstallState::INITIALIZING);
  FramesUntil([] { return SDKManager::Instance->GetSdkInstallState() == ESdkInstallState::SUCCESSED; });
  // The advertisements are a request of their own. Here the request is waited for, not its answer.
  FramesUntil([] { return Asked("InstallAdvertising"); });
  Run("larkspire.LkAccount.Instance:Login()");
  FramesUntil([] { return SDKManager::Instance->EverLoggedIn(); });
  // Index 3 is the first argument of the newest callback, here the table that describes the
  // session.
  Run("local session = heard[#heard][3]  assert(session.accountId ~= '' and session.accountType == 0)");
  // Calling it again after success has to be without effect: the count of "Install" requests stays
  // at one.
  SDKManager::Instance->Initialize();
  EXPECT_EQ(std::ranges::count(Publisher::requests(), "Install", &Publisher::Request::name), 1);
}

TEST_F(Services, MayRefuseAndTakeTheirTime) {
  Publisher::refuses = true;
  // The long delay holds the answer back while the three frames pass, so the state in between can
  // be seen.
  Publisher::delay = 60'000;
  SDKManager::Instance->Initialize();
  Frames(3);
  EXPECT_EQ(SDKManager::Instance->GetSdkInstallState(), ESdkInstallState::INITIALIZING);
  Publisher::delay = 0;
  // The request goes straight to the SDK, now without delay, and its refusal still has to reach
  // the manager's state.
  larkspire::LkSdk::Instance().Install();
  FramesUntil([] { return SDKManager::Instance->GetSdkInstallState() == ESdkInstallState::FAILED; });
  EXPECT_TRUE(Last().starts_with("OnSdkInstallError 1 "));
}

TEST_F(Services, AnswerWhatScriptsAskFor) {
  SDKManager::Instance->Initialize();
  FramesUntil([] { return script::Call<int>("Heard") == 2; });  // installed, and so are the advertisements
  // The request is Lua code that is put behind "larkspire.". Some services report both outcomes
  // through one callback, so their answer and refusal are the same name.
  struct Case {
    const char *request, *answer, *refusal;
  };
  constexpr Case kCases[] = {
      {"LkAccount.Instance:BindAccount(larkspire.LkAccountType.Email)", "OnBindAccountSuccess", "OnBindAccountError"},
      {"LkAccount.Instance:BindOrLogin(1)", "OnBindOrLoginSuccess", "OnBindOrLoginError"},
      {"LkAccount.Instance:GetBindInfo()", "OnGetBindInfoSuccess", "OnGetBindInfoError"},
      {"LkAccount.Instance:SendSmsCode('555')", "OnSendSmsCodeSuccess", "OnSendSmsCodeError"},
      {"LkAccount.Instance:AuthorizeVipMallUser()", "OnAuthorizeVipMallUserCallback", "OnAuthorizeVipMallUserCallback"},
      {"LkRemoveAccount.Instance:RemoveAccount('id')", "OnRemoveAccountCallback", "OnRemoveAccountCallback"},
      {"LkRemoveAccount.Instance:VerifyUserIdentity({accountId = 'id'})", "OnVerifyUserIdentityCallback",
       "OnVerifyUserIdentityCallback"},
      {"LkPush.Instance:RegisterPush()", "OnSdkPushRegisterReadyMessage", "OnSdkPushRegisterReadyMessage"},
      {"LkSurvey.Instance:OpenSurvey('7')", "OnSurveySubmitSuccess", "OnSurveySubmitFail"},
      {"LkSdkUtils.Instance:RequestPermission('camera')", "OnRequestPermissionResult", "OnRequestPermissionResult"},
      {"LkSdkUtils.Instance:OpenGallery()", "openGalleryCallback", "openGalleryCallback"},
  };
  // Refusal is switched on after the installation, which therefore succeeds for both rounds.
  for (const bool refuses : {false, true}) {
    Publisher::refuses = refuses;
    for (const Case& each : kCases) {
      SCOPED_TRACE(each.request);
      // Emptying the list first makes the count belong to this request alone. Exactly one callback
      // is waited for, so an answer left over from the previous case would be taken for this
      // one's.
      Run("heard = {}  larkspire." + std::string(each.request));
      FramesUntil([] { return script::Call<int>("Heard") == 1; });
      EXPECT_TRUE(Last().starts_with(refuses ? each.refusal : each.answer)) << Last();
    }
  }
}

TEST_F(Services, AnswerWithoutWhatIsMissing) {
  const larkspire::LkError error{7, "broken"};
  // The expected text is the name, the argument count and the arguments. An error is passed on as
  // its code: error 7 with "12" gives "2 7 12", and an empty error gives 0, as in "2 0 a.png".
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[] { handler().OnLogout(); }, "OnLogout 1 nil"},
      {[] { handler().OnSendSmsCodeSuccess(); }, "OnSendSmsCodeSuccess 1 "},
      {[&] { handler().compressedPictureResult(error, {}, "12"); }, "compressedPictureResult 2 7 12"},
      {[] { handler().openGalleryCallback({}, "a.png"); }, "openGalleryCallback 2 0 a.png"},
      {[] { handler().OnReceiveNotificationMessage(3, true, "hello"); }, "OnReceiveNotificationMessage 1 hello"},
      {[] { handler().OnSdkPushRegisterReadyMessage(false, "key"); }, "OnSdkPushRegisterReadyMessage 2 false key"},
      {[] {
         // Null entries are left out instead of becoming nil, so five values arrive as three
         // arguments.
         SdkMessageHandler::OnMessageHandler("Any", {"a", nullptr, "c", nullptr, 5});
       },
       "Any 3 a c 5"},
  };
  for (const auto& [answer, expected] : cases) {
    answer();
    EXPECT_EQ(Last(), expected);
  }
  // The thread is joined before the check, so both calls have been made by then and the unchanged
  // note proves that they are queued.
  std::thread([] { handler().OnLogout(), handler().OnCloseUserCenter(); }).join();
  EXPECT_EQ(Last(), "Any 3 a c 5");  // from other threads they come with the frames, one each
  Frames(1);
  EXPECT_EQ(Last(), "OnLogout 1 nil");
  Frames(1);
  EXPECT_EQ(Last(), "OnCloseUserCenter 1 nil");
  // Details that are not given must be nil in the script's table, so that scripts can test for
  // them.
  handler().OnGetBindInfoSuccess("id", {}, {});
  Run("assert(heard[#heard][3].uid == 'id' and heard[#heard][3].email == nil)");
}

TEST_F(Services, DoNoHarmWithoutScriptsThatListen) {
  // A failed or skipped callback must leave the Lua stack as high as it was, or values would pile
  // up with every message.
  const int height = state().GetTop();
  // Three ways of not listening follow: a handler that raises an error, one that does not exist,
  // and a SdkMessageHandler that is no table at all. The raised error ends up in the log.
  Run("SdkMessageHandler = { OnLogout = function() error('broken') end }");
  handler().OnLogout();
  handler().OnCloseUserCenter();
  Run("SdkMessageHandler = 7");
  handler().OnLogout();
  SdkUtil::TrackAdjustEvent("first_open");
  EXPECT_EQ(state().GetTop(), height);
  EXPECT_TRUE(log.Has("broken"));
}

TEST_F(Services, BringAdvertisementsAlsoBeforeTheScripts) {
  // Text that cannot be parsed is still handed on unchanged as the first argument.
  handler().OnAdvertisingCommon("no JSON");
  EXPECT_TRUE(Last().starts_with("OnAdvertisingCommon 2 no JSON "));
  handler().OnAdvertisingCommon(R"({"error":"no ad"})");
  Run("assert(heard[#heard][4].message == 'no ad')");
  // A JSON null counts as no error: the second argument is an empty text, not a table with a
  // message.
  handler().OnAdvertisingCommon(R"({"error":null})");
  Run("assert(heard[#heard][4] == '')");
  // From here on there is no Lua state, and loaded units have to be remembered natively. The same
  // unit reported twice is listed once, and unit "2" is left out because its message carries an
  // error.
  script::LuaInstance::Instance().Dispose();
  const std::string loaded = R"({"callback_function_name":"onAdLoaded","adunitId":"unit 1"})";
  for (int i = 0; i < 2; ++i) handler().OnAdvertisingCommon(loaded);
  handler().OnAdvertisingCommon(R"({"error":"no ad","callback_function_name":"onAdLoaded","adunitId":"2"})");
  EXPECT_EQ(AdsManager::GetInstance().AdsloadedList, std::vector<std::string>{"unit 1"});
}

TEST_F(Services, AskForConsentWhereTheLawWantsIt) {
  EXPECT_FALSE(handler().IsShouldShowUMP());
  // The first value is true in both calls, so it is the display status that decides: Error leaves
  // the answer at false, NotDisplayed turns it to true.
  handler().OnUMPInitDelegate(larkspire::UMPInitializationInfo{true, larkspire::LkUMPDisplayStatus::Error}, {});
  EXPECT_FALSE(handler().IsShouldShowUMP());
  handler().OnUMPInitDelegate(larkspire::UMPInitializationInfo{true, larkspire::LkUMPDisplayStatus::NotDisplayed}, {});
  EXPECT_TRUE(handler().IsShouldShowUMP());
}

TEST_F(Services, OfThePhoneAreReachedThroughItsActivity) {
  // Without an activity the calls fall back to a log entry, an empty text and false.
  SDKManager::Instance->ShowWebView("https://example.org");
  EXPECT_TRUE(log.Has("currActivity is null"));
  EXPECT_EQ(DeepLinkManager::GetInstance().GetDeepLinkParams(), "");
  EXPECT_FALSE(ServiceManager::GetInstance().IsGooglePCEnv());

  engine::JavaObject activity, packages;
  std::vector<std::string> opened;
  // The comma expression notes the address first and then returns true as the method's result.
  activity.methods = {
      {"CreateWebView", [&](auto& arguments) { return opened.emplace_back(arguments[0].text()), true; }},
      {"GetDeepLinkParams", [](auto&) { return "invitation=secret"; }},
      {"getPackageManager", [&](auto&) { return &packages; }}};
  packages.methods["hasSystemFeature"] = [](auto&) { return true; };
  engine::JavaObject::Class(JavaProxy::kPlayerClass).fields["currentActivity"] = &activity;
  // This address must not reach the activity, so the list of opened pages holds just the https
  // one.
  SDKManager::Instance->ShowWebView("file:///etc/passwd");
  SDKManager::Instance->ShowWebView("https://example.org");
  EXPECT_EQ(opened, std::vector<std::string>{"https://example.org"});
  EXPECT_EQ(DeepLinkManager::GetInstance().GetDeepLinkParams(), "invitation=secret");
  // The parameters go to the caller but must not be written to the log.
  EXPECT_FALSE(log.Has("secret"));

  GooglePlayInputMappingManager::CreateInstance();
  // Creating and destroying the manager take effect with the next frame, so both are followed by
  // one before the provider is checked.
  Frames(1);
  ASSERT_TRUE(InputMappingClient::provider);
  EXPECT_EQ(InputMappingClient::provider->OnProvideInputMap().groups.at(0).actions.at(0).mouseActions.at(0), 11);
  GooglePlayInputMappingManager::DestroyInstance();
  Frames(1);
  EXPECT_FALSE(InputMappingClient::provider);

  // Different channels may share an id: "global" and "cn_tap" both give 6.
  for (const auto& [channel, id] : {std::pair("jp", 5), {"huawei", 3}, {"global", 6}, {"cn_tap", 6}}) {
    VellSettings::Instance().channelName = channel;
    EXPECT_EQ(ServiceManager::GetInstance().GetMarketChannelIDByChannelName(), id) << channel;
  }
}

}  // namespace
}  // namespace Game::Common
