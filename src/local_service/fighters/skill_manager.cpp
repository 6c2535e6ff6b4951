/*
 * Keeps a fighter's skills, chooses them from the config, and tracks when they may be used again.
 * A cast goes to the skill itself, OnUpdate drives it while it is casting, and at the end of its
 * wind-up it calls back into OnSkillAttackRollFinished, which takes the rage and starts the
 * cool-downs. Cool-downs are stored as absolute end times by skill id, apart from the skills. One
 * passive skill at most is remembered as waiting, by a plain pointer into the list, so whatever
 * removes skills must reset it.
 */
#include "local_service/fighters/skill_manager.h"

#include <algorithm>

#include "common/common_utils.h"
#include "common/log/game_debug_log.h"
#include "local_service/fight_msg_handler.h"
#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/fighters/passive_skill_info.h"
#include "local_service/fighters/skill_info.h"
#include "local_service/scene_instance.h"
#include "net/proto/battle_messages.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/hero_growth_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::LocalService {

using namespace Config;
using Common::GameDebugLog;
using enum PBProto::ESkillSlot;

// --- Which skills -----------------------------------------------------------------------------------------------

void CSkillManager::InitSkill(int templateId, int stage) {
  const auto hero = script::FindRow<ConfHero>(templateId);
  if (!hero) return GameDebugLog::LogError("ConfHero not exist." + std::to_string(templateId));
  InitNormalSkill(templateId, stage, *hero);
  // Comes second, so the hero's normal skills stand first in the list and are found first by slot.
  if (character_.fight->IsCountMaster()) InitCountMasterSkill(templateId);
}

void CSkillManager::InitNormalSkill(int templateId, int stage, const ConfHero& hero) {
  struct Choice {
    int id;
    ESkillSlot slot;
  };
  std::array choices{Choice{hero.skill_normal(), SKILLSLOT_NORMAL}, Choice{hero.skill_active(), SKILLSLOT_ACTIVE},
                     Choice{hero.start_skill(), SKILLSLOT_RUSH}};
  if (Common::CommonUtils::IsNewSkillFunctionOpen()) {
    // The row id joins hero and stage: root 12 at stage 3 gives 1203. Without such a row the hero
    // gets none of these three skills.
    const auto ofStage = script::FindRow<ConfHeroStageSkill>(hero.root_id() * 100 + stage);
    if (!ofStage) return;
    choices[0].id = ofStage->skill_normal();
    choices[1].id = ofStage->skill_active();
    choices[2].id = ofStage->start_skill();
  }
  for (const Choice& choice : choices) {
    // An id of zero or less means that the slot is empty. Locked skills are left out altogether.
    if (choice.id > 0 && IsUnLock(choice.id, choice.slot)) AddSkill(choice.id, choice.slot);
  }
  if (skills_.empty()) {
    GameDebugLog::LogError(std::to_string(templateId) + " have not skill. stage:" + std::to_string(character_.stage));
  }
}

void CSkillManager::InitCountMasterSkill(int templateId) {
  const auto row = script::FindRow<ConfHeroAttribute>(templateId, false);
  if (!row) return;
  for (const auto& skill : row->skill_list()) {
    // No stage check here. They all share the active slot, so a lookup by slot finds just the
    // first active skill.
    if (skill) AddSkill(skill->skill_id(), SKILLSLOT_ACTIVE);
  }
}

bool CSkillManager::IsUnLock(int skillId, ESkillSlot slot) const {
  // Assist and passive skills have their own config table. In both tables a missing row counts as
  // locked.
  if (slot == SKILLSLOT_ASSIST || slot == SKILLSLOT_PASSIVE) {
    const auto passive = script::FindRow<ConfPassive>(skillId);
    return passive && character_.stage >= passive->need_stage();
  }
  const auto skill = script::FindRow<ConfSkill>(skillId);
  return skill && character_.stage >= skill->need_stage();
}

