/*
 * Lets the main thread start a transfer and ask about it through an Exchange that it shares with
 * the web thread. Send hands the record over; until its `done` is set, the getters use nothing but
 * its atomics, and afterwards the answer, body and failure as well. Abort leaves the old record to
 * the web thread and puts a finished one in its place.
 */
#include "engine/web/web_request.h"

#include "engine/web/web_thread.h"

namespace engine {

WebRequest::WebRequest(HttpCall call) : exchange_(std::make_shared<Exchange>()) {
  exchange_->call = std::move(call);
}

void WebRequest::Send() {
  if (thread_) return;
  thread_ = WebThread::Get();
  thread_->Add(exchange_);
}

void WebRequest::Abort() {
  if (isDone()) return;
  exchange_->aborted = true;
  if (thread_) thread_->Wake();
  exchange_ = std::make_shared<Exchange>();  // the web thread may still write to the old one
  exchange_->failure = "aborted";
  exchange_->done = true;
}

bool WebRequest::isDone() const {
  return exchange_->done;
}

float WebRequest::progress() const {
  if (isDone()) return 1;
  const auto length = static_cast<float>(exchange_->length.load());
  // The length starts at -1, which gives 0 here; 300 bytes of 1200 give 0.25.
  return length > 0 ? std::min(1.0f, static_cast<float>(exchange_->received.load()) / length) : 0;
}

std::uint64_t WebRequest::downloadedBytes() const {
  return exchange_->received;
}

WebRequest::Result WebRequest::result() const {
  if (!isDone()) return Result::InProgress;
  // Tested before the status, since a transfer that breaks off after its head fails with a status
  // of 200, say.
  if (!exchange_->failure.empty()) return Result::ConnectionError;
  return exchange_->answer.succeeded() ? Result::Success : Result::HttpError;
}

std::string WebRequest::error() const {
  const Result kind = result();
  if (kind == Result::ConnectionError) return exchange_->failure;
  if (kind != Result::HttpError) return "";
  const std::string& address = exchange_->call.address;  // without the query, which may hold secrets
  return "HTTP status " + std::to_string(responseCode()) + ": " + address.substr(0, address.find('?'));
}

int WebRequest::responseCode() const {
  return isDone() ? exchange_->answer.status : 0;
}

std::optional<std::string> WebRequest::header(std::string_view name) const {
  return isDone() ? exchange_->answer.header(name) : std::nullopt;
}

const std::string& WebRequest::bytes() const {
  static const std::string none;
  return isDone() ? exchange_->body : none;
}

std::string WebRequest::TakeBytes() {
  return isDone() ? std::move(exchange_->body) : std::string();
}

}  // namespace engine
