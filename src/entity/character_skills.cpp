#include "common/common_utils.h"
#include "common/utils.h"
#include "engine/clock.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/skill/skill_effect.h"
#include "entity/skill/skill_info.h"
#include "entity/skill/skill_manager.h"
#include "net/net_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/message_ids.h"
#include "script/config/hero_growth_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

// What a character asks of its skills.
namespace Game::Logic::Entity {
namespace {

using PBProto::EBuffEffect;
using PBProto::ESkillSlot;
using script::FindRow;

template <class Row>
ESkillSlot SlotIn(const Row& row, int skillId) {
  if (skillId == row.skill_normal()) return ESkillSlot::SKILLSLOT_NORMAL;
  if (skillId == row.skill_active()) return ESkillSlot::SKILLSLOT_ACTIVE;
  if (skillId == row.skill_assist()) return ESkillSlot::SKILLSLOT_ASSIST;
  const bool isPassive = skillId == row.skill_passive1() || skillId == row.skill_passive2() ||
                         skillId == row.skill_passive3() ||
                         (!FindRow<Config::ConfSkill>(skillId, false) && FindRow<Config::ConfPassive>(skillId, false));
  return isPassive ? ESkillSlot::SKILLSLOT_PASSIVE : ESkillSlot::SKILLSLOT_NULL;
}

/// The buff effect that forbids the skills of a slot.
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
      return EBuffEffect::BUFF_EFFECT_NONE;
  }
}

}  // namespace

void CharacterEntity::InitSkillManager() {
  skillManager_ = std::make_unique<Skill::SkillManager>(*this);
}
void CharacterEntity::InitSkill(const PBProto::SkillInfoList_S2C& skillData) {
  InitSkillManager();
  for (const PBProto::SkillInfo& skill : skillData.skill_list) {
    const auto slot = static_cast<ESkillSlot>(skill.slot);
    AddSkill(skill.id, slot);
    Skill::SkillEffect::PreloadGuajiSkillEffect(*this, skill.id, slot);
  }
}
void CharacterEntity::InitSkill(const std::vector<int>& skillList) {
  if (!skillManager_) InitSkillManager();
  for (const int skillId : skillList) AddSkill(skillId);
}

Skill::SkillBase* CharacterEntity::AddSkill(int skillId, ESkillSlot slot) {
  return skillManager_ ? skillManager_->AddSkill(skillId, slot) : nullptr;
}
Skill::SkillBase* CharacterEntity::GetSkill(int skillId) {
  Skill::SkillBase* const skill = skillManager_ ? skillManager_->GetSkill(skillId) : nullptr;
  return skill ? skill : AddSkill(skillId);
}

ESkillSlot CharacterEntity::GetSkillSlotFromConf(int skillId) const {
  const auto hero = FindRow<Config::ConfHero>(templateId_);
  if (!hero) return ESkillSlot::SKILLSLOT_NULL;
  if (!Common::CommonUtils::IsNewSkillFunctionOpen()) return SlotIn(*hero, skillId);
  const int key = Common::Utils::Utils::GetStageSkillConfKey(hero->root_id(), stage_);
  const auto row = FindRow<Config::ConfHeroStageSkill>(key);
  return row ? SlotIn(*row, skillId) : ESkillSlot::SKILLSLOT_NULL;
}

bool CharacterEntity::IsCanUseSkill(int skillId) {
  return IsSkillAllowed(skillId) && skillManager_->GetSkillCDEndTime(skillId) <= engine::Clock::preciseTime();
}
bool CharacterEntity::IsSkillAllowed(int skillId) const {
  const Skill::SkillBase* const skill = skillManager_ ? skillManager_->GetSkill(skillId) : nullptr;
  if (!skill || (skill->isCostRage() && !IsRageFull())) return false;
  const EBuffEffect forbidding = Forbidding(skill->slot());
  return !buffMgr_ || forbidding == EBuffEffect::BUFF_EFFECT_NONE || !buffMgr_->IsInBuffState(forbidding);
}
bool CharacterEntity::IsCanUseSkill(ESkillSlot slot) {
  const Skill::SkillBase* const skill = skillManager_ ? skillManager_->GetSkill(slot) : nullptr;
  return skill && IsCanUseSkill(skill->id());
}
bool CharacterEntity::CastSkill(int skillId, int targetId) {
  return skillManager_ && skillManager_->CastSkill(skillId, targetId);
}
bool CharacterEntity::CastSkill(ESkillSlot slot, int targetId) {
  return skillManager_ && skillManager_->CastSkill(slot, targetId);
}
bool CharacterEntity::OnCastSkillSuccess(int skillId) {
  if (!skillManager_) return false;
  skillManager_->OnCastSkillSuccess(skillId);
  return true;
}
void CharacterEntity::InterruptSkill() {
  auto* const casting = dynamic_cast<FSM::CharacterStateCastSkill*>(stateManager_->GetCurrentState());
  if (!casting) return;
  if (IsHaveBattleAgent()) {
    Common::Net::NetManager::GetInstance().Send(PBProto::ID_FIGHT_INTERRUPT_SKILL,
                                                PBProto::InterruptSkill_C2S{{}, entityId_, casting->GetSkillID()});
  }
  casting->InterruptSkill();
  stateManager_->SetCurrentID(ID::STAND, false);
}
bool CharacterEntity::IsInCommonCD() const {
  return skillManager_ && skillManager_->GetSkillCommonCDLeftSeconds() > 0;
}

}  // namespace Game::Logic::Entity
