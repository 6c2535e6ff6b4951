#pragma once

#include <algorithm>
#include <atomic>
#include <map>
#include <mutex>
#include <string>

#include "tests/support/http_server.h"

namespace support {

/// Answers as a bad mobile line and a careless server do: cuts, silence, wrong lengths, damaged and foreign content.
/// The sixth answer for the same name is right at last, and most are earlier.
class BadLine {
 public:
  void Answer(const std::string& name, const std::string& content, HttpServer::Connection& to) {
    const int attempt = [&] {
      const std::scoped_lock lock(mutex_);
      return attempts_[name]++;
    }();
    const std::size_t length = content.size();
    const auto begin = [&](std::size_t announced, std::string_view sent) {
      to.Send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(announced) + "\r\n\r\n" + std::string(sent));
    };
    if (attempt >= 5) return to.Answer(200, content);
    switch ((std::hash<std::string>()(name) + static_cast<unsigned>(attempt)) % 9) {
      case 0:
        return to.Hang();
      case 1:
        begin(length, std::string_view(content).substr(std::min<std::size_t>(length, 9)));
        return to.Hang();
      case 2: {
        std::string damaged = content;
        damaged[length / 2] ^= 1;
        return to.Answer(200, damaged);
      }
      case 3:
        return to.Answer(200, content.substr(0, length / 2));  // says that this is all
      case 4:
        return to.Answer(503, "busy");
      case 5: {
        if (silent_.exchange(true)) return to.Answer(404, content);
        begin(length, content.substr(0, 2));
        return to.Stall();
      }
      case 6:
        begin(4, content);
        return to.Hang();
      default:
        return to.Answer(200, content);
    }
  }

 private:
  std::mutex mutex_;  // guards attempts_
  std::map<std::string, int> attempts_;
  std::atomic<bool> silent_ = false;  // once is enough: it costs the client its whole patience
};

}  // namespace support
