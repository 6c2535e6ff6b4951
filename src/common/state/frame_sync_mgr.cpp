/*
 * Turns the frame times it is fed into a count of milliseconds and of logic frames of fixed
 * length. Time short of a whole logic frame is carried over to the next update.
 */
#include "common/state/frame_sync_mgr.h"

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
  // The sheet gives seconds as text: "0.5" becomes 500. Text that is no number gives 0 and keeps
  // the default, as an interval of 0 would divide by zero in UpdateFrame.
  const int interval = static_cast<int>(std::strtof(row->param1().c_str(), nullptr) * 1000);
  if (interval >= 1) logicFrameInterval_ = interval;
}

void FrameSyncMgr::ResetSync() {
  frameTick = logicFrameTick = 0;
  deltaTime_ = 0;
  isPaused_ = false;
}

void FrameSyncMgr::UpdateFrame(float deltaTime) {
  if (isPaused_) return;
  const auto ms = static_cast<std::int64_t>(deltaTime * 1000);
  frameTick += static_cast<std::uint64_t>(ms);
  deltaTime_ += ms;
  if (deltaTime_ < logicFrameInterval_) return;
  // One long frame can count for several: at an interval of 200, 450 gathered milliseconds add 2
  // logic frames and leave 50.
  logicFrameTick += static_cast<std::uint64_t>(deltaTime_ / logicFrameInterval_);
  deltaTime_ %= logicFrameInterval_;
}

}  // namespace Game::Common
