/*
 * Keeps a character's skills in a manager that exists from Begin until Clear, and passes lookups,
 * casts and updates on to it. While there is no manager, lookups give null and casts fail.
 * Readiness is checked in layers: the skill must be known, rage and buffs must permit it, and its
 * own cooldown must be over. Interrupt goes through the character's state machine instead, because
 * the state there knows which skill is being cast.
 */
#include "entity/character_skills.h"

#include "engine/clock.h"
#include "engine/scene/graveyard.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/skill/skill_effect.h"
#include "entity/skill/skill_info.h"
#include "entity/skill/skill_manager.h"
#include "fight/battle_msg_handler.h"
#include "net/proto/battle_messages.h"

namespace Game::Logic::Entity {
namespace {

using PBProto::EBuffEffect;
using PBProto::ESkillSlot;

/// Returns the buff effect that forbids the skills of a slot.
EBuffEffect Forbidding(ESkillSlot slot) {
  switch (slot) {
    case ESkillSlot::SKILLSLOT_NORMAL:
      return EBuffEffect::BUFF_EFFECT_AVOID_NORMAL_SKILL;
    case ESkillSlot::SKILLSLOT_ACTIVE:
    case ESkillSlot::SKILLSLOT_ASSIST:
      return EBuffEffect::BUFF_EFFECT_AVOID_ACTIVE_ASSIST_SKILL;
    case ESkillSlot::SKILLSLOT_PASSIVE:
      return EBuffEffect::BUFF_EFFECT_AVOID_PASSIVE_SKILL;
    default:
      // NONE tells IsAllowed that no buff can forbid skills of this slot.
      return EBuffEffect::BUFF_EFFECT_NONE;
  }
}

}  // namespace

CharacterSkills::CharacterSkills(CharacterEntity& character) : character_(character) {}
// Defined here, where SkillManager is complete; the header only declares it, and unique_ptr needs
// the whole type to delete it.
CharacterSkills::~CharacterSkills() = default;

void CharacterSkills::Begin() {
  Clear();
  manager_ = std::make_unique<Skill::SkillManager>(character_);
}
void CharacterSkills::Begin(const PBProto::SkillInfoList_S2C& list) {
  Begin();
  for (const PBProto::SkillInfo& skill : list.skill_list) {
    const auto slot = static_cast<ESkillSlot>(skill.slot);
    // The slot comes from the server's list, not from the sheet as in Add with an id alone.
    Add(skill.id, slot);
    Skill::SkillEffect::PreloadGuajiSkillEffect(character_, skill.id, slot);
  }
}
void CharacterSkills::Clear() {
  // The manager is moved out first, so manager_ is already null while its Clear runs, and it
  // outlives a call that came from within it.
  if (manager_) engine::Graveyard::Bury(std::move(manager_))->Clear();  // it may be the caller
}

void CharacterSkills::AddAll(const std::vector<int>& skillIds) {
  if (!manager_) Begin();
  for (const int skillId : skillIds) Add(skillId);
}
Skill::SkillBase* CharacterSkills::Add(int skillId) {
  return Add(skillId, character_.GetSkillSlotFromConf(skillId));
}
Skill::SkillBase* CharacterSkills::Add(int skillId, ESkillSlot slot) {
  return manager_ ? manager_->AddSkill(skillId, slot) : nullptr;
}

Skill::SkillBase* CharacterSkills::Find(int skillId) const {
  return manager_ ? manager_->GetSkill(skillId) : nullptr;
}
Skill::SkillBase* CharacterSkills::Find(ESkillSlot slot) const {
  return manager_ ? manager_->GetSkill(slot) : nullptr;
}
Skill::SkillBase* CharacterSkills::FindOrAdd(int skillId) {
  SkillBase* const skill = Find(skillId);
  return skill ? skill : Add(skillId);
}

bool CharacterSkills::IsReady(int skillId) const {
  // IsAllowed must come first: it is true only for a skill that was found, which proves that
  // manager_ is not null. A cooldown that ends exactly now counts as over.
  return IsAllowed(skillId) && manager_->GetSkillCDEndTime(skillId) <= engine::Clock::preciseTime();
}
bool CharacterSkills::IsReady(ESkillSlot slot) const {
  const SkillBase* const skill = Find(slot);
  return skill && IsReady(skill->id());
}
bool CharacterSkills::IsAllowed(int skillId) const {
  const SkillBase* const skill = Find(skillId);
  // Rage matters only to skills that cost it; IsFull may go by buff stacks instead.
  if (!skill || (skill->isCostRage() && !character_.rage().IsFull())) return false;
  const EBuffEffect forbidding = Forbidding(skill->slot());
  return forbidding == EBuffEffect::BUFF_EFFECT_NONE || !character_.IsInBuffState(forbidding);
}
bool CharacterSkills::IsCoolingDown() const {
  return manager_ && manager_->GetSkillCommonCDLeftSeconds() > 0;
}

bool CharacterSkills::Cast(int skillId, int targetId) {
  return manager_ && manager_->CastSkill(skillId, targetId);
}
bool CharacterSkills::Cast(ESkillSlot slot, int targetId) {
  return manager_ && manager_->CastSkill(slot, targetId);
}
void CharacterSkills::Interrupt() {
  FSM::CharacterStateManager& states = character_.characterStateManager();
  auto* const casting = dynamic_cast<FSM::CharacterStateCastSkill*>(states.GetCurrentState());
  if (!casting) return;
  // Only a character with a battle agent sends the request; the others just stop here.
  if (character_.IsHaveBattleAgent()) {
    Common::Net::BattleMsgHandler::SendInterruptSkillRequest(character_.entityId(), casting->GetSkillID());
  }
  casting->InterruptSkill();
  states.SetCurrentID(FSM::CharacterStateID::STAND, false);
}

void CharacterSkills::Update() {
  if (manager_) manager_->Update();
}
void CharacterSkills::OnModelChanged() {
  if (manager_) manager_->OnEntityModelChanged();
}

}  // namespace Game::Logic::Entity
