#pragma once

#include <utility>  // Asio needs it and does not ask for it

#include <boost/asio.hpp>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "rpc/dns_endpoint.h"

namespace com::zemo {

/// The threads on which sockets report.
class SocketService {
 public:
  /// While it lives, the thread is in a report that may wait for other sockets. When nobody else is left, a further
  /// thread takes over their work. Does nothing on threads of others.
  class Absence {
   public:
    Absence();
    Absence(const Absence&) = delete;
    ~Absence();
  };

  SocketService();
  SocketService(const SocketService&) = delete;
  ~SocketService() { Stop(); }

  /// Keeps the threads going.
  using Work = boost::asio::executor_work_guard<boost::asio::io_context::executor_type>;

  boost::asio::io_context& context() { return context_; }
  /// Waits until all sockets have been closed and have made their last report, and ends the threads. Never call it from
  /// one of them.
  void Stop();

 private:
  static constexpr int kThreads = 2;  // a report may wait for a lock

  void AddThread();

  boost::asio::io_context context_;
  Work work_;
  std::mutex mutex_;  // guards all below
  std::vector<std::thread> threads_;
  int present_ = 0;  // threads that are in no report
};

/// One TCP stream. Any thread; reports come on the service's threads. At most one receive and one send at a time.
class Socket : public std::enable_shared_from_this<Socket> {
 public:
  using Error = boost::system::error_code;

  explicit Socket(std::shared_ptr<SocketService> service)
      : service_(std::move(service)),
        open_(service_->context().get_executor()),
        socket_(service_->context()),
        patience_(service_->context()) {}

  using Addresses = std::vector<boost::asio::ip::tcp::endpoint>;

  /// Finds the host's addresses and takes the first that answers: the next one is tried when one fails, or is silent
  /// for a moment. `done` is called exactly once, soon after a Close too.
  void Connect(const DnsEndpoint& endpoint, std::function<void(Error)> done);
  void Connect(Addresses addresses, std::function<void(Error)> done);

  /// `done(error, count)`: 1 to `size` bytes were received, or none when the peer has closed.
  template <class Done>
  void Receive(char* data, std::size_t size, Done done) {
    const std::scoped_lock lock(mutex_);
    socket_.async_read_some(boost::asio::buffer(data, size),
                            [done = std::move(done)](const Error& error, std::size_t count) {
                              done(error == boost::asio::error::eof ? Error() : error, count);
                            });
  }
  /// How many of the first bytes the system takes right now.
  std::size_t TrySend(const char* data, std::size_t size, Error& error);
  /// `done(error, count)`: the first `count` bytes went out.
  template <class Done>
  void Send(const char* data, std::size_t size, Done done) {
    const std::scoped_lock lock(mutex_);
    socket_.async_write_some(boost::asio::buffer(data, size), std::move(done));
  }

  /// Ends whatever is under way; what was sent still reaches the peer.
  void Close();

 private:
  using Attempt = std::shared_ptr<boost::asio::ip::tcp::socket>;

  void Resolve(const DnsEndpoint& endpoint);
  void Try(Addresses addresses);
  void TryNext();
  void Tried(const Attempt& attempt, Error error);
  void Fail(Error error);
  std::function<void(Error)> EndAttempts();

  const std::shared_ptr<SocketService> service_;  // outlives the socket
  std::mutex mutex_;                              // guards all below
  SocketService::Work open_;
  boost::asio::ip::tcp::socket socket_;
  std::function<void(Error)> connected_;  // while a connect is under way
  Addresses untried_;                     // the next one last
  std::vector<Attempt> attempts_;
  boost::asio::steady_timer patience_;  // with the latest attempt
};

}  // namespace com::zemo
