/*
 * Adds the three skill area shapes to Classes in a single call.
 */
#include "assets/class.h"
#include "entity/skill/skill_area.h"
#include "render/effects/fan_range.h"

namespace assets {

void DescribeSkills() {
  using namespace Game::Logic::Skill;
  Classes::Add<SkillAreaCircle, SkillAreaFan, SkillAreaRect>();
}

}  // namespace assets
