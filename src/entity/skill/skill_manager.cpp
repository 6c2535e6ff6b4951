/*
 * Owns the skills of one character, found by id or by slot, and keeps the times at which they are
 * ready again. AddSkill ends a skill of the same id before it builds the new one, and Remove
 * finishes a skill before it leaves the map. CastSkill only checks and sends a request, while
 * Update casts a waiting passive skill directly through the entity's skills().
 */
#include "entity/skill/skill_manager.h"

#include <algorithm>

#include "common/events/client_event_manager.h"
#include "engine/clock.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/skill/artifact_skill_info.h"
#include "entity/skill/passive_skill_info.h"
#include "entity/skill/skill_attack_area_control.h"
#include "fight/battle_msg_handler.h"
#include "net/proto/enumerations.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {

using Common::Pooled;
using Common::TakePooled;
using engine::Clock;
using Entity::CharacterEntity;

SkillManager::SkillManager(CharacterEntity& entity) : entity_(entity) {}
SkillManager::~SkillManager() {
  Clear();
}

// --- The skills ----------------------------------------------------------------------------------------------------

Pooled<SkillBase> SkillManager::CreateSkill(ESkillSlot slot, int skillId) const {
  if (entity_.creatureType() == Common::ECreatureType::Artifact) return TakePooled<ArtifactSkillInfo>();
  // Without a slot the sheets decide: an id is passive only if ConfPassive has it and ConfSkill
  // does not. One that is in both becomes active.
  const bool isPassive = slot == ESkillSlot::SKILLSLOT_ASSIST || slot == ESkillSlot::SKILLSLOT_PASSIVE ||
                         (slot == ESkillSlot::SKILLSLOT_NULL && !script::FindRow<Config::ConfSkill>(skillId, false) &&
                          script::FindRow<Config::ConfPassive>(skillId, false));
  if (isPassive) return TakePooled<PassiveSkillInfo>();
  return TakePooled<SkillInfo>();
}

SkillBase* SkillManager::AddSkill(int skillId, ESkillSlot slot) {
  Remove(skillId);
  if (entity_.skills().manager() != this) return nullptr;  // whoever heard of its end has ended all of them
  Pooled<SkillBase>& skill = skills_[skillId];
  skill = CreateSkill(slot, skillId);
  skill->Init(skillId, slot, entity_);
  // A second skill in the same slot takes over the slot, while the first stays reachable by its
  // id.
  if (slot != ESkillSlot::SKILLSLOT_PASSIVE) slots_[slot] = skill.get();
  return skill.get();
}
void SkillManager::Remove(int skillId) {
  SkillBase* const skill = GetSkill(skillId);
  if (!skill) return;
  // Everything is stopped, even effects of earlier casts, because after the erase nobody is left
  // to end them. The casting state is left before the erase too, as it still refers to the skill.
  skill->Finish({.stopEffect = true, .stopAudio = true, .clear = true});
  const auto* const casting =
      dynamic_cast<Entity::FSM::CharacterStateCastSkill*>(entity_.characterStateManager().GetCurrentState());
  // Who casts it would wait for its end for ever.
  if (casting && casting->skill() == skill) entity_.SetCurrentStateId(CharacterEntity::ID::STAND);
  skills_.erase(skillId);
}

SkillBase* SkillManager::GetSkill(int skillId) const {
  const auto found = skills_.find(skillId);
  return found == skills_.end() ? nullptr : found->second.get();
}
SkillBase* SkillManager::GetSkill(ESkillSlot slot) const {
  const auto found = slots_.find(slot);
  return found == slots_.end() ? nullptr : found->second.get();
}

void SkillManager::OnEntityModelChanged() {
  // AddSkill erases from skills_ and inserts into it, which would upset a loop over the map
  // itself, so ids and slots are copied first.
  std::vector<std::pair<int, ESkillSlot>> active;
  for (const auto& [id, skill] : skills_) {
    if (dynamic_cast<SkillInfo*>(skill.get())) active.emplace_back(id, skill->slot());
  }
  // Those that hold a slot come last, and so hold it again.
  std::ranges::partition(active, [this](const auto& each) { return GetSkill(each.second) != GetSkill(each.first); });
  // If 11 and 12 share a slot and 12 holds it, 11 is built first and 12 last, so the slot leads to
  // 12 again.
  for (const auto& [id, slot] : active) AddSkill(id, slot);
}

