/*
 * Measures how fast quests and their answers go over one loopback connection, once through
 * TCPClient and once through a small client on Asio. Both talk to the same echo server, which runs
 * on a thread of its own. Each run starts 100 quests, and each answer sends the next one until
 * 5000 are out. The server's thread ends only when its connection does, so the client has to close
 * before the server is destroyed.
 */
#include <benchmark/benchmark.h>

#include <boost/asio.hpp>
#include <functional>
#include <thread>
#include <unordered_map>

#include "rpc/receiver.h"
#include "rpc/tcp_client.h"

// Quests per second over loopback, always 100 in flight: this client against the same exchange written for one thread
// directly on Asio, with the same frames and codec.
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using com::zemo::proto::Answer;
using com::zemo::proto::Frame;
using com::zemo::proto::Quest;

constexpr int kInFlight = 100;
constexpr int kQuests = 5000;  // in one iteration

Quest MakeQuest() {
  Quest quest("sendmsg");
  quest.Param("to", std::int64_t{7000120});
  quest.Param("mid", std::int64_t{115203377712345678});
  quest.Param("msg", "anyone up for the tower tonight?");
  return quest;
}

/// Answers every two-way quest with its own payload.
class EchoServer {
 public:
  // Port 0 lets the system choose a free port, which port() reports. The thread is the last
  // member, so the acceptor exists before Serve uses it.
  EchoServer() : acceptor_(context_, {asio::ip::address_v4::loopback(), 0}), thread_([this] { Serve(); }) {}
  ~EchoServer() { thread_.join(); }
  int port() const { return acceptor_.local_endpoint().port(); }

 private:
  void Serve() {
    tcp::socket socket = acceptor_.accept();
    socket.set_option(tcp::no_delay(true));
    std::string in, out;
    char chunk[1 << 16];
    boost::system::error_code error;
    while (true) {
      const std::size_t count = socket.read_some(asio::buffer(chunk), error);
      if (error) return;
      in.append(chunk, count);
      std::size_t at = 0;
      // One read can bring several frames or part of one. Whole frames are answered together in a
      // single write, and an incomplete rest stays in the buffer for the next read.
      while (in.size() - at >= Frame::kHeader) {
        const std::size_t name = static_cast<unsigned char>(in[at + 7]);
        std::uint32_t payload;
        // Copied bytewise because the frame may start at any address; the number is taken in the
        // machine's byte order.
        std::memcpy(&payload, in.data() + at + 8, 4);
        const std::size_t size = Frame::kHeader + 4 + name + payload;
        if (in.size() - at < size) break;
        // The answer keeps six leading bytes, sets its own type and a zero name length, then
        // repeats the payload length and the four bytes after it. The name is dropped: with
        // "sendmsg", a quest of 23 + n bytes becomes an answer of 16 + n.
        out.append(in, at, 6)
            .append({char{Frame::Answer}, 0})
            .append(in, at + 8, 8)
            .append(in, at + 16 + name, payload);
        at += size;
      }
      in.erase(0, at);
      asio::write(socket, asio::buffer(out), error);
      out.clear();
    }
  }

  asio::io_context context_;
  tcp::acceptor acceptor_;
  std::thread thread_;
};

void Ours(benchmark::State& state) {
  using namespace com::zemo;
  EchoServer server;
  const auto client = TCPClient::Create("127.0.0.1", server.port());
  client->SyncConnect();
  for (auto _ : state) {
    std::atomic<int> toSend = kQuests, toCome = kQuests;
    common::ManualResetEvent done;
    std::function<void()> next = [&] {
      // fetch_sub returns the value before the subtraction, so the call that sees 1 sends the last
      // quest. The final 100 answers find 0 or less and send nothing.
      if (toSend.fetch_sub(1) <= 0) return;
      Quest quest = MakeQuest();
      client->SendQuest(quest, [&](Answer* answer, int) {
        benchmark::DoNotOptimize(answer);
        // Sending comes before counting down, so toCome reaches zero only after the last use of
        // next, which lives in the loop's body.
        next();
        if (--toCome == 0) done.Set();
      });
    };
    for (int i = 0; i < kInFlight; ++i) next();
    done.Wait();
  }
  client->Close();
  ClientEngine::Close();
  ClientEngine::Init();
}
// The main thread mostly waits while other threads work, so its processor time would say little.
BENCHMARK(Ours)->Name("quests/ours")->UseRealTime();

class PlainClient {
 public:
  explicit PlainClient(int port) : socket_(context_) {
    socket_.connect({asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port)});
    socket_.set_option(tcp::no_delay(true));
    Read();
  }

  // An empty written_ means that no write is under way. Of the first 100 quests, the first goes
  // out alone; the other 99 gather in collected_ and follow in one write, because handlers run
  // only inside RunUntil.
  void Send(Quest quest, std::function<void(Answer&)> done) {
    collected_ += quest.Raw();
    waiting_.emplace(quest.SeqNum(), std::move(done));
    if (written_.empty()) Write();
  }
  void RunUntil(const bool& finished) {
    while (!finished) context_.run_one();
  }

 private:
  void Write() {
    // The buffer must stay untouched until the write completes, so new quests go into the other
    // string.
    written_.swap(collected_);
    asio::async_write(socket_, asio::buffer(written_), [this](boost::system::error_code error, std::size_t) {
      written_.clear();
      if (!error && !collected_.empty()) Write();
    });
  }
  void Read() {
    asio::async_read(socket_, asio::buffer(receiver_.buffer, receiver_.requireLength),
                     [this](boost::system::error_code error, std::size_t count) {
                       if (error) return;
                       receiver_.offset = count;
                       std::optional<Quest> quest;
                       std::optional<Answer> answer;
                       receiver_.Done(quest, answer);
                       if (answer) {
                         const auto found = waiting_.find(answer->SeqNum());
                         // The callback sends the next quest, which inserts into waiting_ and may
                         // invalidate the iterator. So it is moved out and its entry erased before
                         // the call.
                         const auto done = std::move(found->second);
                         waiting_.erase(found);
                         done(*answer);
                       }
                       Read();
                     });
  }

  asio::io_context context_;
  tcp::socket socket_;
  com::zemo::StandardReceiver receiver_;
  std::string collected_, written_;
  std::unordered_map<std::uint32_t, std::function<void(Answer&)>> waiting_;
};

void Asio(benchmark::State& state) {
  EchoServer server;
  PlainClient client(server.port());
  for (auto _ : state) {
    int toSend = kQuests, toCome = kQuests;
    bool finished = false;
    std::function<void()> next = [&] {
      if (toSend-- <= 0) return;
      client.Send(MakeQuest(), [&](Answer& answer) {
        benchmark::DoNotOptimize(answer);
        next();
        finished = --toCome == 0;
      });
    };
    for (int i = 0; i < kInFlight; ++i) next();
    client.RunUntil(finished);
  }
}
BENCHMARK(Asio)->Name("quests/asio")->UseRealTime();

}  // namespace
