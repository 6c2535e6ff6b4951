#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A request to a web server. Certificates are always checked; redirects are followed. Whatever answers, an answer has
/// its limits; who expects more than these says so.
struct HttpCall {
  std::string address = {};  // characters that an address may not hold are escaped
  enum Method { Get, Head, Post } method = Get;
  std::vector<std::pair<std::string, std::string>> headers = {};
  std::string body = {};
  std::uint64_t largest = 64 << 20;                              // bytes of the body
  std::chrono::milliseconds silence = std::chrono::seconds(30);  // fails when less than 1 KB has come for so long
  std::chrono::milliseconds timeout = std::chrono::minutes(10);  // for all of it
};

/// The head of an answer.
struct HttpAnswer {
  int status = 0;
  std::int64_t length = -1;  // of the body; -1 when the server does not say
  std::vector<std::pair<std::string, std::string>> headers = {};

  bool succeeded() const { return status >= 200 && status < 300; }
  /// Returns the first header of that name, ignoring case.
  std::optional<std::string> header(std::string_view name) const;
  /// Returns when the content last changed; empty if the server does not say.
  std::optional<std::chrono::system_clock::time_point> modified() const;
};

/// No answer, or one that broke off.
class HttpFailure : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Writes the body of a form that is posted.
std::string FormBody(const std::vector<std::pair<std::string, std::string>>& fields);

}  // namespace engine
