/*
 * Resets what skills share and fits cool-downs to the owner's attack speed.
 */
#include "local_service/fighters/skill_base.h"

#include <algorithm>

#include "local_service/fighters/character.h"
#include "net/proto/enumerations.h"

namespace Game::LocalService {

void CSkillBase::Init(int skillId, ESkillSlot ofSlot, CCharacter& owner) {
  id = skillId;
  slot = ofSlot;
  character = &owner;
  // OnRelease leaves these three alone, so a reused skill relies on this reset.
  isCalcCdByAttackSpeed = isCostRage = false;
  costRage = 0;
}

void CSkillBase::OnRelease() {
  order = level = animationId = assistTargetId = 0;
  distance = ownCdTime = sharedCdTime = 0;
  cdType = ESkillCdType::NORMAL;
  isCasting = isAttackRollFinished = false;
  character = nullptr;
}

float CSkillBase::BySpeed(float seconds) const {
  if (!isCalcCdByAttackSpeed) return seconds;
  const float speed = character->formulaAttr.All(PBProto::EPropertyType::PROPERTY_ATTACK_SPEED);
  // For 10 seconds, speed 1.25 gives 8, speed 4 gives 2.5, raised to 4, and speed 0.25 gives 40,
  // cut to 20.
  return speed > 0 ? std::clamp(seconds / speed, 0.4f * seconds, 2 * seconds) : 2 * seconds;
}

}  // namespace Game::LocalService
