/*
 * Finds the characters that an action reaches and lets it act on them. OnCastSkillAction asks
 * GetTargetsInSkillAttackRange for candidates, which come from GetAttackTargets by shape and are
 * put in order by SortBySkillRule. It then takes them from the front up to the action's maximum,
 * and either strikes each at once through AttackTarget or sends a bullet. With the random rule
 * nothing is sorted, and the draw takes place while the targets are being taken.
 */
#include <algorithm>

#include "common/common_utils.h"
#include "engine/random.h"
#include "local_service/fighters/bullet.h"
#include "local_service/fighters/character.h"
#include "local_service/fighters/skill_action.h"
#include "local_service/rules/skill_operator.h"
#include "local_service/scene_manager.h"
#include "net/proto/enumerations.h"

/// Whom an action reaches.
namespace Game::LocalService {

using engine::Vector3;
using enum PBProto::EPropertyType;
using enum PBProto::ESkillRuleType;
using enum PBProto::ESkillTargetType;

void CSkillOperator::OnCastSkillAction(CCharacter& attacker, CCharacter* mainTarget, const CSkillAction& action) {
  const bool shoots =
      action.attackType == ESkillAttackType::BULLET || action.attackType == ESkillAttackType::COLLISION_BULLET;
  const auto act = [&](CCharacter* target) {
    if (!target) return;
    if (shoots) {
      // A bullet is sent even after a dead target, while a direct hit passes over it. Death is
      // tested at each target's turn, because an earlier hit of the same action may have killed
      // this one through a link.
      AddBullet(attacker, *target, action);
    } else if (!target->IsDeath()) {
      AttackTarget(attacker, *target, action);
    }
  };
  // This kind of bullet goes to the main target alone and needs no search by range; without a main
  // target nothing happens.
  if (action.attackType == ESkillAttackType::COLLISION_BULLET) return act(mainTarget);

  Characters targets = GetTargetsInSkillAttackRange(attacker, mainTarget, action);
  const int count = std::min(action.maxAttackNumber, static_cast<int>(targets.size()));
  for (int i = 0; i < count; ++i) {
    // Swaps a random one of the remaining targets into place i, so that nobody is drawn twice.
    // With 5 targets and a maximum of 2, the first draw is from places 0 to 4 and the second from
    // 1 to 4. Range has to leave out its upper bound, as targets.size() is no valid index.
    if (action.attackRuleType == SKILL_RULE_RANDOM) {  // one of those that are left
      std::swap(targets[static_cast<std::size_t>(i)],
                targets[static_cast<std::size_t>(engine::Random::Range(i, static_cast<int>(targets.size())))]);
    }
    act(targets[static_cast<std::size_t>(i)]);
  }
}

void CSkillOperator::AddBullet(CCharacter& attacker, const CCharacter& target, const CSkillAction& action) {
  const CBullet& bullet = CSceneManager::GetInstance().CreateBullet(attacker, target.id, action);
  attacker.fight->actions.AddAction(attacker.id, target.id, PBProto::EFightActionType::FIGHT_ACTION_ADD_BULLET,
                                    action.id, bullet.id);
}

CSkillOperator::Characters CSkillOperator::GetTargetsInSkillAttackRange(CCharacter& attacker, CCharacter* mainTarget,
                                                                        const CSkillAction& action) {
  // Tested before the null check, since an action on oneself needs no main target.
  if (action.attackTargetType == SKILL_TARGET_SELF) return {&attacker};
  if (!mainTarget) return {};
  if (action.attackTargetType == SKILL_TARGET_SKILL_TARGET) return {mainTarget};

  // Height is dropped, so that a target on higher ground does not tilt the direction.
  const auto onGround = [](Vector3 place) { return Vector3{place.x, 0, place.z}; };
  const Vector3 own = onGround(attacker.position), theirs = onGround(mainTarget->position);
  const Vector3 start = action.actionRangeTarget == EActionRangeTarget::ATTACKER ? own : theirs;
  // From a place to itself there is no direction, so an attacker that is its own main target uses
  // the way it faces.
  const Vector3 direction = mainTarget == &attacker ? attacker.forward : (theirs - own).Normalized();
  Characters targets = GetAttackTargets(attacker, start, direction, action);
  if (action.attackType == ESkillAttackType::BULLET && mainTarget->IsDeath()) {
    // Its place at the front decides only ties, since a stable sort follows, or a random draw.
    targets.insert(targets.begin(), mainTarget);
  }
  if (action.attackRuleType != SKILL_RULE_RANDOM) SortBySkillRule(start, targets, action.attackRuleType);
  return targets;
}

CSkillOperator::Characters CSkillOperator::GetAttackTargets(const CCharacter& attacker, Vector3 startPos,
                                                            Vector3 forward, const CSkillAction& action) {
  const CEntityManager& entities = attacker.fight->entities;
  Characters targets;
  if (action.rangeType == ESkillRangeType::FAN) {
    // The attacker's radius lengthens the reach, so big fighters reach further. In a rectangle it
    // is added to both measures, in a sector to rangeParam1 only. Other range types find nobody.
    targets =
        entities.GetEntityInSector(startPos, forward, action.rangeParam1 + attacker.radius, action.rangeParam2, true);
  } else if (action.rangeType == ESkillRangeType::RECT) {
    targets = entities.GetEntityInRect(startPos, forward, action.rangeParam2 + attacker.radius,
                                       action.rangeParam1 + attacker.radius, true);
  }
  std::erase_if(targets, [&](const CCharacter* target) { return !action.IsAttackTargetType(*target); });
  return targets;
}

void CSkillOperator::SortBySkillRule(Vector3 attackPos, Characters& characters, PBProto::ESkillRuleType rule) {
  // The number of a rule may also stand for an occupation, whose members are then preferred in the
  // default case below.
  const auto preferred = Common::CommonUtils::GetOccupationType(static_cast<int>(rule));
  /// Smaller ones come first.
  const auto key = [&](const CCharacter& character) -> std::pair<int, float> {
    switch (rule) {
      case SKILL_RULE_MIN_HP:
        return {0, character.formulaAttr.hp};
      case SKILL_RULE_MAX_HP:
        // The sort puts small keys first, so a negative sign turns "most" into "first".
        return {0, -character.formulaAttr.hp};
      case SKILL_RULE_MAX_ATTACK:
        return {0, -character.formulaAttr.All(PROPERTY_ATTACK_FIXED)};
      case SKILL_RULE_MIN_ATTACK:
        return {0, character.formulaAttr.All(PROPERTY_ATTACK_FIXED)};
      case SKILL_RULE_MAX_NORMAL_SKILL_DIS: {
        const CSkillBase* const skill = character.skillMgr.GetSkill(PBProto::ESkillSlot::SKILLSLOT_NORMAL);
        // Somebody without a normal skill gets 0 and so comes after those whose skill has a
        // positive distance.
        return {0, skill ? -skill->distance : 0};
      }
      default: {
        const float distance = engine::Distance(character.position, attackPos);
        const bool isOther = preferred != Common::EOccupationType::INVALID && character.occupation != preferred;
        // The first part of the pair outweighs the second: a preferred fighter at distance 9 has
        // {0, 9} and comes before another at distance 2 with {1, 2}. With SKILL_RULE_FAREST, -9
        // comes before -2.
        return {isOther, rule == SKILL_RULE_FAREST ? -distance : distance};
      }
    }
  };
  // Each key is worked out once and kept beside its character, and equal keys leave the earlier
  // order as it was.
  std::vector<std::pair<std::pair<int, float>, CCharacter*>> order;
  order.reserve(characters.size());
  for (CCharacter* const character : characters) order.emplace_back(key(*character), character);
  std::stable_sort(order.begin(), order.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  std::transform(order.begin(), order.end(), characters.begin(), [](const auto& entry) { return entry.second; });
}

}  // namespace Game::LocalService
