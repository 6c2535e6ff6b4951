#include "rpc/tcp_client.h"

#include <gmock/gmock.h>

#include <semaphore>
#include <thread>

#include "rpc/async_answer.h"
#include "rpc/error_code.h"
#include "rpc/socket.h"
#include "tests/rpc/server.h"

namespace com::zemo {
namespace {

using proto::Answer;
using proto::Quest;
using support::Inbox;
using support::Peer;
using support::Server;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

/// Answers by method; an empty handler is one that does not exist.
class Processor : public IQuestProcessor {
 public:
  std::map<std::string, QuestProcessDelegate> handlers;
  QuestProcessDelegate GetQuestProcessDelegate(const std::string& method) override { return handlers[method]; }
};

struct Report {
  std::string what;  // "connected", "failed", "closed" or "broken"
  std::int64_t id;
  bool operator==(const Report&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Report& report) {
  return out << report.what << " " << report.id;
}

class TcpClient : public testing::Test {
 protected:
  TcpClient() {
    Config config;
    config.errorRecorder = recorder;
    ClientEngine::Init(config);
  }
  ~TcpClient() override { ClientEngine::Close(); }

  std::shared_ptr<TCPClient> Client(int port) {
    auto client = TCPClient::Create("127.0.0.1", port);
    client->SetConnectionConnectedDelegate([this](std::int64_t id, const std::string&, bool connected) {
      reports.Add({connected ? "connected" : "failed", id});
    });
    client->SetConnectionCloseDelegate([this](std::int64_t id, const std::string&, bool causedByError) {
      reports.Add({causedByError ? "broken" : "closed", id});
    });
    client->SetQuestProcessor(processor);
    return client;
  }
  /// Its code goes to `codes`.
  bool Send(TCPClient& client, const std::string& method, int timeout = 0) {
    Quest quest(method);
    return client.SendQuest(
        quest, [this](Answer*, int code) { codes.Add(code); }, timeout);
  }

