/*
 * Prepares the report of a fight for playing, changing it in place. CleanUpReport limits its size,
 * its length and its delays; MergeWalks shortens the action lists by joining walks. Neither needs
 * the other to have run.
 */
#include "fight/report_clean_up.h"

#include <unordered_map>

#include "common/log/game_debug_log.h"
#include "common/state/frame_sync_mgr.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"

namespace Game::Logic::Fight {
namespace {

using Common::GameDebugLog;
using PBProto::FightAction;

constexpr std::size_t kMostActions = 100'000;  // and frames; a long fight of ten against ten has a tenth of that
constexpr int kLongestFight = 900'000;         // milliseconds
constexpr int kLongestSilence = 60'000;
constexpr int kLongestDelay = 10'000;
// Integer division makes this 27272 frames.
constexpr std::size_t kMostFrames = kLongestFight / 33;  // one begins with each frame of the game

enum InterruptWalkMerge { kAttacker = 1, kTarget = 2, kBoth = 3 };

// The sizes are compared before the first elements are read, so short parameter lists simply do
// not match.
bool LeadsOn(const FightAction& walk, const FightAction& next) {
  return walk.int_param.size() >= 3 && walk.int_param.size() == next.int_param.size() &&
         walk.float_param.size() == next.float_param.size() && walk.int_param[0] == next.int_param[0];
}

}  // namespace

void CleanUpReport(PBProto::FightReport_S2C& report) {
  std::size_t count = report.frame.size();
  for (const PBProto::Frame& frame : report.frame) count += frame.action.size() + frame.actorState.size();
  if (count > kMostActions || report.frame.size() > kMostFrames) {
    GameDebugLog::LogError("the report of a fight is too long to be played: " + std::to_string(count));
    report.frame.clear();
    return;
  }
  const int interval = Common::FrameSyncMgr::logicFrameInterval();
  // Measures each tick against the highest one before it, starting from 0, so a tick that goes
  // backwards is no silence. With an interval of 50 ms, 1200 ticks of silence are allowed: after
  // tick 110, tick 1310 stays and 1311 is cut. Everything from the first late frame on is dropped.
  const auto late = std::ranges::find_if(report.frame, [=, latest = 0](const auto& frame) mutable {
    const int before = std::exchange(latest, std::max(latest, frame.tick));
    return latest > kLongestFight / interval || latest > before + kLongestSilence / interval;
  });
  if (late != report.frame.end()) {
    GameDebugLog::LogError("a fight ends at the frame " + std::to_string(late->tick) + ", which nobody would wait for");
    report.frame.erase(late, report.frame.end());
  }
  for (PBProto::Frame& frame : report.frame) {
    for (FightAction& action : frame.action) action.delay_time = std::min(action.delay_time, kLongestDelay);
  }
}

void MergeWalks(PBProto::FightReport_S2C& report) {
  std::unordered_map<int, FightAction*> walks;  // that may still go on, by who walks
  for (PBProto::Frame& frame : report.frame) {
    // Marks where the next action to keep goes; the list is compacted in place. It never grows, so
    // the pointers in walks stay valid, across frames too.
    auto kept = frame.action.begin();
    for (FightAction& action : frame.action) {
      const bool isWalk = action.action_type == PBProto::EFightActionType::FIGHT_ACTION_WALK;
      if (isWalk) {
        const auto walk = walks.find(action.target_id);
        if (walk != walks.end() && LeadsOn(*walk->second, action)) {
          // The earlier walk keeps its place and takes the new destination; this action is
          // dropped, as kept does not advance.
          walk->second->int_param = std::move(action.int_param);
          walk->second->float_param = std::move(action.float_param);
          continue;
        }
      } else {
        // An interrupted walk is forgotten, so the next one of that fighter stands alone. Of walk
        // A, walk B, an interruption and walk C, A takes over B's parameters and C remains.
        const int interrupts = action.interrupt_walk_merge_type;
        if (interrupts == kAttacker || interrupts == kBoth) walks.erase(action.attacker_id);
        if (interrupts == kTarget || interrupts == kBoth) walks.erase(action.target_id);
      }
      if (&*kept != &action) *kept = std::move(action);
      // Points to the place it was moved to, since later actions may overwrite the one it came
      // from.
      if (isWalk) walks[kept->target_id] = &*kept;
      ++kept;
    }
    frame.action.erase(kept, frame.action.end());
  }
}

}  // namespace Game::Logic::Fight
