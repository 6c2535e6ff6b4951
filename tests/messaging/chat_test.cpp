/*
 * Tests the chat from the scripts down to a messaging service that runs beside the game in the
 * same process. A test calls the chat manager or the Talk script through Lua, changes the
 * service's hub or prepares its answers, and then plays frames until the expected effect is seen.
 * What the chat tells the scripts arrives as client events, which the fixture writes down as lines
 * of text. Later tests open the chat panel itself and compare the labels it shows. Chat manager,
 * client engine and settings are shared by the whole process, so the fixture closes the
 * connections after each test.
 */
#include <gmock/gmock.h>

#include <regex>

#include "common/events/client_event_manager.h"
#include "common/screen_shot_util.h"
#include "common/settings/player_prefses.h"
#include "common/time/time_manager.h"
#include "core/debug_build.h"
#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/files/file.h"
#include "engine/graphics/camera.h"
#include "engine/scene/operations.h"
#include "engine/scene/scene.h"
#include "engine/ui/touch_camera.h"
#include "messaging/audio/audio_convert.h"
#include "messaging/audio/wav.h"
#include "messaging/chat/chat_manager.h"
#include "messaging/chat/error_recorder.h"
#include "messaging/chat/history_event.h"
#include "messaging/chat/mirl_client_quest_processor.h"
#include "messaging/chat/voice_manager.h"
#include "messaging/make_shared.h"
#include "messaging/mirl_client.h"
#include "messaging/mirl_control_center.h"
#include "messaging/operations.h"
#include "rpc/client_engine.h"
#include "startup/lua_ctrl.h"
#include "tests/support/client.h"
#include "tools/messaging/service.h"

namespace Game::Logic::Chat {
namespace {

using Playerprefes::PlayerPrefses;
using support::Within;
using testing::ElementsAre;
using testing::HasSubstr;
using tools::messaging::Channel;
using tools::messaging::Hub;

/// The started game, and a service beside it. `events` has what the chat tells the scripts, with T for each time.
class Chat : public support::Client {
 protected:
  Chat() {
    Start();
    // Listens to the whole range of ids between the two names, both included, so an event that
    // nobody expected also ends up in the list and makes an exact comparison fail.
    for (int id = Common::CEOnLoginOk; id <= Common::CEOnGetTimeOutMessage; ++id) {
      Common::ClientEventManager::GetInstance().RegisterEvent(id, [this](const Common::ClientEvent& event) {
        std::string line = std::to_string(event.eventId());
        // Values are joined by single spaces, so an empty text shows as two spaces in a row, as in
        // "all  T".
        for (const core::Value& value : event.eventParams()) line += " " + value.ToString();
        // Matches a 1 followed by at least twelve digits, the size of a present time in
        // milliseconds: 1700000000000 becomes T, while small ids and counts stay readable.
        static const std::regex time("\\b1\\d{12,}\\b");  // or a number made of one
        events.push_back(std::regex_replace(line, time, "T"));
      });
    }
    // A global of the Lua state, which the scripts of the tests below use by this name.
    Run("chat = Game.Logic.Chat.ChatManager.GetInstance()");
  }
  // The connections are closed while the service is still there: members are destroyed only after
  // this body has run.
  ~Chat() override {
    ChatManager::GetInstance().Close();
    com::zemo::mirl::MirlControlCenter::Close();
    com::zemo::ClientEngine::Close();
  }

  /// Plays until so many more events have come, and returns these.
  std::vector<std::string> Events(std::size_t count) {
    // The list is emptied on return and may hold more than was asked for, so matchers that name
    // all elements also catch surplus events of the same frames.
    FramesUntil([&] { return events.size() >= count; });
    return std::exchange(events, {});
  }
  // Hands its actions to the chat manager's queue instead of running them on the spot, so it can
  // be called from another thread and its events still come out while frames are played.
  static auto NewProcessor() {
    return com::zemo::mirl::MakeShared<MirlClientQuestProcessor>(
        [](auto action) { ChatManager::GetInstance().PushToTaskQueue(std::move(action)); });
  }
  // Gives the first value of a Lua expression. A nil comes back as a value that isNil, which the
  // waiting loops rely on.
  static core::Value Ask(const std::string& expression) {
    return script::LuaInstance::Instance().Get()->DoString("return " + expression).at(0);
  }
  // Returns before the login is done; tests that need the time in between call this instead of
  // LogIn.
  void BeginLogin(int uid = 7, const char* language = "en") {
    Run("chat:Init('" + service.Endpoint() + "', 1, " + std::to_string(uid) + ", 'secret', '1', '" + language +
        "', {}, true, 5)");
  }
  void LogIn(int uid = 7, const char* language = "en") {
    BeginLogin(uid, language);
    Await("1220");  // the session before may end after the new one has begun
  }
  /// Plays until this event comes, and returns all that have come: others may follow in the same frame.
  std::vector<std::string> Await(const std::string& event) {
    FramesUntil([&] { return std::ranges::count(events, event) > 0; });
    return std::exchange(events, {});
  }

