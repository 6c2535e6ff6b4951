/*
 * Runs MirlClient against a service whose replies each test scripts, covering logins, requests,
 * reconnection, pushes, floods of data and endpoint parsing. Outcomes arrive through callbacks, so
 * the tests collect them in Inboxes and wait: Ear gathers the result codes of single calls, Diary
 * gathers session events and pushes as lines of text. A reply has to be prepared before the
 * request it is meant for, but after any LogIn that should still succeed. Tests that promise
 * exactly one callback count again after End(), when a second one would show.
 */
#include "messaging/mirl_client.h"

#include <fstream>

#include "messaging/error_code.h"
#include "messaging/make_shared.h"
#include "messaging/private_text.h"
#include "rpc/tcp_client.h"
#include "tests/messaging/fixture.h"

namespace com::zemo::mirl {
namespace {

using support::Inbox;
using support::Within;
using testing::ElementsAre;
using tools::messaging::Hub;
using tools::messaging::Reply;

/// Hears a callback as often as it comes.
struct Ear {
  Inbox<int> codes;
  // Keeps only the last argument, which is the code, so one Ear fits callbacks with different
  // arguments before it: (ok, code) and (code) both add the code. The callback holds a pointer to
  // this Ear, which therefore must neither move nor die before the last call.
  auto Hear() {
    return [this](const auto&... arguments) { codes.Add(std::get<sizeof...(arguments) - 1>(std::tie(arguments...))); };
  }
};

class Client : public support::Messaging {};

TEST_F(Client, TellsWhoAsksExactlyOnceWhateverHappens) {
  using Core = com::zemo::ErrorCode;
  using namespace std::chrono_literals;
  // One way for a request to end. A row that leaves out the reply gets the one-hour delay below,
  // while a row that writes {} gets Reply's own defaults, so "answered" is answered at once and
  // "too late" is not.
  struct Case {
    const char* name;
    std::vector<int> codes;  // any of them
    Reply reply = {.delay = 1h};
    // Runs after the request has been sent, so it always meets one that is still waiting for its
    // delayed reply.
    std::function<void(MirlClient&)> disturb = [](MirlClient&) {};
  };
  // Code 20002 stands for every way of losing the line before a usable answer. In "cut after the
  // answer" the answer has arrived whole, so the later hang-up must not turn 0 into 20002.
  const std::vector<Case> cases{
      {"answered", {0}, {}},
      {"refused", {200021}, {.code = 200021}},
      {"unreadable", {Core::ZEMO_EC_CORE_INVALID_PACKAGE}, {.payload = core::Map{{"uids", "?"}}}},
      {"answered twice", {0}, {.spoil = tools::messaging::SayTwice}},
      {"too late", {Core::ZEMO_EC_CORE_TIMEOUT}},
      {"cut before the answer", {20002}, {.spoil = tools::messaging::DropAll, .hang = true}},
      {"cut in the answer", {20002}, {.spoil = tools::messaging::DropHalf, .hang = true}},
      {"cut after the answer", {0}, {.hang = true}},
      {"nonsense", {20002}, {.spoil = tools::messaging::TalkNonsense}},
      {"closed", {20002}, {.delay = 1h}, [](MirlClient& client) { client.Close(true); }},
      {"said goodbye", {20002}, {.delay = 1h}, [](MirlClient& client) { client.Bye(true); }},
      {"a second login elsewhere", {20002}, {.delay = 1h}, [this](MirlClient& client) { LogIn(client.Uid()); }},
      {"the network is gone and back",
       {20002},
       {.delay = 1h},
       [](MirlClient&) {
         // The network returns at once, yet the waiting request still has to end with 20002
         // instead of being carried over to a new line.
         MirlControlCenter::NetworkChanged(NetworkType_Unreachable);
         MirlControlCenter::NetworkChanged(NetworkType_4G);
       }},
  };
  // The ears outlive the loop because they are counted after End(). Each is allocated on its own,
  // so growth of the vector leaves the pointers held by the callbacks valid.
  std::vector<std::unique_ptr<Ear>> ears;
  for (const Case& each : cases) {
    Ear& ear = *ears.emplace_back(std::make_unique<Ear>());
    const auto client = LogIn(7);
    service.Prepare("getfriends", each.reply);
    // Only "too late" sets a time limit, of 1; the 0 for the others must not end them early, since
    // the rows with an hour's delay expect 20002 and not a timeout.
    ASSERT_TRUE(client->Send(GetFriends(), ear.Hear(), std::string(each.name) == "too late" ? 1 : 0)) << each.name;
    each.disturb(*client);
    EXPECT_THAT(ear.codes.Wait(1), ElementsAre(testing::AnyOfArray(each.codes))) << each.name;
    // Closing after the answer gives the client one more occasion to call back, which must not
    // happen.
    client->Close(true);
  }
  End();
  // Wait returns everything that has come, not just the number asked for, so a second callback
  // would make the size 2.
  for (std::size_t i = 0; i < cases.size(); ++i) EXPECT_EQ(ears[i]->codes.Wait(1).size(), 1) << cases[i].name;
}

TEST_F(Client, TellsWhoLogsInExactlyOnceWhateverHappens) {
  using namespace std::chrono_literals;
  struct Case {
    const char* name;
    std::vector<int> codes;
    Reply reply = {.delay = 1h};
    std::function<void(MirlClient&)> disturb = [](MirlClient&) {};
  };
  // Code 0 means that the service gave a readable answer, not that it let the user in: "refused"
  // also reports 0. The refusal is in the flag before the code, which Ear drops.
  const std::vector<Case> cases{
      {"accepted", {0}, {}},
      {"refused", {0}, {.payload = core::Map{{"ok", false}}}},
      {"an error", {200021}, {.code = 200021}},
      {"unreadable", {20009}, {.payload = core::Map{{"ok", core::List()}}}},
      {"cut before the answer", {20002}, {.spoil = tools::messaging::DropAll, .hang = true}},
      {"cut after the answer", {0, 20002}, {.hang = true}},
      {"nonsense", {20002}, {.spoil = tools::messaging::TalkNonsense}},
      {"closed", {20002}, {.delay = 1h}, [](MirlClient& client) { client.Close(true); }},
  };
  std::vector<std::unique_ptr<Ear>> ears;
  for (const Case& each : cases) {
    Ear& ear = *ears.emplace_back(std::make_unique<Ear>());
    Reply reply = each.reply;
    // Zero means that the reply serves every request instead of a limited number, so the outcome
    // does not depend on how many auth requests the three logins cause.
    reply.times = 0;
    service.Prepare("auth", reply);
    const auto client = NewClient(7);
    for (int i = 0; i < 3; ++i) client->Login(ear.Hear(), {"token"});  // all share one end
    each.disturb(*client);
    // Accepts a mixture such as 0, 0, 20002 for "cut after the answer". The matcher would also
    // pass with too few codes, so the number is checked separately after End().
    EXPECT_THAT(ear.codes.Wait(3), testing::Each(testing::AnyOfArray(each.codes))) << each.name;
    // The code does not settle the state: "refused" and "cut after the answer" may report 0 and
    // still end Closed. The status is polled because it may change later than the callbacks.
    const auto end = std::string(each.name) == "accepted" ? ClientStatus::Connected : ClientStatus::Closed;
    EXPECT_TRUE(Within(10, [&] { return client->Status() == end; })) << each.name;
    client->Close(true);
  }
  End();
  for (std::size_t i = 0; i < cases.size(); ++i) EXPECT_EQ(ears[i]->codes.Wait(3).size(), 3) << cases[i].name;
}

TEST_F(Client, LeavesNobodyWithoutAWordWhenTheGameQuits) {
  service.Prepare("getfriends", {.delay = std::chrono::hours(1), .times = 0});
  Ear asking, coming, late;
  const auto client = LogIn(7);
  // Must follow LogIn(7), whose own login would otherwise wait an hour for its answer.
  service.Prepare("auth", {.delay = std::chrono::hours(1)});
  const auto other = NewClient(8);
  other->Login(coming.Hear(), {"token"});
  for (int i = 0; i < 100; ++i) client->Send(GetFriends(), asking.Hear());
  // Quits with a hundred requests and one login still open.
  End();
  EXPECT_THAT(asking.codes.Wait(100), testing::Each(20002));
  // The login may be cut off, giving 20002, or turned down with 20012, the code that a login after
  // End() gets below.
  EXPECT_THAT(coming.codes.Wait(1), ElementsAre(testing::AnyOf(20002, 20012)));
  client->Login(late.Hear(), {"token"});
  EXPECT_THAT(late.codes.Wait(1), ElementsAre(20012));
  // Once the game has quit, Login still reports through its callback, while Send says no through
  // its return value.
  EXPECT_FALSE(client->Send(GetFriends(), late.Hear()));
  // Leaves time for repeated callbacks to turn up before the numbers are checked again.
  Frames(2);
  EXPECT_EQ(asking.codes.Wait(0).size(), 100);
  EXPECT_EQ(coming.codes.Wait(0).size(), 1);
}

TEST_F(Client, SendsNothingWhileItIsNotLoggedIn) {
  const auto client = NewClient(7);
  Ear ear;
  EXPECT_FALSE(client->Send(GetFriends(), ear.Hear()));
  EXPECT_EQ(client->Wait(GetFriends()), std::tuple(20012, MaybeIds()));
  // A static setting that outlasts this client, hence the reset further down.
  MirlConfig::triggerCallbackIfAsyncMethodReturnFalse = true;
  EXPECT_FALSE(client->Send(GetFriends(), ear.Hear()));
  // Type 50 is just below the lowest one allowed, 51. The client is not logged in either, yet the
  // code names the type, so that check comes first.
  EXPECT_FALSE(client->Send(SendMessage(8, 50, "hi", ""), ear.Hear()));
  // Exactly two codes also shows that the first Send, made with the setting off, never called
  // back.
  EXPECT_THAT(ear.codes.Wait(2), testing::UnorderedElementsAre(20012, ErrorCode::MIRL_EC_INVALID_MTYPE));
  MirlConfig::triggerCallbackIfAsyncMethodReturnFalse = false;
  EXPECT_THAT(recorder->lines.Wait(0),
              testing::Contains("SendMesage interface require mtype large than 50, current mtype is 50"));
}

/// Writes down what it is told, in order.
struct Diary : MirlQuestProcessor {
  Inbox<std::string> lines;
  // Zero refuses the very first automatic login; the default exceeds the eleven tries that one
  // test waits for.
  std::atomic<int> patience = 100;  // how many automatic logins it allows

