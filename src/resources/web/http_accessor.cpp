#include "resources/web/http_accessor.h"

#include "common/log/game_debug_log.h"
#include "core/decode_text.h"
#include "engine/files/digest.h"
#include "engine/web/web_request.h"
#include "resources/web/http_request.h"

namespace Game::Common {
namespace {

constexpr std::chrono::seconds kPatience(10);  // for each attempt

/// "name=value&name=value"; of equal names the last one counts.
std::map<std::string, std::string> ReadParameters(std::string_view text) {
  std::map<std::string, std::string> parameters;
  while (!text.empty()) {
    const std::string_view pair = text.substr(0, text.find('&'));
    text.remove_prefix(std::min(text.size(), pair.size() + 1));
    const std::size_t equals = std::min(pair.find('='), pair.size());
    if (!pair.empty()) parameters[std::string(pair.substr(0, equals))] = pair.substr(std::min(equals + 1, pair.size()));
  }
  return parameters;
}

engine::HttpCall MakeCall(const std::string& url, const std::optional<std::string>& body, bool isEncrypt) {
  engine::HttpCall call{.largest = 4 << 20, .timeout = kPatience};
  call.headers.emplace_back("identification", HttpAccessor::identification);
  if (body) {
    call.address = url;
    call.method = engine::HttpCall::Post;
    call.headers.emplace_back("Content-Type", "application/x-www-form-urlencoded");
    auto fields = ReadParameters(*body);
    if (isEncrypt) fields["token"] = HttpAccessor::GenToken(ReadParameters(*body));
    call.body = engine::FormBody({fields.begin(), fields.end()});
  } else {
    call.address = HttpAccessor::AddRequestTime(url);
    const std::string query = call.address.substr(call.address.find('?') + 1);
    if (isEncrypt) call.address += "&token=" + HttpAccessor::GenToken(ReadParameters(query));
  }
  return call;
}

}  // namespace

std::string HttpAccessor::AddRequestTime(const std::string& url) {
  HttpRequest::ParamList none;
  return HttpRequest::FormatRequestUrl(url, none);
}

std::string HttpAccessor::GenToken(const std::map<std::string, std::string>& parameters) {
  std::string text;
  for (const auto& [name, value] : parameters) {
    if (name != "time") text += name + "=" + value;
  }
  return CreateMD5Hash(text + secret);
}

/// Characters beyond ASCII count as "?".
std::string HttpAccessor::CreateMD5Hash(const std::string& input) {
  std::string ascii;
  for (const char c : input) {
    const bool continues = (c & 0xc0) == 0x80;
    if (!continues) ascii += c & 0x80 ? '?' : c;
  }
  return engine::LowerHex(engine::Md5(ascii));
}

void HttpAccessor::CreateRequest(std::string url, HttpAccessorCallback callback, int retryTime, bool isEncrypt) {
  StartRoutine(Send(std::move(url), std::nullopt, std::move(callback), retryTime, isEncrypt));
}
void HttpAccessor::CreateRequestPost(std::string url, std::string body, HttpAccessorCallback callback, int retryTime,
                                     bool isEncrypt) {
  GameDebugLog::Log(std::to_string(retryTime) + " <HTTP REQUEST>-" + HttpRequest::WithoutValues(url));
  StartRoutine(Send(std::move(url), std::move(body), std::move(callback), retryTime, isEncrypt));
}

engine::Routine HttpAccessor::Send(std::string url, std::optional<std::string> body, HttpAccessorCallback callback,
                                   int attempts, bool isEncrypt) {
  std::string error;
  do {
    engine::WebRequest request(MakeCall(url, body, isEncrypt));
    request.Send();
    co_await engine::Until{[&] { return request.isDone(); }};
    error = request.error();
    if (error.empty()) {
      callback(core::DecodeText(request.bytes()), true);
      co_return;
    }
  } while (--attempts > 0);
  callback(error, false);
}

HttpAccessor* HttpAccessorManager::Take(const char* request, HttpAccessorCallback& callback) {
  HttpAccessor* const accessor = httpPool_.TakeComponent();
  if (!accessor) {
    GameDebugLog::LogError(std::string(request) + " HttpAccessor failed.");
    callback("", false);
    return nullptr;
  }
  accessor->object().SetActive(true);
  accessor->object().KeepAcrossLoads();  // whoever asked still waits
  callback = [pool = engine::Ptr(&httpPool_), accessor = engine::Ptr(accessor), callback = std::move(callback)](
                 const std::string& content, bool isSuccess) {
    if (pool) pool->AddToCache(accessor.get());
    callback(content, isSuccess);
  };
  return accessor;
}

bool HttpAccessorManager::StartRequestGet(const std::string& url, HttpAccessorCallback callback, int retryTime,
                                          bool isEncrypt) {
  GameDebugLog::Log("StartRequestGet form  url = " + HttpRequest::WithoutValues(url));
  HttpAccessor* const accessor = Take("StartRequestGet", callback);
  if (accessor) accessor->CreateRequest(url, std::move(callback), retryTime, isEncrypt);
  return accessor != nullptr;
}

bool HttpAccessorManager::StartRequesPost(const std::string& url, const std::string& body,
                                          HttpAccessorCallback callback, int retryTime, bool isEncrypt) {
  GameDebugLog::Log("StartRequesPost form  url = " + HttpRequest::WithoutValues(url));
  HttpAccessor* const accessor = Take("StartRequesPost", callback);
  if (accessor) accessor->CreateRequestPost(url, body, std::move(callback), retryTime, isEncrypt);
  return accessor != nullptr;
}

}  // namespace Game::Common
