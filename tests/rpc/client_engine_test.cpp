/*
 * Checks the life of ClientEngine: its ticks over registered connections, its closing while quests
 * are under way, its clocks, and the scene object that knows whether the player is away. The
 * engine is static state shared by the tests, so Init and Close frame the work of a test. Two
 * tests count accepted quests against finished ones, because whatever SendQuest takes is owed one
 * callback even when Close comes in between. The counters are atomic, as callbacks may run on
 * other threads.
 */
#include "rpc/client_engine.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "rpc/connection_monitor.h"
#include "rpc/tcp_client.h"
#include "tests/rpc/server.h"
#include "tests/support/world.h"

namespace com::zemo {
namespace {

// Notes the calls that the engine makes. Close adds its entry before it throws, so a test can see
// both the call and what became of the exception.
struct Connection : EngineConnection {
  support::Inbox<std::string> calls;
  void Close() override {
    calls.Add("close");
    throw std::runtime_error("close fails");
  }
  void CleanTimeoutedCallbacks(std::int64_t) override { calls.Add("clean"); }
};

// Linux keeps one entry per thread of the process in this directory, so counting entries counts
// threads.
int Threads() {
  const std::filesystem::directory_iterator tasks("/proc/self/task");
  return static_cast<int>(std::distance(begin(tasks), end(tasks)));
}

class Engine : public testing::Test {
 protected:
  // Runs also when a failed assertion ends a test early, so the next test does not inherit a
  // running engine.
  ~Engine() override { ClientEngine::Close(); }
};

TEST_F(Engine, TicksGoOnWhateverAConnectionThrows) {
  Config config;
  const auto recorder = std::make_shared<support::Recorder>();
  config.errorRecorder = recorder;
  // Short enough for the connection that stays in the connecting state to time out during the
  // test.
  config.globalConnectTimeoutSeconds = 1;
  ClientEngine::Init(config);
  ClientEngine::Init();  // changes nothing
  EXPECT_EQ(ClientEngine::errorRecorder(), recorder);
  const auto connecting = std::make_shared<Connection>(), connected = std::make_shared<Connection>();
  EXPECT_TRUE(ClientEngine::RegisterConnectingConnection(connecting, 0));
  EXPECT_TRUE(ClientEngine::RegisterConnectingConnection(connected, 0));
  // Being connected takes this one out of the connect time-out, so it is only cleaned, while the
  // other one is closed as well.
  EXPECT_TRUE(ClientEngine::RegisterConnectedConnection(connected));
  EXPECT_THAT(connecting->calls.Wait(2), testing::IsSupersetOf({"close", "clean"}));
  EXPECT_THAT(connected->calls.Wait(2), testing::Each("clean"));
  // The exception from Close has to end up in the recorder.
  EXPECT_THAT(recorder->lines.Wait(1), testing::Contains("close fails"));

  ClientEngine::UnregisterConnection(connecting);
  ClientEngine::ChangeForbiddenRegisterConnection(true);
  // Once registration is forbidden, the refusal is a return value and not an exception.
  EXPECT_FALSE(ClientEngine::RegisterConnectingConnection(connecting, 0));
}

TEST_F(Engine, CloseLeavesNoThreadWhateverIsInFlight) {
  // Taken before the first Init, as the level to which the count has to fall back after all
  // rounds.
  const int before = Threads();
  for (int round = 0; round < 3; ++round) {
    ClientEngine::Init();
    support::Server server;
    const support::SilentPort silent;
    std::atomic<int> sent = 0, ended = 0;
    std::vector<std::shared_ptr<TCPClient>> clients;
    // The clients cover a server, a silent port and a host name that needs a look-up; i % 3 gives
    // each of them 100 quests.
    for (const int port : {server.port(), silent.port()}) clients.push_back(TCPClient::Create("127.0.0.1", port));
    clients.push_back(TCPClient::Create(support::kLocalName, server.port()));
    for (int i = 0; i < 300; ++i) {
      proto::Quest quest("q");
      // Adds 1 for an accepted quest and 0 for a refused one, so this is the number of callbacks
      // owed.
      sent += clients[i % 3]->SendQuest(quest, [&](proto::Answer*, int) { ++ended; });
    }
    const auto start = std::chrono::steady_clock::now();
    ClientEngine::Close();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(4));  // no deadline was awaited
    // Compared without any wait, so Close must have run the outstanding callbacks before it
    // returned.
    EXPECT_EQ(ended, sent);
    // A closed engine refuses tasks and connects; it does not start again by itself.
    EXPECT_FALSE(ClientEngine::RunTask([] {}));
    EXPECT_FALSE(clients[0]->SyncConnect());
    clients[0]->Close();
  }
  support::Await([&] { return Threads() <= before; });  // a look-up that was not needed any more
}

/// A client that never gives up: each report of a failed connect starts the next one, in all ways that there are.
TEST_F(Engine, AClientThatAlwaysTriesAgainSurvivesTheEnd) {
  const support::ClosedPort closed;
  const auto client = TCPClient::Create("127.0.0.1", closed.port());
  std::atomic<int> failed = 0;
  client->SetConnectionConnectedDelegate([&](std::int64_t, const std::string&, bool) {
    proto::Quest quest("q");
    // Odd counts, such as the first failure, go through SendQuest and AsyncConnect, even ones
    // through AsyncConnect alone.
    if (++failed % 2) client->SendQuest(quest, [](proto::Answer*, int) {});
    client->AsyncConnect();
  });
  ClientEngine::Init();
  client->AsyncConnect();
  EXPECT_TRUE(support::Within(10, [&] { return failed > 10; }));
  // Failures have to be reported even while registration is forbidden. If each report were nested
  // in the connect before it, the retries counted below would pile up on the stack.
  ClientEngine::ChangeForbiddenRegisterConnection(true);
  const int before = failed;
  EXPECT_TRUE(support::Within(10, [&] { return failed > before + 10'000; }));  // deeper than any stack
  ClientEngine::Close();
  EXPECT_FALSE(client->SyncConnect());
}

TEST_F(Engine, WhoeverSendsWhileItEndsIsAnswered) {
  const support::ClosedPort closed;
  const auto client = TCPClient::Create("127.0.0.1", closed.port());
  ClientEngine::Init();
  std::atomic<int> accepted = 0, answered = 0;
  std::atomic<bool> isOver = false;
  // A std::function with a name, because the callback has to pass itself on to the next SendQuest.
  // It is captured by reference and must outlive the last answer.
  const std::function<void(proto::Answer*, int)> again = [&](proto::Answer*, int) {
    ++answered;
    proto::Quest quest("from inside");
    if (!isOver) accepted += client->SendQuest(quest, again);
  };
  std::thread sender([&] {
    // The counter stays at 0 while isOver is false and then counts 1,000 more quests, so sending
    // goes on before, during and after Close.
    for (int after = 0; after < 1'000; after += isOver) {
      proto::Quest quest("q");
      accepted += client->SendQuest(quest, [&](proto::Answer*, int) { ++answered; });
    }
  });
  proto::Quest quest("first");
  accepted += client->SendQuest(quest, again);
  EXPECT_TRUE(support::Within(10, [&] { return answered > 1'000; }));
  ClientEngine::Close();
  isOver = true;
  // The sender goes on after Close, so the two counters can be compared only when it has been
  // joined.
  sender.join();
  EXPECT_EQ(answered, accepted);
}

TEST(EngineClock, TimeOutsIgnoreTheCalendar) {
  const std::int64_t seconds = ClientEngine::GetCurrentSeconds(), ms = ClientEngine::GetCurrentMilliseconds();
  EXPECT_NEAR(static_cast<double>(seconds), static_cast<double>(ms) / 1000, 2);
  // Moves the calendar by one hour. The milliseconds follow by 3,600,000, but the seconds must
  // not, or a time-out measured with them would come an hour early.
  engine::Clock::utcShift = std::chrono::hours(1);
  EXPECT_LE(ClientEngine::GetCurrentSeconds(), seconds + 5);
  EXPECT_GE(ClientEngine::GetCurrentMilliseconds(), ms + 3'600'000);
  // The shift is static and would otherwise reach later tests.
  engine::Clock::utcShift = {};
}

class Monitor : public support::World {
 protected:
  ~Monitor() override { ClientEngine::Close(); }
};

TEST_F(Monitor, KnowsWhenThePlayerHasLeft) {
  ClientEngine::Init();
  Frames(1);
  ASSERT_TRUE(engine::Scene::Find("ConnectionMonitor"));
  ConnectionMonitor& monitor = ConnectionMonitor::Instance();
  EXPECT_EQ(&monitor, &ConnectionMonitor::Instance());
  // A pause alone does not count as leaving. Pause and lost focus together do, and regaining the
  // focus is enough to end it.
  engine::Application::Pause(true);
  EXPECT_FALSE(monitor.isBackground());
  engine::Application::Focus(false);
  EXPECT_TRUE(monitor.isBackground());
  engine::Application::Focus(true);
  EXPECT_FALSE(monitor.isBackground());
  engine::Application::Pause(false);

  // Instance has to stay callable after the scene object is gone, so the last check asks it anew
  // and does not use the earlier reference.
  monitor.object().DestroyNow();
  EXPECT_FALSE(engine::Scene::Find("ConnectionMonitor"));
  EXPECT_FALSE(ConnectionMonitor::Instance().isBackground());
}

}  // namespace
}  // namespace com::zemo
