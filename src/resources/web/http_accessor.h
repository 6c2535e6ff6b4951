#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "common/log/singleton.h"
#include "common/pools/component_pool.h"
#include "engine/scene/routine.h"

namespace Game::Common {

/// (the answer's text, true), or (what went wrong, false)
using HttpAccessorCallback = std::function<void(const std::string& content, bool isSuccess)>;

/// One small request to the game's own web services, with its attempts.
class HttpAccessor : public PooledComponent {
 public:
  static constexpr bool kKeepPooled = true;

  /// Come from the configuration of the server list. The secret signs requests and is never sent or logged.
  static inline std::string identification, secret;

  /// Makes a request. Each attempt gets a "time" of its own. With `isEncrypt` the query is signed.
  void CreateRequest(std::string url, HttpAccessorCallback callback, int retryTime, bool isEncrypt);
  /// Sends "name=value&..." as a form.
  void CreateRequestPost(std::string url, std::string body, HttpAccessorCallback callback, int retryTime,
                         bool isEncrypt);

  static std::string AddRequestTime(const std::string& url);
  /// Signs the parameters, except "time".
  static std::string GenToken(const std::map<std::string, std::string>& parameters);
  static std::string CreateMD5Hash(const std::string& input);

 private:
  engine::Routine Send(std::string url, std::optional<std::string> body, HttpAccessorCallback callback, int attempts,
                       bool isEncrypt);
};

/// Requests that run at the same time, each on a component of its own. Main thread only.
class HttpAccessorManager : public Singleton<HttpAccessorManager> {
 public:
  /// Starts a request. The callback is called once, and may start the next one. False when none could be made.
  bool StartRequestGet(const std::string& url, HttpAccessorCallback callback, int retryTime, bool isEncrypt);
  bool StartRequesPost(const std::string& url, const std::string& body, HttpAccessorCallback callback, int retryTime,
                       bool isEncrypt);
  static std::string CreateMD5Hash(const std::string& input) { return HttpAccessor::CreateMD5Hash(input); }

 private:
  /// Null, and the callback told, when there is none. `callback` becomes one that returns the component first.
  HttpAccessor* Take(const char* request, HttpAccessorCallback& callback);

  ComponentPool<HttpAccessor> httpPool_;
};

}  // namespace Game::Common
