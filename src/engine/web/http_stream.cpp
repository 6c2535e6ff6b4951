#include "engine/web/http_stream.h"

#include "engine/web/http_transfer.h"

namespace engine {

HttpStream::HttpStream(HttpCall call)
    : driver_(std::make_unique<HttpDriver>()),
      transfer_(std::make_unique<HttpTransfer>(
          std::move(call), [this](const HttpAnswer&, std::string_view piece) { waiting_ += piece; })) {
  driver_->Add(*transfer_);
}

HttpStream::~HttpStream() {
  driver_->Remove(*transfer_);
}

const HttpAnswer& HttpStream::Answer() {
  MoveUntil([&] { return transfer_->answered(); });
  if (!transfer_->answered()) throw HttpFailure(failure_.empty() ? "no answer" : failure_);
  return transfer_->answer();
}

std::size_t HttpStream::Read(char* buffer, std::size_t size) {
  waiting_.erase(0, std::exchange(taken_, 0));
  MoveUntil([&] { return waiting_.size() >= size; });
  taken_ = std::min(size, waiting_.size());
  if (taken_ == 0 && !failure_.empty()) throw HttpFailure(failure_);
  std::memcpy(buffer, waiting_.data(), taken_);
  return taken_;
}

void HttpStream::Abort() noexcept {
  aborted_ = true;
  driver_->Wake();
}

template <class Condition>
void HttpStream::MoveUntil(Condition condition) {
  transfer_->Touch();  // the time between two calls is the caller's
  while (true) {
    if (aborted_) throw HttpFailure("aborted");
    if (ended_ || condition()) return;
    driver_->Step([&](CURL*, CURLcode code) {
      ended_ = true;
      failure_ = transfer_->Failure(code);
    });
    if (ended_ || condition()) continue;
    if (HttpTransfer::Clock::now() >= transfer_->deadline()) {
      ended_ = true;
      failure_ = transfer_->TimeoutText();
    } else {
      driver_->WaitUntil(transfer_->deadline());
    }
  }
}

}  // namespace engine
