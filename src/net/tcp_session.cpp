/*
 * Runs one TCP connection at a time for a session object. The session posts opening and closing to
 * the network's thread, where a Link reads in a loop and reports through its events. Sent bytes
 * pass from latest_ through waiting_ to outgoing_, and one write at a time empties them. The mutex
 * covers what the sending thread shares with the network's thread. Each pending operation holds a
 * shared_ptr to its Link, which therefore outlives a session that has dropped it.
 */
#include <boost/asio.hpp>

#include "engine/log.h"
#include "net/net_session.h"
#include "net/net_thread.h"

namespace Game::Common::Net {
namespace {

using boost::asio::ip::tcp;
using boost::system::error_code;

constexpr std::size_t kMostWaiting = 16 << 20;  // bytes
constexpr std::size_t kBlock = 4096;            // bytes

/// One attempt and the connection that came of it. Everything but Send runs on the network's thread.
class Link : public std::enable_shared_from_this<Link> {
 public:
  explicit Link(NetSession::Events events) : events_(std::move(events)), socket_(NetThread::Context()) {}

  void Open(const tcp::endpoint& endpoint) {
    socket_.async_connect(endpoint, [self = shared_from_this()](error_code error) {
      if (self->closed_) return;
      if (error) {
        self->closed_ = true;
        return self->events_.error(error.message());
      }
      error_code ignored;
      self->socket_.set_option(tcp::no_delay(true), ignored);
      // Comes before the event, since Send drops whatever it is given while connected_ is false,
      // even from inside that callback.
      self->SetConnected(true);
      self->events_.connected();
      self->Read();
    });
  }

  void Send(std::string_view bytes) {
    {
      const std::scoped_lock lock(mutex_);
      if (!connected_) return;
      if (waiting_.size() > kMostWaiting) {  // the server does not read: the connection is of no use any more
        connected_ = false;
        waiting_ = {};
        return boost::asio::post(socket_.get_executor(), [self = shared_from_this()] { self->StopSending(); });
      }
      latest_ += bytes;
      if (latest_.size() >= kBlock) MoveLatest();
      // The running Write takes these bytes in a later round; a second one would change outgoing_
      // while it is being written.
      if (writing_) return;
      writing_ = true;
    }
    boost::asio::post(socket_.get_executor(), [self = shared_from_this()] { self->Write(); });
  }

  void Close(bool byPeer) {
    // The first end counts: after a failed attempt or an earlier Close nothing more is reported,
    // so a Link gives error or closed, not both.
    if (std::exchange(closed_, true)) return;
    SetConnected(false);
    error_code ignored;
    socket_.close(ignored);
    events_.closed(byPeer);
  }

 private:
  void SetConnected(bool connected) {
    const std::scoped_lock lock(mutex_);
    connected_ = connected;
  }

  void Read() {
    // While the receiver is not ready no read starts, and the question is repeated every 10 ms.
    // Unread bytes stay in the socket, so TCP in time slows the server down.
    if (events_.mayReceive && !events_.mayReceive()) {
      pause_.expires_after(std::chrono::milliseconds(10));
      return pause_.async_wait([self = shared_from_this()](error_code) {
        if (!self->closed_) self->Read();
      });
    }
    socket_.async_read_some(boost::asio::buffer(incoming_),
                            [self = shared_from_this()](error_code error, std::size_t size) {
                              if (self->closed_) return;
                              if (error) return self->Close(true);
                              try {
                                // The view points into incoming_, which the next Read overwrites,
                                // so it holds only during this call.
                                self->events_.received({self->incoming_.data(), size});
                              } catch (...) {
                                engine::Log::Failure("reading from the game server");
                                return self->Close(false);
                              }
                              self->Read();
                            });
  }

  /// Writes all that has collected in one piece.
  void Write() {
    {
      const std::scoped_lock lock(mutex_);
      // What waits is older than latest_ and goes first; latest_ then follows in a later round.
      // writing_ is cleared under the lock that Send takes, so new bytes are either seen here or
      // post another Write.
      if (waiting_.empty()) MoveLatest();
      writing_ = connected_ && !waiting_.empty();
      if (!writing_) return;
      outgoing_.swap(waiting_);
      waiting_.clear();
    }
    boost::asio::async_write(socket_, boost::asio::buffer(outgoing_),
                             [self = shared_from_this()](error_code error, std::size_t) {
                               if (error) return self->StopSending();
                               self->Write();
                             });
  }

  /// Under the lock.
  void MoveLatest() {
    waiting_ += latest_;
    latest_.clear();
  }

  /// Bytes that the server sent before it hung up are still read; their end closes the connection.
  void StopSending() {
    SetConnected(false);
    error_code ignored;
    socket_.shutdown(tcp::socket::shutdown_both, ignored);
  }

  NetSession::Events events_;
  tcp::socket socket_;
  boost::asio::steady_timer pause_{NetThread::Context()};
  bool closed_ = false;
  std::array<char, 65536> incoming_;
  std::string outgoing_;  // being written

  std::mutex mutex_;  // guards all below
  bool connected_ = false;
  std::string waiting_;
  // Sent after what waits. Memory that the other thread has just read is slow to write to, so messages go there only in
  // blocks.
  std::string latest_;
  bool writing_ = false;
};

class TcpSession final : public NetSession {
 public:
  TcpSession(const std::string& address, int port)
      : endpoint_(boost::asio::ip::make_address(address), static_cast<std::uint16_t>(port)) {}
  ~TcpSession() override { Close(); }

  void Connect(Events events) override {
    // Posts the close of the old Link before the new one is opened. The old closed event may still
    // come after Connect has returned.
    Close();
    link_ = std::make_shared<Link>(std::move(events));
    boost::asio::post(NetThread::Context(), [link = link_, endpoint = endpoint_] { link->Open(endpoint); });
  }
  void Send(std::string_view bytes) override {
    if (link_) link_->Send(bytes);
  }
  void Close() override {
    if (link_) boost::asio::post(NetThread::Context(), [link = link_] { link->Close(false); });
    link_ = nullptr;
  }

 private:
  const tcp::endpoint endpoint_;
  std::shared_ptr<Link> link_;
};

}  // namespace

std::unique_ptr<NetSession> MakeTcpSession(const std::string& address, int port) {
  // Checked before the cast to 16 bits, which would turn 70000 into 4464. Port 0 passes.
  if (port < 0 || port > UINT16_MAX) throw std::out_of_range("there is no port " + std::to_string(port));
  return std::make_unique<TcpSession>(address, port);
}

}  // namespace Game::Common::Net
