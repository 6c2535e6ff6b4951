/*
 * Runs the client side for the whole process from one shared State: its phase, the registered
 * connections, the task pool, the sockets and a routine thread. Init leads from Fresh or Closed to
 * Running, and Close leads through Closing to Closed. Connections are accepted only while Running.
 * About once a second the routine thread closes those that did not connect in time and has every
 * connection clean out its timed-out callbacks.
 */
#include "rpc/client_engine.h"

#include <condition_variable>
#include <thread>
#include <unordered_map>

#include "engine/clock.h"
#include "engine/main_queue.h"
#include "rpc/connection_monitor.h"
#include "rpc/socket.h"
#include "rpc/thread_name.h"

namespace com::zemo {
namespace {

constexpr auto kTick = std::chrono::seconds(1);
// The current second never reaches this deadline, so a connected entry is never late.
constexpr std::int64_t kConnected = std::numeric_limits<std::int64_t>::max();

template <class Unit>
std::int64_t SinceEpoch() {
  return std::chrono::floor<Unit>(engine::Clock::utcNow().time_since_epoch()).count();
}

}  // namespace

struct ClientEngine::State {
  enum class Phase { Fresh, Running, Closing, Closed };

  std::atomic<Phase> phase = Phase::Fresh;  // written under the lock

  std::mutex interLocker;  // guards all below
  std::condition_variable phaseChanged;
  bool forbiddenRegisterConnection = false;
  bool dropAllTaskWhenQuit = false;
  std::unordered_map<Connection, std::int64_t> connections;  // the second by which each must have connected
  std::shared_ptr<common::ErrorRecorder> errorRecorder;
  std::shared_ptr<common::TaskThreadPool> taskPool;
  std::shared_ptr<SocketService> sockets;
  std::thread routineThread;

