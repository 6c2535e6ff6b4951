#pragma once

#include "common/entity_kinds.h"

namespace Game::Common {

/// Questions that many subsystems ask the configuration.
class CommonUtils {
 public:
  /// The occupation that the rule prefers; INVALID for a rule of another kind.
  static EOccupationType GetOccupationType(int skillRuleType);
  /// Whether heroes take their skills from their stage (ConfHeroStageSkill).
  static bool IsNewSkillFunctionOpen();
};

}  // namespace Game::Common
