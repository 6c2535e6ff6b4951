#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/web/http_transfer.h"
#include "engine/web/web_request.h"

namespace engine {

/// The part of a request that the main thread and the web thread share. The web thread writes until `done`, the main
/// thread reads from then on; the atomics may be read at any time.
struct WebRequest::Exchange {
  HttpCall call;
  std::atomic<std::uint64_t> received = 0;
  std::atomic<std::int64_t> length = -1;
  std::atomic<bool> aborted = false;
  std::atomic<bool> done = false;

  HttpAnswer answer;
  std::string body;
  std::string failure;  // of the connection
};

/// Carries all web requests.
class WebThread {
 public:
  using Exchange = std::shared_ptr<WebRequest::Exchange>;

  /// Started when first asked for; ends with its last user, at the end of the program.
  static std::shared_ptr<WebThread> Get();

  WebThread() : thread_([this] { Run(); }) {}
  ~WebThread();

  void Add(Exchange exchange);
  void Wake() noexcept { driver_.Wake(); }

 private:
  struct Running {
    Exchange exchange;
    std::unique_ptr<HttpTransfer> transfer;
  };

  void Run();
  void Start(const Exchange& exchange);
  void End(CURL* handle, std::string failure);
  void EndOverdue();

  std::mutex mutex_;             // guards added_
  std::vector<Exchange> added_;  // not yet started
  std::atomic<bool> ending_ = false;
  HttpDriver driver_;
  std::map<CURL*, Running> running_;  // the thread's own
  std::thread thread_;                // last: it uses all of the above
};

}  // namespace engine
