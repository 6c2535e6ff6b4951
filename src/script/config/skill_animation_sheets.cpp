/*
 * Lists the row classes for the looks of skills and actions, with those of nested tables such as
 * ConfSkillAnimationSeq.
 */
#include "script/config/skill_animation_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> SkillAnimationSheets() {
  return TypesOf<ConfActionStopTickAnimation, ConfSkillAnimation, ConfSkillAnimationOutfit, ConfSkillAnimationSeq,
                 ConfTriggerAnimation, ConfTriggerAnimationOutfit>();
}

}  // namespace Game::Config
