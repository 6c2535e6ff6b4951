/*
 * Lists the row classes of skills, actions and passive skills; ConfAttr, though nested in them, is
 * not among these.
 */
#include "script/config/skill_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> SkillSheets() {
  return TypesOf<ConfAction, ConfPassive, ConfPassiveSkillAction, ConfSkill, ConfSkillActionGroup, ConfSkillBuffTrigger,
                 ConfSkillMove>();
}

}  // namespace Game::Config
