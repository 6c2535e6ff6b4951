#pragma once

#include <map>
#include <vector>

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::CountMaster {

struct CountSkillData {
  int skillId = 0;
  int priority = 0;  // the lowest is tried first
  int cd = 0;

  static void Fields(auto& self, auto&& field) {
    field("skillId", self.skillId);
    field("priority", self.priority);
    field("cd", self.cd);
  }
};

/// Chooses the skills of runners by the order in their rows of ConfHeroAttribute.
class CountMasterBattleAgentHandle {
 public:
  using CharacterEntity = Entity::CharacterEntity;

  static inline std::map<int, std::vector<CountSkillData>> m_skillDic;  // by template

  static void Init() {}  // for scripts
  /// Whether there is an order for it.
  static bool IsCanUse(const CharacterEntity* entity);
  static CountSkillData AddSkillToDic(int skillId, int priority, int cd) { return {skillId, priority, cd}; }
  static int SortByPriority(const CountSkillData& a, const CountSkillData& b) {
    return a.priority > b.priority ? 1 : -1;
  }
  // 0 for none.
  static int SelectSkill(CharacterEntity* entity, CharacterEntity* target);
  static int SelectSkillSlot(CharacterEntity* entity, CharacterEntity* target);
  static void Destory() { m_skillDic.clear(); }
};

}  // namespace Game::Logic::CountMaster