  // Call this and Snapshot with interLocker held.
  bool mayRegister() const { return phase == Phase::Running && !forbiddenRegisterConnection; }
  std::vector<Connection> Snapshot() {
    std::vector<Connection> all;
    for (const auto& [connection, deadline] : connections) all.push_back(connection);
    return all;
  }
};

/// Never destroyed: threads may outlive main when nobody closes the engine.
ClientEngine::State& ClientEngine::state() {
  static State& state = *new State;
  return state;
}

void ClientEngine::Init(const Config& config) {
  State& engine = state();
  // A quick way out without the lock, possible because phase is atomic. The check is repeated
  // under the lock, as another thread may have started the engine meanwhile.
  if (engine.phase == State::Phase::Running) return;
  const std::scoped_lock lock(engine.interLocker);
  // While Closing, Init returns without effect; a restart has to wait for Closed.
  if (engine.phase == State::Phase::Running || engine.phase == State::Phase::Closing) return;
  engine.forbiddenRegisterConnection = false;
  engine.dropAllTaskWhenQuit = config.dropAllUnexecutedTaskWhenExiting;
  engine.errorRecorder = config.errorRecorder;
  globalConnectTimeoutSeconds_ = config.globalConnectTimeoutSeconds;
  globalQuestTimeoutSeconds_ = config.globalQuestTimeoutSeconds;
  maxPayloadSize_ = config.maxPayloadSize;
  const TaskThreadPoolConfig& pool = config.taskThreadPoolConfig;
  engine.taskPool = std::make_shared<common::TaskThreadPool>(
      pool.initThreadCount, pool.perfectThreadCount, pool.maxThreadCount, pool.maxQueueLengthLimitation,
      pool.tempLatencySeconds, config.dropAllUnexecutedTaskWhenExiting);
  engine.taskPool->SetErrorRecorder(config.errorRecorder);
  engine.sockets = std::make_shared<SocketService>();
  // The new thread first needs interLocker, which is held until Init returns, so it finds the
  // phase already set to Running.
  engine.routineThread = std::thread([&engine] { Routine(engine); });
  engine.phase = State::Phase::Running;
  PlatformInit();
}

void ClientEngine::CheckInitStatus() {
  // Only a Fresh engine is started implicitly. A late call after Close does not revive it; that
  // takes an explicit Init.
  if (state().phase == State::Phase::Fresh) Init();
}

void ClientEngine::Close() {
  State& engine = state();
  {
    const std::scoped_lock lock(engine.interLocker);
    if (engine.phase != State::Phase::Running) return;
    // From here on registration is refused, so the list can only shrink while its connections are
    // being closed.
    engine.phase = State::Phase::Closing;
  }
  engine.phaseChanged.notify_all();
  // Joined without the lock, which the routine thread needs in order to see the phase and leave.
  // Close must therefore not run on that thread, which cannot join itself.
  engine.routineThread.join();
  // Connections close while sockets and pool still exist, and the pool goes last so that it can
  // still take work that the other two steps cause.
  StopAllConnections();
  engine.sockets->Stop();
  engine.taskPool->Close(engine.dropAllTaskWhenQuit);
  const std::scoped_lock lock(engine.interLocker);
  engine.connections.clear();
  // taskPool is kept, so Pool still returns the closed pool instead of null.
  engine.sockets.reset();
  engine.phase = State::Phase::Closed;
}

void ClientEngine::Routine(State& engine) {
  NameThread("ZEMO.ClientEngine.RoutineThread");
  std::unique_lock lock(engine.interLocker);
  const auto closing = [&] { return engine.phase == State::Phase::Closing; };
  // Waiting releases the lock. False means that a tick has passed, true that the engine is
  // closing, which ends the loop at once.
  while (!engine.phaseChanged.wait_for(lock, kTick, closing)) {
    const std::int64_t now = GetCurrentSeconds();
    const std::vector<Connection> all = engine.Snapshot();
    std::vector<Connection> late;
    for (const auto& [connection, deadline] : engine.connections) {
      if (deadline <= now) late.push_back(connection);
    }
    const auto recorder = engine.errorRecorder;
    // Released before calling into connections, since these calls may come back to the engine, for
    // instance to UnregisterConnection, and would block on the same mutex.
    lock.unlock();
    for (const Connection& connection : late) common::Guard(recorder, "", [&] { connection->Close(); });
    for (const Connection& connection : all) {
      // By the same second: a quest that waits for its connection hears of that first.
      common::Guard(recorder, "", [&] { connection->CleanTimeoutedCallbacks(now); });
    }
    lock.lock();
  }
}

bool ClientEngine::RegisterConnectingConnection(const Connection& connection, int connectTimeout) {
  CheckInitStatus();
  State& engine = state();
  const std::scoped_lock lock(engine.interLocker);
  if (!engine.mayRegister()) return false;
  // Zero or a negative number selects the global timeout.
  if (connectTimeout < 1) connectTimeout = globalConnectTimeoutSeconds_;
  // Registered at second 100 with a timeout of 5, a connection is late from the first tick that
  // reads 105 or more.
  engine.connections[connection] = GetCurrentSeconds() + connectTimeout;
  return true;
}

bool ClientEngine::RegisterConnectedConnection(const Connection& connection) {
  CheckInitStatus();
  State& engine = state();
  const std::scoped_lock lock(engine.interLocker);
  if (!engine.mayRegister()) return false;
  // Replaces the deadline set while connecting, so that the routine thread no longer closes the
  // connection as late; an unknown connection is simply added.
  engine.connections[connection] = kConnected;
  return true;
}

void ClientEngine::UnregisterConnection(const Connection& connection) {
  State& engine = state();
  const std::scoped_lock lock(engine.interLocker);
  engine.connections.erase(connection);
}

void ClientEngine::ChangeForbiddenRegisterConnection(bool forbidden) {
  CheckInitStatus();
  State& engine = state();
  const std::scoped_lock lock(engine.interLocker);
  // Connections already registered stay, and the next successful Init sets this back to false.
  engine.forbiddenRegisterConnection = forbidden;
}

void ClientEngine::StopAllConnections() {
  State& engine = state();
  std::vector<Connection> all;
  std::shared_ptr<common::ErrorRecorder> recorder;
  {
    const std::scoped_lock lock(engine.interLocker);
    all = engine.Snapshot();
    recorder = engine.errorRecorder;
  }
  for (const Connection& connection : all) common::Guard(recorder, "", [&] { connection->Close(); });
}

std::shared_ptr<common::TaskThreadPool> ClientEngine::Pool() {
  CheckInitStatus();
  State& engine = state();
  const std::scoped_lock lock(engine.interLocker);
  return engine.taskPool;
}
bool ClientEngine::RunTask(std::unique_ptr<common::ITask>&& task) {
  return Pool()->Wakeup(std::move(task));
}

std::shared_ptr<Socket> ClientEngine::OpenSocket() {
  State& engine = state();
  const std::scoped_lock lock(engine.interLocker);
  // Unlike Pool this does not start the engine; callers get null before Init and from Closing on.
  return engine.phase == State::Phase::Running ? std::make_shared<Socket>(engine.sockets) : nullptr;
}

std::shared_ptr<common::ErrorRecorder> ClientEngine::errorRecorder() {
  State& engine = state();
  const std::scoped_lock lock(engine.interLocker);
  return engine.errorRecorder;
}

std::int64_t ClientEngine::GetCurrentSeconds() {
  using Steady = std::chrono::steady_clock;
  // The offset between the two clocks is taken once, on the first call. After that the seconds
  // advance with the steady clock, so setting the system time does not make deadlines jump.
  static const auto start = engine::Clock::utcNow().time_since_epoch() - Steady::now().time_since_epoch();
  return std::chrono::floor<std::chrono::seconds>(start + Steady::now().time_since_epoch()).count();
}
std::int64_t ClientEngine::GetCurrentMilliseconds() {
  // Reads utcNow afresh, as the microseconds do, so it follows clock changes and can drift from
  // GetCurrentSeconds; do not mix them in one deadline.
  return SinceEpoch<std::chrono::milliseconds>();
}
std::int64_t ClientEngine::GetCurrentMicroseconds() {
  return SinceEpoch<std::chrono::microseconds>();
}

/// Any thread may start the engine, but components are created on the main thread.
void ClientEngine::PlatformInit() {
  engine::MainQueue::Post([] { ConnectionMonitor::Instance(); });
}

}  // namespace com::zemo
