/*
 * Runs a session over a WebSocket, split between the caller's side and the network's thread. The
 * session's methods only post work; Socket then resolves, connects, shakes hands and reads in a
 * loop, each step started by the completion of the one before. Completion handlers hold a shared
 * pointer to the Socket, so it outlives the session until its last operation is over. Whoever
 * first sets `ended` decides what is told, which keeps a broken connection from being reported
 * twice.
 */
#include "net/kiln_web_socket_session.h"

#include <atomic>
#include <boost/asio.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

#include "net/net_thread.h"

namespace Game::Common::Net {

namespace asio = boost::asio;
namespace websocket = boost::beast::websocket;
using boost::system::error_code;

namespace {

/// "ws://host:port/path"; the scheme, port and path may be missing. An IPv6 address stands in brackets.
struct Address {
  std::string authority, host, port = "80", target = "/";

  /// Throws std::invalid_argument.
  explicit Address(std::string_view text) {
    const std::size_t scheme = text.find("://");
    if (scheme != text.npos && text.substr(0, scheme) != "ws") {
      throw std::invalid_argument("not a \"ws://\" address: " + std::string(text));
    }
    if (scheme != text.npos) text.remove_prefix(scheme + 3);
    // Without a slash, find returns npos; the minimum turns that into the end of the text, so all
    // of it is the authority and the target stays "/".
    const std::size_t slash = std::min(text.find('/'), text.size());
    if (slash < text.size()) target = text.substr(slash);
    authority = text.substr(0, slash);
    const std::size_t bracket = authority.starts_with('[') ? authority.find(']') : 0;
    const std::size_t colon = authority.find(':', bracket);
    host = bracket ? authority.substr(1, bracket - 1) : authority.substr(0, colon);
    if (colon != authority.npos) port = authority.substr(colon + 1);
    if (host.empty()) throw std::invalid_argument("an address without a host: " + std::string(text));
  }
};

using Executor = asio::io_context::executor_type;  // compiles much quicker than one that may be any

/// A socket that hangs up by itself at the end of a WebSocket, instead of waiting for the peer to do so.
class Stream : public asio::basic_stream_socket<asio::ip::tcp, Executor> {
 public:
  using basic_stream_socket::basic_stream_socket;

  // Beast finds this overload by argument-dependent look-up when a WebSocket ends. The handler is
  // posted and not called here, because an asynchronous operation must not complete inside the
  // call that starts it. Errors of the shutdown are dropped: the socket is closed either way.
  template <class Handler>
  friend void async_teardown(boost::beast::role_type, Stream& stream, Handler&& handler) {
    error_code error;
    stream.shutdown(shutdown_both, error);
    stream.close(error);
    asio::post(stream.get_executor(), boost::beast::bind_front_handler(std::forward<Handler>(handler), error_code()));
  }
};

}  // namespace

/// One WebSocket. Everything runs on the network's thread; `open` and `ended` can be read on any.
class KilnWebSocketSession::Socket : public std::enable_shared_from_this<Socket> {
 public:
  explicit Socket(Events events)
      : events_(std::move(events)), resolver_(NetThread::Context()), stream_(NetThread::Context()) {
    // A peer that does not answer the opening or the closing is given up.
    stream_.set_option(websocket::stream_base::timeout::suggested(boost::beast::role_type::client));
  }

  // End may run between two of these steps while a completion is already queued, so each step
  // checks `ended` as well as its error. Fail then stays silent, since `ended` is set already.
  void Open(const std::string& text) {
    std::optional<Address> address;
    try {
      address.emplace(text);
    } catch (const std::exception& failure) {
      if (ended.exchange(true)) return;
      events_.error(failure.what());
      return events_.closed(true);
    }
    // The parsed address is gone when this method returns, so the handlers carry their own copies
    // of what the handshake needs.
    resolver_.async_resolve(address->host, address->port,
                            [self = shared_from_this(), authority = address->authority, target = address->target](
                                error_code error, const auto& found) {
                              if (error || self->ended) return self->Fail(error);
                              asio::async_connect(self->stream_.next_layer(), found,
                                                  [self, authority, target](error_code refused, const auto&) {
                                                    if (refused || self->ended) return self->Fail(refused);
                                                    self->stream_.binary(true);
                                                    self->stream_.async_handshake(authority, target,
                                                                                  [self](error_code declined) {
                                                                                    if (declined || self->ended)
                                                                                      return self->Fail(declined);
                                                                                    // Set before the event is raised, so that a listener
                                                                                    // already finds the session connected. Reading
                                                                                    // starts after it, so `received` cannot come before
                                                                                    // `connected`.
                                                                                    self->open = true;
                                                                                    self->events_.connected();
                                                                                    self->Read();
                                                                                  });
                                                  });
                            });
  }

