#pragma once

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/web/http.h"

namespace engine {

/// Escapes what may not stand in the path and query of an address; what is escaped already stays.
std::string EscapeAddress(std::string_view address);

/// One exchange with a server as libcurl sees it: the request, the answer's head, the limits of time. Its owner drives
/// it from a single thread.
class HttpTransfer {
 public:
  using Clock = std::chrono::steady_clock;
  using Sink = std::function<void(const HttpAnswer& answer, std::string_view piece)>;

  /// The sink takes the body piece by piece. Throws when the request cannot be made.
  HttpTransfer(HttpCall call, Sink sink);
  HttpTransfer(const HttpTransfer&) = delete;
  HttpTransfer& operator=(const HttpTransfer&) = delete;

  CURL* handle() const { return handle_.get(); }
  const HttpAnswer& answer() const { return answer_; }
  bool answered() const { return answered_; }  // the head is whole

  /// Measures silence from now. A head does that only when it is whole, and a body with each kilobyte: a server cannot
  /// drag it out.
  void Touch() { heard_ = Clock::now(); }
  Clock::time_point deadline() const { return std::min(heard_ + call_.silence, started_ + call_.timeout); }
  /// Why it ended as it did; empty when it went well.
  std::string Failure(CURLcode code) const;
  std::string TimeoutText() const { return "timed out" + Where(); }

 private:
  static std::size_t OnHeader(char* data, std::size_t, std::size_t size, void* self);
  static std::size_t OnBody(char* data, std::size_t, std::size_t size, void* self);
  static std::size_t Take(void* self, void (HttpTransfer::*take)(std::string_view), std::string_view bytes);
  void TakeHeader(std::string_view line);
  void TakeBody(std::string_view piece);
  /// Names the address for logs: without the query, which may hold secrets.
  std::string Where() const { return ": " + call_.address.substr(0, call_.address.find('?')); }

  struct Free {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
  };

  const HttpCall call_;
  const Sink sink_;
  const Clock::time_point started_ = Clock::now();
  Clock::time_point heard_ = started_;
  std::uint64_t received_ = 0;  // bytes of the body
  HttpAnswer answer_;
  bool answered_ = false;
  char error_[CURL_ERROR_SIZE] = "";
  std::string refusal_;  // why this side has ended it
  std::unique_ptr<curl_slist, Free> headers_;
  std::unique_ptr<CURL, Free> handle_;
};

/// Drives transfers. Only Wake may be called from other threads.
class HttpDriver {
 public:
  HttpDriver();
  HttpDriver(const HttpDriver&) = delete;
  HttpDriver& operator=(const HttpDriver&) = delete;
  ~HttpDriver() { curl_multi_cleanup(handle_); }

  void Add(HttpTransfer& transfer) { curl_multi_add_handle(handle_, transfer.handle()); }
  void Remove(HttpTransfer& transfer) { curl_multi_remove_handle(handle_, transfer.handle()); }
  /// Advances all transfers without blocking, then reports the finished ones.
  void Step(const std::function<void(CURL* handle, CURLcode code)>& ended);
  /// Blocks until a transfer can progress, `Wake()` is called or `time` is reached.
  void WaitUntil(HttpTransfer::Clock::time_point time);
  void Wake() noexcept { curl_multi_wakeup(handle_); }

 private:
  CURLM* handle_;
};

}  // namespace engine
