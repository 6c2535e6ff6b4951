/*
 * Steps a character's behaviour tree, either in its own update after an interval or when the
 * manager calls; useUpdateFrmae decides which of the two has an effect. OnCreate registers the
 * agent with the manager, and OnDestroy takes it out again.
 */
#include "fight/ai/base_agent.h"

#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "engine/clock.h"
#include "entity/character_entity.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::TreeAI {

void BaseAgent::OnCreate() {
  BehaviourTreeManager::GetInstance().AddAgent(*this);
  if (const auto row = script::FindRow<Config::ConfCommonParam>(16, false)) {
    s_LogicFrameInterval =
        std::trunc(Common::MathUtils::GetFloatByString(row->param1(), s_LogicFrameInterval));  // whole seconds
  }
}

void BaseAgent::OnDestroy() {
  enable = false;
  // The manager may already be gone, so the pointer is tested first.
  if (auto* const minds = BehaviourTreeManager::Find()) minds->RemoveAgent(*this);
}

void BaseAgent::SetCurrentTree(std::string_view name) {
  if (Node tree = Grow(name)) {
    tree_ = std::make_shared<Node>(std::move(tree));
  } else {
    Common::GameDebugLog::LogError("No behaviour tree: " + std::string(name));
  }
}

void BaseAgent::Exec() {
  // The local copy keeps the running tree alive when one of its steps replaces tree_.
  if (const auto tree = tree_) (*tree)();
}

void BaseAgent::UpdateFrmae() {
  if (useUpdateFrmae && enable) Exec();
}

void BaseAgent::OnUpdate() {
  const double now = engine::Clock::preciseTime();
  if (useUpdateFrmae || !enable || now - lastExecTime_ <= s_LogicFrameInterval) return;
  lastExecTime_ = now;
  Exec();
}

}  // namespace Game::Logic::TreeAI
