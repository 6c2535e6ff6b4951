/*
 * Checks that the connection keeps its messages whole and in order when the line breaks. A server
 * on a thread of its own and a client in the test's thread exchange 400 numbered messages each
 * way, while both hang up at random. After each new connection the client says how far it has
 * heard and sends again what is pending, and the server goes on from there. Smaller tests cover a
 * cleared stream, the session of answers and a retry from inside the failure.
 */
#include <random>

#include "net/proto/battle_messages.h"
#include "tests/net/connection.h"

namespace Game::Common::Net {
namespace {

using namespace PBProto;

constexpr int kEachWay = 400;

/// The game server's side: talks for a while, hangs up anywhere, and goes on where the client says that it stopped.
/// Gives what arrived.
std::vector<std::string> TalkAndHangUp(support::GameServer& server, unsigned seed) {
  std::mt19937 random(seed);
  std::vector<std::string> received;
  int heard = 0;  // by the client
  // It ends when both directions are through: all client messages are here, and the client has
  // confirmed all of the server's.
  while (received.size() < kEachWay || heard < kEachWay) {
    server.Accept();
    try {
      bool greeted = false;
      while (received.size() < kEachWay || heard < kEachWay) {
        const auto frame = server.Receive(1 + random() % 500);
        EXPECT_TRUE((frame.head.sessionId == 0 && frame.head.serverSeqNum == 0) ||
                    frame.head.sessionId == server.session)
            << frame.head.sessionId;
        // Greetings and heartbeats carry no number and are not counted as talk.
        if (frame.head.clientSeqNum) received.push_back(frame.body);
        if (frame.head.msgId == ID_RECONNECT) {
          // Turns the count back to what the client really has. If 150 were sent and 120 arrived,
          // the next one is number 120 again.
          heard = server.lastServerNumber = static_cast<std::int16_t>(std::stoi(frame.body));
          greeted = true;
        }
        if (frame.head.msgId == ID_HEARTBEAT) heard = std::stoi(frame.body);
        // Nothing may be sent before the client has said where to go on. After that about every
        // fourth frame gets an answer.
        if (!greeted || random() % 4) continue;
        std::string batch;
        for (unsigned i = random() % 20; i > 0 && server.lastServerNumber < kEachWay; --i) {
          batch += server.Make(300, Connection::Text(server.lastServerNumber));
        }
        // One batch in four is cut at a random byte, which may be its very start or its end.
        // Leaving the loop then leads to the next Accept.
        const bool cut = random() % 4 == 0;
        server.SendBytes(std::string_view(batch).substr(0, cut ? random() % (batch.size() + 1) : batch.size()));
        if (cut) break;
      }
    } catch (const boost::system::system_error&) {  // the client has hung up
    }
  }
  return received;
}

struct BrokenLine : Connection, testing::WithParamInterface<unsigned> {};

TEST_P(BrokenLine, LosesAndDoublesNothing) {
  auto talk = std::async(std::launch::async, [&] { return TalkAndHangUp(server, GetParam()); });
  std::mt19937 random(GetParam() + 1);
  std::vector<std::string> heard;
  int sent = 0;
  net.Connect("127.0.0.1", server.port());
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
  // The short wait for the server is also the pause between two ticks.
  while (talk.wait_for(std::chrono::microseconds(50)) != std::future_status::ready) {
    ASSERT_LT(std::chrono::steady_clock::now(), end) << "heard " << heard.size() << ", sent " << sent;
    net.UpdateFrame(0);
    // The list is taken out before it is walked through, so handling a message cannot disturb it.
    for (const Scripts::Heard& message : std::exchange(Scripts::heard, {})) {
      if (message.msgId == 300) heard.push_back(message.body);
      if (message.msgId == ID_NET_CLOSED) net.Reconnect();
      if (message.msgId != ID_NET_CONNECTED) continue;
      // The greeting has to go first, as the server reads it to know where to go on; the pending
      // messages follow.
      net.Send(ID_RECONNECT, std::to_string(net.GetServerSeqNum()));
      int length = 0;
      net.SyncPendingMessage(length);
    }
    // Sends also while the line is down; such messages have to wait and arrive later.
    if (sent < kEachWay && random() % 2) net.Send(2200, Text(sent++));
    // Without this count the server would not learn that its last messages arrived, and would not
    // end.
    net.Send(ID_HEARTBEAT, std::to_string(heard.size()));
    if (random() % 100 == 0) net.DisConnect();
    if (random() % 100 == 0) net.Reconnect();
  }
  const std::vector<std::string> received = talk.get();
  ASSERT_EQ(received.size(), kEachWay);
  ASSERT_EQ(heard.size(), kEachWay);
  for (int i = 0; i < kEachWay; ++i) {
    ASSERT_EQ(received[static_cast<std::size_t>(i)], Text(i));
    ASSERT_EQ(heard[static_cast<std::size_t>(i)], Text(i));
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, BrokenLine, testing::Range(0u, 5u));

TEST_F(Connection, AClearKeepsItsPlaceInTheStream) {
  Connect();
  const std::string frame = server.Make(301, "cut in two", false);
  server.SendBytes(server.Make(300, "whole", false) + frame.substr(0, 27));
  ASSERT_TRUE(Hear(1));
  // Half of the second frame is in by now. If Clear dropped it, the remaining bytes would be read
  // as the head of a new frame.
  net.Clear();
  server.SendBytes(frame.substr(27) + server.Make(302, "next", false));
  ASSERT_TRUE(Hear(3));
  EXPECT_EQ(Scripts::heard[1].body, "cut in two");
  EXPECT_EQ(Scripts::heard[2].body, "next");
}

TEST_F(Connection, AnswersCarryTheSessionOfTheMessageThatTheyAnswer) {
  Connect();
  std::string batch;
  for (int i = 0; i < 1000; ++i) batch += server.Make(300, "");
  server.SendBytes(batch);
  // Hear wants exactly one message, so a tick may hand on no more than one, however many are
  // waiting.
  ASSERT_TRUE(Hear(1));
  net.Send(2200, "answer");
  EXPECT_EQ(server.Receive().head.sessionId, 77);
}

TEST_F(Connection, TryingAgainInsideTheFailureGoesNoDeeper) {
  int told = 0, depth = 0;
  net.Register<OnNetClosed_CS2C>(ID_NET_CLOSED, [&](int, const OnNetClosed_CS2C*) {
    // Reconnect fails as well, but has to report it in a later tick. Told from inside the call,
    // the depth would reach 2.
    EXPECT_EQ(++depth, 1);
    if (++told < 10) net.Reconnect();
    --depth;
  });
  net.Connect("no such host.invalid", 1);
  EXPECT_TRUE(support::Within(20, [&] {
    net.UpdateFrame(0);
    return told == 10;
  }));
}

}  // namespace
}  // namespace Game::Common::Net
