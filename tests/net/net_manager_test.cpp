/*
 * Runs the client's network layer against a server inside the test and checks that messages are
 * numbered, kept until confirmed, carried over a broken connection and handed over in order. A
 * frame carries its own number and the last one received from the other side, and the latter
 * clears confirmed messages from the pending queue. Arrived messages are released by UpdateFrame,
 * at most one a call, to typed handlers or to the scripts, whose share the tests read in
 * Scripts::heard.
 */
#include "engine/files/file.h"
#include "net/kiln_web_socket_session.h"
#include "net/proto/battle_messages.h"
#include "net/proto/common_messages.h"
#include "tests/net/connection.h"

namespace Game::Common::Net {
namespace {

using namespace PBProto;

TEST_F(Connection, NumbersEchoesAndAcknowledges) {
  Connect();
  net.Send(ID_GATE_HANDSHAKE, "hello");
  net.Send(ID_HEARTBEAT, HeartBeat_C2S());
  net.Send(2200, "one");
  net.Send(2201, "two");
  auto frame = server.Receive();
  EXPECT_EQ(frame.head.clientSeqNum, 0);
  EXPECT_EQ(frame.body.substr(frame.body.size() - 5), "hello");
  EXPECT_EQ(server.Receive().body, std::string("\x08\0", 2));
  frame = server.Receive();
  // The handshake and the heartbeat went out first but used up no number, so "one" has 1.
  EXPECT_EQ(frame.head.clientSeqNum, 1);
  EXPECT_EQ(frame.head.sessionId, 0);
  server.Send(300, "answer");  // acknowledges "one"
  ASSERT_TRUE(Hear(1));
  int length = 0;
  EXPECT_EQ(net.SyncPendingMessage(length), 2201);
  EXPECT_EQ(length, OLD_MESSAGE_HEAD_LENGTH + 3);
  // "two" keeps the server number of the moment it was sent, 0, although the answer has come
  // since; "three" is sent after it and carries 1.
  EXPECT_TRUE(log.Has("SyncPendingMessage msgId:2201, clientSeqNum:2 serverSeqNum:0"));
  net.Send(2202, "three");
  server.Receive();
  frame = server.Receive();
  EXPECT_EQ(frame.body, "three");
  EXPECT_EQ(frame.head.serverSeqNum, 1);
  EXPECT_EQ(frame.head.sessionId, 77);
}

TEST_F(Connection, NothingIsLostOrDoubledWhenTheLineIsCutInTheMiddleOfAFrame) {
  Connect();
  std::vector<std::string> received;
  int sent = 0;
  for (int round = 0; round < 5; ++round) {
    for (int i = 0; i < 20; ++i) net.Send(2200, Text(sent++));
    for (int i = 0; i < 7; ++i) received.push_back(server.Receive(50).body);
    server.Send(300, Text(round));
    const std::string half = server.Make(301, Text(round));
    --server.lastServerNumber;  // it never arrives as a whole
    server.SendBytes(half.substr(0, 30));
    server.Hang();
    ASSERT_TRUE(Hear(2));  // the message and the end of the connection
    EXPECT_EQ(Scripts::heard[0].body, Text(round));
    EXPECT_EQ(Scripts::heard[1].msgId, ID_NET_CLOSED);
    Scripts::heard.clear();

    // Accept blocks until the client dials, so it needs a thread of its own while this one calls
    // Reconnect.
    auto accepted = std::async(std::launch::async, [&] { server.Accept(); });
    net.Reconnect();
    net.Send(2200, Text(sent++));  // before there is a connection
    accepted.get();
    ASSERT_TRUE(Hear(1));
    const auto connected = Decode<NetConnected_CS2C>(Scripts::heard[0].body);
    // In round 0 this is 20 + 1 = 21, including the message sent without a connection. The
    // server's count is 1, as the half frame does not count.
    EXPECT_EQ(connected.client_seq_num, sent);
    EXPECT_EQ(connected.server_seq_num, round + 1);
    Scripts::heard.clear();
    int length = 0;
    net.SyncPendingMessage(length);
  }
  while (received.size() < static_cast<std::size_t>(sent)) received.push_back(server.Receive().body);
  for (int i = 0; i < sent; ++i) ASSERT_EQ(received[static_cast<std::size_t>(i)], Text(i));
}

TEST_F(Connection, OneMessageAFrameInOrderAndGapsAreNotCrossed) {
  Connect();
  std::string all;
  // Message 4 goes without a number, so ten messages use up only nine.
  for (int i = 0; i < 10; ++i) all += server.Make(300 + i, Text(i), i != 4);
  // Leaves out number 10: the frame made next has 11, which does not follow on 9 and must not be
  // heard.
  server.lastServerNumber += 1;
  all += server.Make(400, "after a gap");
  server.SendBytes(all);
  // The number moves on as frames arrive, not as they are handed over, so it can be awaited before
  // the first UpdateFrame.
  support::Await([&] { return net.GetServerSeqNum() >= 9; });  // all have arrived
  for (std::size_t i = 1; i <= 10; ++i) {
    net.UpdateFrame(0);
    ASSERT_LE(Scripts::heard.size(), i);
  }
  ASSERT_TRUE(Hear(10));
  for (int i = 0; i < 10; ++i) EXPECT_EQ(Scripts::heard[static_cast<std::size_t>(i)].body, Text(i));
  net.UpdateFrame(0);
  EXPECT_EQ(Scripts::heard.size(), 10u);
  EXPECT_EQ(net.GetServerSeqNum(), 9);
}

TEST_F(Connection, AMalformedStreamEndsTheConnectionButNotWhatCameBefore) {
  Connect();
  const std::string good = server.Make(300, "good");
  std::string bad = server.Make(301, "bad");
  // With a wrong length the start of the next frame is unknown, so the rest of the stream is given
  // up.
  bad[18] = '\xff';  // its length
  server.SendBytes(good + bad + "more");
  ASSERT_TRUE(Hear(2));
  EXPECT_EQ(Scripts::heard[0].body, "good");
  EXPECT_EQ(Scripts::heard[1].msgId, ID_NET_CLOSED);
}

TEST_F(Connection, WhatIsSentWhileTheServersNameIsLookedUpIsKept) {
  auto accepted = std::async(std::launch::async, [&] { server.Accept(); });
  net.Connect("127.1", server.port());  // no address, but a name that every machine knows
  net.Send(2200, "early");
  ASSERT_TRUE(Hear(1));
  accepted.get();
  int length = 0;
  EXPECT_EQ(net.SyncPendingMessage(length), 2200);
  EXPECT_EQ(server.Receive().body, "early");
}

TEST_F(Connection, AFailedAttemptIsToldOnceAndCanBeRepeated) {
  net.Connect("no such host.invalid", 1);
  ASSERT_TRUE(Hear(1));
  // After a failed attempt the message is not queued, unlike one sent while a lookup or Reconnect
  // is still running.
  net.Send(2200, "dropped without a number");
  EXPECT_EQ(net.GetClientSeqNum(), 0);
  EXPECT_EQ(Scripts::heard[0].msgId, ID_NET_CLOSED);
  EXPECT_TRUE(log.Has("[NetClient] "));
  EXPECT_TRUE(log.Has("NetClient::Connect->ip:no such host.invalid, port:1, SocketStatus:NotConnet"));
  net.Reconnect();
  ASSERT_TRUE(Hear(2));
  // Cut to 16 bits this would be port 1. It is refused within the call, so the third event is
  // there without waiting.
  net.Connect("127.0.0.1", 65537);
  EXPECT_EQ(Scripts::heard.size(), 3u);
  Scripts::heard.clear();

  const int port = server.port();
  {
    support::GameServer gone;
    // Nothing of this attempt may be heard: the next event has to be the ID_NET_CONNECTED of its
    // successor.
    net.Connect("127.0.0.1", gone.port());  // replaced before it is answered
  }
  net.Connect("127.0.0.1", port);
  server.Accept();
  ASSERT_TRUE(Hear(1));
  EXPECT_EQ(Scripts::heard[0].msgId, ID_NET_CONNECTED);
  net.DisConnect();
  ASSERT_TRUE(Hear(2));
  EXPECT_EQ(Scripts::heard[1].msgId, ID_NET_CLOSED);
}

TEST_F(Connection, RefusesWhatNoFrameCanCarry) {
  Connect();
  EXPECT_THROW(net.Send(2200, std::nullopt), std::logic_error);
  EXPECT_TRUE(log.Has("msgId==>2200      proto is null  ==>  True"));
  EXPECT_THROW(net.Send(268034, "an id of 19 bits"), std::out_of_range);
  net.Send(2201, "");
  EXPECT_EQ(server.Receive().head.msgId, 2201);
}

TEST_F(Connection, AFloodWaitsInTheNetworkNotInMemory) {
  Connect();
  const std::string body(1 << 20, 'x');
  std::atomic<int> sent = 0;
  // No UpdateFrame runs meanwhile, so the client has to stop reading, and SendBytes then blocks in
  // this thread once the socket buffers are full.
  std::thread flood([&] {
    for (; sent < 100; ++sent) server.SendBytes(server.Make(300, body));
  });
  int before = -1, still = 0;  // rounds in which nothing more left
  EXPECT_TRUE(support::Within(20, [&] {
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    still = sent == before ? still + 1 : 0;
    before = sent;
    return still == 3 || before == 100;
  }));
  EXPECT_LT(sent, 50);
  // Taking the messages lets the blocked thread finish, so this must come before join. The check
  // above is an EXPECT because an early return would destroy a std::thread that is not joined,
  // which ends the program.
  EXPECT_TRUE(Hear(100));
  flood.join();
}

TEST_F(Connection, AServerThatDoesNotReadLosesTheConnection) {
  Connect();
  const std::string body(1 << 20, 'x');
  for (int i = 0; i < 50 && Scripts::heard.empty(); ++i) {
    net.Send(2200, body);
    net.UpdateFrame(0);
  }
  ASSERT_TRUE(Hear(1));
  EXPECT_EQ(Scripts::heard[0].msgId, ID_NET_CLOSED);
}

TEST_F(Connection, ADisposedClientIsDisconnected) {
  NetClient client;
  ASSERT_TRUE(client.InitSocketServer("127.0.0.1", server.port()));
  client.Connect();
  server.Accept();
  EXPECT_TRUE(support::Within(10, [&] { return client.IsSocketOk(); }));
  client.Dispose();
  EXPECT_EQ(client.status(), NetClient::SocketStatus::Disconnect);
}

TEST_F(Connection, ClearInsideAHandlerBeginsANewSession) {
  bool cleared = false;
  // Clear runs while message 300 is still being handed over. Neither that message's number nor its
  // acknowledgement of 1 may be applied afterwards, as the new session has a message 1 of its own.
  net.Register<StringMsg>(300, [&](int, const StringMsg* message) {
    ASSERT_TRUE(message);
    EXPECT_EQ(message->value, "x");
    net.Clear();
    net.Send(2200, "first of the new session");
    cleared = true;
  });
  Connect();
  net.Send(2200, "old");
  server.Receive();
  server.Send(300, "\x0a\x01x");
  for (int i = 0; i < 5000 && !cleared; ++i) {
    net.UpdateFrame(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(net.GetClientSeqNum(), 1);
  int length = 0;
  EXPECT_EQ(net.SyncPendingMessage(length), 2200);  // the answer to the old one acknowledged nothing
  EXPECT_EQ(net.GetServerSeqNum(), 0);
}

TEST_F(Connection, NumbersGoRoundAfterTheLargest) {
  Connect();
  NetMessageDispatcher dispatcher;
  const auto receive = [&](int clientNumber, int serverNumber) {
    dispatcher.OnReceiveMessage(300, "x", static_cast<std::int16_t>(clientNumber),
                                static_cast<std::int16_t>(serverNumber));
    dispatcher.OnUpdate();
  };
  const auto session = std::make_shared<KilnWebSocketSession>("ws://localhost:1");  // takes the frames nowhere
  dispatcher.InitClientSession(session);
  // Brings both counters to 32765, two short of the largest, with each message acknowledged at
  // once so that nothing is pending.
  for (int i = 1; i <= 32765; ++i) {
    dispatcher.Send(2200, "");
    receive(i, i);
  }
  for (int i = 0; i < 6; ++i) dispatcher.Send(2200 + i, "");  // 32766, 32767, 1, 2, 3, 4
  EXPECT_EQ(dispatcher.clientSeqNum(), 4);
  // Confirms 32766, 32767, 1 and 2, although 2 is the smallest but one: the comparison has to go
  // round. 3 and 4 stay, and the later of them belongs to id 2205.
  receive(2, 32766);
  receive(32766, 32767);  // late: acknowledges nothing more
  receive(0, 1);
  EXPECT_EQ(dispatcher.serverSeqNum(), 1);
  int length = 0;
  EXPECT_EQ(dispatcher.SyncPendingMessage(length), 2205);
  receive(4, 2);
  EXPECT_EQ(dispatcher.SyncPendingMessage(length), 0);
}

TEST_F(Connection, AFightStartReachesTheScriptsAsBytesFirst) {
  std::vector<std::string> order;
  net.Register<StringMsg>(ID_FIGHT_START, [&](int, const StringMsg* message) { order.push_back(message->value); });
  Connect();
  server.Send(ID_FIGHT_START, "\x0a\x01x");
  // One message is told twice, a frame apart: first as bytes under ID_FIGHT_FORMATIONS, then to
  // the typed handler.
  ASSERT_TRUE(Hear(1));
  EXPECT_EQ(Scripts::heard[0].msgId, ID_FIGHT_FORMATIONS);
  EXPECT_TRUE(order.empty());
  net.UpdateFrame(0);
  EXPECT_EQ(order, std::vector<std::string>{"x"});
}

TEST_F(Connection, AnEmptyBodyIsAMessageOnlyWhereTheClassHasNoFields) {
  int empty = 0, text = 0;
  net.Register<EmptyMsg>(ID_LOCAL_FIGHT_START, [&](int, const EmptyMsg* message) { empty += message != nullptr; });
  net.Register<StringMsg>(ID_FIGHT_REPORT, [&](int, const StringMsg*) { ++text; });
  Connect();
  // Goes out before the other, so once that one has been handled this one has had its turn too,
  // and the zero in text is final.
  server.Send(ID_FIGHT_REPORT, "");
  server.Send(ID_LOCAL_FIGHT_START, "");
  EXPECT_TRUE(support::Within(10, [&] {
    net.UpdateFrame(0);
    return empty > 0;
  }));
  EXPECT_TRUE(log.Has("message error msgId:1102"));
  EXPECT_EQ(text, 0);
}

TEST_F(Connection, TheLocalServiceAnswersInsideTheProgram) {
  int asked = 0;
  net.RegisterClientMsgHandler<IntMsg>(1206, [&](int msgId, const IntMsg* message) {
    asked += message->value;
    net.SendToClient(msgId, StringMsg{{}, "answer"});
  });
  EXPECT_THROW(net.RegisterClientMsgHandler<StringMsg>(1206, nullptr), std::invalid_argument);
  net.Send(1206, IntMsg{{}, 1});  // to a server that there is not
  EXPECT_EQ(asked, 0);
  net.enableLocalService = true;
  net.Send(1206, IntMsg{{}, 1});
  net.Send(1206, "\x08\x02");
  // Adds 0, which makes 1 + 2 + 0 = 3. From the server an empty body is an error for a class with
  // fields; here it is read.
  net.Send(1206, "");  // all fields at their defaults
  EXPECT_EQ(asked, 3);
  ASSERT_EQ(Scripts::heard.size(), 3u);
  EXPECT_EQ(Decode<StringMsg>(Scripts::heard[0].body).value, "answer");
}

TEST_F(Connection, LocalBodiesComeFromTheDataFolderOnly) {
  const support::TemporaryFolder folder;
  std::filesystem::create_directory(folder / "data");
  engine::Application::SetDataPath(folder / "data");
  // Both files exist, so the refusals below come from where a file lies, not from its absence.
  for (const char* name : {"/data/body", "/secret"}) engine::ReplaceFile(folder.path() + name, "bytes");
  EXPECT_TRUE(net.LoadLocalMsg(300, "body"));
  EXPECT_TRUE(net.LoadLocalMsg(300, folder / "data/body"));
  EXPECT_FALSE(net.LoadLocalMsg(300, "missing"));
  EXPECT_FALSE(net.LoadLocalMsg(300, "../secret"));
  EXPECT_FALSE(net.LoadLocalMsg(300, folder / "secret"));
  EXPECT_EQ(Scripts::heard.size(), 2u);
}

}  // namespace
}  // namespace Game::Common::Net