  void Send(std::string bytes) {
    if (!open) return;
    outgoing_.push_back(std::move(bytes));
    // A WebSocket stream allows one write at a time. A size of 1 means that none is running; with
    // three quick sends the first starts at once, and the completions in Write take the other two
    // in order.
    if (outgoing_.size() == 1) Write();
  }

  /// Ends the socket without telling anybody.
  void End() {
    if (ended.exchange(true)) return;
    // An open socket says goodbye with a close frame, and the empty handler keeps it alive until
    // that is done. One still on its way is cut off: the pending step completes with an error, and
    // Fail finds `ended` set.
    if (open.exchange(false)) {
      stream_.async_close(websocket::close_code::normal, [self = shared_from_this()](error_code) {});
    } else {
      error_code ignored;
      resolver_.cancel();
      stream_.next_layer().close(ignored);
    }
  }

  std::atomic<bool> open = false;
  std::atomic<bool> ended = false;

 private:
  // A read and a write can both fail from the same break; only the first gets past this exchange.
  // An orderly close or an end of the stream is no error, so then only `closed` is told.
  void Fail(error_code error) {
    if (ended.exchange(true)) return;
    open = false;
    if (error != websocket::error::closed && error != asio::error::eof) events_.error(error.message());
    events_.closed(true);
  }

  void Read() {
    stream_.async_read(incoming_, [self = shared_from_this()](error_code error, std::size_t) {
      if (self->ended) return;
      if (error) return self->Fail(error);
      try {
        // The flat buffer holds the message in one piece. The view is valid during the call only,
        // because the buffer is cleared for the next message.
        self->events_.received({static_cast<const char*>(self->incoming_.data().data()), self->incoming_.size()});
      } catch (...) {
        engine::Log::Failure("reading from the game server");
        // End sets `ended` without telling anybody, so the `closed` below is the only report;
        // false says that this side hung up.
        self->End();
        return self->events_.closed(false);
      }
      self->incoming_.clear();
      self->Read();
    });
  }

  void Write() {
    // The buffer only refers to the front string, which therefore stays in the queue until the
    // write has completed.
    stream_.async_write(asio::buffer(outgoing_.front()), [self = shared_from_this()](error_code error, std::size_t) {
      if (error) return self->Fail(error);
      self->outgoing_.pop_front();
      if (!self->outgoing_.empty()) self->Write();
    });
  }

  const Events events_;
  asio::ip::basic_resolver<asio::ip::tcp, Executor> resolver_;
  websocket::stream<Stream, false> stream_;  // without compression
  boost::beast::flat_buffer incoming_;
  // Adding at the end of a deque does not move its elements, so Send may queue more while the
  // front is being written.
  std::deque<std::string> outgoing_;
};

void KilnWebSocketSession::Connect(Events events) {
  if (webSocket_ && !webSocket_->ended) return;
  // A copy stays here because Close has to tell `closed` itself, even when the Socket is gone.
  events_ = events;
  webSocket_ = std::make_shared<Socket>(std::move(events));
  asio::post(NetThread::Context(), [socket = webSocket_, address = address_] { socket->Open(address); });
}

void KilnWebSocketSession::Send(std::string_view bytes) {
  if (!webSocket_) return;
  // The bytes are copied, since the caller's view may be invalid by the time the network's thread
  // runs this.
  asio::post(NetThread::Context(),
             [socket = webSocket_, bytes = std::string(bytes)]() mutable { socket->Send(std::move(bytes)); });
}

void KilnWebSocketSession::Close() {
  Forget();
  // Posted after End, which is silent. Before the first Connect there is no function to call,
  // hence the check.
  if (events_.closed) asio::post(NetThread::Context(), [closed = events_.closed] { closed(false); });
}

bool KilnWebSocketSession::IsConnected() const {
  return webSocket_ && webSocket_->open;
}

void KilnWebSocketSession::Forget() {
  if (webSocket_) asio::post(NetThread::Context(), [socket = webSocket_] { socket->End(); });
  webSocket_ = nullptr;
}

}  // namespace Game::Common::Net
