#pragma once

#include <utility>  // Asio needs it and does not ask for it

#include <boost/asio.hpp>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "rpc/answer_callback.h"
#include "rpc/error_recorder.h"
#include "rpc/receiver.h"

namespace support {

using boost::asio::ip::tcp;

/// The server's end of one connection; its calls wait.
class Peer {
 public:
  explicit Peer(tcp::socket socket) : socket_(std::move(socket)) {}

  /// The next quest or answer; neither when the client has closed.
  struct Received {
    std::optional<com::zemo::proto::Quest> quest;
    std::optional<com::zemo::proto::Answer> answer;
  };
  Received Read() {
    Received received;
    while (!received.quest && !received.answer) {
      boost::system::error_code error;
      receiver_.offset += socket_.read_some(
          boost::asio::buffer(receiver_.buffer + receiver_.offset, receiver_.requireLength - receiver_.offset), error);
      if (error) return {};
      receiver_.Done(received.quest, received.answer);
    }
    return received;
  }
  com::zemo::proto::Quest ReadQuest() { return Read().quest.value(); }
  com::zemo::proto::Answer ReadAnswer() { return Read().answer.value(); }
  bool ReadEnd() {
    const Received received = Read();
    return !received.quest && !received.answer;
  }

  void Write(const std::string& bytes) { boost::asio::write(socket_, boost::asio::buffer(bytes)); }
  void Close() { socket_.close(); }

 private:
  tcp::socket socket_;
  com::zemo::StandardReceiver receiver_;
};

class Server {
 public:
  Server() : acceptor_(context_, {boost::asio::ip::address_v4::loopback(), 0}) {}
  int port() const { return acceptor_.local_endpoint().port(); }
  Peer Accept() { return Peer(acceptor_.accept()); }

 private:
  boost::asio::io_context context_;
  tcp::acceptor acceptor_;
};

/// A port that refuses connections, and that no other program can get meanwhile.
class ClosedPort {
 public:
  ClosedPort() : acceptor_(context_) {
    acceptor_.open(tcp::v4());
    acceptor_.bind({boost::asio::ip::address_v4::loopback(), 0});
  }
  int port() const { return acceptor_.local_endpoint().port(); }

 protected:
  boost::asio::io_context context_;
  tcp::acceptor acceptor_;
};

/// A port where connecting neither succeeds nor fails: its queue of connections is full and nobody accepts.
class SilentPort : public ClosedPort {
 public:
  SilentPort() : waiting_(context_) {
    acceptor_.listen(0);
    waiting_.connect(acceptor_.local_endpoint());
  }

 private:
  tcp::socket waiting_;
};

/// A name of this machine: the client looks it up, the system knows it without any configuration.
inline constexpr const char* kLocalName = "127.1";

/// Collects values from other threads.
template <class T>
class Inbox {
 public:
  void Add(T value) {
    const std::scoped_lock lock(mutex_);
    values_.push_back(std::move(value));
    changed_.notify_all();
  }
  /// Once there are `count` of them, or after 10 s.
  std::vector<T> Wait(std::size_t count) {
    std::unique_lock lock(mutex_);
    changed_.wait_for(lock, std::chrono::seconds(10), [&] { return values_.size() >= count; });
    return values_;
  }

 private:
  std::mutex mutex_;
  std::condition_variable changed_;
  std::vector<T> values_;
};

class Recorder : public com::zemo::common::ErrorRecorder {
 public:
  void RecordError(const std::exception& exception) override { lines.Add(exception.what()); }
  void RecordError(std::string_view message) override { lines.Add(std::string(message)); }
  void RecordError(std::string_view message, const std::exception& exception) override {
    lines.Add(std::string(message) + " " + exception.what());
  }
  Inbox<std::string> lines;
};

}  // namespace support
