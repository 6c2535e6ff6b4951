/*
 * Builds fight reports in memory from the inside out: Act makes an action, Frame puts actions at a
 * tick, and Report wraps the frames, so a test spells out just the numbers it is about.
 */
#pragma once

#include <vector>

#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"

/// Reports of fights as tests write them.
namespace support {

using PBProto::EFightActionType;
using PBProto::FightAction;
using PBProto::FightReport_S2C;

inline FightAction Act(EFightActionType type, const std::vector<int>& numbers, int target = 7, int attacker = 1,
                       int delay = 0) {
  FightAction action;
  action.action_type = type;
  action.int_param.assign(numbers.begin(), numbers.end());
  action.target_id = target;
  action.attacker_id = attacker;
  action.delay_time = delay;
  return action;
}

inline PBProto::Frame Frame(int tick, std::vector<FightAction> actions) {
  // The braces follow the order of the message's fields: actions second, tick third, the others
  // left empty.
  return {{}, std::move(actions), tick, {}};
}

/// A whole fight in the arena, which the attackers win.
inline FightReport_S2C Report(std::vector<PBProto::Frame> frames) {
  FightReport_S2C report;
  report.id = "fight";
  report.frame = std::move(frames);
  report.sceneId = 2;
  report.is_win = true;
  report.defender_player_id = -1;
  return report;
}

}  // namespace support
