#include "engine/web/http.h"

#include <strings.h>

#include "engine/percent.h"
#include "engine/web/http_transfer.h"

namespace engine {
namespace {

bool SameName(std::string_view a, std::string_view b) {
  return a.size() == b.size() && ::strncasecmp(a.data(), b.data(), a.size()) == 0;
}

bool IsUnreserved(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || (c && std::strchr("-._~", c));
}

}  // namespace

std::optional<std::string> HttpAnswer::header(std::string_view name) const {
  for (const auto& [key, value] : headers) {
    if (SameName(key, name)) return value;
  }
  return std::nullopt;
}

std::optional<std::chrono::system_clock::time_point> HttpAnswer::modified() const {
  const std::time_t time = curl_getdate(header("Last-Modified").value_or("").c_str(), nullptr);
  return time < 0 ? std::nullopt : std::optional(std::chrono::system_clock::from_time_t(time));
}

std::string FormBody(const std::vector<std::pair<std::string, std::string>>& fields) {
  std::string body;
  const auto append = [&](const std::string& text) {
    for (const char c : text) {
      if (IsUnreserved(c)) {
        body += c;
      } else if (c == ' ') {
        body += '+';
      } else {
        AppendPercent(body, c);
      }
    }
  };
  for (const auto& [name, value] : fields) {
    if (!body.empty()) body += '&';
    append(name);
    body += '=';
    append(value);
  }
  return body;
}

std::string EscapeAddress(std::string_view address) {
  const std::size_t scheme = address.find("://");
  const std::size_t path =
      scheme == address.npos ? 0 : std::min(address.find_first_of("/?#", scheme + 3), address.size());
  std::string escaped(address.substr(0, path));
  for (const char c : address.substr(path)) {
    if (static_cast<signed char>(c) <= ' ' || c == 0x7f || std::strchr("\"<>\\^`{|}", c)) {  // also 0x80 and up
      AppendPercent(escaped, c);
    } else {
      escaped += c;
    }
  }
  return escaped;
}

}  // namespace engine
