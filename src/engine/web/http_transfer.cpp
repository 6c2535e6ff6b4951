#include "engine/web/http_transfer.h"

#include <charconv>

namespace engine {
namespace {

void StartLibrary() {
  static const CURLcode code = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (code != CURLE_OK) throw HttpFailure("no web access: " + std::string(curl_easy_strerror(code)));
}

template <class T>
void Set(CURL* handle, CURLoption option, T value) {
  if (const CURLcode code = curl_easy_setopt(handle, option, value); code != CURLE_OK) {
    throw HttpFailure(curl_easy_strerror(code));
  }
}

/// Returns whether it is encrypted. Throws for what can never be asked of a web server.
bool CheckAddress(const std::string& address) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
  char* scheme = nullptr;
  CURLUcode code = curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), CURLU_GUESS_SCHEME);
  if (code == CURLUE_OK) code = curl_url_get(parts.get(), CURLUPART_SCHEME, &scheme, 0);
  const std::string name = scheme ? scheme : "";
  curl_free(scheme);
  if (code != CURLUE_OK) throw HttpFailure(std::string(curl_url_strerror(code)) + ": \"" + address + "\"");
  if (name != "http" && name != "https") throw HttpFailure("no web address: \"" + address + "\"");
  return name == "https";
}

}  // namespace

HttpTransfer::HttpTransfer(HttpCall call, Sink sink) : call_(std::move(call)), sink_(std::move(sink)) {
  StartLibrary();
  handle_.reset(curl_easy_init());
  CURL* const handle = handle_.get();
  if (!handle) throw HttpFailure("no memory for a web request");
  Set(handle, CURLOPT_ERRORBUFFER, error_);
  const std::string address = EscapeAddress(call_.address);
  const bool encrypted = CheckAddress(address);
  Set(handle, CURLOPT_URL, address.c_str());
  Set(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  // A redirect never leaves an encrypted connection for an open one.
  Set(handle, CURLOPT_REDIR_PROTOCOLS_STR, encrypted ? "https" : "http,https");
  Set(handle, CURLOPT_FOLLOWLOCATION, 1L);
  Set(handle, CURLOPT_MAXREDIRS, 20L);
  Set(handle, CURLOPT_NOSIGNAL, 1L);
  Set(handle, CURLOPT_QUICK_EXIT, 1L);  // an abort does not wait for a name look-up
  Set(handle, CURLOPT_HEADERFUNCTION, &OnHeader);
  Set(handle, CURLOPT_HEADERDATA, this);
  Set(handle, CURLOPT_WRITEFUNCTION, &OnBody);
  Set(handle, CURLOPT_WRITEDATA, this);
  if (call_.method == HttpCall::Head) Set(handle, CURLOPT_NOBODY, 1L);
  if (call_.method == HttpCall::Post) {
    Set(handle, CURLOPT_POST, 1L);
    Set(handle, CURLOPT_POSTFIELDS, call_.body.data());
    Set(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call_.body.size()));
  }
  const auto add = [&](const std::string& line) {
    curl_slist* const longer = curl_slist_append(headers_.get(), line.c_str());
    if (!longer) throw HttpFailure("no memory for a web request");
    static_cast<void>(headers_.release());
    headers_.reset(longer);
  };
  add("Expect:");  // no asking first whether a body may be sent
  for (const auto& [name, value] : call_.headers) {
    if ((name + value).find_first_of("\r\n") != std::string::npos) throw HttpFailure("a line break in a header");
    add(value.empty() ? name + ";" : name + ": " + value);
  }
  Set(handle, CURLOPT_HTTPHEADER, headers_.get());
}

std::string HttpTransfer::Failure(CURLcode code) const {
  if (code == CURLE_OK) return "";
  const std::string own = *error_ ? error_ : curl_easy_strerror(code);
  return (refusal_.empty() ? own : refusal_) + Where();
}

std::size_t HttpTransfer::OnHeader(char* data, std::size_t, std::size_t size, void* self) {
  return Take(self, &HttpTransfer::TakeHeader, {data, size});
}

std::size_t HttpTransfer::OnBody(char* data, std::size_t, std::size_t size, void* self) {
  return Take(self, &HttpTransfer::TakeBody, {data, size});
}

std::size_t HttpTransfer::Take(void* self, void (HttpTransfer::*take)(std::string_view), std::string_view bytes) {
  auto& transfer = *static_cast<HttpTransfer*>(self);
  try {
    (transfer.*take)(bytes);
  } catch (const std::exception& exception) {
    transfer.refusal_ = exception.what();
    return 0;  // ends the transfer
  }
  return bytes.size();
}

void HttpTransfer::TakeHeader(std::string_view line) {
  line = line.substr(0, line.find_last_not_of(" \t\r\n") + 1);
  if (line.starts_with("HTTP/")) {  // redirects and interim answers bring several heads; the last one counts
    answer_ = {};
    return;
  }
  if (!line.empty()) {
    const std::size_t colon = std::min(line.find(':'), line.size());
    const std::size_t value = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
    answer_.headers.emplace_back(line.substr(0, colon), line.substr(value));
    return;
  }
  long status = 0;
  curl_easy_getinfo(handle(), CURLINFO_RESPONSE_CODE, &status);
  answer_.status = static_cast<int>(status);
  if (const auto length = answer_.header("Content-Length")) {
    const char* const end = length->data() + length->size();
    if (std::from_chars(length->data(), end, answer_.length).ptr != end || answer_.length < 0) answer_.length = -1;
  }
  if (status >= 200) Touch();
  answered_ = status >= 200 && !(status / 100 == 3 && answer_.header("Location"));
}

void HttpTransfer::TakeBody(std::string_view piece) {
  constexpr std::uint64_t kHeard = 1024;
  const std::uint64_t before = std::exchange(received_, received_ + piece.size());
  if (received_ > call_.largest || answer_.length > static_cast<std::int64_t>(call_.largest)) {
    throw HttpFailure("more than " + std::to_string(call_.largest) + " bytes come");
  }
  if (received_ / kHeard > before / kHeard) Touch();
  sink_(answer_, piece);
}

HttpDriver::HttpDriver() {
  StartLibrary();
  handle_ = curl_multi_init();
  if (!handle_) throw HttpFailure("no memory for web requests");
}

void HttpDriver::Step(const std::function<void(CURL* handle, CURLcode code)>& ended) {
  int count = 0;
  curl_multi_perform(handle_, &count);
  while (const CURLMsg* message = curl_multi_info_read(handle_, &count)) {
    if (message->msg == CURLMSG_DONE) ended(message->easy_handle, message->data.result);
  }
}

void HttpDriver::WaitUntil(HttpTransfer::Clock::time_point time) {
  const auto left = std::chrono::ceil<std::chrono::milliseconds>(time - HttpTransfer::Clock::now()).count();
  curl_multi_poll(handle_, nullptr, 0, static_cast<int>(std::clamp<std::int64_t>(left, 0, 60'000)), nullptr);
}

}  // namespace engine
