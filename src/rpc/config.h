#pragma once

#include <cstdint>
#include <memory>

#include "rpc/error_recorder.h"

namespace com::zemo {

/// How the engine's worker pool is sized, see TaskThreadPool.
struct TaskThreadPoolConfig {
  int initThreadCount = 1;
  int perfectThreadCount = 8;
  int maxThreadCount = 16;
  int maxQueueLengthLimitation = 0;
  int tempLatencySeconds = 60;
};

/// Settings of the client engine, taken over by ClientEngine::Init.
struct Config {
  static constexpr const char* Version = "2.0.9";

  TaskThreadPoolConfig taskThreadPoolConfig;
  int globalConnectTimeoutSeconds = 5;
  int globalQuestTimeoutSeconds = 5;
  std::int32_t maxPayloadSize = 4 << 20;  // bytes, of a message that is received
  std::shared_ptr<common::ErrorRecorder> errorRecorder;
  bool dropAllUnexecutedTaskWhenExiting = false;
  bool closeConnectionsWhenBackground = false;  // kept for callers; connections live on in the background
};

}  // namespace com::zemo
