/*
 * Picks the character that a skill strikes. Characters from the EntityManager are filtered by
 * state, relation, blacklist and distance, then sorted by one rule, and the first is the answer. A
 * random rule draws from the filtered list instead, and a skill aimed at oneself skips the search.
 * The lists hold plain pointers and do not own the characters.
 */
#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_manager.h"
#include "net/proto/enumerations.h"

// Whom a skill may hit, and whom of them first.
namespace Game::Logic::Skill {
namespace {

using Entity::CharacterEntity;
using PBProto::ESkillRuleType;
using PBProto::ESkillSlot;
using PBProto::ESkillTargetType;

// SKILL_TARGET_SELF falls to the default, so a search for it finds nobody; SelectAttackTarget
// answers it before searching.
bool IsMeant(const CharacterEntity& attacker, const CharacterEntity& other, ESkillTargetType type) {
  switch (type) {
    case ESkillTargetType::SKILL_TARGET_TEAMMATE:
      return attacker.IsTeammate(&other);
    case ESkillTargetType::SKILL_TARGET_TEAMMATE_SELF:
      return attacker.IsTeammate(&other) || attacker.IsSelf(&other);
    case ESkillTargetType::SKILL_TARGET_ENEMY:
      return attacker.IsEnemy(&other);
    default:
      return false;
  }
}
bool TakesPart(const CharacterEntity& character) {
  return !character.IsDead() && character.creatureType() != Common::ECreatureType::Point && character.IsInFightMode();
}

// Without a normal skill the reach counts as 0, so the character still gets a rank.
float NormalSkillDistance(const CharacterEntity& character) {
  const SkillBase* const skill = character.skills().Find(ESkillSlot::SKILLSLOT_NORMAL);
  return skill ? skill->distance() : 0;
}

/// Characters with a smaller number come first.
double Rank(const CharacterEntity& character, ESkillRuleType rule) {
  switch (rule) {
    case ESkillRuleType::SKILL_RULE_MIN_HP:
      return static_cast<double>(character.hp);
    case ESkillRuleType::SKILL_RULE_MAX_HP:
      return -static_cast<double>(character.hp);
    case ESkillRuleType::SKILL_RULE_MAX_ATTACK:
      return -character.attack;
    case ESkillRuleType::SKILL_RULE_MIN_ATTACK:
      return character.attack;
    case ESkillRuleType::SKILL_RULE_MAX_NORMAL_SKILL_DIS:
      return -NormalSkillDistance(character);
    case ESkillRuleType::SKILL_RULE_ZHANSHI:
    case ESkillRuleType::SKILL_RULE_DAOZEI:
    case ESkillRuleType::SKILL_RULE_FASHI:
    case ESkillRuleType::SKILL_RULE_MUSHI:
    case ESkillRuleType::SKILL_RULE_YOUXIA:
      // A match yields 0 and the others 1, so the wanted occupation comes first while the rest
      // stay available behind it. Rule values lie 3 above occupation values: a rule of value 8
      // would look for occupation 5.
      return static_cast<int>(character.occupation()) != static_cast<int>(rule) - 3;
    default:
      return 0;
  }
}
/// Whether the distance decides between those of the same rank.
bool IsByDistance(ESkillRuleType rule) {
  // Compares enum values, so reordering ESkillRuleType or adding a rule between these two changes
  // which rules look at the distance.
  return rule < ESkillRuleType::SKILL_RULE_MIN_HP || rule > ESkillRuleType::SKILL_RULE_MAX_NORMAL_SKILL_DIS;
}

}  // namespace

std::vector<CharacterEntity*> SkillManager::SearchTargetsInSkillAttackRange(const CharacterEntity& attacker,
                                                                            const SkillBase& skillInfo,
                                                                            bool isFirstAttack,
                                                                            const std::vector<int>& blackList) {
  std::vector<CharacterEntity*> found;
  CharacterEntity* nearest = nullptr;
  float least = 0;
  for (CharacterEntity* const other : Entity::EntityManager::GetInstance().characters()) {
    if (!TakesPart(*other) || !IsMeant(attacker, *other, skillInfo.skillTargetType())) continue;
    if (std::ranges::find(blackList, other->entityId()) != blackList.end()) continue;
    const engine::Vector3 way = other->position - attacker.position;
    // Height is left out; only the distance on the ground plane counts.
    const float distance = std::hypot(way.x, way.z);
    // With radii of 0.5 and 1 and a skill distance of 3, centres may be up to 5 apart. A first
    // attack ignores the range.
    if (isFirstAttack || distance <= attacker.radius() + other->radius() + skillInfo.distance() + 0.5f) {
      found.push_back(other);
    }
    // The attacker is left out, as its distance of 0 would win over others.
    if (other != &attacker && (!nearest || distance < least)) {
      nearest = other;
      least = distance;
    }
  }
  // With nobody in range the nearest candidate is returned all the same, so a result is no proof
  // that the skill reaches it.
  if (found.empty() && nearest) found.push_back(nearest);
  return found;
}

CharacterEntity* SkillManager::SelectAttackTarget(engine::Vector3 attackPos, const SkillBase& skillInfo,
                                                  bool isFirstAttack, const std::vector<int>& blackList) const {
  if (skillInfo.skillTargetType() == ESkillTargetType::SKILL_TARGET_SELF) return &entity_;
  std::vector<CharacterEntity*> found = SearchTargetsInSkillAttackRange(entity_, skillInfo, isFirstAttack, blackList);
  if (found.empty()) return nullptr;
  // On a first attack NEAREST hands the choice over to the ordinary attack rule.
  const bool isByFirstRule = isFirstAttack && skillInfo.firstAttackRuleType() != ESkillRuleType::SKILL_RULE_NEAREST;
  const ESkillRuleType rule = isByFirstRule ? skillInfo.firstAttackRuleType() : skillInfo.attackRuleType();
  if (!isByFirstRule && rule == ESkillRuleType::SKILL_RULE_RANDOM) {
    return found[static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(found.size())))];
  }
  // The sort measures from attackPos, which may differ from the entity's own position that the
  // search used.
  SortBySkillRule(attackPos, found, rule);
  return found.front();
}

void SkillManager::SortBySkillRule(engine::Vector3 attackPos, std::vector<CharacterEntity*>& characterList,
                                   ESkillRuleType skillRuleType) {
  const float sign = skillRuleType == ESkillRuleType::SKILL_RULE_FAREST ? -1 : 1;
  // Distance matters only between equal ranks. The sign for FAREST turns 3 and 7 into -3 and -7,
  // which puts the 7 first.
  const auto key = [&](const CharacterEntity* character) {
    const float distance = IsByDistance(skillRuleType) ? Distance(attackPos, character->position) : 0;
    return std::pair(Rank(*character, skillRuleType), sign * distance);
  };
  // Stable, so characters with equal keys keep the order in which they were found.
  std::ranges::stable_sort(characterList, {}, key);
}

}  // namespace Game::Logic::Skill