  void SessionClosed(int code) override { lines.Add("closed " + std::to_string(code)); }
  // Notes the attempt before deciding, so a refused one still leaves its "again" line.
  bool ReloginWillStart(int code, int count) override {
    lines.Add("again " + std::to_string(code) + " " + std::to_string(count));
    return patience-- > 0;
  }
  // Success takes precedence over retryAgain. A first attempt thus reads "in 0 1" if it worked,
  // "not yet 200999 1" if another follows and "out 200027 1" if it was the last.
  void ReloginCompleted(bool successful, bool retryAgain, int code, int count) override {
    lines.Add((successful   ? "in "
               : retryAgain ? "not yet "
                            : "out ") +
              std::to_string(code) + " " + std::to_string(count));
  }
  void Kickout() override { lines.Add("kicked out"); }
  void KickoutRoom(std::int64_t room) override { lines.Add("out of room " + std::to_string(room)); }
  void PushChat(const PushedMessage& message) override { Add("chat", *message); }
  void PushGroupChat(const PushedMessage& message) override { Add("group chat", *message); }
  void PushBroadcastMessage(const PushedMessage& message) override { Add("news", *message); }
  void PushRoomCmd(const PushedMessage& message) override { Add("room command", *message); }
  // Needs fileInfo to be set. An empty url leaves two spaces after "file", which a later test
  // relies on.
  void PushFile(const PushedMessage& message) override { Add("file " + message->fileInfo->url, *message); }

