#pragma once

#include <utility>  // Asio needs it and does not ask for it

#include <boost/asio.hpp>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "net/frame.h"

namespace support {

/// A game server for tests: speaks the frame over TCP on a port of its own. It keeps the numbers as the real one does:
/// a message out of order is not taken, one that comes again is not taken twice. The test plays its turns through the
/// queue.
class GameServer {
 public:
  using Tcp = boost::asio::ip::tcp;

  GameServer() : acceptor_(context_, Tcp::endpoint(boost::asio::ip::address_v4::loopback(), 0)) {}
  ~GameServer() { Hang(); }

  int port() const { return acceptor_.local_endpoint().port(); }

  /// Waits for the next connection.
  void Accept() {
    Hang();
    socket_ = std::make_unique<Tcp::socket>(context_);
    bool accepted = false;
    acceptor_.async_accept(*socket_, [&](boost::system::error_code error) { accepted = !error; });
    context_.restart();
    context_.run_for(std::chrono::seconds(20));
    if (!accepted) throw std::runtime_error("nobody connects");
    reader_.Reset();
  }
  /// Ends the connection without a word.
  void Hang() {
    boost::system::error_code ignored;
    if (socket_) socket_->close(ignored);
    socket_ = nullptr;
  }

  struct Message {
    Game::Common::Net::FrameHead head;
    std::string body;
  };
  /// The next message of the client that counts. `bytes` at most at a time are read.
  Message Receive(std::size_t bytes = 65536) {
    while (true) {
      while (auto frame = reader_.Next(format)) {
        const std::int16_t number = frame->head.clientSeqNum;
        if (number != 0 && number != lastClientNumber % 32767 + 1) continue;
        if (number != 0) lastClientNumber = number;
        return {frame->head, std::string(frame->body)};
      }
      std::string buffer(bytes, '\0');
      buffer.resize(socket_->read_some(boost::asio::buffer(buffer)));
      reader_.Append(buffer);
    }
  }

  /// The bytes of a message to the client; numbered ones count on.
  std::string Make(int msgId, std::string_view body, bool numbered = true, bool compressed = false) {
    Game::Common::Net::FrameHead head;
    head.msgId = static_cast<std::int16_t>(msgId);
    head.clientSeqNum = lastClientNumber;
    head.sessionId = session;
    if (numbered) head.serverSeqNum = lastServerNumber = static_cast<std::int16_t>(lastServerNumber % 32767 + 1);
    std::string frame = WriteFrame(format, head, body);
    if (compressed) frame[static_cast<std::size_t>(format.headLength()) - 1] = 1;
    return frame;
  }
  void SendBytes(std::string_view bytes) { boost::asio::write(*socket_, boost::asio::buffer(bytes)); }
  void Send(int msgId, std::string_view body) { SendBytes(Make(msgId, body)); }

  Game::Common::Net::FrameFormat format;
  std::int16_t lastClientNumber = 0;  // as acknowledged with every message
  std::int16_t lastServerNumber = 0;
  std::int64_t session = 77;

 private:
  boost::asio::io_context context_;
  Tcp::acceptor acceptor_;
  std::unique_ptr<Tcp::socket> socket_;
  Game::Common::Net::FrameReader reader_;
};

}  // namespace support
