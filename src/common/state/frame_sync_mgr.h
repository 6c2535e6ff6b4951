#pragma once

#include <cstdint>

#include "common/log/singleton.h"

namespace Game::Common {

/// The logic clock of fights and animations: milliseconds, and logic frames of a fixed length.
class FrameSyncMgr : public Singleton<FrameSyncMgr>, public ITickFrame {
 public:
  std::uint64_t frameTick = 0;                                     // milliseconds since the last reset
  std::uint64_t logicFrameTick = 0;                                // logic frames since then
  static int logicFrameInterval() { return logicFrameInterval_; }  // milliseconds

  void UpdateFrame(float deltaTime) override;
  void Pause() { isPaused_ = true; }
  void Resume() { isPaused_ = false; }
  /// Counts from 0 again, and runs.
  void ResetSync();

 protected:
  void Init() override;

 private:
  static inline int logicFrameInterval_ = 200;

  std::int64_t deltaTime_ = 0;  // towards the next logic frame
  bool isPaused_ = false;
};

}  // namespace Game::Common
