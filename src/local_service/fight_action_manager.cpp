/*
 * Gathers the actions of one update in a single frame and sends them to the client as one report.
 * The first action creates the frame, UpdateFrame moves it into the report, and an update without
 * actions sends nothing.
 */
#include "local_service/fight_action_manager.h"

#include "local_service/truncate.h"
#include "net/net_manager.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/message_ids.h"

namespace Game::LocalService {

CFightActionManager::CFightActionManager() = default;
CFightActionManager::~CFightActionManager() = default;

void CFightActionManager::Add(int attackerId, int targetId, PBProto::EFightActionType type,
                              std::initializer_list<double> parameters) {
  if (!frame_) frame_ = std::make_unique<PBProto::Frame>();
  PBProto::FightAction& action = frame_->action.emplace_back();
  action.attacker_id = attackerId;
  action.target_id = targetId;
  action.action_type = type;
  action.int_param.reserve(parameters.size());
  // Fractions go one by one, so 12.9 and 3 are sent as 12 and 3.
  for (const double parameter : parameters) action.int_param.push_back(Truncate(parameter));
}

void CFightActionManager::UpdateFrame(float) {
  if (!frame_) return;
  PBProto::FightReport_S2C report;
  report.frame.push_back(std::move(*frame_));
  Clear();  // what the client causes while it reads this report belongs into the next one
  Common::Net::NetManager::GetInstance().SendToClient(PBProto::ID_FIGHT_REPORT, std::move(report));
}

void CFightActionManager::Clear() {
  // Actions that have not been sent yet are dropped with the frame; the next Add starts another.
  frame_ = nullptr;
}

}  // namespace Game::LocalService