  const std::shared_ptr<support::Recorder> recorder = std::make_shared<support::Recorder>();
  const std::shared_ptr<Processor> processor = std::make_shared<Processor>();
  Inbox<Report> reports;
  Inbox<int> codes;
  Server server;
};

TEST_F(TcpClient, ReadsItsEndpoint) {
  EXPECT_EQ(TCPClient::Create("127.0.0.1:13321")->Endpoint(), "127.0.0.1:13321");
  EXPECT_EQ(TCPClient::Create("::1:8080")->Endpoint(), "::1:8080");
  EXPECT_THROW(TCPClient::Create("nowhere"), std::invalid_argument);
  EXPECT_THROW(TCPClient::Create("nowhere:x"), std::invalid_argument);
  EXPECT_THROW(TCPClient::Create("nowhere:70000"), std::out_of_range);
}

TEST_F(TcpClient, AnswersFindTheirQuestsInAnyOrder) {
  const auto client = Client(server.port());
  Inbox<std::string> answers;
  for (const char* method : {"a", "b", "c"}) {
    Quest quest(method);
    EXPECT_TRUE(client->SendQuest(quest, [&](Answer* answer, int) { answers.Add(answer->Want<std::string>("to")); }));
  }
  Peer peer = server.Accept();
  const Quest a = peer.ReadQuest(), b = peer.ReadQuest(), c = peer.ReadQuest();
  EXPECT_EQ(a.Method() + b.Method() + c.Method(), "abc");
  std::string frames = Answer(12345).Raw();  // nobody asked for this one
  for (const Quest& quest : {c, a, b}) {
    Answer answer(quest);
    answer.Param("to", quest.Method());
    frames += answer.Raw();
  }
  for (const char byte : frames) peer.Write({byte});
  EXPECT_THAT(answers.Wait(3), UnorderedElementsAre("a", "b", "c"));
  EXPECT_TRUE(client->IsConnected());
}

TEST_F(TcpClient, BlockingSendsReturnWhatTheServerSays) {
  const auto client = TCPClient::Create(support::kLocalName, server.port());
  ASSERT_TRUE(client->SyncConnect());
  EXPECT_TRUE(client->SyncConnect());
  Peer peer = server.Accept();
  std::thread service([&] {
    Answer answer(peer.ReadQuest());
    answer.Param("big", std::string(1 << 20, 'x'));
    peer.Write(answer.Raw());
    Answer error(peer.ReadQuest());
    error.FillErrorInfo(7, "no");
    peer.Write(error.Raw());
    EXPECT_TRUE(peer.ReadQuest().IsOneWay());
    peer.ReadQuest();
    peer.Close();
  });
  Quest quest("q"), other("r"), oneWay("s", true), last("t");
  quest.Param("big", std::string(1 << 20, 'y'));
  EXPECT_EQ(client->SendQuest(quest)->Want("big").text().size(), 1u << 20);
  EXPECT_EQ(client->SendQuest(other)->ErrorCode(), 7);
  EXPECT_FALSE(client->SendQuest(oneWay));
  EXPECT_EQ(client->SendQuest(last)->ErrorCode(), ErrorCode::ZEMO_EC_CORE_CONNECTION_CLOSED);
  service.join();
}

TEST_F(TcpClient, BlockingSendsNeedNoFreeWorker) {
  const auto client = Client(server.port());
  client->SyncConnect();
  Peer peer = server.Accept();
  constexpr int kAll = 16;  // as many as there are workers
  for (int i = 0; i < kAll; ++i) {
    ClientEngine::RunTask([&] {
      Quest quest("q");
      codes.Add(client->SendQuest(quest)->ErrorCode());
    });
  }
  std::vector<Quest> quests;
  while (quests.size() < kAll) quests.push_back(peer.ReadQuest());
  for (const Quest& quest : quests) peer.Write(Answer(quest).Raw());
  EXPECT_THAT(codes.Wait(kAll), testing::SizeIs(kAll));
}

TEST_F(TcpClient, WhatIsSentFromTheConnectedReportGoesOutFirst) {
  const auto client = TCPClient::Create("127.0.0.1", server.port());
  client->SetConnectionConnectedDelegate([&](std::int64_t, const std::string&, bool) {
    EXPECT_EQ(client->Status(), ClientStatus::Connecting);
    Quest login("login");
    client->SendQuest(login, [&](Answer*, int code) { codes.Add(code); });
    throw std::runtime_error("the report fails");
  });
  EXPECT_TRUE(client->SyncConnect());
  Peer peer = server.Accept();
  const Quest login = peer.ReadQuest();
  EXPECT_EQ(login.Method(), "login");
  peer.Write(Answer(login).Raw());
  EXPECT_THAT(codes.Wait(1), ElementsAre(0));
  EXPECT_THAT(recorder->lines.Wait(1),
              ElementsAre(HasSubstr("Connected event exception. Remote endpoint: 127.0.0.1:")));
}

TEST_F(TcpClient, EveryEndHasItsCode) {
  const auto client = Client(server.port());
  client->AutoConnect = false;
  EXPECT_FALSE(Send(*client, "nobody hears"));
  client->SyncConnect();
  Peer peer = server.Accept();
  EXPECT_TRUE(Send(*client, std::string(300, 'x')));
  EXPECT_THAT(codes.Wait(1), ElementsAre(ErrorCode::ZEMO_EC_PROTO_UNKNOWN_ERROR));

  Send(*client, "first");
  Send(*client, "second");
  peer.ReadQuest();
  client->Close();
  EXPECT_THAT(codes.Wait(3), ElementsAre(10001, 20002, 20002));
  EXPECT_EQ(client->Status(), ClientStatus::Closed);
  const auto made = reports.Wait(2);
  EXPECT_THAT(made, ElementsAre(Report{"connected", made[0].id}, Report{"closed", made[0].id}));
  EXPECT_GT(made[0].id, 0);
  while (!peer.ReadEnd()) {
  }
}

TEST_F(TcpClient, AFailedConnectIsReportedOnceAndFailsWhatWaits) {
  const support::ClosedPort closed;
  const auto client = Client(closed.port());
  Send(*client, "q");
  EXPECT_THAT(codes.Wait(1), ElementsAre(ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION));
  EXPECT_THAT(reports.Wait(1), ElementsAre(Report{"failed", 0}));
  EXPECT_THAT(recorder->lines.Wait(1)[0], HasSubstr("failed. Due to SocketError: Connection refused"));
  EXPECT_FALSE(client->SyncConnect());
}

TEST_F(TcpClient, EveryQuestToAPortThatRefusesHasItsCallback) {
  const support::ClosedPort closed;
  const auto client = TCPClient::Create("127.0.0.1", closed.port());
  for (int i = 0; i < 2'000; ++i) EXPECT_TRUE(Send(*client, "q"));
  const std::vector<int> all = codes.Wait(2'000);
  EXPECT_EQ(all.size(), 2'000u);
  EXPECT_THAT(all, testing::Each(ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION));
}

TEST_F(TcpClient, ASilentAddressDoesNotKeepItFromTheNextOne) {
  const support::SilentPort silent;
  const auto address = boost::asio::ip::address_v4::loopback();
  const auto socket = ClientEngine::OpenSocket();
  Inbox<std::string> ends;
  const auto start = std::chrono::steady_clock::now();
  socket->Connect(
      {{address, static_cast<std::uint16_t>(silent.port())}, {address, static_cast<std::uint16_t>(server.port())}},
      [&](const Socket::Error& error) { ends.Add(error.message()); });
  EXPECT_THAT(ends.Wait(1), ElementsAre("Success"));
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
  socket->Close();
}

TEST_F(TcpClient, CloseEndsAConnectAtAnyStage) {
  const support::SilentPort silent;
  const auto client = Client(silent.port());
  std::binary_semaphore waits(0);
  std::thread waiter([&] {
    waits.release();
    EXPECT_FALSE(client->SyncConnect());
  });
  waits.acquire();
  support::Await([&] { return client->Status() == ClientStatus::Connecting; });
  Send(*client, "q");
  client->Close();
  waiter.join();
  EXPECT_THAT(codes.Wait(1), ElementsAre(ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION));
  EXPECT_THAT(reports.Wait(1), ElementsAre(Report{"failed", 0}));

  // Before it has started, and while the connected report runs.
  const auto connection = std::make_shared<TCPConnection>(DnsEndpoint{"127.0.0.1", server.port()});
  connection->SetConnectedDelegate([&](std::int64_t, const std::string&, bool connected) { codes.Add(connected); });
  connection->Close();
  connection->AsyncConnect(0);
  EXPECT_THAT(codes.Wait(2), ElementsAre(20012, 0));

  const auto hasty = TCPClient::Create("127.0.0.1", server.port());
  hasty->SetConnectionConnectedDelegate([&](std::int64_t, const std::string&, bool) { hasty->Close(); });
  hasty->SetConnectionCloseDelegate([&](std::int64_t, const std::string&, bool) { codes.Add(1); });
  EXPECT_FALSE(hasty->SyncConnect());
  EXPECT_THAT(codes.Wait(3), ElementsAre(20012, 0, 1));
}

TEST_F(TcpClient, AnOldConnectReleasesNobodyWhoWaitsForANewOne) {
  const auto client = Client(server.port());
  for (int round = 0; round < 50; ++round) {
    client->AsyncConnect();
    ASSERT_TRUE(client->SyncReconnect());
  }
}

TEST_F(TcpClient, ReportsMayWaitForOtherConnects) {
  constexpr int kClients = 6;  // more than there are threads for sockets
  const support::SilentPort silent;
  std::vector<std::shared_ptr<TCPClient>> clients;
  const auto connect = [&](int port) {
    for (int i = 0; i < kClients; ++i) {
      clients.push_back(TCPClient::Create("127.0.0.1", server.port()));
      clients.back()->SetConnectionConnectedDelegate([this, port](std::int64_t, const std::string&, bool) {
        reports.Add({"waits", port});
        codes.Add(TCPClient::Create("127.0.0.1", port)->SyncConnect());
      });
      clients.back()->AsyncConnect();
    }
  };
  connect(server.port());
  EXPECT_THAT(codes.Wait(kClients), testing::AllOf(testing::SizeIs(kClients), testing::Each(1)));
  connect(silent.port());
  reports.Wait(2 * kClients);
  ClientEngine::Close();  // ends them all
  EXPECT_EQ(codes.Wait(2 * kClients).back(), 0);
}

TEST_F(TcpClient, DeadlinesEndConnectsAndQuests) {
  const support::SilentPort silent;
  const auto late = Client(silent.port());
  late->ConnectTimeout = 1;
  Send(*late, "waits for the connect");
  const auto client = TCPClient::Create("127.0.0.1", server.port());
  Quest quest("waits for the answer");
  EXPECT_EQ(client->SendQuest(quest, 1)->ErrorCode(), ErrorCode::ZEMO_EC_CORE_TIMEOUT);
  EXPECT_THAT(codes.Wait(1), ElementsAre(ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION));

  const auto asking = Client(server.port());
  asking->ConnectTimeout = 1;
  asking->SetConnectionConnectedDelegate([&](std::int64_t, const std::string&, bool) {
    for (const char* method : {"waits in the connected report", "comes too late"}) {
      Quest login(method);
      codes.Add(asking->SendQuest(login, 100)->ErrorCode());
    }
  });
  asking->AsyncConnect();
  constexpr int kUnusable = ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION;
  EXPECT_THAT(codes.Wait(3), ElementsAre(kUnusable, ErrorCode::ZEMO_EC_CORE_CONNECTION_CLOSED, kUnusable));
}

TEST_F(TcpClient, OneCallbackMayWaitForSeveralQuests) {
  struct Callback : IAnswerCallback {
    Inbox<int> calls;
    void OnAnswer(Answer&) override { calls.Add(0); }
    void OnException(Answer*, int code) override { calls.Add(code); }
  };
  const auto callback = std::make_shared<Callback>();
  const auto connection = std::make_shared<TCPConnection>(DnsEndpoint{"127.0.0.1", server.port()});
  connection->AsyncConnect(0);
  Quest first("first"), second("second");
  connection->SendQuest(first, callback, 100);
  connection->SendQuest(second, callback, 200);
  EXPECT_THROW(connection->SendQuest(first, callback, 1), std::invalid_argument);
  const std::int64_t now = ClientEngine::GetCurrentSeconds();
  connection->CleanTimeoutedCallbacks(now + 99);
  connection->CleanTimeoutedCallbacks(now + 300);
  EXPECT_THAT(callback->calls.Wait(1), ElementsAre(ErrorCode::ZEMO_EC_CORE_TIMEOUT));

  Peer peer = server.Accept();
  peer.Write(Answer(peer.ReadQuest()).Raw());  // too late: dropped
  EXPECT_EQ(peer.ReadQuest().Method(), "second");
  Quest third("third"), fourth("fourth");
  connection->SendQuest(third, callback, 0);
  connection->SendQuest(fourth, callback, 0);
  connection->Close();
  EXPECT_THAT(callback->calls.Wait(3), ElementsAre(20003, 20002, 20002));
}

TEST_F(TcpClient, ABadFrameBreaksTheConnection) {
  const auto client = Client(server.port());
  client->SyncConnect();
  Send(*client, "q");
  std::string frame = Quest("push").Raw();
  frame[6] = 3;
  server.Accept().Write(frame);
  EXPECT_THAT(codes.Wait(1), ElementsAre(ErrorCode::ZEMO_EC_CORE_CONNECTION_CLOSED));
  EXPECT_EQ(reports.Wait(2)[1].what, "broken");
  EXPECT_THAT(recorder->lines.Wait(1),
              ElementsAre("Processing received data from " + client->Endpoint() +
                          " error: Received invalid package, mtype is 3. Connection will be closed."));
}

TEST_F(TcpClient, NothingMoreIsHandledAfterAClose) {
  struct Leaver : IQuestProcessor {
    std::weak_ptr<TCPClient> client;
    Inbox<std::string> asked;
    QuestProcessDelegate GetQuestProcessDelegate(const std::string& method) override {
      asked.Add(method);
      client.lock()->Close();
      return nullptr;
    }
  };
  const auto leaver = std::make_shared<Leaver>();
  const auto client = Client(server.port());
  leaver->client = client;
  client->SetQuestProcessor(leaver);
  client->SyncConnect();
  server.Accept().Write(Quest("first", true).Raw() + Quest("second", true).Raw());
  EXPECT_EQ(reports.Wait(2).size(), 2u);
  ClientEngine::Close();
  EXPECT_THAT(leaver->asked.Wait(1), ElementsAre("first"));
}

TEST_F(TcpClient, EachTwoWayQuestOfTheServerGetsOneAnswer) {
  std::unique_ptr<AsyncAnswer> kept;
  std::binary_semaphore taken(0);
  const auto with = [](const Quest& quest, const char* text) {
    Answer answer(quest);
    answer.Param("ex", text);
    return answer;
  };
  auto& handlers = processor->handlers;
  handlers["plain"] = [&](auto, auto&, const Quest& quest) { return with(quest, "plain"); };
  handlers["none"] = [](auto, auto&, const Quest&) { return std::nullopt; };
  handlers["throws"] = [](auto, auto&, const Quest&) -> std::optional<Answer> { throw std::runtime_error("bad"); };
  handlers["early"] = [&](auto, auto&, const Quest& quest) {
    EXPECT_TRUE(AdvanceAnswer::SendAnswer(with(quest, "early")));
    EXPECT_FALSE(AdvanceAnswer::SendAnswer(with(quest, "again")));
    EXPECT_EQ(AsyncAnswer::Create(), nullptr);
    return with(quest, "once more");
  };
  handlers["late"] = [&](auto, auto&, const Quest&) {
    kept = AsyncAnswer::Create();
    taken.release();
    return std::nullopt;
  };
  handlers["dropped"] = [](auto, auto&, const Quest&) {
    AsyncAnswer::Create();
    return std::nullopt;
  };
  const auto client = Client(server.port());
  client->SyncConnect();
  Peer peer = server.Accept();
  for (const char* method : {"none", "throws", "dropped", "plain", "unknown"}) peer.Write(Quest(method, true).Raw());
  const auto ask = [](
                       Peer& from, const char* method, std::function<void()> meanwhile = [] {}) {
    Quest quest(method);
    from.Write(quest.Raw());
    meanwhile();
    const Answer answer = from.ReadAnswer();
    return std::to_string(answer.SeqNum() == quest.SeqNum() ? answer.ErrorCode() : -1) + " " + answer.Ex();
  };
  EXPECT_EQ(ask(peer, "plain"), "0 plain");
  EXPECT_EQ(ask(peer, "early"), "0 early");
  EXPECT_EQ(ask(peer, "none"), "20001 Two way quest none lose an answer.");
  EXPECT_EQ(ask(peer, "throws"), "20001 Two way quest throws lose an answer.");
  EXPECT_EQ(ask(peer, "dropped"), "20001 No answer created by logic.");
  EXPECT_EQ(ask(peer, "unknown"), "20004 This method is not supported by client.");
  EXPECT_EQ(ask(peer, "late",
                [&] {
                  taken.acquire();
                  EXPECT_TRUE(kept->SendAnswer(with(kept->quest(), "late")));
                  EXPECT_FALSE(kept->SendAnswer(with(kept->quest(), "late")));
                }),
            "0 late");
  EXPECT_FALSE(AdvanceAnswer::SendAnswer(Answer(1)));
  EXPECT_THAT(recorder->lines.Wait(4), UnorderedElementsAre("Run quest process for method: throws bad",
                                                            "Run quest process for method: throws bad",
                                                            "Answer created for one way quest: plain",
                                                            "Answer created reduplicated for two way quest: early"));

  client->SetQuestProcessor(nullptr);
  ASSERT_TRUE(client->SyncReconnect());
  Peer next = server.Accept();
  EXPECT_EQ(ask(next, "plain"), "20009 Client without quest processor.");
}

TEST_F(TcpClient, AnswersTheServerWhileLargeQuestsWait) {
  processor->handlers["ping"] = [&](auto, auto&, const Quest& quest) {
    AdvanceAnswer::SendAnswer(Answer(quest));
    codes.Add(0);
    return std::nullopt;
  };
  const auto client = Client(server.port());
  client->SyncConnect();
  Peer peer = server.Accept();
  Quest file("file", true);
  file.Param("bytes", std::string(3 << 20, 'x'));
  for (int i = 0; i < 8; ++i) client->SendQuest(file);
  peer.Write(Quest("ping").Raw());
  codes.Wait(1);
  for (int i = 0; i < 8; ++i) EXPECT_EQ(peer.ReadQuest().Method(), "file");
  EXPECT_TRUE(peer.Read().answer);
}

TEST_F(TcpClient, TellsTheServerWhenItsQueueIsFull) {
  ClientEngine::Close();
  Config config;
  config.taskThreadPoolConfig = {.perfectThreadCount = 1, .maxThreadCount = 1, .maxQueueLengthLimitation = 1};
  ClientEngine::Init(config);
  std::binary_semaphore busy(0), free(0);
  processor->handlers["slow"] = [&](auto, auto&, const Quest& quest) {
    busy.release();
    free.acquire();
    return Answer(quest);
  };
  const auto client = Client(server.port());
  ASSERT_TRUE(client->SyncConnect());
  Peer peer = server.Accept();
  Quest first("slow"), second("slow"), third("slow");
  peer.Write(first.Raw());
  busy.acquire();
  peer.Write(second.Raw() + third.Raw());
  const Answer refused = peer.ReadAnswer();
  EXPECT_EQ(refused.SeqNum(), third.SeqNum());
  EXPECT_EQ(refused.ErrorCode(), ErrorCode::ZEMO_EC_CORE_WORK_QUEUE_FULL);
  free.release();
  EXPECT_EQ(peer.ReadAnswer().SeqNum(), first.SeqNum());
  free.release();
  EXPECT_EQ(peer.ReadAnswer().SeqNum(), second.SeqNum());
}

}  // namespace
}  // namespace com::zemo
