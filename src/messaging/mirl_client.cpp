/*
 * Takes a user through login, session and end. BeginLogin creates a Session, Connect opens its
 * gate, GateConnected notes the connection, Auth sends the token, and AuthFinish settles the
 * outcome and tells everybody in the waiting list. Close, Bye and GateClosed end a session, and
 * GateClosed decides whether an automatic login follows. Delegates carry the Session they were
 * made for, which is compared with session_ under interLocker_, so late news of an old connection
 * cannot change a newer one. That lock does not recurse, hence it is released before AuthFinish or
 * a login's callbacks are called.
 */
#include "messaging/mirl_client.h"

#include <chrono>

#include "core/parse.h"
#include "engine/main_queue.h"
#include "messaging/direct_answer.h"
#include "messaging/error_code.h"
#include "messaging/file_courier.h"
#include "messaging/mirl_control_center.h"
#include "messaging/mirl_master_processor.h"
#include "rpc/client_engine.h"
#include "rpc/tcp_client.h"

namespace com::zemo::mirl {
namespace {

using Core = com::zemo::ErrorCode;
using Steady = std::chrono::steady_clock;

constexpr int kGatePort = 13321;
constexpr int kOtherGatePort = 13325;  // stands for the same gate

}  // namespace

/// One login and the session that it became.
struct MirlClient::Session {
  struct Waiting {
    AuthDelegate done;
    bool direct;
  };

  std::shared_ptr<TCPClient> gate;  // none when the endpoint is no good
  Credentials credentials;
  int timeout;  // seconds, for the login
  bool automatic;
  Steady::time_point begun = Steady::now();

