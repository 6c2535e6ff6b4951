/*
 * Keeps a shared list of skills for each character template and picks the first usable one.
 * IsCanUse fills the list from the hero's row, so it has to run for a template before SelectSkill
 * can return anything but 0.
 */
#include "minigames/crowd/count_master_battle_agent_handle.h"

#include <algorithm>

#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_manager.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::CountMaster {

using ID = Entity::FSM::CharacterStateID;

bool CountMasterBattleAgentHandle::IsCanUse(const CharacterEntity* entity) {
  if (!entity) return false;
  const int id = entity->templateId();
  if (m_skillDic.contains(id)) return true;
  // A missing row leaves no entry, so the next call looks again. A row without skills does leave
  // an empty one and still counts as usable.
  const auto row = script::FindRow<Config::ConfHeroAttribute>(id, false);
  if (!row) return false;
  std::vector<CountSkillData>& skills = m_skillDic[id];
  for (const auto& entry : row->skill_list()) {
    if (entry) skills.push_back(AddSkillToDic(entry->skill_id(), entry->priority(), entry->cd()));
  }
  // Equal priorities keep their order in the row: 5, 1, 5 becomes 1, then the first 5, then the
  // second.
  std::ranges::stable_sort(skills, {}, &CountSkillData::priority);
  return true;
}

int CountMasterBattleAgentHandle::SelectSkill(CharacterEntity* entity, CharacterEntity* target) {
  if (!entity || !entity->IsInFightMode() || entity->currentStateId() == ID::CAST_SKILL) return 0;
  const int id = SelectSkillSlot(entity, target);
  const auto* const skill = id != 0 ? entity->skills().Find(id) : nullptr;
  return skill ? skill->id() : 0;
}

int CountMasterBattleAgentHandle::SelectSkillSlot(CharacterEntity* entity, CharacterEntity*) {
  const auto skills = entity ? m_skillDic.find(entity->templateId()) : m_skillDic.end();
  if (skills == m_skillDic.end()) return 0;
  for (const CountSkillData& each : skills->second) {
    const auto* const skill = entity->skills().Find(each.skillId);
    // Readiness is asked of the character's own skills; the cd stored in the list plays no part.
    if (skill && !skill->isCasting() && entity->skills().IsReady(each.skillId)) return each.skillId;
  }
  return 0;
}

}  // namespace Game::Logic::CountMaster
