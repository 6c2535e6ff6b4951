#pragma once

#include <utility>  // Asio needs it and does not ask for it

#include <boost/asio.hpp>
#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "rpc/receiver.h"

namespace tools::messaging {

/// The service's end of a client's connection. It lives until the client has gone. On the service's thread only.
class Line : public std::enable_shared_from_this<Line> {
 public:
  /// Whoever takes nothing any more, such as a client that was stopped, loses the connection.
  static constexpr std::size_t kMostWaiting = 16 << 20;  // bytes

  using Socket = boost::asio::ip::tcp::socket;
  using Answer = com::zemo::proto::Answer;
  using Quest = com::zemo::proto::Quest;
  struct Reports {
    std::function<void(Line&, const Quest&)> asked;
    std::function<void(const Answer&)> answered;
    std::function<void(Line&)> ended;  // may come twice
  };

  Line(Socket socket, const Reports& reports, std::chrono::milliseconds patience)
      : socket_(std::move(socket)), reports_(reports), patience_(patience) {}

  std::int64_t uid = 0;  // whose it is; 0 before a login, and for those who only bring files

  void Read();
  void Write(std::string_view bytes);
  /// Sends a quest to the client: a two-way one again, byte by byte the same, until it is answered.
  void Push(Quest quest);
  /// Ends the connection in good order, after all that was written.
  void Hang();
  /// Ends it at once, so that the client sees an error.
  void Break();

 private:
  using Error = boost::system::error_code;

  void Received(const Error& error, std::size_t count);
  void Repeat(std::uint32_t number, const std::string& frame);
  void Flush();

  Socket socket_;
  const Reports& reports_;
  const std::chrono::milliseconds patience_;  // how long a push waits for its answer before it is sent again
  com::zemo::StandardReceiver receiver_;
  std::string writing_, waiting_;
  std::map<std::uint32_t, boost::asio::steady_timer> unanswered_;  // pushes, by their numbers
  bool hanging_ = false;                                           // from then on the client speaks to nobody
};

}  // namespace tools::messaging
