#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <condition_variable>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>

namespace tools {

/// A small web server for this machine alone. The handler answers one request with whatever bytes it likes, proper or
/// not; it runs on the connection's thread.
class HttpServer {
 public:
  struct Request {
    std::string method, target;                  // the target with its query
    std::map<std::string, std::string> headers;  // names in lower case
    std::string body;
  };

  class Connection {
   public:
    explicit Connection(int socket) : socket_(socket) {}

    void Send(std::string_view bytes) {
      while (!bytes.empty()) {
        const ssize_t sent = ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return;  // the client has gone
        bytes.remove_prefix(static_cast<std::size_t>(sent));
      }
    }
    /// A whole answer with its length. `headers` are lines, each ended by "\r\n".
    void Answer(int status, std::string_view body, const std::string& headers = "") {
      Send("HTTP/1.1 " + std::to_string(status) + " Text\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" +
           headers + "\r\n" + std::string(body));
    }
    /// Ends the connection.
    void Hang() { ::shutdown(socket_, SHUT_RDWR); }
    /// Keeps silent until the client or the server goes.
    void Stall() {
      char ignored;
      while (::recv(socket_, &ignored, 1, 0) > 0) {
      }
    }

   private:
    int socket_;
  };

  using Handler = std::function<void(const Request&, Connection&)>;

  /// On a free port unless one is given.
  explicit HttpServer(Handler handler, std::uint16_t port = 0)
      : handler_(std::move(handler)), listener_(::socket(AF_INET, SOCK_STREAM, 0)) {
    const int yes = 1;
    ::setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_port = htons(port);
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    const auto raw = reinterpret_cast<sockaddr*>(&address);
    if (::bind(listener_, raw, size) || ::listen(listener_, 64) || ::getsockname(listener_, raw, &size)) {
      throw std::runtime_error("the server cannot listen on port " + std::to_string(port));
    }
    port_ = ntohs(address.sin_port);
    acceptor_ = std::thread([this] { Accept(); });
  }
  HttpServer(const HttpServer&) = delete;
  ~HttpServer() {
    ::shutdown(listener_, SHUT_RDWR);
    acceptor_.join();
    std::unique_lock lock(mutex_);
    for (const int socket : sockets_) ::shutdown(socket, SHUT_RDWR);
    ended_.wait(lock, [this] { return sockets_.empty(); });
    ::close(listener_);
  }

  std::string Address(const std::string& target = "/") const {
    return "http://127.0.0.1:" + std::to_string(port_) + target;
  }
  /// The last request that came.
  Request last() const {
    const std::scoped_lock lock(mutex_);
    return last_;
  }
  /// So far. A client that keeps its connections makes few.
  std::size_t connections() const {
    const std::scoped_lock lock(mutex_);
    return connections_;
  }

 private:
  void Accept() {
    while (true) {
      const int socket = ::accept(listener_, nullptr, nullptr);
      if (socket < 0) return;
      const std::scoped_lock lock(mutex_);
      ++connections_;
      sockets_.insert(socket);
      std::thread([this, socket] {
        Serve(socket);
        const std::scoped_lock ending(mutex_);  // the last that this thread does with the server
        ::close(socket);
        sockets_.erase(socket);
        ended_.notify_all();
      }).detach();
    }
  }

  void Serve(int socket) {
    Connection connection(socket);
    std::string received;
    while (true) {
      Request request;
      std::size_t end;
      while ((end = received.find("\r\n\r\n")) == received.npos) {
        if (!Receive(socket, received)) return;
      }
      ReadHead(received.substr(0, end + 2), request);
      received.erase(0, end + 4);
      const auto length = request.headers.find("content-length");
      const char* const digits = length == request.headers.end() ? "" : length->second.c_str();
      const std::size_t size = std::strtoull(digits, nullptr, 10);  // 0 for what is no number
      while (received.size() < size) {
        if (!Receive(socket, received)) return;
      }
      request.body = received.substr(0, size);
      received.erase(0, size);
      {
        const std::scoped_lock lock(mutex_);
        last_ = request;
      }
      handler_(request, connection);
    }
  }

  static bool Receive(int socket, std::string& received) {
    char buffer[4096];
    const ssize_t count = ::recv(socket, buffer, sizeof buffer, 0);
    if (count > 0) received.append(buffer, static_cast<std::size_t>(count));
    return count > 0;
  }

  static void ReadHead(const std::string& head, Request& request) {
    const std::size_t first = head.find("\r\n");
    const std::size_t target = head.find(' ') + 1;
    request.method = head.substr(0, target - 1);
    request.target = head.substr(target, head.find(' ', target) - target);
    for (std::size_t at = first + 2; at < head.size();) {
      const std::size_t end = head.find("\r\n", at), colon = head.find(':', at);
      std::string name = head.substr(at, colon - at);
      std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
      request.headers[name] = head.substr(std::min(colon + 2, end), end - std::min(colon + 2, end));
      at = end + 2;
    }
  }

  const Handler handler_;
  int listener_;
  int port_ = 0;
  mutable std::mutex mutex_;  // guards everything down to the acceptor
  std::condition_variable ended_;
  Request last_;
  std::size_t connections_ = 0;
  std::set<int> sockets_;  // each with a thread of its own, until the client goes
  std::thread acceptor_;
};

}  // namespace tools
