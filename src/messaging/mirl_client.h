#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/object.h"
#include "messaging/make_shared.h"
#include "messaging/mirl_config.h"
#include "messaging/request.h"
#include "rpc/answer_callback.h"
#include "rpc/client_status.h"
#include "rpc/error_code.h"

namespace com::zemo {
class TCPClient;
}

namespace com::zemo::mirl {

class FileCourier;
class MirlMasterProcessor;
class MirlQuestProcessor;

/// How a login ended; with 0 and false the service has refused the token.
using AuthDelegate = std::function<void(std::int64_t projectId, std::int64_t uid, bool successful, int errorCode)>;

/// What a login needs.
struct Credentials {
  std::string token;
  std::map<std::string, std::string> attr{};
  std::int64_t ts = 0;  // of the token's signature; 0 for none
  std::string lang{};   // as in GetTranslatedLanguage
};

/// A user's client of the messaging service. It logs in with a token, and again by itself when the connection is lost.
/// What can be asked of the service is in operations.h, files are in files.h; what the service tells without being
/// asked goes to a MirlQuestProcessor.
///
/// Everybody who logs in or asks is told once, whatever happens, on a worker of the engine's pool. Any thread; scripts
/// hear their callbacks on the main thread.
class MirlClient final : public engine::Object, public std::enable_shared_from_this<MirlClient> {
 public:
  using ClientStatus = com::zemo::ClientStatus;
  using Processor = std::shared_ptr<MirlQuestProcessor>;

  /// Makes a client. The endpoint is that of the service's gate, "host:port". Throws when the port is no number.
  static std::shared_ptr<MirlClient> Create(const std::string& endpoint, std::int64_t projectId, std::int64_t uid,
                                            Processor serverPushProcessor, bool autoRelogin);
  /// Returns the user's one client, which is reset when it is there already; the endpoint then does not count.
  static std::shared_ptr<MirlClient> getInstance(const std::string& endpoint, std::int64_t projectId, std::int64_t uid,
                                                 Processor serverPushProcessor, bool autoRelogin);
  ~MirlClient() override;

  std::atomic<int> ConnectTimeout = 0;  // seconds for a login to connect; 0 means MirlConfig's
  std::atomic<int> QuestTimeout = 0;    // the same for what follows

  std::int64_t Pid() const { return projectId_; }
  std::int64_t Uid() const { return uid_; }
  ClientStatus Status() const;
  /// False when the service has not been heard for too long.
  bool ConnectionIsAlive() const;
  std::shared_ptr<common::ErrorRecorder> errorRecorder() const;
  void SetErrorRecorder(std::shared_ptr<common::ErrorRecorder> recorder);
  void SetRegressiveStrategy(const RegressiveStrategy& strategy);
  void reset(Processor serverPushProcessor, bool autoRelogin);

  /// Logs in within `timeout` seconds, 0 meaning the sum of both timeouts above. While a login is under way this one
  /// shares its end, and a client that is logged in says so.
  void Login(AuthDelegate done, Credentials credentials, int timeout = 0);
  /// Blocks until the login has ended. Returns the error code; `ok` tells whether the client is logged in.
  int Login(bool& ok, Credentials credentials, int timeout = 0);

  /// Ends the session, or the login that is under way: that is over when this returns. Only without `disableRelogin`
  /// may the client log in again by itself.
  void Close(bool disableRelogin, bool waitConnectingCannelled);
  void Close(bool waitConnectingCannelled) { Close(true, waitConnectingCannelled); }
  /// Says goodbye to the service and closes; at once, or when the service has heard it.
  void Bye(bool async);

  /// Asks the service. False when the client is not logged in, or the request is no good; `done` is then only called
  /// when MirlConfig says so. A timeout of 0 seconds means the engine's.
  template <class... R>
  bool Send(Request<R...> request, std::type_identity_t<typename Delivery<R...>::Callback> done, int timeout = 0);
  /// Waits for the answer. Returns the error code, 0 for none, and the results.
  template <class... R>
  std::tuple<int, R...> Wait(Request<R...> request, int timeout = 0);

  /// Returns the connection while the client is logged in, else null.
  std::shared_ptr<TCPClient> GetCoreClient() const;

  /// Called by the control center: logs in again unless the client is busy or must not.
  void StartRelogin();

 private:
  struct Session;
  using SessionPtr = std::shared_ptr<Session>;

  /// What automatic logins go by. A client that must not log in by itself has none.
  struct AutoReloginInfo {
    bool disabled = true;  // until somebody logs in
    bool canRelogin = false;
    int reloginCount = 0;
    int lastErrorCode = 0;
    Credentials credentials{};

    bool mayRelogin() const { return !disabled && canRelogin; }
    void Login();
    void LoginSuccessful();
    void Disable();
  };