void SkillManager::Clear() {
  // Copied because Remove erases from the map. Each skill then ends under a Guard of its own, and
  // the clear below drops what may be left.
  std::vector<int> ids;
  for (const auto& [id, skill] : skills_) ids.push_back(id);
  for (const int id : ids) engine::Guard("ending a skill", [&] { Remove(id); });
  skills_.clear();
  slots_.clear();
  cdEndTimes_.clear();
  commonCDEndTime_ = 0;
  waiting_ = {};
}

// --- Casting -------------------------------------------------------------------------------------------------------

bool SkillManager::CastSkill(int skillId, int targetId) {
  // Refused while another cast runs, so a caller has to ask again later; nothing is queued here.
  if (entity_.currentStateId() == CharacterEntity::ID::CAST_SKILL || !entity_.skills().IsReady(skillId)) return false;
  const auto* const target = Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId);
  if (!target || target->IsDead() || Clock::preciseTime() < commonCDEndTime_) return false;
  if (target != &entity_) entity_.LookAtTarget(targetId, 0.3f);
  const engine::Vector3 place = target->position;
  // The place is that of the target at this moment. True means only that the request has gone out.
  Common::Net::BattleMsgHandler::SendUseSkillRequest(skillId, entity_.entityId(), targetId, place.x, place.y, place.z);
  return true;
}
bool SkillManager::CastSkill(ESkillSlot slot, int targetId) {
  const SkillBase* const skill = GetSkill(slot);
  return skill && CastSkill(skill->id(), targetId);
}

void SkillManager::Update() {
  // A waiting passive skill is held back by the shared time and also for as long as the rage is
  // full.
  if (waiting_.skillId == 0 || Clock::preciseTime() <= commonCDEndTime_ || entity_.rage().IsFull()) return;
  // Emptied before the cast, so that a skill set to wait during a successful cast is kept. A
  // refused one is put back and tried again at the next update.
  const WaitCastPassiveInfo next = std::exchange(waiting_, {});
  // Where fights need no server, a cast may end its caster.
  if (!entity_.skills().Cast(next.skillId, next.targetId)) waiting_ = next;
}

// --- When they are ready -------------------------------------------------------------------------------------------

void SkillManager::ChangeSkillCDTime(int skillId, float cdTime, float commonCdTime) {
  const double now = Clock::preciseTime();
  cdEndTimes_[skillId] = now + cdTime;
  // At 100, with the shared time ending at 102, a further 1 makes it 103. Had it ended at 95, the
  // count would begin now and give 101. The skill's own time above is simply replaced.
  commonCDEndTime_ = std::max(now, commonCDEndTime_) + commonCdTime;
  Common::ClientEventManager::GetInstance().PushEvent(Common::GESkillCD, false, 0,
                                                      {entity_.entityId(), skillId, cdTime});
  // The animation sheet is searched with the skill's own id, and many ids may have no row there,
  // so a miss just means no warning on the ground.
  const auto row = script::FindRow<Config::ConfSkillAnimation>(skillId, false);
  if (row && row->range() != 0) SetWarningSkill(skillId);
}
void SkillManager::SetWarningSkill(int skillId) {
  SkillAttackAreaControl::GetInstance().UpdateAreaDisplayTime(entity_, skillId);
}
double SkillManager::GetSkillCDEndTime(int skillId) const {
  const auto found = cdEndTimes_.find(skillId);
  return found == cdEndTimes_.end() ? 0 : found->second;
}
float SkillManager::GetSkillCommonCDLeftSeconds() const {
  // Subtracted as doubles and narrowed afterwards, which keeps small differences exact when the
  // clock is large. Once the time is over the result stays at 0.
  return static_cast<float>(std::max(0.0, commonCDEndTime_ - Clock::preciseTime()));
}

}  // namespace Game::Logic::Skill
