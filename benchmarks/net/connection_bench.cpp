/*
 * Measures round trips over the loopback address. An Echo thread accepts one connection and
 * returns each chunk it reads. The first benchmark sends through the dispatcher and its session
 * and calls OnUpdate until the counter has seen all messages; the second writes ready frames to a
 * bare socket while another thread cuts the replies into frames. Both close their end before the
 * Echo is destroyed, because its destructor waits for the peer to hang up.
 */
#include <benchmark/benchmark.h>

#include <boost/asio.hpp>
#include <thread>

#include "common/log/game_debug_log.h"
#include "net/net_message_dispatcher.h"

/// 10,000 small messages go to a peer on this machine, which sends the same bytes back: against the same exchange
/// written directly on Asio, which collects what it writes and cuts what it reads into messages.
namespace {

using boost::asio::ip::tcp;
using namespace Game::Common::Net;

constexpr int kMessages = 10'000;
const std::string kBody(40, 'x');

/// Sends back whatever it gets, until the peer hangs up.
class Echo {
 public:
  // Port 0 lets the system choose a free one, which port() reports. Members are initialised in the
  // order of their declaration, so the thread starts last, when the acceptor it uses exists.
  Echo() : acceptor_(context_, {boost::asio::ip::address_v4::loopback(), 0}), thread_([this] { Run(); }) {}
  ~Echo() { thread_.join(); }
  int port() const { return acceptor_.local_endpoint().port(); }

 private:
  void Run() {
    tcp::socket socket = acceptor_.accept();
    socket.set_option(tcp::no_delay(true));
    std::vector<char> buffer(1 << 16);
    boost::system::error_code ended;
    while (const std::size_t size = socket.read_some(boost::asio::buffer(buffer), ended)) {
      boost::asio::write(socket, boost::asio::buffer(buffer.data(), size), ended);
    }
  }

  boost::asio::io_context context_;
  tcp::acceptor acceptor_;
  std::thread thread_;
};

struct Counter final : ISerilization {
  // Static, so that the benchmark can reset and read it without holding the handler that
  // makeScriptHandler returned.
  static inline int count = 0;
  void OnDataArrived(int, std::string_view) override { ++count; }
  void OnDataArrived(int, const ProtoMessage&) override { ++count; }
  ProtoMessage DeSerialize(std::string_view) const override { return {}; }
};

void Ours(benchmark::State& state) {
  Game::Common::GameDebugLog::logTypeFlag = 17;  // as in the running game
  NetMessageDispatcher::makeScriptHandler = [] { return std::make_unique<Counter>(); };
  Echo echo;
  NetMessageDispatcher dispatcher;
  const std::shared_ptr<NetSession> session = MakeTcpSession("127.0.0.1", echo.port());
  dispatcher.InitClientSession(session);
  std::atomic<bool> connected = false;
  session->Connect({[&] { connected = true; }, [](bool) {}, [](const std::string&) {},
                    [&](std::string_view data) { dispatcher.OnDataReceive(data); }});
  while (!connected) std::this_thread::yield();
  for (auto _ : state) {
    Counter::count = 0;
    for (int i = 0; i < kMessages; ++i) dispatcher.Send(2200, kBody);
    while (Counter::count < kMessages) dispatcher.OnUpdate();
  }
  session->Close();
}
BENCHMARK(Ours)->Name("loopback_10000_messages/ours")->UseRealTime();

void Plain(benchmark::State& state) {
  Echo echo;
  boost::asio::io_context context;
  tcp::socket socket(context);
  socket.connect({boost::asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(echo.port())});
  socket.set_option(tcp::no_delay(true));
  const std::string frame = WriteFrame({}, {1, 1, 2200, 1}, kBody);
  constexpr std::size_t kMost = 1 << 16;  // bytes in one write
  std::vector<char> buffer(kMost);
  for (auto _ : state) {
    // Reading has to go on while the messages are written: if the replies piled up, the socket
    // buffers could fill in both directions and block both writers.
    std::thread reader([&] {
      FrameReader frames;
      for (int count = 0; count < kMessages;) {
        frames.Append({buffer.data(), socket.read_some(boost::asio::buffer(buffer))});
        while (frames.Next({})) ++count;
      }
    });
    std::string collected;
    for (int i = 1; i <= kMessages; ++i) {
      collected += frame;
      // A write goes out when another frame would no longer fit into 65,536 bytes, or with the
      // last message, which flushes the remainder.
      if (collected.size() + frame.size() <= kMost && i < kMessages) continue;
      boost::asio::write(socket, boost::asio::buffer(collected));
      collected.clear();
    }
    reader.join();
  }
  socket.close();
}
BENCHMARK(Plain)->Name("loopback_10000_messages/plain_asio")->UseRealTime();

}  // namespace