  MirlClient(const std::string& endpoint, std::int64_t projectId, std::int64_t uid, Processor processor,
             bool autoRelogin);
  template <class T, class... Args>
  friend std::shared_ptr<T> MakeShared(Args&&... args);

  void AdjustEndpoint();
  /// Begins a login. A `direct` callback only wakes somebody who waits: it is called right where the login ends.
  void BeginLogin(AuthDelegate done, bool direct, Credentials credentials, int timeout, bool automatic);
  void Connect(const SessionPtr& session);
  void Tell(const AuthDelegate& done, bool direct, bool successful, int errorCode) const;
  void GateConnected(const SessionPtr& session, std::int64_t connectionId, bool connected);
  void Auth(const SessionPtr& session);
  void AuthFinish(const SessionPtr& session, bool successful, int errorCode);
  void GateClosed(const SessionPtr& session, bool causedByError);
  void ReloginCompleted(bool successful, int errorCode);
  void StartNextRelogin();

  using File = std::shared_ptr<const FileToSend>;  // perhaps none
  bool SendQuest(proto::Quest& quest, const File& file, AnswerDelegate done, int timeout) const;
  struct Heard {
    std::optional<proto::Answer> answer;  // none when the client is not logged in
    bool isSent = true;                   // the file, if there is one, not only the question for its token
  };
  Heard WaitForAnswer(proto::Quest& quest, const File& file, int timeout) const;
  std::shared_ptr<FileCourier> CourierOf(const File& file, AnswerDelegate done, int timeout, bool direct) const;
  /// Reports a line, unless it is empty.
  void Complain(const std::string& line) const;
  /// Runs it on the engine's pool.
  static void RunLater(std::function<void()> action);

  const std::int64_t projectId_, uid_;
  std::string endpoint_;
  const std::shared_ptr<MirlMasterProcessor> processor_;

  mutable std::mutex interLocker_;  // guards all below
  ClientStatus status_ = ClientStatus::Closed;
  SessionPtr session_;  // unless closed
  std::optional<AutoReloginInfo> autoReloginInfo_;
  bool reloginStarts_ = false;  // the application is being told of an automatic login
  RegressiveStrategy regressiveStrategy_;
  std::shared_ptr<common::ErrorRecorder> errorRecorder_;
};

template <class... R>
bool ReadAnswer(const Request<R...>& request, const Reply& reply, std::tuple<R...>& results) {
  try {
    if (request.read) std::apply([&](R&... each) { request.read(reply, each...); }, results);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

template <class... R>
bool MirlClient::Send(Request<R...> request, std::type_identity_t<typename Delivery<R...>::Callback> done,
                      int timeout) {
  const auto asked = std::make_shared<Request<R...>>(std::move(request));
  const auto tell = [asked, done = std::move(done), uid = uid_, recorder = errorRecorder()](proto::Answer* answer,
                                                                                            int errorCode) {
    if (errorCode == 0 && !ReadAnswer(*asked, {*answer, uid, recorder}, asked->answered)) {
      errorCode = com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_PACKAGE;
    }
    Delivery<R...>::Call(done, asked->answered, errorCode);
  };
  proto::Quest quest = std::move(asked->quest);
  if (!asked->refusal && SendQuest(quest, asked->file, tell, timeout)) return true;
  Complain(asked->complaint);
  if (MirlConfig::triggerCallbackIfAsyncMethodReturnFalse) {
    asked->answered = std::move(asked->unsent);
    const int errorCode = asked->refusal ? asked->refusal : com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION;
    RunLater([tell, errorCode] { tell(nullptr, errorCode); });
  }
  return false;
}

template <class... R>
std::tuple<int, R...> MirlClient::Wait(Request<R...> request, int timeout) {
  const auto with = [](int errorCode, std::tuple<R...>& results) {
    return std::tuple_cat(std::tuple(errorCode), std::move(results));
  };
  if (request.refusal) {
    Complain(request.complaint);
    return with(request.refusal, request.waitedUnsent);
  }
  auto [answer, isSent] = WaitForAnswer(request.quest, request.file, timeout);
  if (!answer) return with(com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_CONNECTION, request.waitedUnsent);
  if (answer->IsException()) return with(answer->ResultCode(), isSent ? request.waited : request.waitedUnsent);
  if constexpr (sizeof...(R) == 0) request.read = [](const Reply& reply) { reply.answer.Get("code", 0); };
  std::tuple<R...> results = request.waited;
  if (ReadAnswer(request, {*answer, uid_, errorRecorder()}, results))
    return with(sizeof...(R) == 0 ? answer->ErrorCode() : 0, results);
  return with(com::zemo::ErrorCode::ZEMO_EC_CORE_INVALID_PACKAGE, request.wholeForWaiters ? request.waited : results);
}

}  // namespace com::zemo::mirl
