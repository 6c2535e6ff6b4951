#pragma once

#include <optional>
#include <string>

#include "engine/web/http.h"

namespace Game::Common {

/// A request for threads that may wait.
class HttpUtil {
 public:
  static inline std::string defaultHttpUrl;
  static inline std::string defaultUserAgent =
      "Mozilla/5.0 (Windows NT 6.1; WOW64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/39.0.2171.95 Safari/537.36";
  static inline std::string defaultAccept =
      "text/html,application/xhtml+xml,application/xml;q=0.9,image/webp,*/*;q=0.8";
  static inline std::string defaultContentType = "text/html; charset=utf-8";
  static inline std::chrono::milliseconds defaultTimeOut{300};

  /// Posts the context as the address's query, without a body. Blocks until the head of the answer is there; nothing
  /// when none comes in time.
  static std::optional<engine::HttpAnswer> CreatePostHttpResponse(const std::string& context, const std::string& url);
};

}  // namespace Game::Common