Pooled<CSkillBase> CSkillManager::CreateSkill(ESkillSlot slot) {
  // Must match the casts elsewhere: TriggerForeverPassiveSkill relies on the passive slot holding
  // a CPassiveSkillInfo.
  if (slot == SKILLSLOT_ASSIST || slot == SKILLSLOT_PASSIVE) return Take<CPassiveSkillInfo>();
  return Take<CSkillInfo>();
}

CSkillBase& CSkillManager::AddSkill(int skillId, ESkillSlot slot) {
  // An id is held once. A known skill comes back unchanged, even if another slot was asked for.
  if (CSkillBase* const known = GetSkill(skillId)) return *known;
  Pooled<CSkillBase> skill = CreateSkill(slot);
  skill->Init(skillId, slot, character_);
  skill->assistTargetId = character_.assistTargetId;
  // The reference is to the skill, not to its handle in the vector, so it stays good when the
  // vector grows.
  return *skills_.emplace_back(std::move(skill));
}

void CSkillManager::RemoveSkill(int skillId) {
  // Must come before the erase, or waiting_ would point to a skill that is gone. The cool-down
  // entry stays, so a skill that is added again is still cooling down.
  if (waiting_ && waiting_->id == skillId) waiting_ = nullptr;
  std::erase_if(skills_, [&](const auto& skill) { return skill->id == skillId; });
}

CSkillBase* CSkillManager::GetSkill(int skillId) const {
  const auto found =
      std::find_if(skills_.begin(), skills_.end(), [&](const auto& skill) { return skill->id == skillId; });
  return found == skills_.end() ? nullptr : found->get();
}
CSkillBase* CSkillManager::GetSkill(ESkillSlot slot) const {
  const auto found =
      std::find_if(skills_.begin(), skills_.end(), [&](const auto& skill) { return skill->slot == slot; });
  return found == skills_.end() ? nullptr : found->get();
}

void CSkillManager::SetAssistTarget(int entityId) {
  // Reaches the skills held now; later ones take the target from the character in AddSkill.
  for (const auto& skill : skills_) skill->assistTargetId = entityId;
}

PBProto::SkillInfoList_S2C CSkillManager::DataToPB(int entityId) const {
  PBProto::SkillInfoList_S2C message;
  message.entity_id = entityId;
  for (const auto& skill : skills_) message.skill_list.push_back({{}, skill->id, static_cast<int>(skill->slot)});
  return message;
}

// --- Casting ----------------------------------------------------------------------------------------------------

bool CSkillManager::CastSkill(CCharacter* target, int skillId) {
  CSkillBase* const skill = GetSkill(skillId);
  if (!skill) return false;
  skill->CastSkill(character_, target);
  // Ends the waiting without the notice that UpdateWaitingCastPassiveSkill sends.
  if (waiting_ == skill) waiting_ = nullptr;
  return true;
}

void CSkillManager::OnUpdate(float deltaTime) {
  // Goes by index because an update may add skills, and a growing vector would invalidate
  // iterators.
  for (std::size_t i = 0; i < skills_.size(); ++i) {
    if (skills_[i]->isCasting) skills_[i]->OnUpdate(deltaTime);
  }
}

void CSkillManager::FinishAllSkills() {
  for (const auto& skill : skills_) {
    if (skill->isCasting) skill->Finish();
  }
  // Null always passes the order check, so this drops the waiting skill and sends a notice with
  // zero ids.
  UpdateWaitingCastPassiveSkill(nullptr);
}

void CSkillManager::Clear() {
  // Finishes idle skills too, unlike FinishAllSkills, and sends no notice about the waiting one.
  for (const auto& skill : skills_) skill->Finish();
  skills_.clear();
  waiting_ = nullptr;
  cdEndTimes_.clear();
  commonCdEndTime_ = 0;
}

// --- Cool-downs -------------------------------------------------------------------------------------------------

double CSkillManager::GetSkillCDEndTime(int skillId) const {
  const auto found = cdEndTimes_.find(skillId);
  return found == cdEndTimes_.end() ? 0 : found->second;
}
double CSkillManager::GetSkillCDLeftTime(int skillId) const {
  // An end at 12 seen at 15 gives 0, not -3. A skill the fighter doesn't hold gives 0 even if an
  // end time is still stored.
  return GetSkill(skillId) ? std::max(0.0, GetSkillCDEndTime(skillId) - Now()) : 0;
}
double CSkillManager::GetSkillCDLeftTime(ESkillSlot slot) const {
  const CSkillBase* const skill = GetSkill(slot);
  return skill ? GetSkillCDLeftTime(skill->id) : 0;
}

