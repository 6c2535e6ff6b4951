/*
 * Runs the transfers on a thread of its own. Add queues an exchange under the mutex and wakes the
 * loop in Run, which starts what was queued, advances the transfers, ends those that finished,
 * were aborted or are overdue, and sleeps until the nearest deadline or the next wake. Only that
 * thread touches running_, so the map needs no lock.
 */
#include "engine/web/web_thread.h"

#include "engine/files/packaged_file.h"
#include "engine/log.h"

namespace engine {
namespace {

constexpr std::int64_t kReserved = 64 << 20;  // the most memory taken on a server's word alone

}  // namespace

std::shared_ptr<WebThread> WebThread::Get() {
  static const auto thread = std::make_shared<WebThread>();
  return thread;
}

WebThread::~WebThread() {
  ending_ = true;
  Wake();
  thread_.join();
}

void WebThread::Add(Exchange exchange) {
  {
    const std::scoped_lock lock(mutex_);
    added_.push_back(std::move(exchange));
  }
  Wake();
}

void WebThread::Run() {
  while (!ending_) {
    std::vector<Exchange> added;
    {
      const std::scoped_lock lock(mutex_);
      // Emptied in one go, so that Add need not wait for the lock while Start reads a file.
      added.swap(added_);
    }
    for (const Exchange& exchange : added) Start(exchange);
    driver_.Step([&](CURL* handle, CURLcode code) { End(handle, running_.at(handle).transfer->Failure(code)); });
    EndOverdue();
    auto next = HttpTransfer::Clock::now() + std::chrono::minutes(1);
    for (const auto& [handle, running] : running_) next = std::min(next, running.transfer->deadline());
    driver_.WaitUntil(next);
  }
  while (!running_.empty()) End(running_.begin()->first, "the program ends");
}

void WebThread::Start(const Exchange& exchange) {
  WebRequest::Exchange& state = *exchange;
  try {
    if (IsPackagedAddress(state.call.address)) {
      state.body = ReadPackagedFile(state.call.address);
      state.answer.status = 200;
      state.received = state.body.size();
      state.done = true;
      return;
    }
    Running running{exchange, nullptr};
    running.transfer =
        std::make_unique<HttpTransfer>(state.call, [&state](const HttpAnswer& answer, std::string_view piece) {
          if (state.body.empty() && answer.length > 0) {
            state.length = answer.length;
            // A server that announces 1 GiB gets 64 MiB at first; beyond that the body grows as it
            // arrives.
            state.body.reserve(static_cast<std::size_t>(std::min<std::int64_t>(answer.length, kReserved)));
          }
          state.body += piece;
          state.received = state.body.size();
        });
    HttpTransfer& transfer = *running.transfer;
    running_.emplace(transfer.handle(), std::move(running));
    driver_.Add(transfer);
  } catch (...) {
    state.failure = Log::CaughtMessage();
    state.done = true;
  }
}

void WebThread::End(CURL* handle, std::string failure) {
  // The extracted node keeps exchange and transfer alive until the function returns, so the handle
  // leaves the driver before it is freed.
  const auto node = running_.extract(handle);
  HttpTransfer& transfer = *node.mapped().transfer;
  driver_.Remove(transfer);
  WebRequest::Exchange& state = *node.mapped().exchange;
  state.answer = transfer.answer();
  state.failure = std::move(failure);
  // Comes last: from here on the main thread reads the fields set above.
  state.done = true;
}

void WebThread::EndOverdue() {
  const auto now = HttpTransfer::Clock::now();
  for (auto next = running_.begin(); next != running_.end();) {
    // Moves on before End takes the entry out of the map; an iterator still on it could not.
    const auto& [handle, running] = *next++;
    if (running.exchange->aborted) {
      End(handle, "aborted");
    } else if (now >= running.transfer->deadline()) {
      End(handle, running.transfer->TimeoutText());
    }
  }
}

}  // namespace engine
