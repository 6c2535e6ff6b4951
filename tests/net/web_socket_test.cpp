/*
 * Drives KilnWebSocketSession against a Boost.Beast peer on the loopback address. The session
 * reports through callbacks, which Told turns into words and queues under a lock, so that the test
 * can take them one by one and check their order. Failures are told in the same way, as an error
 * followed by the end of the connection.
 */
#include <boost/beast.hpp>
#include <future>

#include "net/kiln_web_socket_session.h"
#include "tests/support/world.h"

namespace Game::Common::Net {
namespace {

namespace asio = boost::asio;

/// What a session tells, in order.
class Told {
 public:
  // The callbacks hold a pointer to this object, so it has to outlive the session; the tests
  // declare it first for that reason.
  NetSession::Events Events() {
    return {[this] { Add("connected"); }, [this](bool byPeer) { Add(byPeer ? "closed by peer" : "closed"); },
            [this](const std::string&) { Add("error"); }, [this](std::string_view data) { Add(std::string(data)); }};
  }
  std::string Next() {
    std::unique_lock lock(mutex_);
    // The condition is checked before waiting, so an event that came earlier is not missed. After
    // ten seconds the word "nothing" fails the comparison instead of hanging the test.
    if (!changed_.wait_for(lock, std::chrono::seconds(10), [&] { return read_ < told_.size(); })) return "nothing";
    return told_[read_++];
  }

 private:
  void Add(std::string what) {
    const std::scoped_lock lock(mutex_);
    told_.push_back(std::move(what));
    changed_.notify_all();
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::vector<std::string> told_;
  std::size_t read_ = 0;
};

TEST(WebSocket, CarriesTheStreamInBinaryMessages) {
  asio::io_context context;
  asio::ip::tcp::acceptor acceptor(context, {asio::ip::address_v4::loopback(), 0});
  Told told;
  KilnWebSocketSession session("ws://127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()) + "/game");
  session.Connect(told.Events());
  session.Connect(told.Events());  // there is a socket already
  boost::beast::websocket::stream<asio::ip::tcp::socket> peer(acceptor.accept());
  peer.accept();
  EXPECT_EQ(told.Next(), "connected");
  session.Send("to the server");
  boost::beast::flat_buffer buffer;
  peer.read(buffer);
  EXPECT_TRUE(peer.got_binary());
  EXPECT_EQ(boost::beast::buffers_to_string(buffer.data()), "to the server");
  peer.binary(true);
  peer.write(asio::buffer(std::string("to the client")));
  EXPECT_EQ(told.Next(), "to the client");
  EXPECT_TRUE(session.IsConnected());
  // The peer answers the closing handshake only while it reads, and that read blocks, so it runs
  // beside the calls to Close.
  auto closing = std::async(std::launch::async, [&] {
    boost::system::error_code ended;
    boost::beast::flat_buffer rest;
    peer.read(rest, ended);
  });
  session.Close();
  session.Close();
  // Each of the two calls is told, and neither as the peer's doing.
  EXPECT_EQ(told.Next(), "closed");
  EXPECT_EQ(told.Next(), "closed");
}

TEST(WebSocket, TellsAProtocolErrorWhileThePeerKeepsTheLine) {
  asio::io_context context;
  asio::ip::tcp::acceptor acceptor(context, {asio::ip::address_v4::loopback(), 0});
  Told told;
  KilnWebSocketSession session("ws://127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()));
  session.Connect(told.Events());
  boost::beast::websocket::stream<asio::ip::tcp::socket> peer(acceptor.accept());
  peer.accept();
  EXPECT_EQ(told.Next(), "connected");
  // Written below the WebSocket layer, since Beast would not send such a frame. The peer leaves
  // its socket open, so the session must end the connection by itself, and still tells it as
  // closed by the peer.
  asio::write(peer.next_layer(), asio::buffer("\x83\0", 2));  // an opcode that does not exist
  EXPECT_EQ(told.Next(), "error");
  EXPECT_EQ(told.Next(), "closed by peer");
}

TEST(WebSocket, RefusesAddressesThatItCannotServe) {
  for (const char* address : {"", "wss://127.0.0.1/", "ws:///path"}) {
    Told told;
    KilnWebSocketSession session(address);
    session.Connect(told.Events());
    EXPECT_EQ(told.Next(), "error") << address;
    EXPECT_EQ(told.Next(), "closed by peer") << address;
  }
}

TEST(WebSocket, TellsAFailedAttemptAndCanTryAgain) {
  Told told;
  KilnWebSocketSession session("ws://127.0.0.1:1");
  // The same session is used again: a failed attempt must not count as the socket that makes a
  // second Connect do nothing.
  for (int attempt = 0; attempt < 2; ++attempt) {
    session.Connect(told.Events());
    EXPECT_EQ(told.Next(), "error");
    EXPECT_EQ(told.Next(), "closed by peer");
  }
}

}  // namespace
}  // namespace Game::Common::Net
