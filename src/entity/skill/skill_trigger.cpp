/*
 * Plays the effect and sound of one skill action and, by chance, moves the character that was
 * struck. SkillTrigger rolls the chance and passes the rest to a pooled SkillTriggerAction, which
 * builds its parts from config rows. Init has to come before Start, Update or Finish, because
 * these use the pooled action without a check, and OnRelease gives it up again.
 */
#include "entity/skill/skill_trigger.h"

#include "engine/random.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/skill/outfit_animations.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_effect.h"
#include "entity/skill/skill_move.h"
#include "entity/skill/skill_senses.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {

using Common::TakePooled;

SkillTriggerAction::SkillTriggerAction() = default;
SkillTriggerAction::~SkillTriggerAction() = default;

// Also clears what an earlier use of the object left behind, the move included. Missing rows are
// no failure: the action then has less to play, and the result is still true.
bool SkillTriggerAction::Init(int id, CharacterEntity& character) {
  actions_.clear();
  if (const auto row = GetTriggerAnimationConfWithOutfit(id, &character)) {
    if (!row->attack_effect().empty()) AddAction<SkillEffect>(actions_, 0.0f, row->attack_effect(), character);
    if (!row->attack_sound().empty()) AddAction<SkillAudio>(actions_, 0.0f, row->attack_sound());
  }
  const auto action = script::FindRow<Config::ConfAction>(id, false);
  if (action && action->move_type() != 0) {
    if (!move_) move_ = TakePooled<SkillMove>();
    move_->Init(0, &character, static_cast<ESkillMoveType>(action->move_type()), action->move_distance(),
                action->move_time(), action->is_cut() > 0, 1);
  } else {
    move_.reset();
  }
  return true;
}

void SkillTriggerAction::Start(int targetId, const SkillBase& skillInfo, bool trrigerMove) {
  // Each part is finished before it starts, so a second strike during the first begins afresh.
  for (const auto& action : actions_) {
    action->Finish();
    action->Start(targetId);
  }
  if (trrigerMove && move_) StartMove(targetId, skillInfo);
}
// The struck character is the one that moves. If caster 7 pulls character 12, the move belongs to
// 12 and heads for 7; other move types head for the skill's own target. Its running skills are
// interrupted once the move has started.
void SkillTriggerAction::StartMove(int targetId, const SkillBase& skillInfo) {
  auto* const struck = Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId);
  if (!struck) return;
  const CharacterEntity* const caster = skillInfo.character();
  const bool isPulled = move_->moveType() == ESkillMoveType::MOVE_TO_ATTACKER;
  move_->SetCharacterEntity(struck);
  move_->Start(isPulled && caster ? caster->entityId() : skillInfo.targetId());
  struck->skills().Interrupt();
}
void SkillTriggerAction::Update(float deltaTime) {
  for (const auto& action : actions_) action->Update(deltaTime);
}
void SkillTriggerAction::Finish(StopActionParams param) {
  for (const auto& action : actions_) action->Finish(param);
}
void SkillTriggerAction::OnRelease() {
  actions_.clear();
  move_.reset();
}

bool SkillTrigger::Init(int id, Entity::CharacterEntity& character) {
  id_ = id;
  // Set the chance after Init, since a value given earlier is lost here.
  moveChance = 0;
  action_ = TakePooled<SkillTriggerAction>();
  return action_->Init(id, character);
}
void SkillTrigger::Start(int targetId, const SkillBase& skillInfo) {
  isTriggering_ = true;
  // The first test keeps a roll of exactly 0 from passing when the chance is 0. At a chance of
  // 0.3, a roll of 0.25 moves the target and 0.4 does not.
  const bool isMoveRequested = moveChance > 0 && engine::Random::Value() <= moveChance;
  action_->Start(targetId, skillInfo, isMoveRequested);
}
void SkillTrigger::Finish(StopActionParams param) {
  isTriggering_ = false;
  action_->Finish(param);
}

}  // namespace Game::Logic::Skill
