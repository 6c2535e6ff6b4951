/*
 * Finds the handler for a type of fight action in a table joined from the lists of the handler
 * files, and takes an instance through the function stored there.
 */
#include "fight/skill_action_handler_factory.h"

#include <unordered_map>

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"

namespace Game::Logic::Skill {

using PBProto::EFightActionType;

BaseSkillActionHandler* SkillActionHandlerFactory::Create(EFightActionType type) {
  // Built once, at the first call, and only read afterwards.
  static const auto all = [] {
    std::unordered_map<EFightActionType, BaseSkillActionHandler* (*)()> found;
    for (const auto handlers : {LifeHandlers(), MovementHandlers(), FreezeFrameHandlers(), SkillHandlers(),
                                BuffHandlers(), SceneHandlers()}) {
      // emplace keeps an existing entry: if two lists name the same type, the earlier list wins.
      for (const HandlerEntry& each : handlers) found.emplace(each.type, each.take);
    }
    return found;
  }();
  const auto found = all.find(type);
  return found == all.end() ? nullptr : found->second();
}

int SkillActionHandlerFactory::GetActionId(const PBProto::FightAction& action) {
  if (action.action_type == EFightActionType::FIGHT_CHANGE_ENERGY)
    return BaseSkillActionHandler::GetIntParam(action, 2);
  Common::GameDebugLog::LogError("[SkillActionHandlerFactory GetActionId] Not Implemented: " +
                                 core::EnumName(action.action_type));
  return -1;
}

}  // namespace Game::Logic::Skill
