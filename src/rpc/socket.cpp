/*
 * Runs the sockets' reports on a small set of threads and connects to the first address that
 * answers. A numeric host goes straight to Try; a name first goes through a look-up on a thread of
 * its own. TryNext and Tried then start attempts, by timer or after a failure, until one succeeds
 * or none is left. A set connected_ means that a connect is under way; whoever takes it through
 * EndAttempts owes its caller the one call, made without holding the lock.
 */
#include "rpc/socket.h"

#include <algorithm>

#include "rpc/client_engine.h"
#include "rpc/thread_name.h"

namespace com::zemo {

namespace asio = boost::asio;
using asio::ip::tcp;

namespace {

thread_local SocketService* servedHere = nullptr;

}  // namespace

SocketService::SocketService() : work_(context_.get_executor()) {
  const std::scoped_lock lock(mutex_);
  for (int i = 0; i < kThreads; ++i) AddThread();
}

/// Under the lock.
void SocketService::AddThread() {
  ++present_;
  threads_.emplace_back([this] {
    NameThread("ZEMO.Sockets");
    servedHere = this;
    // Guard returns false when a report threw; run() may then be entered again and goes on with
    // what is left.
    while (!common::Guard(ClientEngine::errorRecorder(), "", [this] { context_.run(); })) {
    }
  });
}

void SocketService::Stop() {
  // Each open socket still holds a guard of its own, so run() returns only after the last one is
  // closed.
  work_.reset();
  while (true) {  // the last reports may bring further threads
    std::vector<std::thread> threads;
    {
      const std::scoped_lock lock(mutex_);
      // Joined outside the lock, which a report needs to enter or leave an Absence.
      threads.swap(threads_);
    }
    if (threads.empty()) return;
    for (std::thread& thread : threads) thread.join();
  }
}

SocketService::Absence::Absence() {
  if (!servedHere) return;
  const std::scoped_lock lock(servedHere->mutex_);
  // With two threads, the second to enter an Absence brings the count from 1 to 0, and AddThread
  // raises it to 1 again.
  if (--servedHere->present_ == 0) servedHere->AddThread();
}
SocketService::Absence::~Absence() {
  if (!servedHere) return;
  const std::scoped_lock lock(servedHere->mutex_);
  ++servedHere->present_;
}

void Socket::Connect(const DnsEndpoint& endpoint, std::function<void(Error)> done) {
  Error notNumeric;
  const auto address = asio::ip::make_address(endpoint.host, notNumeric);
  if (!notNumeric) return Connect({{address, static_cast<std::uint16_t>(endpoint.port)}}, std::move(done));
  {
    const std::scoped_lock lock(mutex_);
    connected_ = std::move(done);
  }
  Resolve(endpoint);
}

void Socket::Connect(Addresses addresses, std::function<void(Error)> done) {
  {
    const std::scoped_lock lock(mutex_);
    connected_ = std::move(done);
  }
  Try(std::move(addresses));
}

/// The system's look-up cannot be interrupted. It has a thread of its own, which nobody waits for: it ends with the
/// look-up and touches only this socket.
void Socket::Resolve(const DnsEndpoint& endpoint) {
  static std::atomic<int> underWay = 0;
  constexpr int kMost = 32;  // whoever asks for more has asked often enough
  const auto lookUp = [self = shared_from_this(), endpoint] {
    NameThread("ZEMO.Resolver");
    asio::io_context context;
    tcp::resolver resolver(context);
    Error error;
    const auto found = resolver.resolve(endpoint.host, std::to_string(endpoint.port), error);
    --underWay;
    Addresses addresses;
    for (const auto& entry : found) addresses.push_back(entry.endpoint());
    // Held across the post, so that Close cannot give up the socket's hold on the service in
    // between.
    const std::scoped_lock lock(self->mutex_);
    if (!self->connected_) return;  // closed meanwhile, and perhaps the service with it
    asio::post(self->service_->context(), [self, addresses, error] {
      addresses.empty() ? self->Fail(error ? error : asio::error::host_not_found) : self->Try(addresses);
    });
  };
  try {
    if (++underWay > kMost) throw std::system_error(std::make_error_code(std::errc::resource_unavailable_try_again));
    std::thread(lookUp).detach();
  } catch (const std::system_error&) {
    // Takes back the count for both failures, a 33rd look-up at once and a thread that could not
    // start.
    --underWay;
    asio::post(service_->context(), [self = shared_from_this()] { self->Fail(asio::error::no_memory); });
  }
}

void Socket::Try(Addresses addresses) {
  const std::scoped_lock lock(mutex_);
  if (!connected_) return;  // closed meanwhile
  untried_ = std::move(addresses);
  // TryNext takes from the back, so the first address found is tried first.
  std::ranges::reverse(untried_);
  TryNext();
}

/// Under the lock.
void Socket::TryNext() {
  if (untried_.empty()) return;
  const auto attempt = std::make_shared<tcp::socket>(service_->context());
  attempts_.push_back(attempt);
  attempt->async_connect(untried_.back(),
                         [self = shared_from_this(), attempt](Error error) { self->Tried(attempt, error); });
  untried_.pop_back();
  if (untried_.empty()) return;
  patience_.expires_after(std::chrono::milliseconds(250));
  patience_.async_wait([self = shared_from_this(), attempt](Error error) {
    const std::scoped_lock waiting(self->mutex_);
    // A wait that ended just as a failure began another attempt may still report; only the latest
    // attempt's wait counts.
    if (!error && self->connected_ && self->attempts_.back() == attempt) self->TryNext();
  });
}

void Socket::Tried(const Attempt& attempt, Error error) {
  std::function<void(Error)> done;
  {
    const std::scoped_lock lock(mutex_);
    if (!connected_) return;  // closed meanwhile, or another address was faster
    if (error) {
      std::erase(attempts_, attempt);
      TryNext();
      if (!attempts_.empty()) return;
    } else {
      // Moved out before EndAttempts closes all attempts.
      socket_ = std::move(*attempt);
      Error ignored;
      socket_.set_option(tcp::no_delay(true), ignored);
      // TrySend relies on this: a full send buffer gives would_block instead of a wait.
      socket_.non_blocking(true, ignored);
    }
    done = EndAttempts();
  }
  done(error);
}

void Socket::Fail(Error error) {
  std::function<void(Error)> done;
  {
    const std::scoped_lock lock(mutex_);
    done = EndAttempts();
  }
  if (done) done(error);
}

/// Under the lock. Returns the callback for the end of the connect; empty if it has been called.
std::function<void(Socket::Error)> Socket::EndAttempts() {
  Error ignored;
  for (const Attempt& attempt : attempts_) attempt->close(ignored);
  attempts_.clear();
  untried_.clear();
  patience_.cancel();
  return std::exchange(connected_, nullptr);
}

std::size_t Socket::TrySend(const char* data, std::size_t size, Error& error) {
  const std::scoped_lock lock(mutex_);
  const std::size_t sent = socket_.write_some(asio::buffer(data, size), error);
  if (error == asio::error::would_block) error.clear();
  return sent;
}

void Socket::Close() {
  const std::scoped_lock lock(mutex_);
  if (auto done = EndAttempts()) {
    // Posted, as the lock is held here and the callback may use the socket.
    asio::post(service_->context(), [done = std::move(done)] { done(asio::error::operation_aborted); });
  }
  Error ignored;
  socket_.shutdown(tcp::socket::shutdown_both, ignored);
  socket_.close(ignored);
  // Comes after the post, so that the service cannot run out of work before the callback is
  // queued.
  open_.reset();
}

}  // namespace com::zemo
