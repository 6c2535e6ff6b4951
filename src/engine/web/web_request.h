#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/web/http.h"

namespace engine {

class WebThread;

/// A request that the main thread starts and asks once a frame; the transfer goes on by itself, over connections that
/// are kept. Reads "file://" and "jar:" addresses as well, which answer 200 when the file was read.
class WebRequest {
 public:
  enum class Result { InProgress, Success, ConnectionError, HttpError };

  explicit WebRequest(HttpCall call);
  WebRequest(const WebRequest&) = delete;
  WebRequest& operator=(const WebRequest&) = delete;
  /// A running request is aborted.
  ~WebRequest() { Abort(); }

  void Send();
  /// Ends it as a connection error; nothing happens when it is done.
  void Abort();

  bool isDone() const;
  float progress() const;  // 0 to 1; 0 while the length is unknown
  std::uint64_t downloadedBytes() const;

  // Once it is done.
  Result result() const;
  std::string error() const;  // empty on success
  int responseCode() const;   // 0 when there was no answer
  std::optional<std::string> header(std::string_view name) const;
  /// The body, also that of an error status.
  const std::string& bytes() const;
  std::string TakeBytes();

  struct Exchange;

 private:
  std::shared_ptr<Exchange> exchange_;
  std::shared_ptr<WebThread> thread_;  // while it is sent
};

}  // namespace engine
