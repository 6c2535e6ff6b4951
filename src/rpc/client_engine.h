#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <memory>

#include "rpc/config.h"
#include "rpc/task_thread_pool.h"

namespace com::zemo {

class Socket;

/// A connection as the engine sees it.
class EngineConnection {
 public:
  virtual ~EngineConnection() = default;
  virtual void Close() = 0;
  /// Fails the callbacks that are due at that second, see ClientEngine::GetCurrentSeconds.
  virtual void CleanTimeoutedCallbacks(std::int64_t currentSeconds) = 0;
};

/// The process-wide side of the client: settings, the pool on which callbacks and handlers run, the registry of live
/// connections, and a thread that once a second ends what took too long. Starts with the first use or with Init; once
/// closed, only Init starts it again. Any thread.
class ClientEngine {
 public:
  using Connection = std::shared_ptr<EngineConnection>;

  /// Does nothing while the engine runs, whatever the settings.
  static void Init(const Config& config = {});
  /// Ends all connections, runs or drops the queued tasks, and ends all threads. Never call it from a task, a callback
  /// or a delegate.
  static void Close();

  /// A connection starts connecting; it is closed after so many seconds, below 1 after the global connect timeout.
  /// False when no connections are allowed.
  static bool RegisterConnectingConnection(const Connection& connection, int connectTimeout);
  /// The connection is established. Returns false when no connections are allowed.
  static bool RegisterConnectedConnection(const Connection& connection);
  static void UnregisterConnection(const Connection& connection);
  static void ChangeForbiddenRegisterConnection(bool forbidden);
  static void StopAllConnections();

  /// False, and the task stays with the caller, when the pool is closed or its queue is full.
  static bool RunTask(std::unique_ptr<common::ITask>&& task);
  template <std::invocable Action>
  static bool RunTask(Action action) {
    return Pool()->Wakeup(std::move(action));
  }

  /// Returns seconds since 1970 for time-outs, which go on evenly whatever happens to the device's clock.
  static std::int64_t GetCurrentSeconds();
  /// Returns milliseconds since 1970 by the device's clock, rounded down.
  static std::int64_t GetCurrentMilliseconds();
  static std::int64_t GetCurrentMicroseconds();

  static int globalConnectTimeoutSeconds() { return globalConnectTimeoutSeconds_; }
  static int globalQuestTimeoutSeconds() { return globalQuestTimeoutSeconds_; }
  static std::int32_t maxPayloadSize() { return maxPayloadSize_; }
  static std::shared_ptr<common::ErrorRecorder> errorRecorder();

  /// A new socket, to be closed by the caller: the engine's Close waits for that. None when the engine is closed.
  static std::shared_ptr<Socket> OpenSocket();

 private:
  struct State;

  static State& state();
  static std::shared_ptr<common::TaskThreadPool> Pool();
  static void CheckInitStatus();
  static void Routine(State& state);
  static void PlatformInit();

  static inline std::atomic<int> globalConnectTimeoutSeconds_ = Config().globalConnectTimeoutSeconds;
  static inline std::atomic<int> globalQuestTimeoutSeconds_ = Config().globalQuestTimeoutSeconds;
  static inline std::atomic<std::int32_t> maxPayloadSize_ = Config().maxPayloadSize;
};

}  // namespace com::zemo