void CSkillManager::ChangeSkillCDTime(int skillId, float cdTime, float commonCdTime) {
  // Replaces what was left of the skill's own cool-down.
  cdEndTimes_[skillId] = Now() + cdTime;
  // At time 100, with the common cool-down ending at 103, 2 more seconds end at 105. Had it ended
  // at 90, they would count from now and end at 102.
  commonCdEndTime_ = std::max(Now(), commonCdEndTime_) + commonCdTime;
  CFightMsgHandler::FightSkillCdNotify(character_, skillId, cdTime, commonCdTime);
}

void CSkillManager::SubSkillCdTime(ESkillSlot slot, float seconds) {
  const CSkillBase* const skill = GetSkill(slot);
  // A cool-down that is over isn't touched, and no notice goes out.
  if (!skill || GetSkillCDEndTime(skill->id) <= Now()) return;
  cdEndTimes_[skill->id] -= seconds;
  // The stored end may now lie in the past: 5 seconds off the last 3 leaves it 2 seconds behind.
  // The notice then says 0.
  CFightMsgHandler::FightSkillCdNotify(character_, skill->id, GetSkillCDLeftTime(skill->id), 0);
}

void CSkillManager::OnSkillAttackRollFinished(int skillId) {
  const CSkillBase* const skill = GetSkill(skillId);
  if (!skill) return;
  // A cost of 30 adds -30. A cost of -1 stands for whatever the fighter has now: with 80 rage it
  // adds -80.
  if (skill->isCostRage)
    character_.AddRage(-(skill->costRage == -1 ? character_.formulaAttr.rage() : std::int64_t{skill->costRage}));
  // The times are worked out here, so attack speed counts as it is at the end of the wind-up, not
  // at the start of the cast.
  ChangeSkillCDTime(skillId, skill->cdTime(), skill->commonCdTime());
}

void CSkillManager::OnEnterFightStateEvent() {
  for (std::size_t i = 0; i < skills_.size(); ++i) {
    const CSkillBase& skill = *skills_[i];
    if (skill.cdType != ESkillCdType::BATTLE_START) continue;
    // Sets the skill's own cool-down directly; ChangeSkillCDTime would also move a common
    // cool-down that had run out up to now.
    cdEndTimes_[skill.id] = Now() + skill.cdTime();
    CFightMsgHandler::FightSkillCdNotify(character_, skill.id, skill.cdTime(), 0);
  }
}

// --- Passive skills ---------------------------------------------------------------------------------------------

void CSkillManager::TriggerForeverPassiveSkill() {
  for (std::size_t i = 0; i < skills_.size(); ++i) {
    if (skills_[i]->slot != SKILLSLOT_PASSIVE) continue;
    auto& passive = static_cast<CPassiveSkillInfo&>(*skills_[i]);
    // These passive skills listen to nobody, so no event would set them off. They are triggered
    // here, without a target.
    if (passive.reactTargetType == EPassiveSkillListenTargetType::NONE) passive.OnTriggerSuccess(nullptr);
  }
}

void CSkillManager::UpdateWaitingCastPassiveSkill(CPassiveSkillInfo* passiveSkill) {
  // On equal order the one already waiting stays: 5 against 5 keeps it, while 6 takes its place.
  // Offering the waiting skill again changes nothing and sends no second notice.
  if (passiveSkill && waiting_ && waiting_->order >= passiveSkill->order) return;
  waiting_ = passiveSkill;
  const CCharacter* const target = passiveSkill ? passiveSkill->reactTarget() : nullptr;
  // A zero stands for no skill, or for no target.
  CFightMsgHandler::WaitCastPassiveSkillNotify(character_.id, passiveSkill ? passiveSkill->id : 0,
                                               target ? target->id : 0);
}

}  // namespace Game::LocalService
