#include "resources/web/http_request.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/date_time.h"

namespace Game::Common {

using enum HTTPEQUESTSTATE;

HttpRequest::HttpRequest(IntIntDelegate downloadbegin, FloatDelegate downloading, StringDelegate downloadEnd,
                         StringDelegate downloadError)
    : downLoadBeginCallBack(std::move(downloadbegin)),
      downLoadProgressCallback(std::move(downloading)),
      downLoadErrorCallback(std::move(downloadError)),
      downLoadEndCallback(std::move(downloadEnd)) {}

std::string HttpRequest::FormatRequestUrl(const std::string& url, ParamList& paramlist) {
  const core::LocalTime now = core::LocalNow();
  paramlist.push_back({"time", core::FormatTime(now, "%Y%m%d%H%M%S") + core::FormatFraction(now)});
  std::string address = url;
  char separator = url.find('?') == url.npos ? '?' : '&';
  for (const auto& [name, value] : paramlist) {
    address += std::exchange(separator, '&') + name + "=" + value;
  }
  return address;
}

std::string HttpRequest::WithoutValues(std::string address) {
  bool isValue = false;
  for (std::size_t i = std::min(address.find('?'), address.size()); i < address.size(); ++i) {
    if (address[i] == '&') isValue = false;
    if (isValue) address[i] = '*';
    if (address[i] == '=') isValue = true;
  }
  return address;
}

void HttpRequest::Download(const std::string& url, ParamList paramlist, const std::string&, const std::string&) {
  Stop();
  const std::string address = FormatRequestUrl(url, paramlist);
  GameDebugLog::Log("requestUrl:" + WithoutValues(address));
  try {
    Start({.address = address, .largest = 16 << 20, .timeout = std::chrono::minutes(1)});
  } catch (const std::exception& failure) {
    errorMsg = failure.what();
    GameDebugLog::Log(errorMsg);
    state_ = HTTPEQUESTERROR;
  }
}

void HttpRequest::Start(engine::HttpCall call) {
  call.silence = std::chrono::seconds(5);
  httpRequest = std::make_unique<engine::HttpStream>(std::move(call));
  errorMsg.clear();
  state_ = HTTPEQUESTNONE;
  thread_ = std::thread([this] { BeginGetResponseCallback(); });
}

void HttpRequest::BeginGetResponseCallback() {
  try {
    httpResponse = &httpRequest->Answer();
    downloadLength = httpResponse->length;
    if (httpResponse->succeeded()) {
      ReadFromStream();
    } else if (httpResponse->status == 416 && IsComplete()) {
      state_ = HTTPEQUESTEND;
    } else {
      throw engine::HttpFailure("status " + std::to_string(httpResponse->status));
    }
  } catch (const std::exception& failure) {
    GameDebugLog::Log(std::string("http error ") + failure.what());
    state_ = HTTPEQUESTERROR;
  }
}

void HttpRequest::Stop() {
  if (httpRequest) httpRequest->Abort();
  if (thread_.joinable()) thread_.join();
  httpResponse = nullptr;
  httpRequest = nullptr;
}

void HttpRequest::Close() {
  Stop();
  downLoadBeginCallBack = {};
  downLoadProgressCallback = {};
  downLoadErrorCallback = downLoadEndCallback = {};
}

void HttpRequest::SetBegianDownload() {
  HTTPEQUESTSTATE waiting = HTTPEQUESTBEGIAN;
  state_.compare_exchange_strong(waiting, HTTPEQUESTBEGIANDOWNLOAD);
}

void HttpRequest::Report(StringDelegate callback, std::string text) {
  state_ = HTTPEQUESTNONE;
  Close();
  callback(text);
}

}  // namespace Game::Common