  std::vector<std::string> events;
  tools::messaging::Service service{{.ping = {}, .patience = std::chrono::hours(1)}};
};

// The cases build on one another: "yes", sent by the first, is part of the history and the counts
// asked for later. Changing their order changes the expected lines.
TEST_F(Chat, BringsScriptsWhatTheyAskFor) {
  LogIn();
  service.With([](Hub& hub) {
    hub.places[{Channel::Group, 3}].members = {7, 8};
    hub.Post({Channel::Peer, 8, 7, 1, 30, "hi", "a"});
    hub.Post({Channel::Group, 8, 3, 2, 30, "all", ""});
  });
  // Peer and group messages may arrive in either order. Posted as type 30, they are announced to
  // the scripts as 51, while the history below still lists 30.
  EXPECT_THAT(Events(2), testing::UnorderedElementsAre("1223 8 51 1 hi a T", "1224 8 3 51 2 all  T"));
  // Sending to oneself and to a group without the player as a member fails with False. In the
  // unread request the doubled 8 gives one entry, and 9, from whom nothing came, gives none.
  const struct {
    const char *script, *event;
  } cases[] = {
      {"chat:SendMessage(8, 30, 'yes', '', 0, 5)", "1227 8 yes T"},
      {"chat:SendMessage(7, 30, 'me', '', 0, 5)", "1227 7 False"},
      {"chat:SendGroupMessage(3, 30, 'yes', '', 0, 5)", "1226 3 yes T T"},
      {"chat:SendGroupMessage(4, 30, 'yes', '', 0, 5)", "1226 4 False"},
      {"chat:GetP2PMessage(8, false, 9, 0, 0, 0, {}, 5)", "1230 8 2 3 0 0 7 8 30 1 hi a T nil 8 7 30 T yes  T nil"},
      {"chat:GetGroupMessage(3, true, 1, 0, 0, 0, {}, 5)", "1229 3 1 4 0 0 3 7 30 T yes  T nil"},
      {"chat:GetGroupMessage(4, true, 1, 0, 0, 0, {}, 5)", "1229 4 0 0 0 0"},
      {"chat:GetP2pUnreadInfos({8, 8, 9}, {}, 5)", "1235 1 8 1 1 8 T"},
      {"chat:GetGroupUnreadInfos({3}, {}, 5)", "1236 1 3 1 1 3 T"},
      {"chat:GetSession(5)", "1231 1 3 3 1 8 8"},
      {"chat:GetUnreadMessage(5)", "1228 1 3 3 1 8 8"},
      {"chat:Translate(5, 'hi', nil, 'fr', 'chat', 'censor', 5)", "1232 5  fr fr: hi hi"},
  };
  for (const auto& [script, event] : cases) {
    Run(script);
    EXPECT_THAT(Events(1), ElementsAre(event)) << script;
  }
  // A deleted message is left out and not counted: the same request gave two messages before and
  // gives one now.
  service.With([](Hub& hub) { hub.messages.front().deleted = true; });
  Run("chat:GetP2PMessage(8, false, 9, 0, 0, 0, {}, 5)");
  EXPECT_THAT(Events(1), ElementsAre("1230 8 1 3 0 0 8 7 30 T yes  T nil"));
  // With a function as the last argument the answer goes there and not into an event, which is why
  // the list of events must be empty at the end.
  Run("chat:Translate(5, 'hi', '', 'fr', 'chat', 'off', 5, function(t) said = t[1] .. t[4] .. t[5] end)");
  FramesUntil([&] { return !Ask("said").isNil(); });
  EXPECT_EQ(Ask("said").text(), "5fr: hihi");
  EXPECT_EQ(service.Asked("getunread").at(0).Get("clear", false), true);
  EXPECT_TRUE(events.empty());

  Run("chat:SetTranslateLanguage('FR', 5)");
  EXPECT_EQ(Ask("chat:GetLangType() == com.zemo.mirl.TranslateLanguage.fr").boolean(), true);
  // An unknown language and an empty text are refused in the call itself, as an error the script
  // can see.
  for (const char* wrong : {"chat:SetTranslateLanguage('elvish', 5)", "chat:Translate(5, '', '', '', '', '', 5)"}) {
    EXPECT_THROW(Run(wrong), std::exception) << wrong;
  }
}

// Each of these five methods is prepared to answer with a timeout and is then used by one case.
// Some requests tell of it in an event of their own, others only in the general one.
TEST_F(Chat, FailsRequestsOfWhichNothingIsHeardInThatWay) {
  LogIn();
  for (const char* method : {"sendmsg", "getunread", "getp2pmsg", "translate", "getsession"}) {
    service.Prepare(method, {.code = com::zemo::ErrorCode::ZEMO_EC_CORE_TIMEOUT});
  }
  const struct {
    const char* script;
    std::vector<std::string> events;
  } cases[] = {
      {"chat:SendMessage(8, 30, 'yes', '', 0, 5)", {"1237 1", "1227 8 False"}},
      {"chat:GetUnreadMessage(5)", {"1234 False 2", "1228 False nil nil nil nil nil nil nil nil nil"}},
      {"chat:GetP2PMessage(8, false, 9, 0, 0, 0, {}, 5)", {"1234 False 2", "1230 8 False"}},
      {"chat:Translate(5, 'hi', '', 'fr', 'chat', 'off', 5, function() said = true end)", {"1237 2"}},
      {"chat:GetSession(5)", {"1234 False 2"}},
  };
  for (const auto& [script, heard] : cases) {
    ChatManager::GetInstance().OnLoginOk();  // stops the watch
    // The frame delivers whatever the call above tells the scripts, and the next line throws it
    // away, so that each case starts with an empty list.
    Frames(1);
    events.clear();
    Run(script);
    EXPECT_THAT(Events(heard.size()), testing::ElementsAreArray(heard)) << script;
  }
  // The function given to Translate is not called when the request fails.
  EXPECT_TRUE(Ask("said").isNil());
  EXPECT_TRUE(log.Has("Mirl Time out"));
}

TEST_F(Chat, AnswersEachMessageAlsoWhileItLogsInAgain) {
  LogIn();
  // The login that follows the lost line now hangs, which leaves the chat between two sessions for
  // the rest of the test.
  service.Prepare("auth", {.delay = std::chrono::hours(1)});
  service.With([](Hub& hub) { hub.users[7].line->Hang(); });
  // The first request is the login above, the second the one made after the line was lost.
  ASSERT_TRUE(Within(10, [&] { return service.Asked("auth").size() == 2; }));
  // Neither message can be sent now, yet each must get its own failure, so that a script does not
  // wait for an answer for ever.
  Run("chat:SendMessage(8, 30, 'yes', '', 0, 5) chat:SendGroupMessage(3, 30, 'yes', '', 0, 5)");
  EXPECT_THAT(Events(3), testing::UnorderedElementsAre("1227 8 False", "1226 3 False", "1234 False 2"));
  // A login asked for by the script gets through, although the earlier one is still without an
  // answer.
  Run("chat:ReLogin()");
  Await("1220");
}

TEST_F(Chat, TellsHowASessionEnds) {
  LogIn();
  // An answer to the login without any content counts as a refusal.
  service.Prepare("auth", {.payload = core::Map()});  // the token is no good any more
  service.With([](Hub& hub) { hub.users[7].line->Hang(); });
  EXPECT_THAT(Await("1221"), testing::Contains("1233"));
  Run("chat:ReLogin('new')");
  Await("1220");
  EXPECT_EQ(service.Asked("auth").back().Want<std::string>("token"), "new");

  // Being kicked out ends the session and also has an event of its own; the two may come in either
  // order.
  service.With([](Hub& hub) { hub.KickOut(7); });
  EXPECT_THAT(Events(2), testing::UnorderedElementsAre("1221", "1225"));
  // After a kick the requests are neither sent nor answered. The one event about it comes when the
  // application returns from a pause.
  Run("chat:SendMessage(8, 30, 'yes', '', 0, 5) chat:GetSession(5)");
  Frames(5);
  EXPECT_TRUE(events.empty());
  EXPECT_TRUE(service.Asked("sendmsg").empty());
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  EXPECT_THAT(Events(1), ElementsAre("1237 1"));
}

TEST_F(Chat, HearsNoMoreOfALoginThatWasGivenUp) {
  BeginLogin();
  const auto client = ChatManager::GetInstance().GetClient();
  ASSERT_TRUE(Within(10, [&] { return client->Status() == com::zemo::ClientStatus::Connected; }));
  // Both calls run in one script, with no frame between them, so news of the login may still be
  // queued when the chat closes. It must be dropped: only the end of the session is told.
  Run("chat:OnLoginOk() chat:Close()");  // the scripts are just being told
  EXPECT_THAT(Events(1), ElementsAre("1221"));
  EXPECT_EQ(ChatManager::GetInstance().status(), ChatManager::EMirlClientStatus::DISCONNECT);
}

TEST_F(Chat, KnowsWhenThePlayerWasThereLast) {
  // The time of the last logout is kept per player as text under a key that ends in the uid. The
  // request for unread messages then asks for what came after it.
  PlayerPrefses::SetStringValue("chat_logout_7", "5");
  LogIn();
  service.With([](Hub& hub) { hub.Post({Channel::Peer, 8, 7, 1, 30, "hi", "a"}); });
  Run("chat:GetP2pUnreadInfos({8}, {}, 5)");
  Events(2);
  EXPECT_EQ(service.Asked("getp2punread").at(0).Want<std::int64_t>("mtime"), 5);
  // Logging in as somebody else ends the session of player 7 and so writes the time of their
  // logout.
  LogIn(8);
  // This compares text, which gives the same order as comparing numbers because both have 13
  // digits.
  EXPECT_GT(PlayerPrefses::GetStringValue("chat_logout_7", ""), "1700000000000");
  // The language is refused with an error, and the session of player 8 is over all the same.
  EXPECT_THROW(LogIn(9, "elvish"), std::exception);
  EXPECT_EQ(ChatManager::GetInstance().status(), ChatManager::EMirlClientStatus::DISCONNECT);
}

TEST_F(Chat, CallsScriptsOnTheMainThreadAsLongAsTheyRun) {
  LogIn();
  // Calls the client as scripts do, mostly waiting for the result and sometimes with a function
  // for it. Left out or nil arguments get defaults, and arguments of a wrong type must raise an
  // error, which the pcall lines check.
  Run(R"(
    heard = 0
    local client = chat:GetClient()
    assert(client:GetCoreClient() and com.zemo.mirl.MirlClient("h:13321", 1, 2, nil, true):GetCoreClient() == nil)
    assert(client.Uid == 7 and client:GetServerTime(function(time, code) heard = heard + 1 end))
    assert(client:AddFriends({8, 9}) == 0)
    assert(client:SetUserInfo(nil, "private") == 0 and select(3, client:GetUserInfo()) == "private")
    local code, friends = client:GetFriends()
    assert(code == 0 and #friends == 2 and friends[2] == 9)
    local sent, mid = client:SendMessage(8, 51, "hi")
    assert(sent == 0 and mid > 0 and client:SendMessage(8, 50, "hi") == 200005)
    local found, message = client:GetMessage(7, 8, mid, com.zemo.mirl.MessageCategory.P2PMessage)
    assert(found == 0 and message.stringMessage == "hi" and message.messageType == 51)
    assert(message.mtype == 51 and message.mtime == message.modifiedTime and message.id == message.cursorId)
    local _, later, time = client:SendChatWithTime(8, "hi")
    assert(later > mid and time > 1.7e12)
    local _, members, online = client:GetGroupMembersAndOnline(3)
    assert(#members == 0 and #online == 0)
    local _, counts, times = client:GetP2PUnreadTimes({8}, 5, {30})
    assert(counts and times)
    assert(client:AddDevicePushOptionByType(0, 8) == 0 and client:AddDevicePushOption(0, 8) == 200034)
    client:SendMessage(8, 51, 5)
    assert(not pcall(client.SendMessage, client, 8, 51, {}))
    client:ImageCheck("https://example.com/a.png")
    client:ImageCheck("\xff\xd8")
    client:GetP2PUnread(function(counts, code) heard = heard + (code == 0 and counts[8] == nil and 1 or 9) end, {8}, {30})
    client:GetP2PUnread(function(counts, code) heard = heard + (code == 0 and 1 or 9) end, {8}, 5)
    assert(not pcall(client.GetFriends, client, nil))
  )");
  // Three answers come through functions, and each adds 1 if it is right. A wrong answer to an
  // unread request adds 9, so the sum then cannot be 3.
  FramesUntil([&] { return Ask("heard").To<int>() >= 3; });
  EXPECT_EQ(Ask("heard").To<int>(), 3);
  // Attributes that the script left out are sent as an empty text, and the number 5 is sent as the
  // text "5".
  EXPECT_EQ(service.Asked("sendmsg").at(0).Want("attrs"), core::Value(""));
  EXPECT_EQ(service.Asked("sendmsg").back().Want("msg"), core::Value("5"));
  for (const int kind : {1, 2}) {  // an address, a picture
    EXPECT_EQ(service.Asked("icheck").at(static_cast<std::size_t>(kind - 1)).Want<int>("type"), kind);
  }

  // An answer that has no time in it is reported as an invalid package and not passed off as a
  // success.
  service.Prepare("sendmsg", {.payload = core::Map()});  // without a time
  Run("assert(chat:GetClient():SendChat(8, 'hi') == com.zemo.ErrorCode.ZEMO_EC_CORE_INVALID_PACKAGE)");

  service.Prepare("getfriends", {.delay = std::chrono::milliseconds(1)});
  // The function belongs to the Lua state that Restart replaces on the next line. When the answer
  // comes it must not be called, or its error would be in the log.
  Run("chat:GetClient():GetFriends(function() error('from the other side') end)");
  script::LuaCtrl::Restart();
  ASSERT_TRUE(Within(10, [&] { return service.Asked("getfriends").size() == 2; }));
  // One more request and its answer, then a few frames: time for the delayed answer to arrive and
  // be dropped.
  EXPECT_EQ(std::get<0>(ChatManager::GetInstance().GetClient()->Wait(com::zemo::mirl::GetBlacklist())), 0);
  Frames(5);
  EXPECT_FALSE(log.Has("from the other side"));
}

// Attempts 0 to 6 may start and number 7 may not, which is told as final with True. After a new
// attempt 0 the clock runs instead: two steps of 1 give a first warning with False, and 30 more
// end it with True.
TEST_F(Chat, GivesUpWhenItTakesTooLong) {
  const auto processor = NewProcessor();
  for (int i = 0; i < 7; ++i) EXPECT_TRUE(processor->ReloginWillStart(0, i));
  EXPECT_FALSE(processor->ReloginWillStart(0, 7));
  EXPECT_THAT(Events(1), ElementsAre("1234 True 1"));
  EXPECT_TRUE(processor->ReloginWillStart(0, 0));
  processor->UpdateTime(1);
  processor->UpdateTime(1);
  EXPECT_THAT(Events(1), ElementsAre("1234 False 2"));
  processor->UpdateTime(30);
  EXPECT_THAT(Events(1), ElementsAre("1234 True 1"));
  EXPECT_FALSE(processor->IsTime);
}

// All 301 events are queued by another thread, which has ended before the first frame. They must
// be out within 100 frames, so one event per frame would be far too slow, and the kick that was
// queued last must come last.
TEST_F(Chat, HearsAFloodOfMessagesSoonAndInOrder) {
  std::thread([processor = NewProcessor()] {
    for (int i = 0; i < 300; ++i) {
      auto message = std::make_shared<com::zemo::mirl::MirlMessage>();
      message->fromUid = i;
      processor->PushChat(message);
    }
    processor->Kickout();
  }).join();
  Frames(100);
  ASSERT_EQ(events.size(), 301);
  // A message with nothing set but its sender still gets through; its missing texts arrive as nil.
  EXPECT_EQ(events.front(), "1223 0 51 0 nil nil 0");
  EXPECT_THAT(events[299], testing::StartsWith("1223 299 "));
  EXPECT_EQ(events.back(), "1225");
}

TEST_F(Chat, KeepsSecrets) {
  // Minus one has each bit set, so no kind of log line is switched off while the test looks for
  // secrets.
  Common::GameDebugLog::logTypeFlag = -1;
  LogIn();
  // The answer to the translation is garbled, because a complaint about an unreadable answer could
  // easily quote it.
  service.Prepare("translate", {.spoil = tools::messaging::TalkNonsense});
  service.With([](Hub& hub) {
    hub.places[{Channel::Group, 3}].members = {7};
    hub.Post({Channel::Peer, 8, 7, 1, 30, "words", "words"});
    hub.Post({Channel::Group, 8, 3, 2, 30, "words", "words"});
    hub.Post({Channel::Peer, 8, 7, 3, 40, "words", "words"});
  });
  Events(2);
  Run("chat:SendMessage(8, 30, 'words', 'words', 0, 5) chat:Translate(5, 'words', '', 'fr', 'chat', 'off', 5)");
  Events(2);
  // The message of type 40 is awaited by its line in the log, so that this line is among those
  // searched below.
  FramesUntil([&] { return log.Has("Receive push file"); });
  // Debug builds may log the words and addresses. The login token must not appear in either kind
  // of build.
  if (!core::kDebugBuild) {
    EXPECT_FALSE(log.Has("words"));
    EXPECT_FALSE(log.Has("127.0.0.1"));
  }
  EXPECT_FALSE(log.Has("secret"));
  // Names and bracketed addresses with a port are both replaced, and the full stop right after the
  // last one goes with it.
  EXPECT_EQ(::ErrorRecorder::WithoutAddresses("Connect to a.b:80 failed. Due to SocketError: no [::1]:5."),
            "Connect to (address) failed. Due to SocketError: no (address)");
}

// Only the first colon divides the name from the rest, so "abc:12:34" gives "abc" and "12:34".
// Texts without a name or without a colon are accepted but not passed on, and the start of playing
// is passed on without its text.
TEST_F(Chat, PassesOnWhatTheVoicePluginReports) {
  Run(R"(
    said = ""
    GameDataMgr = GameDataMgr or {}
    GameDataMgr.ChatMgr = {
      onRecordFinish = function(self, name, rest) said = said .. name .. "," .. rest .. ";" end,
      onPlayerStart = function(self, rest) said = said .. tostring(rest) end,
    })");
  VoiceManager& voice = VoiceManager::GetInstance();
  const auto report = [](const char* what, const core::Value& text) {
    // Reaches the voice manager by the name of its scene object and the name of the method, so
    // both names have to stay as they are.
    return engine::Operations::Send(*engine::Scene::Find("VoiceManager"), what, {&text, 1});
  };
  for (const char* text : {"abc:12:34", ":x", "abc", ""}) EXPECT_TRUE(report("onRecordFinish", text));
  EXPECT_TRUE(report("onPlayerStart", "text"));
  EXPECT_TRUE(report("onUploadFinish", "nobody hears this"));
  EXPECT_EQ(Ask("said").text(), "abc,12:34;nil");

  engine::JavaObject plugin;
  std::vector<std::string> asked;
  plugin.methods["startPlay"] = [&](const core::List& arguments) {
    asked.emplace_back(arguments.at(0).text());
    throw std::runtime_error("no");
    // Never reached, but it gives the lambda its return type; without it the lambda would return
    // nothing.
    return core::Value();
  };
  // Without a plug-in the call does nothing, which is why only "a" is in the list afterwards.
  voice.PlayVoice("without a plug-in");
  voice.mVoiceState.mAndroidObj = &plugin;
  voice.PlayVoice("a");
  EXPECT_THAT(asked, ElementsAre("a"));
  // What the plug-in throws ends in the log and does not reach the caller.
  EXPECT_TRUE(log.Has("VoiceManager PlayVoice error = no"));
}

TEST(ChatPage, TakesNoMemoryForDeletedMessages) {
  using namespace com::zemo::mirl;
  // The fifth field marks the message as deleted.
  const core::List deleted{0, 0, 0, 0, true};
  com::zemo::proto::Answer answer(
      1, false, {{"num", 0}, {"lastid", 0}, {"begin", 0}, {"end", 0}, {"msgs", core::List(100'000, deleted)}});
  core::List event;
  const auto page = ForScripts(GetGroupChat(3, true, 9, 0, 0, 0), MessageCategory::GroupMessage, 3);
  page.read({answer, 7, nullptr}, event);
  // The head of the page has five values, as in "1229 4 0 0 0 0" above. Room has to be made for
  // the messages that are kept, not for the 100,000 that came.
  EXPECT_EQ(event.size(), 5);
  EXPECT_LT(event.capacity(), 10'000);
}

/// Somebody at the fireside of the sample game, who does everything twice.
TEST_F(Chat, IsHeldAtTheFireside) {
  // Click presses a button twice in a row and the panel is shown twice as well, so an action that
  // must happen once is tested against impatient hands throughout.
  Run(R"(
    require("GameLogic/Common/Talk")
    panels = Game.Common.GameUIManager.GetInstance()
    StateLogin.active = false  -- nobody sets out from the door meanwhile
    panels:DestroyAllPanel()
    function Panel() return panels:GetPanel("chat_panel").object end
    function Click(button) for i = 1, 2 do Panel():GetComponent(LuaBehaviour):CallFunction("OnClick" .. button) end end
    function Said()
      local words = {}
      for _, label in ipairs(Panel():GetComponentsBelow(NewUIRichLabel, false)) do words[#words + 1] = label.text end
      return table.concat(words, "|")
    end
    Player.name, Player.talker, Talk.service = "Anna", 7, ")" +
      service.Endpoint() + R"("
    for i = 1, 2 do panels:ShowPanel("chat_panel", true) end)");
  FramesUntil([] { return !Ask("panels:IsPanelVisible('chat_panel') and Talk.isThere or nil").isNil(); });
  // The player has to be in the group on the service's side too, or what is posted below would not
  // reach them.
  FramesUntil([&] {
    return service.With([](Hub& hub) { return hub.places[{Channel::Group, 1}].members.contains(7); });
  });
  service.With([](Hub& hub) {  // somebody sits down and says nothing yet
    hub.places[{Channel::Group, 1}].members.insert(8);
    // Borrows the player's own line, which is enough for 8 to count as being online. It is taken
    // away again before anything is posted.
    hub.users[8].line = hub.users[7].line;
  });
  FramesUntil([&] { return service.Asked("getonlineusers").size() > 2 && Ask("Talk.company").To<int>() == 1; });
  service.With([](Hub& hub) {
    hub.users[8].line = nullptr;
    hub.Post({Channel::Group, 8, 1, 1, 30, "#1# #1,900,900#\n\n\\n[FF0000]Ulm", ""});
    hub.Post({Channel::Peer, 8, 7, 2, 30, "psst", ""});
  });
  // The words are copied into the returned function, because it is called again on later frames,
  // when the argument is long gone.
  const auto says = [](const std::string& words) { return [words] { return Ask("Said()").text() == words; }; };
  // Codes typed by a player must not work as markup. A zero-width space after "#", "[" or a
  // backslash breaks them, while the plain "#1#" is let through, line breaks become a space, and
  // the hero's name turns into a link.
  FramesUntil(says("#1# #\u200b1,900,900#\u200b \\\u200bn[\u200bFF0000][E=2,1003]\u200b[24787A]Ulm[/E][-]"));
  // Five thousand letters are cut to fewer than 500 bytes, markup included.
  EXPECT_LT(Ask("#Talk.Show(('x'):rep(5000))").To<int>(), 500);
  EXPECT_EQ(Ask("Talk.Show('Toad')").text(), "Toad") << "there are portraits of heroes alone";
  Run("Language.Set('cn')");
  // The hero's name is found in the middle of a sentence that has no spaces between its words.
  EXPECT_THAT(Ask("Talk.Show('请问布兰诺在哪')").text(), HasSubstr("[E=2,1001]"));
  Run("Language.Set('en')");

  // The first text is a single wide space, which is blank and must not be sent. "Hello" is sent
  // once although the button is pressed twice, so one request is counted below.
  for (const std::string words : {"\u3000", "Hello"}) {
    Run("Panel():GetComponentsBelow(Engine.UI.InputField, false)[1].value = '" + words + "' Click('Send')");
  }
  FramesUntil([] { return Ask("Said()").text().ends_with("|Hello"); });
  Frames(10);
  EXPECT_EQ(service.Asked("sendgroupmsg").size(), 1);

  const std::filesystem::path gallery = engine::Application::dataPath() + "/gallery/MyGame";
  std::filesystem::create_directories(gallery);
  // A picture from earlier lies where a new one would be saved. As taking one is denied, the old
  // one must not be sent in its place, and no upload is asked for.
  engine::ReplaceFile(gallery / "MyImage.png", "of another day");
  Utility::ScreenShotUtil::permission = Utility::ScreenShotUtil::Permission::Denied;
  Run("Click('Photo')");
  Frames(10);
  Utility::ScreenShotUtil::permission = Utility::ScreenShotUtil::Permission::Granted;
  EXPECT_EQ(service.Asked("filetoken").size(), 0);

  Run("panels:ShowPanel('chat_panel', false)");
  service.With([](Hub& hub) { hub.Post({Channel::Group, 8, 1, 3, 30, "Still there?", ""}); });
  // The whisper from before and the message that came while the panel was hidden.
  FramesUntil([] { return Ask("Talk.Missed()").To<int>() == 2; });
  service.With([](Hub& hub) { hub.places[{Channel::Peer, 8}].openInfo = "Benny|1001|25"; });
  Run("Player.name = 'Anne' panels:ShowPanel('chat_panel', true)");  // both have been at the door
  FramesUntil([] { return Ask("Said()").text().ends_with("|Hello|Still there?"); });
  FramesUntil([] { return Ask("Talk.people[8].name").text() == "Benny"; });
  // The changed name has to be published to the service, where others read it as name, hero and
  // level with bars between them.
  FramesUntil([&] {
    return service.With([](Hub& hub) { return hub.places[{Channel::Peer, 7}].openInfo.starts_with("Anne|1005|"); });
  });
  EXPECT_EQ(Ask("Talk.Missed()").To<int>(), 1);  // the whisper

  const auto choose = [](int tab) {
    const std::string channel = "window/all/channels/channel" + std::to_string(tab);
    Run("Panel().transform:Find('" + channel + "').object:GetComponent(Game.Common.UITab):OnClick()");
  };
  Run("Panel():GetComponent(LuaBehaviour):CallFunctionWithParams('TalkTo', { 8 })");
  // Talking to somebody also puts them on the player's list of friends at the service.
  FramesUntil([&] { return service.With([](Hub& hub) { return hub.users[7].lists["friends"].contains(8); }); });
  FramesUntil(says("psst"));
  choose(3);  // from one of the friends to all of them
  FramesUntil([] { return Ask("Said()").text().find("Talk") != std::string::npos; });
  choose(1);

  // The service has forgotten its groups and the line is cut, so the client must log in, join the
  // group again and read the names afresh instead of keeping "Benny".
  service.With([](Hub& hub) {  // it starts anew
    hub.places.clear();
    hub.places[{Channel::Peer, 8}].openInfo = "Benjamin|1001|25";
    hub.users[7].line->Hang();
  });
  FramesUntil([&] {
    return service.With([](Hub& hub) { return hub.places[{Channel::Group, 1}].members.contains(7); });
  });
  FramesUntil([] { return Ask("Talk.people[8].name").text() == "Benjamin"; });
  service.With([](Hub& hub) {  // with a voice and a picture that no file has
    hub.Post({Channel::Group, 8, 1, 4, 30, "", "voice 1 99999999999999999999"});
    hub.Post({Channel::Group, 8, 1, 5, 30, "", "voice 1 834"});
    hub.Post({Channel::Group, 8, 1, 6, 30, std::string(100'000, 'x'), "picture 99999999999999999999"});
  });
  FramesUntil([] { return Ask("Said()").text().ends_with("xxx"); });
  // A length too big for a number is shown as 0 s, and 834 ms are rounded up to 1 s.
  for (const char* const length : {"Listen (0 s)", "Listen (1 s)"}) {
    FramesUntil([&] { return Ask("Said()").text().find(length) != std::string::npos; });
  }
  // The text of 100,000 letters is cut for display, and the whole page stays below 1000 bytes.
  EXPECT_LT(Ask("Said()").text().size(), 1000);

  // The address of a file travels in a message of its own. "picture 7" in another message refers
  // to this one by its number.
  service.With([](Hub& hub) { hub.Post({Channel::Group, 8, 1, 7, 40, R"({"url":"http://a/b"})", ""}); });
  Run(R"(
    local message = { from = 8, about = "picture 7" }
    function Find() url = nil Talk.FindFile("road", message, function(file) url = file.url end) end
    Find())");
  FramesUntil([] { return !Ask("url").isNil(); });

  service.With([](Hub& hub) {
    using namespace com::zemo::mirl;
    // Five seconds of silence: five times the samples of one second, in one channel. Message 9
    // then refers to message 8 as its voice and gives the length as 5000 ms.
    const core::Bytes silence{WriteWav(std::vector<float>(5 * kVoiceFrequency), 1, kVoiceFrequency)};
    hub.files["/voice"] = AudioConvert::ConvertToAmrwb(silence).value().data;
    hub.Post({Channel::Group, 8, 1, 8, 41, R"({"url":")" + hub.fileServer + R"(/voice"})", ""});
    hub.Post({Channel::Group, 8, 1, 9, 30, "", "voice 8 5000"});
  });
  FramesUntil([] { return Ask("Said()").text().ends_with("Listen (5 s)[/E][-]"); });
  Run("panel = LuaNTools.GetLuaBehaviour(Panel()) panel:Listen(#panel.shown)");
  FramesUntil([] { return Ask("panel.voice.isPlaying").boolean(); });
  // A full collection would take the voice away if nothing but a local variable of the script held
  // on to it.
  Run("collectgarbage()");
  Frames(2);
  EXPECT_TRUE(Ask("panel.voice.isPlaying").boolean()) << "a voice is heard to its end";

  service.With([](Hub& hub) { hub.KickOut(7); });
  FramesUntil([] { return !Ask("Talk.isElsewhere").isNil(); });
  // Find first sets url to nil, so the address must come from what was kept: the session has ended
  // and the service cannot be asked.
  Run("Find()");
  EXPECT_EQ(Ask("url or ''").text(), "http://a/b") << "whoever has seen a picture still can";
  // None of these can work now, but they must fail quietly. The loop over the log at the end finds
  // any error they raise.
  Run("Click('Send') Click('Voice') Click('Block') Talk.Count()");
  choose(3);
  Frames(5);
  // Destroys the panel with half a sentence in it. The words must be back when it is shown again,
  // together with the tab they were meant for, and the destroyed panel must no longer be told of
  // changes.
  Run(R"(
    local function Written() return Panel():GetComponentsBelow(Engine.UI.InputField, false)[1] end
    function IsKept() return Written().value == "I was about to" end
    Written().value = "I was about to"
    panels:DestroyPanel("chat_panel")
    assert(not Talk.onChange.chat)
    Player.Load()  -- tomorrow
    panels:ShowPanel("chat_panel", true))");
  FramesUntil([] { return !Ask("panels:IsPanelVisible('chat_panel') and Talk.onChange.chat").isNil(); });
  EXPECT_TRUE(Ask("IsKept()").boolean());
  EXPECT_EQ(Ask("LuaNTools.GetLuaBehaviour(Panel()).tab").text(), "friends") << "or everybody would read it";
  for (const auto& line : log.lines) EXPECT_EQ(line.text.find("lua Error"), line.text.npos) << line.text;
}

/// On a phone whose clock is wrong.
TEST_F(Chat, BringsOnceAndInOrderWhatWasSaidWhileTheLineWasAway) {
  // The service does not listen yet, so the first login fails and the talk has to try again by
  // itself.
  service.Listen(false);
  Run(R"(
    require("GameLogic/Common/Talk")
    StateLogin.active = false  -- nobody sets out from the door meanwhile
    function Said(thread)
      local words = {}
      for i, message in ipairs(Talk.Thread(thread)) do words[i] = message.text or "-" end
      return table.concat(words, " ")
    end
    Player.name, Player.talker, Talk.service = "Anna", 7, ")" +
      service.Endpoint() + R"("
    Talk.Enter())");
  const auto says = [](const std::string& thread, const std::string& words) {
    return [=] { return Ask("Said(" + thread + ")").text() == words; };
  };
  const auto isThere = [&] {
    return service.With([](Hub& hub) { return hub.places[{Channel::Group, 1}].members.contains(7); });
  };
  FramesUntil([&] { return log.Has("Mirl LoginError"); });
  service.Listen(true);
  const auto wait = [] {
    // Lets 31 s of game time go by in frames of one second, long enough for the next try to fall
    // due.
    for (int i = 0; i < 31; ++i) engine::Loop::Frame(1);
  };
  wait();
  FramesUntil(isThere);
  // The game's idea of the time is now five minutes ahead of that of the client engine, so the
  // order of messages cannot rest on the two agreeing.
  Common::TimeManager::GetInstance().SetServerCurTime(com::zemo::ClientEngine::GetCurrentMilliseconds() + 300'000);
  const auto post = [&](std::int64_t mid, const char* text) {
    // With 2^60 added, the numbers of these messages are far above those the service gives to the
    // player's own. Sorting by number alone would put "b" before "a".
    mid += std::int64_t{1} << 60;  // from a phone whose clock is far ahead
    service.With([=](Hub& hub) {
      hub.Post({Channel::Group, 8, 1, mid, 30, text, ""});
      hub.Post({Channel::Peer, 8, 7, mid, 30, text, ""});
    });
  };
  post(1, "a");
  FramesUntil(says("8", "a"));
  Run("Talk.Say('road', 'b') Talk.Say(8, 'b')");
  FramesUntil(says("8", "a b"));
  FramesUntil([] { return Ask("#Talk.Thread('road')").To<int>() == 2; });
  EXPECT_EQ(Ask("Said('road')").text(), "a b");
  post(2, "c");
  FramesUntil(says("8", "a b c"));
  FramesUntil(says("'road'", "a b c"));
  // Opening a thread marks it as read, and nil closes it again, so that later messages count as
  // missed.
  Run("for _, thread in ipairs { 'road', 8 } do Talk.Open(thread) end Talk.Open(nil)");

  Run("Talk.Say('road', 'me')");
  FramesUntil(says("'road'", "a b c me"));
  service.Listen(false);
  service.With([](Hub& hub) {
    hub.users[7].line->Hang();
    // The player is taken out of the group, so that isThere below becomes true only after they
    // have really joined again.
    hub.places[{Channel::Group, 1}].members = {8};
  });
  FramesUntil([] { return !ChatManager::GetInstance().GetClient()->GetCoreClient(); });
  // Neither the words nor the file can be sent. Each leaves a notice without text, which Said
  // shows as "-".
  Run("Talk.Say('road', 'lost') Talk.SendFile('road', 'Look!', 'picture', '', 40, 'lost', 'view.png')");
  FramesUntil(says("'road'", "a b c me - -"));
  std::string missed;
  // Each round posts one text to both threads and a message of type 40 to the group. The latter
  // must not count, so 25 + 25 = 50 are missed.
  for (int i = 0; i < 25; ++i) {
    service.With([=](Hub& hub) { hub.Post({Channel::Group, 8, 1, 100 + i, 40, "{}", ""}); });  // a picture goes with it
    post(3 + i, "d");
    missed += " d";
  }
  service.Listen(true);
  FramesUntil(isThere);
  FramesUntil(says("8", "a b c" + missed));
  FramesUntil(says("'road'", "a b c me - -" + missed));
  EXPECT_EQ(Ask("Talk.Missed()").To<int>(), 50) << "what was read before does not count again";

  Run("chat:OnClose() Talk.Say('road', 'too late')");  // the client has given up
  FramesUntil([] { return !Ask("Talk.isThere").boolean(); });
  wait();
  FramesUntil([] { return Ask("Talk.isThere").boolean(); });
  Run("Talk.Say('road', 'x')");
  FramesUntil(says("'road'", "a b c me - -" + missed + " x"));
  // A notice that has neither time nor number stays where it is, and new words come after it.
  Run("table.insert(Talk.Thread('guild'), { notice = 'lost', time = 0, mid = 0 }) Talk.Say('guild', 'x')");
  FramesUntil(says("'guild'", "- x"));
  // The message is already in the group when the service reports that sending it failed. The talk
  // must find it in the history and show it once, without a notice of failure.
  service.With([](Hub& hub) { hub.Post({Channel::Group, 7, 2, 99, 30, "heard", ""}); });
  service.Prepare("sendgroupmsg", {.code = 1});  // as if the answer came too late
  Run("Talk.Say('guild', 'heard')");
  FramesUntil(says("'guild'", "- x heard"));

  Run("for _, thread in ipairs { 'road', 8 } do Talk.Open(thread) end Talk.Open(nil)");
  post(28, "e");
  service.With([](Hub& hub) { hub.users[7].lists = {{"blacks", {9}}, {"friends", {10}}}; });
  const std::size_t logins = service.Asked("auth").size();
  // The login takes 300 ms, which leaves time for the second Talk.Enter to fall into the middle of
  // it.
  service.Prepare("auth", {.delay = std::chrono::milliseconds(300)});
  Run("Player.Load() Talk.threads, Talk.isThere = {}, false Talk.Enter()");  // the game starts anew
  FramesUntil([&] { return service.Asked("auth").size() > logins; });
  Run("Talk.Enter()");  // somebody clicks on the talk meanwhile
  FramesUntil([] { return Ask("#Talk.peers").To<int>() == 3; });
  FramesUntil(says("8", "a b c" + missed + " e"));
  // The notices of what was lost existed only in the game, so they are gone after the new start;
  // the rest comes back from the service.
  FramesUntil(says("'road'", "a b c me" + missed + " x e"));
  EXPECT_EQ(Ask("Talk.Missed()").To<int>(), 2);
  EXPECT_EQ(service.Asked("auth").size(), logins + 1) << "a second login would end the first";

  // Player 9 is on the blacklist. Once the "f" posted afterwards has arrived, the thread with 9
  // must still be empty.
  service.With([](Hub& hub) {
    hub.Post({Channel::Peer, 9, 7, 29, 30, "sorry", ""});
    hub.Post({Channel::Group, 9, 2, 29, 30, "sorry", ""});
  });
  post(30, "f");
  FramesUntil([] { return Ask("Said(8)").text().ends_with(" f"); });
  EXPECT_EQ(Ask("Said(9)").text(), "");
  const std::size_t comings = service.Asked("addgroupmembers").size();
  // The service refuses to lift the block, so the game must go on showing it. The second try
  // succeeds and brings the words held back in both threads.
  service.Prepare("delblacks", {.code = 1});
  Run("Talk.Block(9, false)");
  FramesUntil([&] { return service.Asked("delblacks").size() == 1; });
  Frames(5);
  EXPECT_TRUE(Ask("Talk.blocked[9]").boolean()) << "as the service has it";
  Run("Talk.Block(9, false)");
  FramesUntil(says("9", "sorry"));
  FramesUntil([] { return Ask("Said('guild')").text().ends_with(" sorry"); });
  EXPECT_EQ(service.Asked("addgroupmembers").size(), comings) << "not only when the player comes again";
}

// Two equal messages are waiting for their results: the first succeeds with time 5, the second
// fails. The history then has "yes" once, at time 5, which accounts for the first alone, so the
// second must become a notice. The events are pushed by hand because the service does not listen.
TEST_F(Chat, TellsWhatNobodyHeardAlsoWhenTheSameWasHeardBefore) {
  service.Listen(false);
  Run(R"(
    require("GameLogic/Common/Talk")
    Player.talker, Talk.service = 7, ")" +
      service.Endpoint() + R"("
    Talk.Enter()
    for i = 1, 2 do Talk.sent[i] = { thread = "guild", text = "yes", about = "" } end)");
  auto& all = Common::ClientEventManager::GetInstance();
  all.PushEvent(Common::CEOnSendGroupMessageResult, {2, "yes", 0, 5});
  all.PushEvent(Common::CEOnSendGroupMessageResult, {2, false});
  all.PushEvent(Common::CEOnGetGroupHistoryMessage, {2, 1, 0, 0, 0, 0, 7, 30, 5, "yes", "", 9, 0});  // what was heard
  EXPECT_TRUE(Ask("#Talk.Thread('guild') == 2 and Talk.Thread('guild')[2].notice").isText());
}

/// Whoever has scrolled up, until they say something themselves.
TEST_F(Chat, LetsReadersReadOnWhileOthersTalk) {
  // Fills the talk without a service: Hear adds numbered lines, drops the first ones beyond 35 and
  // tells the panel. The numbers keep counting, so a line can be found again after others have
  // gone.
  Run(R"(
    require("GameLogic/Common/Talk")
    panels = Game.Common.GameUIManager.GetInstance()
    StateLogin.active = false  -- nobody sets out from the door meanwhile
    panels:DestroyAllPanel()
    local all, said = Talk.Thread("road"), 0
    function Hear(count)
      for i = 1, count do
        all[#all + 1] = { from = 8, text = "line " .. said, about = "", time = said, mid = said + 1 }
        said = said + 1
        if #all > 35 then table.remove(all, 1) end  -- the talk itself keeps a few more
      end
      Talk.onChange.chat("road")
    end
    Talk.people[8] = { name = "Ben", hero = 1001, level = 1 }
    Talk.Enter = function() end  -- without a service
    panels:ShowPanel("chat_panel", true))");
  FramesUntil([] { return !Ask("panels:IsPanelVisible('chat_panel') and Talk.onChange.chat").isNil(); });
  // Place adds the position of a line within the list to that of the scrolled view, which gives
  // where the reader sees it. It is nil when the line is not there.
  Run(R"(
    chat = panels:GetPanel("chat_panel").object.transform
    view = chat:Find("window/all/view").object:GetComponent(Engine.UI.ScrollView)
    function Place(words)  -- of a line, in its window
      for _, label in ipairs(view.object:GetComponentsBelow(NewUIRichLabel, false)) do
        if label.text == words then return label.transform.parent.localPosition.y + view.transform.localPosition.y end
      end
    end
    Hear(20))");
  Frames(3);
  const float lowest = Ask("Place('line 19')").To<float>();
  Run("Hear(1)");
  Frames(3);
  EXPECT_NEAR(Ask("Place('line 20')").To<float>(), lowest, 1) << "the last words are seen";
  Run("view:MoveRelative(Engine.Vector3(0, -200, 0))");
  const float read = Ask("Place('line 15')").To<float>();
  for (const int count : {1, 9, 5}) {  // the first lines go after some
    Run("Hear(" + std::to_string(count) + ")");
    Frames(3);
    EXPECT_NEAR(Ask("Place('line 15')").To<float>(), read, 1) << count;
  }
  Run("chat.object:GetComponent(LuaBehaviour):CallFunction('OnClickPhoto') Hear(1)");
  Frames(3);
  EXPECT_NEAR(Ask("Place('line 36')").To<float>(), lowest, 1);
  EXPECT_TRUE(Ask("Place('line 1') == nil and Place('line 2') ~= nil").boolean()) << "all that is kept can be read";

  Run(R"(
    local all = Talk.Thread("road")
    all[#all + 1] = { notice = ("and "):rep(50), time = #all, mid = 0 }
    Talk.onChange.chat("road"))");
  Frames(3);
  Run("labels = view.object:GetComponentsBelow(Engine.UI.Label, false)");
  EXPECT_LT(Ask("labels[#labels].printedSize.x").To<float>(), 700) << "a long notice has more lines";

  Run(R"(chat:Find("window/all/channels").object:GetComponent(Game.Common.UITabGroup):SetActiveTab(2))");
  Frames(3);
  // The empty list is scrolled before its first friends appear, and that must not carry over: with
  // twenty of them it starts at 0.
  Run(R"(
    view:MoveRelative(Engine.Vector3(0, 200, 0))  -- while nobody is there
    for uid = 101, 120 do Talk.peers[#Talk.peers + 1], Talk.people[uid] = uid, Talk.people[8] end
    Talk.onChange.chat("road"))");
  Frames(3);
  for (const float scrolled : {0, 200}) {  // the list of friends begins at its top
    // After the list is moved by 200, another change in the talk must leave it there and not throw
    // it back to the top.
    Run("view:MoveRelative(Engine.Vector3(0, " + std::to_string(scrolled) + ", 0)) Talk.onChange.chat('road')");
    Frames(3);
    EXPECT_NEAR(Ask("view.transform.localPosition.y").To<float>(), scrolled, 2);
  }
  Run("face = view.transform:Find('messages'):GetChild(5):Find('Person').position");
  const engine::Vector3 face =
      engine::UI::TouchCamera::camera()->WorldToScreen({Ask("face.x").To<float>(), Ask("face.y").To<float>(), 0});
  // A finger goes down on the face and moves 40 and then 80 up, one frame for each step. Above 220
  // means that the list, which stood at 200, has followed it.
  for (const float way : {0, 40, 80}) {
    using Phase = engine::Input::Touch::Phase;
    engine::Input::touches = {{0, {face.x, face.y + way}, way > 0 ? Phase::Moved : Phase::Began}};
    Frames(1);
  }
  // The touches are static, so the finger would otherwise still be down for what runs later.
  engine::Input::touches.clear();
  EXPECT_GT(Ask("view.transform.localPosition.y").To<float>(), 220) << "one can pull it by a face as well";
}

}  // namespace
}  // namespace Game::Logic::Chat