  // Guarded by the client:
  std::int64_t connectionId = 0;
  // Stays true after the session is lost, so that GateClosed can tell a lost session from a login
  // that failed.
  bool established = false;
  std::vector<Waiting> waiting{};
};

// --- Who it is ------------------------------------------------------------------------------------------------

std::shared_ptr<MirlClient> MirlClient::Create(const std::string& endpoint, std::int64_t projectId, std::int64_t uid,
                                               Processor serverPushProcessor, bool autoRelogin) {
  return MakeShared<MirlClient>(endpoint, projectId, uid, std::move(serverPushProcessor), autoRelogin);
}

std::shared_ptr<MirlClient> MirlClient::getInstance(const std::string& endpoint, std::int64_t projectId,
                                                    std::int64_t uid, Processor serverPushProcessor, bool autoRelogin) {
  static std::mutex instanceLocker;
  // Held from the lookup to the registration; otherwise two threads could both find nothing and
  // make two clients for one user.
  const std::scoped_lock lock(instanceLocker);
  std::shared_ptr<MirlClient> client = MirlControlCenter::FetchClient(projectId, uid);
  if (client) {
    client->reset(std::move(serverPushProcessor), autoRelogin);
  } else {
    client = Create(endpoint, projectId, uid, std::move(serverPushProcessor), autoRelogin);
    MirlControlCenter::AddClient(projectId, uid, client);
  }
  return client;
}

MirlClient::MirlClient(const std::string& endpoint, std::int64_t projectId, std::int64_t uid, Processor processor,
                       bool autoRelogin)
    : projectId_(projectId),
      uid_(uid),
      endpoint_(endpoint),
      processor_(std::make_shared<MirlMasterProcessor>(std::move(processor))),
      regressiveStrategy_(MirlConfig::globalRegressiveStrategy()) {
  // Comes before AdjustEndpoint, which reports a bad endpoint through this recorder.
  SetErrorRecorder(MirlConfig::errorRecorder());
  AdjustEndpoint();
  if (autoRelogin) autoReloginInfo_.emplace();
}

MirlClient::~MirlClient() = default;

// Works on the text after the last colon: "host:13325" becomes "host:13321", while a missing host
// or another port number is reported and the endpoint stays as it is.
void MirlClient::AdjustEndpoint() {
  const auto report = [&](const char* why) {
    if (errorRecorder_) errorRecorder_->RecordError("Invalid Mirl client endpoint: " + endpoint_ + why);
  };
  const std::size_t colon = endpoint_.rfind(':');
  if (colon == endpoint_.npos || colon == 0) return report("");
  const int port = core::ParseNumber<int>(std::string_view(endpoint_).substr(colon + 1));
  if (port == kOtherGatePort) {
    endpoint_.replace(colon + 1, endpoint_.npos, std::to_string(kGatePort));
  } else if (port != kGatePort) {
    report(" (invalid port)");
  }
}

/// A running session keeps what it needs to log in again.
void MirlClient::reset(Processor serverPushProcessor, bool autoRelogin) {
  processor_->SetProcessor(std::move(serverPushProcessor));
  const std::scoped_lock lock(interLocker_);
  regressiveStrategy_ = MirlConfig::globalRegressiveStrategy();
  if (!autoRelogin) {
    autoReloginInfo_.reset();
  } else if (!autoReloginInfo_ || status_ == ClientStatus::Closed) {
    // A running client that has this state already keeps it. Fresh state takes over the session's
    // credentials, is disabled without a session, and allows automatic logins at once only if the
    // client is connected; during a login that is left to AuthFinish.
    autoReloginInfo_.emplace();
    if (session_) autoReloginInfo_->credentials = session_->credentials;
    autoReloginInfo_->disabled = !session_;
    autoReloginInfo_->canRelogin = status_ == ClientStatus::Connected;
  }
}

MirlClient::ClientStatus MirlClient::Status() const {
  const std::scoped_lock lock(interLocker_);
  return status_;
}
bool MirlClient::ConnectionIsAlive() const {
  return processor_->ConnectionIsAlive();
}
std::shared_ptr<common::ErrorRecorder> MirlClient::errorRecorder() const {
  const std::scoped_lock lock(interLocker_);
  return errorRecorder_;
}
void MirlClient::SetErrorRecorder(std::shared_ptr<common::ErrorRecorder> recorder) {
  processor_->SetErrorRecorder(recorder);
  const std::scoped_lock lock(interLocker_);
  errorRecorder_.swap(recorder);
}
void MirlClient::SetRegressiveStrategy(const RegressiveStrategy& strategy) {
  const std::scoped_lock lock(interLocker_);
  regressiveStrategy_ = strategy;
}
std::shared_ptr<TCPClient> MirlClient::GetCoreClient() const {
  const std::scoped_lock lock(interLocker_);
  return status_ == ClientStatus::Connected ? session_->gate : nullptr;
}

// --- Login ----------------------------------------------------------------------------------------------------

void MirlClient::Login(AuthDelegate done, Credentials credentials, int timeout) {
  BeginLogin(std::move(done), false, std::move(credentials), timeout, false);
}

int MirlClient::Login(bool& ok, Credentials credentials, int timeout) {
  int errorCode = 0;
  common::ManualResetEvent ended;
  // The lambda refers to this stack frame, which Wait keeps alive until the login has ended. Being
  // direct, it runs right where the login ends and needs no free worker of the pool, which the
  // blocked caller might itself be occupying.
  BeginLogin(
      [&](std::int64_t, std::int64_t, bool successful, int code) {
        ok = successful;
        errorCode = code;
        ended.Set();
      },
      true, std::move(credentials), timeout, false);
  ended.Wait();
  return errorCode;
}

void MirlClient::BeginLogin(AuthDelegate done, bool direct, Credentials credentials, int timeout, bool automatic) {
  const auto either = [](int own, int common) { return own ? own : common; };
  if (timeout == 0) {
    // Each part falls back separately: with ConnectTimeout 0, QuestTimeout 10 and a configured 30
    // seconds for connecting, the login gets 30 + 10 = 40 seconds.
    timeout = either(ConnectTimeout, MirlConfig::globalConnectTimeoutSeconds) +
              either(QuestTimeout, MirlConfig::globalQuestTimeoutSeconds);
  }
  SessionPtr session;
  {
    const std::scoped_lock lock(interLocker_);
    if (status_ == ClientStatus::Connecting) {
      // This caller joins the login under way; its own credentials and timeout are dropped.
      session_->waiting.push_back({std::move(done), direct});
      return;
    }
    if (status_ == ClientStatus::Closed) {
      session = std::make_shared<Session>(Session{nullptr, std::move(credentials), timeout, automatic});
      session->waiting.push_back({done, direct});
      // A failure to create the gate leaves it null, and Connect then ends the login with an
      // error, so the caller is still told.
      common::Guard(errorRecorder_, "A messaging client cannot connect.",
                    [&] { session->gate = TCPClient::Create(endpoint_, false); });
      if (session->gate && errorRecorder_) session->gate->SetErrorRecorder(errorRecorder_);
      session_ = session;
      status_ = ClientStatus::Connecting;
      if (autoReloginInfo_) autoReloginInfo_->Login();
    }
  }
  // Outside the lock, since Connect can end in AuthFinish, which takes it again.
  if (session) return Connect(session);
  Tell(done, direct, true, 0);
}

void MirlClient::Connect(const SessionPtr& session) {
  // A closed engine does not report a connect that comes from inside its own reports.
  if (!session->gate || TCPConnection::ReportsRefusal()) {
    return AuthFinish(session, false, Core::ZEMO_EC_CORE_INVALID_CONNECTION);
  }
  TCPClient& gate = *session->gate;
  gate.SetQuestProcessor(processor_);
  // Both delegates own the client and the session, so neither can vanish while the connection may
  // still report. They are set before AsyncConnect, or an early report could be missed.
  gate.SetConnectionConnectedDelegate(
      [self = shared_from_this(), session](std::int64_t connectionId, const std::string&, bool connected) {
        self->GateConnected(session, connectionId, connected);
      });
  gate.SetConnectionCloseDelegate(
      [self = shared_from_this(), session](std::int64_t, const std::string&, bool causedByError) {
        self->GateClosed(session, causedByError);
      });
  gate.AsyncConnect();
  // The connection has them now; the session would keep itself alive.
  gate.SetConnectionConnectedDelegate(nullptr);
  gate.SetConnectionCloseDelegate(nullptr);
}

void MirlClient::GateConnected(const SessionPtr& session, std::int64_t connectionId, bool connected) {
  if (!connected) return AuthFinish(session, false, Core::ZEMO_EC_CORE_INVALID_CONNECTION);
  // To be called with the lock held. False once the login has ended, for example through Close, or
  // another session has taken its place.
  const auto awaited = [&] { return session == session_ && status_ == ClientStatus::Connecting; };
  {
    const std::scoped_lock lock(interLocker_);
    if (awaited()) session->connectionId = connectionId;
  }
  if (session->connectionId) {
    processor_->StopCheckPingInterval();
    MirlControlCenter::RegisterSession(connectionId, shared_from_this());
    // The lock was open during the registration, so Close may have ended the login meanwhile and
    // unregistered too early. Hence the second look, and the second unregistering below.
    std::unique_lock lock(interLocker_);
    if (awaited()) {
      lock.unlock();
      return Auth(session);
    }
  }
  MirlControlCenter::UnregisterSession(connectionId);
  session->gate->Close();
}

void MirlClient::Auth(const SessionPtr& session) {
  // Whole seconds, rounded down: a login of 60 seconds that took 12.7 to connect has 48 left for
  // its answer.
  const auto elapsed = std::chrono::floor<std::chrono::seconds>(Steady::now() - session->begun).count();
  const auto left = session->timeout - elapsed;
  // A remainder of 0 must not go on to SendQuest, where it would mean the engine's own timeout
  // instead of none.
  if (left <= 0) return AuthFinish(session, false, Core::ZEMO_EC_CORE_TIMEOUT);
  const auto& [token, attr, ts, lang] = session->credentials;
  proto::Quest quest = mirl::Ask("auth", {{"pid", projectId_}, {"uid", uid_}, {"token", token}});
  if (ts) {
    quest.Param("ts", ts);
    quest.Param("authv", 2);
  }
  quest.Param("version", std::string("cpp-") + MirlConfig::SDKVersion);
  if (!lang.empty()) quest.Param("lang", lang);
  if (!attr.empty()) {
    core::Map attributes;
    for (const auto& [name, value] : attr) attributes.Insert(name, value);
    quest.Param("attrs", std::move(attributes));
  }
  const auto answered = [self = shared_from_this(), session](proto::Answer* answer, int errorCode) {
    // Whoever logs in again is still there, for the service.
    const bool isThere = session->automatic && errorCode == ErrorCode::MIRL_EC_DUPLCATED_AUTH;
    bool accepted = isThere;
    // The answer is read only when there is no error. A false "ok" with code 0 stays a refused
    // token, while an answer that cannot be read gets an error code of its own.
    if (errorCode == 0 && !common::Guard(self->errorRecorder(), "The answer to a login is unreadable.",
                                         [&] { accepted = answer->Get("ok", false); })) {
      errorCode = Core::ZEMO_EC_CORE_INVALID_PACKAGE;
    }
    self->AuthFinish(session, accepted, isThere ? 0 : errorCode);
  };
  if (!session->gate->SendQuest(quest, std::make_shared<DirectAnswer>(answered), static_cast<int>(left))) {
    AuthFinish(session, false, Core::ZEMO_EC_CORE_INVALID_CONNECTION);
  }
}

/// The first end of a login counts.
void MirlClient::AuthFinish(const SessionPtr& session, bool successful, int errorCode) {
  std::vector<Session::Waiting> waiting;
  {
    const std::scoped_lock lock(interLocker_);
    if (session != session_ || status_ != ClientStatus::Connecting) return;
    status_ = successful ? ClientStatus::Connected : ClientStatus::Closed;
    session->established = successful;
    if (!successful) session_ = nullptr;
    // Taken under the lock together with the status change: a later Login sees the new status and
    // cannot join a list that nobody will read again.
    waiting.swap(session->waiting);
    if (autoReloginInfo_) {
      autoReloginInfo_->credentials = session->credentials;
      if (successful && !autoReloginInfo_->canRelogin) autoReloginInfo_->LoginSuccessful();
    }
  }
  if (successful) {
    processor_->BeginCheckPingInterval();
  } else {
    if (session->gate) session->gate->Close();
    if (session->connectionId) MirlControlCenter::UnregisterSession(session->connectionId);
  }
  // Comes last and without the lock, so callbacks find the status settled and may call the client
  // again.
  for (const auto& [done, direct] : waiting) Tell(done, direct, successful, errorCode);
}

void MirlClient::Tell(const AuthDelegate& done, bool direct, bool successful, int errorCode) const {
  if (direct) return done(projectId_, uid_, successful, errorCode);
  // Captures copies rather than the client, which may be gone by the time a worker runs this.
  RunLater([=, projectId = projectId_, uid = uid_] { done(projectId, uid, successful, errorCode); });
}

/// Runs the action on the pool. When that takes no more it runs here, but not inside of another that runs here: that
/// could go round without end.
void MirlClient::RunLater(std::function<void()> action) {
  if (ClientEngine::RunTask(action)) return;
  static thread_local bool runs = false;
  if (runs) return engine::MainQueue::Post(std::move(action));
  runs = true;
  common::Guard(MirlConfig::errorRecorder(), "A callback failed.", action);
  runs = false;
}

// --- The end of a session -------------------------------------------------------------------------------------

void MirlClient::Close(bool disableRelogin, bool) {
  SessionPtr session;
  {
    const std::scoped_lock lock(interLocker_);
    if (disableRelogin && autoReloginInfo_) autoReloginInfo_->Disable();
    session = session_;
    // A finished login is closed right here, which makes AuthFinish below return early. A login
    // under way keeps its status, so that AuthFinish ends it and tells those who wait.
    if (status_ == ClientStatus::Connected) {
      status_ = ClientStatus::Closed;
      session_ = nullptr;
    }
  }
  if (disableRelogin) MirlControlCenter::ForgetRelogin(shared_from_this());
  if (!session) return;
  AuthFinish(session, false, Core::ZEMO_EC_CORE_CONNECTION_CLOSED);
  // Closing the gate brings on GateClosed, which unregisters an established session. Without
  // disableRelogin it may also start a new login.
  if (session->gate) session->gate->Close();
}

void MirlClient::GateClosed(const SessionPtr& session, bool causedByError) {
  AuthFinish(session, false, Core::ZEMO_EC_CORE_INVALID_CONNECTION);
  const bool thrownOut = processor_->EndsByKickout();
  bool relogin = false;
  {
    const std::scoped_lock lock(interLocker_);
    if (thrownOut && autoReloginInfo_) autoReloginInfo_->Disable();
    // Those who waited for a failed login have been told by AuthFinish, so the processor hears of
    // no session's end.
    if (!session->established) return;
    // After Close, session_ is null or already a newer session, which must stay untouched.
    if (session == session_) {
      status_ = ClientStatus::Closed;
      session_ = nullptr;
    }
    if (autoReloginInfo_) {
      autoReloginInfo_->lastErrorCode = causedByError ? Core::ZEMO_EC_CORE_CONNECTION_CLOSED : 0;
      // Without a network no login is started here, and the processor is told of the end instead.
      relogin = autoReloginInfo_->mayRelogin() && MirlControlCenter::NetworkStatus() != NetworkType_Unreachable;
    }
  }
  MirlControlCenter::UnregisterSession(session->connectionId);
  if (relogin) return StartRelogin();
  processor_->SessionClosed(causedByError ? Core::ZEMO_EC_CORE_UNKNOWN_ERROR : 0);
}

void MirlClient::Bye(bool async) {
  const std::shared_ptr<TCPClient> gate = GetCoreClient();
  if (!gate) return Close(true, true);
  {
    const std::scoped_lock lock(interLocker_);
    // Disabled before the goodbye is sent: if the service drops the connection first, GateClosed
    // must not log in again.
    if (autoReloginInfo_) autoReloginInfo_->Disable();
  }
  proto::Quest quest("bye");
  if (async) {
    // Ignores the answer and the error code: whatever comes back, the session closes.
    const auto close = [self = shared_from_this()](proto::Answer*, int) { self->Close(true, true); };
    if (gate->SendQuest(quest, close)) return;
  } else {
    gate->SendQuest(quest);
  }
  Close(true, true);
}

// --- Questions ------------------------------------------------------------------------------------------------

std::shared_ptr<FileCourier> MirlClient::CourierOf(const File& file, AnswerDelegate done, int timeout,
                                                   bool direct) const {
  return std::make_shared<FileCourier>(FileCourier::Sender{projectId_, uid_, errorRecorder()}, file, std::move(done),
                                       timeout, direct);
}

bool MirlClient::SendQuest(proto::Quest& quest, const File& file, AnswerDelegate done, int timeout) const {
  const std::shared_ptr<TCPClient> gate = GetCoreClient();
  if (!gate) return false;
  if (file) return CourierOf(file, std::move(done), timeout, false)->Start(*gate, quest);
  return gate->SendQuest(quest, std::move(done), timeout);
}

void MirlClient::Complain(const std::string& line) const {
  const auto recorder = errorRecorder();
  if (recorder && !line.empty()) recorder->RecordError(line);
}

MirlClient::Heard MirlClient::WaitForAnswer(proto::Quest& quest, const File& file, int timeout) const {
  const std::shared_ptr<TCPClient> gate = GetCoreClient();
  if (!gate) return {};
  if (!file) return {gate->SendQuest(quest, timeout)};
  // Lives on this stack and is filled by the lambda below. The courier is direct, so the answer
  // wakes this thread without a worker of the pool.
  SyncAnswerCallback waiting(quest);
  const auto done = [&](proto::Answer* answer, int errorCode) {
    errorCode ? waiting.OnException(answer, errorCode) : waiting.OnAnswer(*answer);
  };
  const auto courier = CourierOf(file, done, timeout, true);
  if (!courier->Start(*gate, quest)) return {};
  proto::Answer answer = waiting.GetAnswer();
  // Asked after the wait, when it is known how far the courier came. After a failure, Wait chooses
  // by it between the results for a sent and an unsent file.
  return {std::move(answer), courier->isOnItsWay()};
}

}  // namespace com::zemo::mirl
