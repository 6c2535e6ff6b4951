#pragma once

#include <cstdint>
#include <span>

#include "fight/base_skill_action_handler.h"

namespace PBProto {
enum class EFightActionType : std::int32_t;
}

namespace Game::Logic::Skill {

class SkillActionHandlerFactory {
 public:
  /// Takes one from its pool, to which the caller returns it; null for a type that nobody handles.
  static BaseSkillActionHandler* Create(PBProto::EFightActionType type);
  /// Returns the trigger action of an energy change; -1, with a logged error, for all other types.
  static int GetActionId(const PBProto::FightAction& action);
};

/// Which handler plays which type. Each file of handlers lists its own:
///
///   std::span<const HandlerEntry> LifeHandlers() {
///     static constexpr HandlerEntry kHandlers[] = {Plays<HurtActionHandler>(FIGHT_ACTION_HURT), ...};
///     return kHandlers;
///   }
struct HandlerEntry {
  PBProto::EFightActionType type;
  BaseSkillActionHandler* (*take)();
};
template <class T>
constexpr HandlerEntry Plays(PBProto::EFightActionType type) {
  return {type, [] { return static_cast<BaseSkillActionHandler*>(Common::ClassObjPool<T>::Get()); }};
}

// handlers/*.cpp; a new one also joins the list in skill_action_handler_factory.cpp.
std::span<const HandlerEntry> LifeHandlers();
std::span<const HandlerEntry> MovementHandlers();
std::span<const HandlerEntry> FreezeFrameHandlers();
std::span<const HandlerEntry> SkillHandlers();
std::span<const HandlerEntry> BuffHandlers();
std::span<const HandlerEntry> SceneHandlers();

}  // namespace Game::Logic::Skill
