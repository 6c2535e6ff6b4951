/*
 * Counts elapsed milliseconds in frameTick and whole logic steps in logicFrameTick. Init takes the
 * step length from a config row, and UpdateFrame carries the remainder over in m_DeltaTime.
 */
#include "common/frame_sync_mgr.h"

#include <cstdlib>

#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/host/call.h"

namespace Game::Common {

void FrameSyncMgr::Init() {
  ResetSync();
  if (!script::RunningState()) return;
  constexpr int kLogicInterval = 16;  // seconds, as text
  const auto row = script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfCommonParam>(kLogicInterval);
  if (!row) return;
  const int interval = static_cast<int>(std::strtof(row->param1().c_str(), nullptr) * 1000);
  // Text that is no number reads as 0 and leaves the interval as it was; a zero would break the
  // division in UpdateFrame.
  if (interval >= 1) s_LogicFrameInterval = interval;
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
  // One long frame can yield several steps: with an interval of 50, 125 ms add 2 and leave 25.
  logicFrameTick += static_cast<std::uint64_t>(m_DeltaTime / s_LogicFrameInterval);
  m_DeltaTime %= s_LogicFrameInterval;
}

}  // namespace Game::Common
