#include "rpc/socket.h"

#include "rpc/client_engine.h"
#include "rpc/thread_name.h"

namespace com::zemo {

namespace asio = boost::asio;
using asio::ip::tcp;

SocketService::SocketService() : work_(context_.get_executor()) {
  for (int i = 0; i < kThreads; ++i) {
    threads_.emplace_back([this] {
      NameThread("ZEMO.Sockets");
      while (!common::Guard(ClientEngine::errorRecorder(), "", [this] { context_.run(); })) {
      }
    });
  }
}

void SocketService::Stop() {
  work_.reset();
  for (std::thread& thread : threads_) thread.join();
  threads_.clear();
}

void Socket::Connect(const DnsEndpoint& endpoint, std::function<void(Error)> done) {
  {
    const std::scoped_lock lock(mutex_);
    connected_ = std::move(done);
  }
  Error notNumeric;
  const auto address = asio::ip::make_address(endpoint.host, notNumeric);
  if (notNumeric) return Resolve(endpoint);
  Try({tcp::endpoint(address, static_cast<std::uint16_t>(endpoint.port))}, 0, {});
}

/// The system's look-up cannot be interrupted. It has a thread of its own, which nobody waits for: it ends with the
/// look-up and touches only this socket.
void Socket::Resolve(const DnsEndpoint& endpoint) {
  const auto lookUp = [self = shared_from_this(), endpoint] {
    NameThread("ZEMO.Resolver");
    asio::io_context context;
    tcp::resolver resolver(context);
    Error error;
    const auto found = resolver.resolve(endpoint.host, std::to_string(endpoint.port), error);
    Addresses addresses;
    for (const auto& entry : found) addresses.push_back(entry.endpoint());
    const std::scoped_lock lock(self->mutex_);
    if (!self->connected_) return;  // closed meanwhile, and perhaps the service with it
    asio::post(self->service_->context(), [self, addresses, error] { self->Try(addresses, 0, error); });
  };
  try {
    std::thread(lookUp).detach();
  } catch (const std::system_error&) {
    asio::post(service_->context(), [self = shared_from_this()] { self->Finish(asio::error::no_memory); });
  }
}

void Socket::Try(Addresses addresses, std::size_t next, Error lastError) {
  if (next == addresses.size()) return Finish(lastError ? lastError : asio::error::host_not_found);
  const std::scoped_lock lock(mutex_);
  if (!connected_) return;  // closed meanwhile
  const tcp::endpoint address = addresses[next];
  Error ignored;
  socket_.close(ignored);
  socket_.async_connect(address, [self = shared_from_this(), addresses = std::move(addresses), next](Error error) {
    if (error) return self->Try(std::move(addresses), next + 1, error);
    self->Finish({});
  });
}

void Socket::Finish(Error error) {
  std::function<void(Error)> done;
  {
    const std::scoped_lock lock(mutex_);
    done.swap(connected_);
    Error ignored;
    if (done && !error) {
      socket_.set_option(tcp::no_delay(true), ignored);
      socket_.non_blocking(true, ignored);
    }
  }
  if (done) done(error);
}

std::size_t Socket::TrySend(const char* data, std::size_t size, Error& error) {
  const std::scoped_lock lock(mutex_);
  const std::size_t sent = socket_.write_some(asio::buffer(data, size), error);
  if (error == asio::error::would_block) error.clear();
  return sent;
}

void Socket::Close() {
  const std::scoped_lock lock(mutex_);
  if (connected_) {
    asio::post(service_->context(),
               [done = std::exchange(connected_, nullptr)] { done(asio::error::operation_aborted); });
  }
  Error ignored;
  socket_.shutdown(tcp::socket::shutdown_both, ignored);
  socket_.close(ignored);
  open_.reset();
}

}  // namespace com::zemo
