/*
 * Adds up frame times in whole milliseconds and turns them into logic steps; while paused, neither
 * counter moves.
 */
#include "core/frame_sync_mgr.h"

namespace Game::Common {

void FrameSyncMgr::Init() {
  ResetSync();
}

void FrameSyncMgr::ResetSync() {
  frameTick = logicFrameTick = 0;
  m_DeltaTime = 0;
  m_IsPaused = false;
}

void FrameSyncMgr::UpdateFrame(float deltaTime) {
  if (m_IsPaused) return;
  const auto ms = static_cast<std::int64_t>(deltaTime * 1000);
  frameTick += static_cast<std::uint64_t>(ms);
  m_DeltaTime += ms;
  if (m_DeltaTime < s_LogicFrameInterval) return;
  // One long frame may bring several steps; the rest below one interval waits.
  logicFrameTick += static_cast<std::uint64_t>(m_DeltaTime / s_LogicFrameInterval);
  m_DeltaTime %= s_LogicFrameInterval;
}

}  // namespace Game::Common
