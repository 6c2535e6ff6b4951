#pragma once

#include <atomic>
#include <memory>
#include <mutex>

#include "rpc/error_recorder.h"

namespace com::zemo::mirl {

/// How long automatic logins wait for each other: longer and longer up to the `linearRegressiveCount`th, then always
/// `maxIntervalSeconds`. After `maxRegressvieCount` failures the next one ends them.
struct RegressiveStrategy {
  int maxIntervalSeconds = 8;
  int linearRegressiveCount = 4;
  int maxRegressvieCount = 10;

  std::int64_t MillisecondsAfter(int attempts) const {
    const std::int64_t longest = std::int64_t{maxIntervalSeconds} * 1000;
    return attempts < linearRegressiveCount ? longest * attempts / linearRegressiveCount : longest;
  }

  static void Fields(auto& self, auto&& field) {
    field("maxIntervalSeconds", self.maxIntervalSeconds);
    field("linearRegressiveCount", self.linearRegressiveCount);
    field("maxRegressvieCount", self.maxRegressvieCount);
  }
};

/// Settings of all messaging clients, in seconds where nothing else is said. An object carries them to Config; the
/// static members are in force. Any thread.
class MirlConfig {
 public:
  static constexpr const char* SDKVersion = "2.7.20";
  static constexpr const char* InterfaceVersion = "2.7.3";

  int maxPingInterval = 60;
  int globalConnectTimeout = 30;
  int globalQuestTimeout = 30;
  int fileClientHoldingSeconds = 150;
  std::shared_ptr<common::ErrorRecorder> defaultErrorRecorder;
  bool forceTriggerCallbackWhenAsyncMethodReturnFalse = false;
  RegressiveStrategy regressiveStrategy;
  std::int64_t adminID = 111;  // for callers

  /// Clients that exist keep the recorder and the strategy that they have.
  static void Config(const MirlConfig& config) {
    lostConnectionAfterLastPingInSeconds = config.maxPingInterval;
    globalConnectTimeoutSeconds = config.globalConnectTimeout;
    globalQuestTimeoutSeconds = config.globalQuestTimeout;
    fileGateClientHoldingSeconds = config.fileClientHoldingSeconds;
    triggerCallbackIfAsyncMethodReturnFalse = config.forceTriggerCallbackWhenAsyncMethodReturnFalse;
    const std::scoped_lock lock(mutex_);
    errorRecorder_ = config.defaultErrorRecorder;
    globalRegressiveStrategy_ = config.regressiveStrategy;
  }

  static inline std::atomic<int> lostConnectionAfterLastPingInSeconds = 60;  // without a ping it counts as dead
  static inline std::atomic<int> globalConnectTimeoutSeconds = 30;           // a login's time for connecting ...
  static inline std::atomic<int> globalQuestTimeoutSeconds = 30;             // ... and for what follows
  static inline std::atomic<int> fileGateClientHoldingSeconds = 150;         // until an idle one is given up
  static inline std::atomic<bool> triggerCallbackIfAsyncMethodReturnFalse = false;

  static std::shared_ptr<common::ErrorRecorder> errorRecorder() {
    const std::scoped_lock lock(mutex_);
    return errorRecorder_;
  }
  static RegressiveStrategy globalRegressiveStrategy() {
    const std::scoped_lock lock(mutex_);
    return globalRegressiveStrategy_;
  }

 private:
  static inline std::mutex mutex_;  // guards both below
  /// Never destroyed: threads may outlive main.
  static inline auto& errorRecorder_ = *new std::shared_ptr<common::ErrorRecorder>;
  static inline RegressiveStrategy globalRegressiveStrategy_;
};

}  // namespace com::zemo::mirl