 private:
  // A dash marks a value that is absent, as opposed to an empty one: null attrs give "chat 7 8 hi
  // -", empty attrs give "room command 7 5 go " with a space at the end.
  void Add(const std::string& kind, const MirlMessage& message) {
    lines.Add(kind + " " + std::to_string(message.fromUid) + " " + std::to_string(message.toId) + " " +
              message.stringMessage.value_or("-") + " " + message.attrs.value_or("-"));
  }
};

TEST_F(Client, LogsInAgainByItself) {
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(7, diary, true);
  const auto drop = [&] { service.With([](Hub& hub) { hub.users[7].line->Hang(); }); };
  drop();
  EXPECT_THAT(diary->lines.Wait(2), ElementsAre("again 0 0", "in 0 1"));
  EXPECT_EQ(client->Status(), ClientStatus::Connected);

  // The service still believes in the old session: that is as good as a new one.
  service.Prepare("auth", {.code = ErrorCode::MIRL_EC_DUPLCATED_AUTH});
  drop();
  EXPECT_THAT(diary->lines.Wait(4), testing::Contains("in 0 1").Times(2));
  EXPECT_EQ(client->Status(), ClientStatus::Connected);

  // It tries again and again, but not for ever.
  service.Prepare("auth", {.code = 200999, .times = 0});
  // Closes the connection underneath the client, which counts as a loss and starts the automatic
  // logins; Close on the client itself would be a wish to leave.
  client->GetCoreClient()->Close();
  // Four lines come from the two drops above, then two for each of eleven tries, then the final
  // "closed": 4 + 22 + 1 = 27.
  const std::vector<std::string> tries = diary->lines.Wait(4 + 2 * 11 + 1);
  EXPECT_EQ(tries.size(), 4 + 2 * 11 + 1);
  EXPECT_EQ(tries.back(), "closed 200999");
  EXPECT_EQ(client->Status(), ClientStatus::Closed);
}

TEST_F(Client, GoesOnTryingWhenALoginInBetweenHasFailed) {
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(7, diary, true);
  // Keeps the pauses between tries short enough for the ten seconds allowed at the end.
  client->SetRegressiveStrategy({.maxIntervalSeconds = 1});
  service.Prepare("auth", {.code = 200999});
  client->GetCoreClient()->Close();
  // Waits until the first automatic login has failed and used up its reply; preparing the next one
  // earlier could replace it.
  diary->lines.Wait(2);
  // The delay keeps the manual login open for a while, so that an automatic try may fall due in
  // the meantime.
  service.Prepare("auth", {.code = 200999, .delay = std::chrono::milliseconds(500)});
  bool ok = true;
  EXPECT_EQ(client->Login(ok, {"token"}), 200999);
  // Nobody calls Login again, so only the automatic tries can bring the client back after the
  // manual failure.
  EXPECT_TRUE(Within(10, [&] { return client->Status() == ClientStatus::Connected; }));
}

TEST_F(Client, GivesUpWhenTheServiceOrTheApplicationSaysSo) {
  // An answer without "ok" and a blocked user both end the tries after one, although a patience of
  // 9 would allow more. With patience 0 no login is made, so there is no "out" line and the
  // session closes with the original code 0.
  const struct {
    Reply reply;
    int patience;
    std::vector<std::string> told;
  } cases[] = {
      {{.payload = core::Map()}, 9, {"again 0 0", "out 200027 1", "closed 200027"}},
      {{.code = ErrorCode::MIRL_EC_BLOCKED_USER}, 9, {"again 0 0", "out 200049 1", "closed 200049"}},
      {{}, 0, {"again 0 0", "closed 0"}},
  };
  for (const auto& [reply, patience, told] : cases) {
    const auto diary = MakeShared<Diary>();
    diary->patience = patience;
    const auto client = LogIn(7, diary, true);
    service.Prepare("auth", reply);
    client->GetCoreClient()->Close();
    EXPECT_THAT(diary->lines.Wait(told.size()), testing::ElementsAreArray(told));
    // Restores the accepting reply, so that LogIn in the next round cannot meet a refusal left
    // over from this one.
    service.Prepare("auth", {});
  }
}

TEST_F(Client, FollowsTheNetwork) {
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(7, diary, true);
  // The line is still up here; the change of network alone makes the client log in afresh.
  MirlControlCenter::NetworkChanged(NetworkType_4G);
  EXPECT_THAT(diary->lines.Wait(2), ElementsAre("again 0 0", "in 0 1"));
  MirlControlCenter::NetworkChanged(NetworkType_Unknown);  // means none
  // Without a network there is no "again" line: the client closes and holds back its next login
  // until a network returns.
  EXPECT_EQ(diary->lines.Wait(3).at(2), "closed 0");
  EXPECT_EQ(client->Status(), ClientStatus::Closed);
  MirlControlCenter::NetworkChanged(NetworkType_Wifi);
  EXPECT_THAT(diary->lines.Wait(5), testing::Contains("in 0 1").Times(2));
  EXPECT_EQ(client->Status(), ClientStatus::Connected);
}

TEST_F(Client, NoticesWhenTheServiceIsSilent) {
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(7, diary);
  EXPECT_TRUE(client->ConnectionIsAlive());
  // With no seconds of silence allowed, the connection soon counts as lost. This client does not
  // log in again by itself, so the diary shows "closed" and no "again".
  MirlConfig::lostConnectionAfterLastPingInSeconds = 0;
  EXPECT_THAT(diary->lines.Wait(1), ElementsAre("closed 0"));
  EXPECT_EQ(client->Status(), ClientStatus::Closed);
}

TEST_F(Client, IsThrownOutByALoginElsewhere) {
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(7, diary, true);
  const auto other = LogIn(7);
  // Automatic login is on, yet no "again" may appear: logging in once more would throw out the
  // other client in turn. The two lines may come in either order.
  EXPECT_THAT(diary->lines.Wait(2), testing::UnorderedElementsAre("closed 0", "kicked out"));
  EXPECT_EQ(client->Status(), ClientStatus::Closed);
  EXPECT_EQ(other->Status(), ClientStatus::Connected);

  // Also before the login has ended.
  const auto kickOut = [](std::string& answer) { answer = proto::Quest("kickout", true, 0, {}).Raw(); };
  // The spoiler overwrites the whole answer with a kickout message, and then the line is cut. The
  // login thus never gets its answer and ends with 20002, but the kickout is still heard.
  service.Prepare("auth", {.spoil = kickOut, .hang = true});
  bool ok = true;
  EXPECT_EQ(NewClient(8, diary)->Login(ok, {"token"}), 20002);
  EXPECT_EQ(diary->lines.Wait(3).back(), "kicked out");
}

TEST_F(Client, HearsEachPushOnce) {
  using tools::messaging::Channel;
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(8, diary);
  Inbox<std::string> main;
  // Set in addition to the PushChat override; both have to hear the message, and each only once.
  diary->PushChatCallback = [&](const MirlMessage& message) { main.Add(*message.stringMessage); };
  const core::Map again{{"from", 7},
                        {"to", 8},
                        {"mid", 1},
                        {"mtype", 30},
                        {"attrs", core::Value()},
                        {"mtime", 5},
                        {"msg", core::Map{{"sourceText", "hi"}}}};
  // The same chat goes out three times under one mid and may be heard once. The group, room and
  // broadcast posts also use mid 1 from the same sender, yet all must arrive, so mid and sender
  // alone do not make a repeat. The file's size, 3000000000, does not fit a signed 32-bit integer.
  service.With([&](Hub& hub) {
    hub.users[8].language = "fr";
    hub.places[{Channel::Group, 3}].members = hub.places[{Channel::Room, 5}].members = {8};
    for (int i = 0; i < 3; ++i) hub.users[8].line->Push({"pushmsg", false, 0, again});
    hub.users[8].line->Push({"pushmsg", false, 0, {{"from", 7}}});  // misses all that matters
    hub.users[8].line->Push(
        {"pushmsg", false, 0, {{"from", 7}, {"to", 8}, {"mid", 9}, {"mtype", 30}, {"attrs", ""}, {"mtime", 5}}});
    hub.KickOutOfRoom(8, 6);
    hub.Post({Channel::Group, 7, 3, 1, 30, "hi", "a"});
    hub.Post({Channel::Room, 7, 5, 1, 32, "go", ""});
    hub.Post({Channel::Broadcast, 7, 0, 1, 51, "news", ""});
    hub.Post({Channel::Peer, 7, 8, 2, 40, R"({"url":"u","size":3000000000})", R"({"mirl":{},"custom":"mine"})"});
  });
  // The group text carries the "fr: " of the user's language. Of the file's attrs only the value
  // of "custom" remains, and the file has no string message, hence the dash.
  EXPECT_THAT(diary->lines.Wait(6),
              testing::UnorderedElementsAre("out of room 6", "chat 7 8 hi -", "group chat 7 3 fr: hi a",
                                            "room command 7 5 go ", "news 7 0 news ", "file u 7 8 - mine"));
  EXPECT_TRUE(Within(10, [&] { return service.Answered().size() >= 8; }));
  Frames(1);
  EXPECT_THAT(main.Wait(1), ElementsAre("hi"));
  EXPECT_THAT(recorder->lines.Wait(3), testing::Contains(testing::StartsWith("ProcessChatMessage failed.")));
}

/// Bytes of memory that the process has at present.
std::size_t Memory() {
  // On Linux, statm begins with the total and resident sizes in pages. Pages are taken to be 4096
  // bytes, so 2560 resident pages give 10 MiB. If the file cannot be read, the result is 0.
  std::size_t all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident * 4096;
}

TEST_F(Client, SurvivesAServiceThatFloodsIt) {
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(8, diary);
  const std::size_t before = Memory();
  for (int round = 0; round < (core::kDebugBuild ? 2 : 20); ++round) {
    std::string flood;
    for (int i = 0; i < 10'000; ++i) {
      // Numbers run on across rounds, so round 3 with i = 5 gives 30005, and no message can be
      // dropped as a repeat.
      const int mid = round * 10'000 + i;
      flood += proto::Quest(
                   "pushmsg", false, 0,
                   {{"from", 7}, {"to", 8}, {"mid", mid}, {"mtype", 51}, {"attrs", ""}, {"mtime", 5}, {"msg", "hi"}})
                   .Raw();
      flood += proto::Quest("kickoutroom", true, 0, {{"rid", mid}}).Raw();
    }
    // Writes 20,000 messages as one run of bytes, so the client has to find the borders between
    // them itself.
    service.With([&](Hub& hub) { hub.users[8].line->Write(flood); });
  }
  EXPECT_EQ(std::get<0>(client->Wait(GetFriends(), 60)), 0);  // behind all of it
  if (!core::kDebugBuild) {
    // The limit is 200 MiB. Debug builds send a tenth of the flood and are not measured.
    EXPECT_LT(Memory() - before, 200 << 20);
  }
  Frames(1);
  EXPECT_EQ(std::get<0>(client->Wait(GetFriends(), 60)), 0);
}

TEST_F(Client, LosesNoMoreThanTheMessageWhichIsNonsense) {
  const auto diary = MakeShared<Diary>();
  const auto client = LogIn(8, diary);
  core::Value deep;
  for (int i = 0; i < 100; ++i) deep = core::List{std::move(deep)};
  const core::Map good{{"from", 7}, {"to", 8}, {"mid", 1}, {"mtype", 51}, {"attrs", ""}, {"mtime", 5}, {"msg", "hi"}};
  service.With([&](Hub& hub) {
    int mid = 1;
    const auto push = [&](const char* key, const core::Value& value) {
      core::Map bad = good;
      // The fresh mid keeps the push from passing for a repeat. It is set before the bad value,
      // which must win when the key is "mid" itself.
      bad["mid"] = ++mid;
      bad[key] = value;
      hub.users[8].line->Push({"pushmsg", false, 0, bad});
    };
    for (const char* key : {"from", "to", "mid", "mtype", "attrs", "mtime", "msg"}) {
      // Null, a list nested a hundred deep, a number too large for any integer type, a negative
      // one and a map whose key is no string.
      for (const core::Value& value :
           {core::Value(), deep, core::Value(1e300), core::Value(-1), core::Value(core::Map{{5, 5}})}) {
        push(key, value);
      }
    }
    for (const char* type : {"30", "40"}) push("mtype", type);
    // A file message whose attrs open 100,000 brackets and close none, and whose url is a number.
    // It is still expected to arrive, with an empty url and the attrs as plain text.
    hub.users[8].line->Push({"pushmsg",
                             false,
                             0,
                             {{"from", 7},
                              {"to", 8},
                              {"mid", 999},
                              {"mtype", 40},
                              {"mtime", 5},
                              {"attrs", std::string(100'000, '[')},
                              {"msg", R"({"size":1e300,"url":5})"}}});
    hub.users[8].line->Push({"pushmsg", false, 0, good});
  });
  // Seven keys with five values make 35 pushes; two string types, the file and the good message
  // bring them to 39. Even nonsense must be answered.
  EXPECT_TRUE(Within(10, [&] { return service.Answered().size() >= 39; }));
  EXPECT_EQ(std::get<0>(client->Wait(GetFriends())), 0);
  const auto said = [&](std::string_view start) {
    return std::ranges::any_of(diary->lines.Wait(0), [&](const std::string& line) { return line.starts_with(start); });
  };
  EXPECT_TRUE(Within(10, [&] { return said("file  7 8 - [[["); }));
}

TEST_F(Client, KeepsOneClientForEachUser) {
  const auto one = MirlClient::getInstance(service.Endpoint(), 1, 2, nullptr, true);
  // The endpoint plays no part in the lookup: the same two numbers give the existing client, and a
  // different second number gives another.
  EXPECT_EQ(MirlClient::getInstance("elsewhere", 1, 2, nullptr, true), one);
  EXPECT_NE(MirlClient::getInstance(service.Endpoint(), 1, 3, nullptr, true), one);
  // Registering under numbers already taken throws, even for the very same client.
  EXPECT_THROW(MirlControlCenter::AddClient(1, 2, one), std::logic_error);
}

TEST_F(Client, FindsTheGateWhateverItsPort) {
  // Each endpoint with the lines that Create should record; an empty list means that it is
  // accepted.
  const std::pair<const char*, std::vector<std::string>> cases[] = {
      {"127.0.0.1:13321", {}},
      {"127.0.0.1:13325", {}},
      {"h:80", {"Invalid Mirl client endpoint: h:80 (invalid port)"}},
      {"h", {"Invalid Mirl client endpoint: h"}},
      {":13321", {"Invalid Mirl client endpoint: :13321"}},
  };
  for (const auto& [endpoint, lines] : cases) {
    // A new recorder for each row keeps the complaints of earlier endpoints out of the comparison.
    const auto own = std::make_shared<support::Recorder>();
    MirlConfig config;
    config.defaultErrorRecorder = own;
    MirlConfig::Config(config);
    MirlClient::Create(endpoint, 1, 2, nullptr, false);
    // Wait(0) does not wait, so Create must have recorded its complaint before returning.
    EXPECT_EQ(own->lines.Wait(0), lines);
  }
  // A port that is not a number throws, whereas the other bad endpoints are only recorded.
  EXPECT_THROW(MirlClient::Create("h:x", 1, 2, nullptr, false), std::exception);
  bool ok = true;
  // A bad endpoint still yields a client, but its Login fails with 20012 and sets ok to false.
  EXPECT_EQ(MirlClient::Create("h", 1, 2, nullptr, false)->Login(ok, {"token"}), 20012);
  EXPECT_FALSE(ok);
}

}  // namespace
}  // namespace com::zemo::mirl
